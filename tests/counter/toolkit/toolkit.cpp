// Qt for the counter's pictures, in a file of its own: a day without pictures neither loads it nor needs it built.
#include "platform/forms/inspection/inspection.h"
#include "platform/forms/qt_mirror.h"

extern "C" void OpenToolkit() { static FormsWithQt qt; }
extern "C" void Inspect(std::vector<std::string>& flaws) { flaws = FindFlaws(); }
