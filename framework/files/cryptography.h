/*
 * Offers a checksum over bytes and a base class for decryption with callbacks. The two do not
 * depend on each other; a subclass of the second overrides the decrypt calls and can reach the
 * stored callbacks.
 */
#pragma once
#include <cstdint>
#include <functional>
#include <span>
#include <string>
#include <utility>
#include <vector>

#include "engine/errors/errors.h"
#include "framework/names.h"

namespace Ostrel::Nembra::Utilities {

struct Crc32 {
  static std::uint32_t Calculate(std::span<const std::uint8_t> buffer) {  // the variant that PNG files use
    // Starts with all bits set and is inverted at the end, so an empty buffer gives 0.
    std::uint32_t checksum = ~0u;
    for (const std::uint8_t byte : buffer) {
      checksum ^= byte;
      // The shift binds tighter than the xor: the value moves right by one bit, and the constant
      // is mixed in if the bit that fell out was 1.
      for (int bit = 0; bit < 8; ++bit) checksum = checksum >> 1 ^ (checksum & 1 ? 0xEDB88320u : 0);
    }
    return ~checksum;
  }
};

// The device's own decryption, which calls back later. Desktops have none: here the callbacks are kept, never called.
class Cipher {
 public:
  virtual ~Cipher() = default;
  virtual void Decrypt(const std::string& text, std::function<void(std::string)> onDecryptComplete) {
    // Checked before storing, so a rejected call leaves the earlier callback in place. An accepted
    // one replaces it.
    Check(text, onDecryptComplete != nullptr);
    OnDecryptComplete_ = std::move(onDecryptComplete);
  }
  virtual void DecryptList(const std::string& text,
                           std::function<void(std::vector<std::string>)> onDecryptListComplete) {
    Check(text, onDecryptListComplete != nullptr);
    OnDecryptListComplete_ = std::move(onDecryptListComplete);
  }

 protected:
  std::function<void(std::string)> OnDecryptComplete_;
  std::function<void(std::vector<std::string>)> OnDecryptListComplete_;

 private:
  static void Check(const std::string& text, bool callback) {
    if (text.empty() || !callback) throw InvalidArgument("Text and callback must not be null");
  }
};

}  // namespace Ostrel::Nembra::Utilities
