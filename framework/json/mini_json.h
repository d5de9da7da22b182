#pragma once
#include <optional>
#include <string>
#include <string_view>

#include "framework/json/json_value.h"

namespace Ostrel::Nembra::Utilities {

// The framework's own lenient JSON: commas may be missing or too many, what follows the first value is ignored, unknown
// words read as null. Writes plain ASCII.
class Json {
 public:
  // Text that ends inside a value, or nests too deep, throws FormatError.
  static JsonValue Deserialize(std::string_view json);
  static std::string Serialize(const JsonValue& value, bool format = false);  // `format` adds lines and indents
};

std::string toJson(const JsonValue& value, bool format = false);
// None for null; InvalidCast for any other kind of value.
std::optional<JsonDictionary> dictionaryFromJson(std::string_view json);
std::optional<JsonList> listFromJson(std::string_view json);

namespace JsonHelper {
std::string FormatJsonForSave(std::string_view json);  // lays compact JSON out in lines
}

}  // namespace Ostrel::Nembra::Utilities
