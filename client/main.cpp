// The program begins here; its steps are in startup.cpp.
#include <malloc.h>
#include <string.h>

#include <cstdio>
#include <cstdlib>
#include <new>

#include "client/startup.h"
#include "common/error_log.h"
#include "platform/base/base.h"
#include "platform/forms/qt_mirror.h"

FILE_VERSION("1.0.0.0")

// Whatever the program, its libraries and its modules free holds zeros first: any text may have been a card or a PIN.
void* operator new(std::size_t size) {
  if (void* block = std::malloc(size)) return block;
  throw std::bad_alloc();
}
void* operator new(std::size_t size, const std::nothrow_t&) noexcept { return std::malloc(size); }
void operator delete(void* block) noexcept {
  if (block) explicit_bzero(block, malloc_usable_size(block));
  std::free(block);
}
void operator delete(void* block, std::size_t) noexcept { operator delete(block); }

int main() try {
  FormsWithQt qt;
  return client::Executa();
} catch (const std::exception& e) {  // nothing can be shown
  CapturaErro(nullptr, e);
  std::fprintf(stderr, "ClientTrivo: %s\n", e.what());
  return 1;
}
