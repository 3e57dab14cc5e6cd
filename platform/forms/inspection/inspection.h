// The eye that never tires: finds what an operator could not read on a form as it is drawn. Only tests link it.
#pragma once

#include <string>
#include <vector>

// Of the window in front, in UTF-8: "Valor: its text is cut off", "Data covers CPF". Empty when all can be read.
std::vector<std::string> FindFlaws();
