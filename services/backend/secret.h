#pragma once
#include <string>
#include <string_view>

namespace services {

inline constexpr std::size_t SecretLength = 64;
std::string NewSecret();  // 256 random bits as hexadecimal digits
// From which nobody finds the text: what a service keeps of a secret that it must know again. SHA-256, 64 digits.
std::string Fingerprint(std::string_view text);

}  // namespace services
