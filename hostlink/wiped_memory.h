// Memory that holds zeros before it is given back: values of fields may be card numbers, PINs and keys.
#pragma once

#include <string.h>

#include <memory>
#include <string>

namespace hostlink {

template <class T>
struct WipedMemory {
  using value_type = T;
  WipedMemory() = default;
  template <class U>
  WipedMemory(const WipedMemory<U>&) {}
  T* allocate(std::size_t n) { return std::allocator<T>().allocate(n); }
  void deallocate(T* p, std::size_t n) {
    explicit_bzero(static_cast<void*>(p), n * sizeof(T));
    std::allocator<T>().deallocate(p, n);
  }
  bool operator==(const WipedMemory&) const = default;
};

using SecretText = std::basic_string<char, std::char_traits<char>, WipedMemory<char>>;

// A short text stands in the object itself, which no allocator sees.
template <class Text>
void Wipe(Text& text) {
  explicit_bzero(text.data(), text.size());
  text.clear();
}

}  // namespace hostlink
