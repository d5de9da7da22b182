#pragma once
#include <cstdint>
#include <optional>
#include <string>
#include <vector>

#include "engine/data/describe.h"
#include "engine/errors/errors.h"
#include "engine/math/vector.h"
#include "engine/text/format.h"
#include "engine/text/numbers.h"
#include "framework/collections/ordered_map.h"
#include "framework/json/json_value.h"

namespace Ostrel::Nembra::Utilities {

// The name of an enumeration value, or its number if it has no name.
template <class TEnum>
std::string EnumText(TEnum value) {
  return Format("{0}", value);
}
template <class TEnum>
std::optional<TEnum> EnumFromText(const std::string& text) {
  if (const auto named = EnumFrom<TEnum>(text)) return named;
  const auto number = ParseNumber<std::int64_t>(text);
  return number ? std::optional(static_cast<TEnum>(*number)) : std::nullopt;
}

// Converts a value of a JSON tree. The Read functions accept only fitting kinds, and give a neutral value for others.
// ConvertTo converts whatever it can, and throws FormatError for the rest.
class JsonTools {
 public:
  static std::optional<std::string> ReadString(const JsonValue& value);
  static bool ReadBool(const JsonValue& value);
  static std::int32_t ReadInt(const JsonValue& value);  // of a larger number only the low 32 bits
  static std::uint32_t ReadUInt(const JsonValue& value);
  static std::int64_t ReadInt64(const JsonValue& value);
  static std::uint64_t ReadUInt64(const JsonValue& value);
  static double ReadDouble(const JsonValue& value);
  static float ReadFloat(const JsonValue& value) { return static_cast<float>(ReadDouble(value)); }
  static Vec3 ReadVector3(const JsonValue& value);  // a list of three numbers, or the text "(1, 2, 3)"

  template <class TEnum>
  static TEnum ReadEnum(const JsonValue& value, TEnum otherwise) {
    const std::string* name = value.As<std::string>();
    return name ? EnumFrom<TEnum>(*name).value_or(otherwise) : otherwise;
  }

  // None when the value is no list.
  static std::optional<std::vector<float>> ReadFloatList(const JsonValue& value) { return ReadList(value, ReadFloat); }
  static std::optional<std::vector<int>> ReadIntList(const JsonValue& value) { return ReadList(value, ReadInt); }
  static std::optional<std::vector<bool>> ReadBoolList(const JsonValue& value) { return ReadList(value, ReadBool); }
  static std::optional<std::vector<std::string>> ReadStringList(const JsonValue& value) {
    return ReadList(value, Text);
  }
  static std::optional<std::vector<std::vector<std::optional<std::string>>>> ReadStringListList(const JsonValue& value);
  template <class TEnum>
  static std::optional<std::vector<TEnum>> ReadEnumList(const JsonValue& value) {  // leaves out unknown names
    const JsonList* list = value.As<JsonList>();
    if (!list) return {};
    std::vector<TEnum> members;
    for (const JsonValue& element : *list) {
      const std::string* name = element.As<std::string>();
      if (const auto member = name ? EnumFrom<TEnum>(*name) : std::nullopt) members.push_back(*member);
    }
    return members;
  }

  template <class T>
  static T ConvertTo(const JsonValue& value);

  static std::string Text(const JsonValue& value);  // the value as players would read it
  static std::string WriteDictionaryIntInt(const OrderedMap<int, int>& map);  // compact JSON

 private:
  template <class Read>
  static auto ReadList(const JsonValue& value, Read read)
      -> std::optional<std::vector<std::decay_t<decltype(read(value))>>> {
    const JsonList* list = value.As<JsonList>();
    if (!list) return {};
    std::vector<std::decay_t<decltype(read(value))>> all;
    for (const JsonValue& element : *list) all.push_back(read(element));
    return all;
  }
};

template <>
std::string JsonTools::ConvertTo<std::string>(const JsonValue& value);
template <>
bool JsonTools::ConvertTo<bool>(const JsonValue& value);
template <>
int JsonTools::ConvertTo<int>(const JsonValue& value);
template <>
std::int64_t JsonTools::ConvertTo<std::int64_t>(const JsonValue& value);
template <>
float JsonTools::ConvertTo<float>(const JsonValue& value);
template <>
double JsonTools::ConvertTo<double>(const JsonValue& value);

}  // namespace Ostrel::Nembra::Utilities
