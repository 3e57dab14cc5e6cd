// How a message looks on the line and how files are sealed. It knows nothing of the rest of the host link, so that the
// test host speaks with the same code.
#pragma once

#include <array>
#include <cstdint>
#include <optional>
#include <string>
#include <string_view>

#include "platform/base/text.h"

namespace hostlink {

// ---- numbers, the low byte first
std::string Bytes(std::uint64_t number, int size);
std::uint64_t Number(std::string_view bytes);  // of all its bytes, at most 8

using Key = std::array<std::uint8_t, 8>;
std::optional<Key> KeyFromHex(std::string_view digits);  // 16 hexadecimal digits
std::uint32_t Crc32(std::string_view data);
std::string RandomBytes(int size);  // throws std::runtime_error when the system gives none

// ---- sealed blocks: messages, state files, definitions
// 8 random bytes, check value, length and data, enciphered; 16 to 23 bytes longer than the data, a multiple of 8.
std::string Seal(const Key& key, std::string_view data);
std::optional<std::string> Open(const Key& key, std::string_view block);  // nothing when a single bit is wrong
bool IsSealedWith(const Key& key, std::string_view block);  // as its head tells, whatever became of the rest

// ---- blocks of 8 bytes, each for itself, as sold PINs come
std::string Encipher(const Key& key, std::string_view blocks);
std::string Decipher(const Key& key, std::string_view blocks);

// ---- messages
inline constexpr int kHeaderSize = 30, kSmallestBlock = 24, kLargestBlock = 8448;

enum class Kind : std::uint8_t {
  Complete = 0,  // request: do it at once
  Hold = 1,      // request: keep the transaction open until told
  Settled = 2,   // reply: nothing is held
  Held = 3,      // reply: held until confirmed or undone
  Advice = 4,    // request: of a sale that the chip refused; note it, book nothing
};
struct Header {
  Kind kind = Kind::Complete;
  std::uint16_t code = 0;
  std::uint32_t number = 0;
  std::string store, terminal;  // 8 characters on the line: shorter ones end in blanks there, longer ones are cut
  std::string result = {};      // reply: "00", "FA", "248"
  std::uint16_t timeOut = 0;    // reply: seconds to wait for replies from now on; 0 as before
};
// A reply says itself what became of the transaction, and repeats code, number, store and terminal of its request.
bool Answers(const Header& reply, const Header& request);
struct Message {
  Header header;
  std::string body;
};

// The whole frame, length included. Throws std::length_error when the message does not fit.
std::string PackFrame(const Key& key, const Header& header, std::string_view body);
// The length of the block that follows, from the two bytes in front of it; 0 when no frame has that length.
std::size_t BlockSize(std::string_view length);
// `why` names the fault, for the trace.
std::optional<Message> UnpackFrame(const Key& key, std::string_view block, std::string& why);

}  // namespace hostlink
