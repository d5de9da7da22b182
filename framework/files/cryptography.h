#pragma once
#include <cstdint>
#include <functional>
#include <span>
#include <string>
#include <vector>

#include "engine/errors/errors.h"
#include "framework/names.h"

namespace Ostrel::Nembra::Utilities {

struct Crc32 {
  static std::uint32_t Calculate(std::span<const std::uint8_t> buffer) {  // the variant that PNG files use
    std::uint32_t checksum = ~0u;
    for (const std::uint8_t byte : buffer) {
      checksum ^= byte;
      for (int bit = 0; bit < 8; ++bit) checksum = checksum >> 1 ^ (checksum & 1 ? 0xEDB88320u : 0);
    }
    return ~checksum;
  }
};

// Placeholder for a device's own decryption, which desktops lack: the callback is never called.
struct Cipher {
  static void Decrypt(const std::string& text, const std::function<void(std::string)>& onDecryptComplete) {
    Check(text, onDecryptComplete != nullptr);
  }
  static void DecryptList(const std::string& text,
                          const std::function<void(std::vector<std::string>)>& onDecryptListComplete) {
    Check(text, onDecryptListComplete != nullptr);
  }

 private:
  static void Check(const std::string& text, bool callback) {
    if (text.empty() || !callback) throw InvalidArgument("Text and callback must not be null");
  }
};

}  // namespace Ostrel::Nembra::Utilities
