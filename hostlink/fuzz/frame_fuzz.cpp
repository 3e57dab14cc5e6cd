// What comes from the line, at each depth: a block, the stream in it, the message in that.
#include <zlib.h>

#include <cstdlib>

#include "hostlink/codec.h"

using namespace hostlink;

static std::string Deflated(std::string_view text) {
  auto size = compressBound(text.size());
  std::string stream(size, '\0');
  compress(reinterpret_cast<Bytef*>(stream.data()), &size, reinterpret_cast<const Bytef*>(text.data()), text.size());
  stream.resize(size);
  return stream;
}

extern "C" int LLVMFuzzerTestOneInput(const std::uint8_t* data, std::size_t size) {
  if (size == 0) return 0;
  const Key key{1, 35, 69, 103, 137, 171, 205, 239};
  std::string_view input(reinterpret_cast<const char*>(data) + 1, size - 1);
  auto depth = data[0] % 3;
  auto block = depth == 0 ? std::string(input) : Seal(key, depth == 1 ? std::string(input) : Deflated(input));

  std::string why;
  auto message = UnpackFrame(key, block, why);
  if (message.has_value() != why.empty()) std::abort();
  if (!message) return 0;
  auto again = UnpackFrame(key, PackFrame(key, message->header, message->body).substr(2), why);
  if (!again || again->body != message->body || again->header.number != message->header.number) std::abort();
  return 0;
}
