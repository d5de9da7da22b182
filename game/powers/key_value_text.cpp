/*
 * Parses a settings text into a list of pairs and looks values up by key. The constructor does all
 * the parsing, and Text and Number build on Find. SearchForValue works on the raw text instead,
 * without trimming or the check for duplicates.
 */
#include "game/powers/key_value_text.h"

#include "engine/errors/errors.h"
#include "engine/text/format.h"
#include "engine/text/numbers.h"
#include "engine/text/text.h"

namespace Vantor::Powers {

KeyValueText::KeyValueText(std::string_view text) {
  for (const std::string& entry : Split(text, ",")) {
    const std::vector<std::string> pieces = Split(entry, "=");
    if (pieces.size() < 2) continue;
    const std::string key(Trim(pieces[0]));
    // Must run before the entry is stored, or it would find itself.
    if (Find(key)) throw FormatError(Format("'{0}' stands twice in '{1}'", key, text));
    values_.emplace_back(key, Trim(pieces[1]));
  }
}

// The result points into this object and must not outlive it.
const std::string* KeyValueText::Find(std::string_view key) const {
  for (const auto& [known, value] : values_) {
    if (known == key) return &value;
  }
  return nullptr;
}

const std::string& KeyValueText::Text(std::string_view key) const {
  if (const std::string* const text = Find(key)) return *text;
  throw FormatError(Format("It names no {0}", key));
}

float KeyValueText::Number(std::string_view key, float otherwise) const {
  // A missing key gives the fallback, but a value that cannot be read is an error.
  const std::string* const text = Find(key);
  if (!text) return otherwise;
  if (const auto number = ParseNumber<float>(*text)) return *number;
  throw FormatError(Format("{0} is no number: '{1}'", key, *text));
}

std::optional<std::string> KeyValueText::SearchForValue(std::string_view text, std::string_view key) {
  for (const std::string& entry : Split(text, ",")) {
    // The key may also match inside a value: "shield" finds "Power=SubPower_Shield" and gives
    // "SubPower_Shield".
    if (ToLower(entry).find(ToLower(key)) == std::string::npos) continue;
    const std::vector<std::string> pieces = Split(entry, "=");
    return pieces.size() < 2 ? std::nullopt : std::optional(pieces[1]);
  }
  return std::nullopt;
}

}  // namespace Vantor::Powers
