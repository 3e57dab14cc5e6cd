# Gives a shop the sample settings. One that it has already, in whatever letter case, is its own and stays as it is.
cmake_minimum_required(VERSION 3.25)
set(folder "$ENV{DESTDIR}${CMAKE_INSTALL_PREFIX}")
file(GLOB present RELATIVE "${folder}" "${folder}/*")
string(TOLOWER "${present}" present)
file(GLOB samples "${CMAKE_CURRENT_LIST_DIR}/shop/*.ini")
list(FILTER samples EXCLUDE REGEX "(Scanner|TransportReader)\\.ini$")  # they tell simulated devices what to do
foreach(sample ${samples})
  cmake_path(GET sample FILENAME name)
  string(TOLOWER ${name} name)
  if(NOT name IN_LIST present)
    file(INSTALL "${sample}" DESTINATION "${CMAKE_INSTALL_PREFIX}")
  endif()
endforeach()
