#pragma once
#include <string>
#include <string_view>

namespace services {

inline constexpr std::size_t SecretLength = 64;
std::string NewSecret();  // 256 random bits as hexadecimal digits
// SHA-256 as 64 hexadecimal digits. A service stores only this of a secret, and can still recognise the secret.
std::string Fingerprint(std::string_view text);

}  // namespace services
