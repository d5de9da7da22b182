/*
 * Turns single JSON values into C++ types in two ways. The Read functions look at the stored kind
 * and fall back to 0, false, none or an empty result. The ConvertTo functions go through Text and
 * number parsing, and throw FormatError when that fails. They build on each other: int uses int64,
 * int64 falls back to double, and float and bool use double, so a change to the double version
 * reaches all of these.
 */
#include "framework/json/json_tools.h"

#include <cmath>

#include "engine/text/text.h"
#include "framework/json/mini_json.h"

namespace Ostrel::Nembra::Utilities {

std::optional<std::string> JsonTools::ReadString(const JsonValue& value) {
  const std::string* text = value.As<std::string>();
  return text ? std::optional(*text) : std::nullopt;
}

bool JsonTools::ReadBool(const JsonValue& value) {
  const bool* flag = value.As<bool>();
  return flag && *flag;
}

std::int64_t JsonTools::ReadInt64(const JsonValue& value) {
  const std::int64_t* number = value.As<std::int64_t>();
  return number ? *number : 0;
}
std::int32_t JsonTools::ReadInt(const JsonValue& value) { return static_cast<std::int32_t>(ReadInt64(value)); }
// A negative number wraps around: -1 becomes 4294967295.
std::uint32_t JsonTools::ReadUInt(const JsonValue& value) { return static_cast<std::uint32_t>(ReadInt64(value)); }

std::uint64_t JsonTools::ReadUInt64(const JsonValue& value) {
  const std::uint64_t* number = value.As<std::uint64_t>();
  return number ? *number : static_cast<std::uint64_t>(ReadInt64(value));
}

double JsonTools::ReadDouble(const JsonValue& value) {
  if (const double* number = value.As<double>()) return *number;
  if (const float* number = value.As<float>()) return *number;
  // Whole numbers are stored as another kind and arrive here; texts, flags and null end as 0.
  return static_cast<double>(ReadInt64(value));
}

Vec3 JsonTools::ReadVector3(const JsonValue& value) {
  Vec3 vector{0};
  if (const auto numbers = ReadFloatList(value)) {
    // A list of another length leaves the zero vector.
    if (numbers->size() == 3) vector = {(*numbers)[0], (*numbers)[1], (*numbers)[2]};
  } else if (const std::string* text = value.As<std::string>()) {
    const std::vector<std::string> parts = Split(Replace(Replace(*text, "(", ""), ")", ""), ",");
    // The text "(1, 2)" gives 1, 2, 0, and a part that is no number gives 0. With more than three
    // parts the loop never runs, and the vector stays zero.
    for (std::size_t i = 0; parts.size() <= 3 && i < parts.size(); ++i)
      vector[i] = ParseNumber<float>(Trim(parts[i])).value_or(0);
  }
  return vector;
}

std::optional<std::vector<std::vector<std::optional<std::string>>>> JsonTools::ReadStringListList(
    const JsonValue& value) {
  const JsonList* lists = value.As<JsonList>();
  if (!lists) return {};
  std::vector<std::vector<std::optional<std::string>>> all;
  for (const JsonValue& list : *lists) {
    // An element that is no list is left out, so later lists move up; inside a list, an element
    // that is no text stays as none.
    if (auto texts = ReadList(list, ReadString)) all.push_back(std::move(*texts));
  }
  return all;
}

std::string JsonTools::Text(const JsonValue& value) {
  if (const std::string* text = value.As<std::string>()) return *text;
  // Flags are handled before toJson to get a capital letter, which SameInTypeOfSecond sees when it
  // compares texts.
  if (const bool* flag = value.As<bool>()) return *flag ? "True" : "False";
  return value.IsNull() ? "" : toJson(value);
}

std::string JsonTools::WriteDictionaryIntInt(const OrderedMap<int, int>& map) {
  JsonDictionary texts;
  for (const auto& [key, value] : map) texts.Set(std::to_string(key), value);
  return toJson(std::move(texts));
}

template <>
std::string JsonTools::ConvertTo<std::string>(const JsonValue& value) {
  return Text(value);
}

template <>
double JsonTools::ConvertTo<double>(const JsonValue& value) {
  if (value.IsNull()) return 0;
  // Must come before the parsing, since the text "True" is no number.
  if (const bool* flag = value.As<bool>()) return *flag;
  const auto number = ParseNumber<double>(Trim(Text(value)));
  if (!number) throw FormatError("\"" + Text(value) + "\" is no number.");
  return *number;
}
template <>
float JsonTools::ConvertTo<float>(const JsonValue& value) {
  return static_cast<float>(ConvertTo<double>(value));
}
template <>
std::int64_t JsonTools::ConvertTo<std::int64_t>(const JsonValue& value) {
  if (const auto whole = ParseNumber<std::int64_t>(Trim(Text(value)))) return *whole;  // a double would round it
  // Fractions, flags and null get here. Halves go to the even neighbour: 2.5 gives 2 and 3.5 gives
  // 4.
  const double number = RoundHalfToEven(ConvertTo<double>(value));
  // Written as a negated "less than" so that NaN, for which each such comparison is false, throws
  // as well.
  if (!(std::abs(number) < 9223372036854775808.0)) throw FormatError(Text(value) + " is too great a number.");
  return static_cast<std::int64_t>(number);
}
template <>
int JsonTools::ConvertTo<int>(const JsonValue& value) {
  const std::int64_t number = ConvertTo<std::int64_t>(value);
  // The cast keeps only the low 32 bits, so a changed value shows that the number did not fit:
  // 4294967297 would become 1.
  if (number != static_cast<int>(number)) throw FormatError(Text(value) + " is too great a number.");
  return static_cast<int>(number);
}
template <>
bool JsonTools::ConvertTo<bool>(const JsonValue& value) {
  // Texts must spell true or false, so "1" throws although the number 1 is true.
  if (const std::string* text = value.As<std::string>()) {
    if (EqualsIgnoringCase(*text, "true")) return true;
    if (EqualsIgnoringCase(*text, "false")) return false;
    throw FormatError("\"" + *text + "\" is neither true nor false.");
  }
  return ConvertTo<double>(value) != 0;
}

}  // namespace Ostrel::Nembra::Utilities
