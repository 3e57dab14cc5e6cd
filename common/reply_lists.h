// The lists behind the host's reply services, for the files of this folder that read more than one record.
#pragma once

#include <string>
#include <vector>

std::vector<std::string> Occurrences(unsigned campo);              // of a field; emptied ones are empty texts
std::vector<std::string> ItemsOfService5(const std::string& tag);  // the values of all items with this tag
std::string Joined(const std::vector<std::string>& pieces, const std::string& separator);
