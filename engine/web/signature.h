#pragma once
#include <string_view>

namespace engine {

// Whether this text was signed with the private key that belongs to `publicKey`, by Ed25519. Key and signature are
// hexadecimal digits. False, too, when the device lacks the library to check it.
bool IsSignedBy(std::string_view publicKey, std::string_view text, std::string_view signature);

}  // namespace engine
