// The people who may use the protected functions: includes, excludes and shows them.
#pragma once

namespace client {

void MantemOperadores();  // returns when the form is closed

}  // namespace client
