#pragma once
#include <string>
#include <string_view>

namespace engine {

// Texts are UTF-8. Lengths, pieces and escapes that stored data relies on count UTF-16 code units.
// Invalid text in either form becomes U+FFFD.
std::u16string ToUtf16(std::string_view text);
std::string ToUtf8(std::u16string_view text);

void AppendUtf8(std::string& text, char32_t character);
// Takes the first character off a text that is not empty.
char32_t TakeCharacter(std::string_view& text);

}  // namespace engine
