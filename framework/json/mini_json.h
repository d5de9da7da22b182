#pragma once
#include <optional>
#include <string>
#include <string_view>

#include "framework/json/json_value.h"

namespace Ostrel::Nembra::Utilities {

// A lenient JSON parser and writer. Missing and extra commas are accepted, text after the first value is ignored, and
// unknown words count as null. The output is plain ASCII.
class Json {
 public:
  // Throws FormatError when the text ends inside a value or nests too deep.
  static JsonValue Deserialize(std::string_view json);
  static std::string Serialize(const JsonValue& value, bool format = false);  // `format` adds line breaks and indents
};

std::string toJson(const JsonValue& value, bool format = false);
// None for null; both throw InvalidCast for any other kind of value.
std::optional<JsonDictionary> dictionaryFromJson(std::string_view json);
std::optional<JsonList> listFromJson(std::string_view json);

namespace JsonHelper {
std::string FormatJsonForSave(std::string_view json);  // adds line breaks and indents to compact JSON
}

}  // namespace Ostrel::Nembra::Utilities
