# Gives a shop the sample settings. One that it has already, in whatever letter case, is its own and stays as it is.
cmake_minimum_required(VERSION 3.25)
set(folder "$ENV{DESTDIR}${CMAKE_INSTALL_PREFIX}")
file(GLOB present RELATIVE "${folder}" "${folder}/*")
string(TOLOWER "${present}" present)
file(GLOB samples "${CMAKE_CURRENT_LIST_DIR}/shop/*.ini")
list(FILTER samples EXCLUDE REGEX "(Scanner|TransportReader)\\.ini$")  # they tell simulated devices what to do
foreach(sample ${samples})
  cmake_path(GET sample FILENAME name)
  string(TOLOWER ${name} lower)
  if(NOT lower IN_LIST present)
    message(STATUS "Sample: ${folder}/${name}")
    file(READ "${sample}" text)
    # Who the shop is, and where its host: with none of them named, the client asks for them at its first start.
    string(REGEX REPLACE "(Terminal|Empresa|End_TCP)=[^\n]*\n" "" text "${text}")
    file(WRITE "${folder}/${name}" "${text}")
  endif()
endforeach()
