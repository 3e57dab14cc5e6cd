#include "pinpad/package/quelvo_binding.h"

namespace pinpad {

Quelvo quelvo;

bool Quelvo::Load() {
  if (library_) return true;
  auto library = std::make_unique<SharedLibrary>("Quelvo.dll");
  if (!*library) return false;
  library_ = std::move(library);
#define QUELVO_BIND(name) name = library_->Entry(#name);
  QUELVO_FUNCTIONS(QUELVO_BIND, QUELVO_BIND)
#undef QUELVO_BIND
  return true;
}
void Quelvo::Unload() {
#define QUELVO_RELEASE(name) name = {};
  QUELVO_FUNCTIONS(QUELVO_RELEASE, QUELVO_RELEASE)
#undef QUELVO_RELEASE
  library_.reset();
}

}  // namespace pinpad
