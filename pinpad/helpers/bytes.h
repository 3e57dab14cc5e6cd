// What goes to a pinpad and comes from it: tracks, keys, PIN blocks. Its memory is overwritten before it is given back,
// also when it grows.
#pragma once

#include <string.h>

#include <initializer_list>
#include <memory>
#include <string_view>
#include <vector>

namespace pinpad {

class Bytes {
 public:
  Bytes() = default;
  Bytes(std::initializer_list<std::string_view> pieces) {
    for (auto piece : pieces) *this += piece;
  }
  Bytes& operator+=(std::string_view more) { return bytes_.insert(bytes_.end(), more.begin(), more.end()), *this; }
  Bytes& operator+=(char byte) { return bytes_.push_back(byte), *this; }
  void Resize(std::size_t size, char fill = 0) { bytes_.resize(size, fill); }

  char* data() { return bytes_.data(); }
  std::size_t size() const { return bytes_.size(); }
  bool empty() const { return bytes_.empty(); }
  operator std::string_view() const { return {bytes_.data(), bytes_.size()}; }

  // Safe at any place, since a peer's lengths cannot be believed: behind the end there is -1, and an empty text.
  int operator[](std::size_t at) const { return at < size() ? static_cast<unsigned char>(bytes_[at]) : -1; }
  std::string_view From(std::size_t at, std::size_t most = std::string_view::npos) const {
    return at < size() ? std::string_view(*this).substr(at, most) : std::string_view();
  }

 private:
  template <class T>
  struct Wiping : std::allocator<T> {
    void deallocate(T* memory, std::size_t count) {
      explicit_bzero(memory, count * sizeof(T));
      std::allocator<T>::deallocate(memory, count);
    }
  };
  std::vector<char, Wiping<char>> bytes_;
};

}  // namespace pinpad
