// What was captured at the pump, against the capture flags. An int is 0 or a Result.
#pragma once

#include "modules/fuel/tarmel/name_list.h"

namespace tarmel {

int CheckPlate(Record flags, std::string_view plate);
int CheckReading(Record flags, std::string_view reading);
int CheckDriverCard(Record flags, std::string_view track, std::string_view& code);  // the code is a part of the track
void WriteVirtualTrack(Record flags, std::string_view code, char* track);  // 37 characters and a zero; leaves no copy
std::string ChipBlock(Record flags, Record captured);

}  // namespace tarmel
