#pragma once
#include <string_view>

namespace engine {

// Whether exactly this text was signed with the key that belongs to the public one, by ed25519. Key and signature are
// hexadecimal digits. False, too, where it cannot be found out.
bool IsSignedBy(std::string_view publicKey, std::string_view text, std::string_view signature);

}  // namespace engine
