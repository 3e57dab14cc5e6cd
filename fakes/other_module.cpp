// In place of the loader: a test of one module says itself what another one does.
#include "fakes/fakes.h"

bool CarregaModulos(const std::string& rede, int rotina, int parametro, ui::Label*) {
  world.moduleParameter = parametro;
  fakes::Step("module " + rede + " routine " + std::to_string(rotina));
  if (world.otherModule) world.otherModule();
  return world.otherModule != nullptr;
}
