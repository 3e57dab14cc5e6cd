// Sealed blocks and frames. What comes in may have been damaged or made up: every length is checked before it is used.
#include "hostlink/codec.h"

#include <mbedtls/des.h>
#include <sys/random.h>
#include <zlib.h>

#include <cstring>
#include <stdexcept>

namespace hostlink {

static constexpr std::size_t kSealSize = 16;  // random bytes, check value, length
static constexpr std::size_t kLargestMessage = 64 * 1024;
static constexpr char kVersion = 1;

std::string Bytes(std::uint64_t number, int size) {
  std::string bytes;
  for (; size > 0; --size, number >>= 8) bytes += char(number & 0xFF);
  return bytes;
}
std::uint64_t Number(std::string_view bytes) {
  std::uint64_t number = 0;
  for (auto i = bytes.size(); i-- > 0;) number = number << 8 | std::uint8_t(bytes[i]);
  return number;
}

std::optional<Key> KeyFromHex(std::string_view digits) {
  auto bytes = FromHex(digits);
  Key key{};
  if (!bytes || bytes->size() != key.size()) return {};
  std::memcpy(key.data(), bytes->data(), key.size());
  return key;
}
std::uint32_t Crc32(std::string_view data) {
  return std::uint32_t(crc32(0, reinterpret_cast<const Bytef*>(data.data()), uInt(data.size())));
}
std::string RandomBytes(int size) {
  std::string bytes(std::size_t(size), '\0');
  if (getrandom(bytes.data(), bytes.size(), 0) != size) throw std::runtime_error("no random bytes");
  return bytes;
}

// ---- sealed blocks

static std::string Cipher(const Key& key, std::string_view in, int direction) {
  std::string out(in.size(), '\0');
  std::uint8_t vector[8] = {};
  mbedtls_des_context des;
  mbedtls_des_init(&des);
  (direction == MBEDTLS_DES_ENCRYPT ? mbedtls_des_setkey_enc : mbedtls_des_setkey_dec)(&des, key.data());
  mbedtls_des_crypt_cbc(&des, direction, in.size(), vector, reinterpret_cast<const std::uint8_t*>(in.data()),
      reinterpret_cast<std::uint8_t*>(out.data()));
  mbedtls_des_free(&des);
  return out;
}
std::string Seal(const Key& key, std::string_view data) {
  auto clear = RandomBytes(8) + Bytes(Crc32(data), 4) + Bytes(data.size(), 4);
  clear += data;
  clear.resize((clear.size() + 7) / 8 * 8);
  auto block = Cipher(key, clear, MBEDTLS_DES_ENCRYPT);
  explicit_bzero(clear.data(), clear.size());
  return block;
}
bool IsSealedWith(const Key& key, std::string_view block) {
  if (block.size() < kSealSize) return false;
  auto size = Number(Cipher(key, block.substr(0, kSealSize), MBEDTLS_DES_DECRYPT).substr(12)),
       room = block.size() - kSealSize;
  return size <= room && room - size <= 7;
}
std::optional<std::string> Open(const Key& key, std::string_view block) {
  if (block.size() < kSealSize || block.size() % 8 != 0) return {};
  auto clear = Cipher(key, block, MBEDTLS_DES_DECRYPT);
  std::string_view all(clear), room = all.substr(kSealSize);
  auto check = Number(all.substr(8, 4)), size = Number(all.substr(12, 4));
  if (size > room.size() || room.size() - size > 7) return {};
  if (room.find_first_not_of('\0', size) != room.npos || Crc32(room.substr(0, size)) != check) return {};
  return std::string(room.substr(0, size));
}

static std::string SingleBlocks(const Key& key, std::string_view in, int direction) {
  std::string out;
  for (; in.size() >= 8; in.remove_prefix(8)) out += Cipher(key, in.substr(0, 8), direction);
  return out;
}
std::string Encipher(const Key& key, std::string_view blocks) { return SingleBlocks(key, blocks, MBEDTLS_DES_ENCRYPT); }
std::string Decipher(const Key& key, std::string_view blocks) { return SingleBlocks(key, blocks, MBEDTLS_DES_DECRYPT); }

// ---- messages

// zlib keeps what it reads and writes in memory of its own. That goes the way of all others, on which the program wipes
// what is freed.
static z_stream Stream(std::string_view in) {
  z_stream z{};
  z.zalloc = [](voidpf, uInt count, uInt size) -> voidpf {
    return operator new(std::size_t(count) * size, std::nothrow);
  };
  z.zfree = [](voidpf, voidpf block) { operator delete(block); };
  z.next_in = reinterpret_cast<Bytef*>(const_cast<char*>(in.data()));
  z.avail_in = uInt(in.size());
  return z;
}
static std::string Deflated(std::string_view message) {
  auto z = Stream(message);
  if (deflateInit(&z, Z_DEFAULT_COMPRESSION) != Z_OK) throw std::bad_alloc();
  std::string out(deflateBound(&z, message.size()), '\0');
  z.next_out = reinterpret_cast<Bytef*>(out.data());
  z.avail_out = uInt(out.size());
  deflate(&z, Z_FINISH);  // at once: there is room for all of it
  out.resize(z.total_out);
  deflateEnd(&z);
  return out;
}
// Piece by piece: a few hundred bytes may stand for gigabytes.
static std::optional<std::string> Inflated(std::string_view stream, std::string& why) {
  auto z = Stream(stream);
  if (inflateInit(&z) != Z_OK) throw std::bad_alloc();
  std::string message;
  char piece[4096];
  int result = Z_OK;
  while (result == Z_OK && message.size() <= kLargestMessage) {
    z.next_out = reinterpret_cast<Bytef*>(piece);
    z.avail_out = sizeof piece;
    result = inflate(&z, Z_NO_FLUSH);
    message.append(piece, sizeof piece - z.avail_out);
  }
  auto left = z.avail_in;
  inflateEnd(&z);
  if (message.size() > kLargestMessage)
    why = "the stream inflates above 64 KiB";
  else if (result != Z_STREAM_END)
    why = "the stream is damaged or does not end";
  else if (left > 0)
    why = "bytes behind the stream";
  else
    return message;
  return {};
}

static std::string Fit(std::string text, std::size_t size) {
  text.resize(size, ' ');
  return text;
}
static std::string Unfit(std::string_view text) { return std::string(text.substr(0, text.find_last_not_of(' ') + 1)); }

bool Answers(const Header& reply, const Header& request) {
  return (reply.kind == Kind::Settled || reply.kind == Kind::Held) && reply.code == request.code &&
         reply.number == request.number && Fit(reply.store, 8) == Fit(request.store, 8) &&
         Fit(reply.terminal, 8) == Fit(request.terminal, 8);
}

std::string PackFrame(const Key& key, const Header& header, std::string_view body) {
  auto message = std::string{kVersion, char(header.kind)} + Bytes(header.code, 2) + Bytes(header.number, 4) +
                 Fit(header.store, 8) + Fit(header.terminal, 8) + Fit(header.result, 3) + '\0' +
                 Bytes(header.timeOut, 2);
  message += body;
  auto block = Seal(key, Deflated(message));
  explicit_bzero(message.data(), message.size());
  if (block.size() > kLargestBlock) throw std::length_error("the message is too long for a frame");
  return Bytes(block.size(), 2) + block;
}

std::size_t BlockSize(std::string_view length) {
  auto size = length.size() < 2 ? 0 : std::size_t(Number(length.substr(0, 2)));
  return size >= kSmallestBlock && size <= kLargestBlock && size % 8 == 0 ? size : 0;
}

std::optional<Message> UnpackFrame(const Key& key, std::string_view block, std::string& why) {
  why.clear();
  if (BlockSize(Bytes(block.size(), 2)) != block.size() || block.empty()) {
    why = "no frame has this length";
    return {};
  }
  auto stream = Open(key, block);
  if (!stream) {
    why = "the block does not open";
    return {};
  }
  auto inflated = Inflated(*stream, why);
  if (!inflated) return {};
  std::string_view message = *inflated;
  std::optional<Message> read;
  if (message.size() < kHeaderSize)
    why = "the header is cut off";
  else if (message[0] != kVersion)
    why = "unknown version";
  else
    read = {{Kind(message[1]), std::uint16_t(Number(message.substr(2, 2))), std::uint32_t(Number(message.substr(4, 4))),
                std::string(message.substr(8, 8)), std::string(message.substr(16, 8)), Unfit(message.substr(24, 3)),
                std::uint16_t(Number(message.substr(28, 2)))},
        std::string(message.substr(kHeaderSize))};
  explicit_bzero(inflated->data(), inflated->size());
  return read;
}

}  // namespace hostlink
