/*
 * Makes, reads and writes 16-byte identifiers. Parse and ToString walk the bytes in the same order
 * and share one rule for the dashes, so Parse reads back what ToString writes.
 */
#include "engine/text/guid.h"

#include <unistd.h>

#include <charconv>
#include <cstring>

#include "engine/errors/errors.h"

namespace engine {

static bool IsDashPlace(std::size_t place) { return place == 8 || place == 13 || place == 18 || place == 23; }

Guid Guid::Random() {
  Guid guid;
  // std::random_device would take some 100 µs for these bytes on some machines.
  if (getentropy(guid.Bytes.data(), guid.Bytes.size())) throw InvalidOperation("The system gives no random numbers");
  guid.Bytes[6] = 0x40 | (guid.Bytes[6] & 0x0F);  // marks it as a random GUID, version 4
  // Sets the top two bits to 10, the variant that goes with version 4: 0xFF becomes 0xBF.
  guid.Bytes[8] = 0x80 | (guid.Bytes[8] & 0x3F);
  return guid;
}

std::optional<Guid> Guid::Parse(std::string_view text) {
  if (text.size() != 36) return {};
  Guid guid;
  std::size_t place = 0;
  for (std::uint8_t& byte : guid.Bytes) {
    if (IsDashPlace(place) && text[place++] != '-') return {};
    const char* const digits = text.data() + place;
    // Both characters must be hexadecimal digits: at "4g" the reading stops after one, and the
    // text is refused.
    if (std::from_chars(digits, digits + 2, byte, 16).ptr != digits + 2) return {};
    place += 2;
  }
  return guid;
}

std::string Guid::ToString() const {
  std::string text;
  text.reserve(36);
  for (const std::uint8_t byte : Bytes) {
    if (IsDashPlace(text.size())) text += '-';
    text += "0123456789abcdef"[byte >> 4];
    text += "0123456789abcdef"[byte & 15];
  }
  return text;
}

std::int32_t Guid::Hash() const {
  std::uint32_t words[4];
  // Copies the bytes, since the array need not be aligned for 32-bit words.
  std::memcpy(words, Bytes.data(), 16);
  return static_cast<std::int32_t>(words[0] ^ words[1] ^ words[2] ^ words[3]);
}

}  // namespace engine
