// The version that the file of this library carries.
#include "platform/base/base.h"

FILE_VERSION("1.0.0.0")
