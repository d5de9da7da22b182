/*
 * Moves vectors, colours, dates, lists and nested dictionaries in and out of JSON dictionaries,
 * and compares two such dictionaries by content. Readers look an entry up by name, let JsonTools
 * or a parser convert it, and report through a flag or the result whether that worked. What counts
 * as success differs: number lists, hex colours and dates must be readable, while ReadJSONList and
 * ReadDictionary only need the entry to exist. DictionaryEquals and Same call each other to
 * descend through nested values.
 */
#include "framework/json/dictionary_helper.h"

#include <algorithm>

#include "engine/text/text.h"

namespace Ostrel::Nembra::Utilities::DictionaryHelper {

namespace {

// Reads a list of exactly `count` numbers; `otherwise` when the entry is missing or has another length.
template <class V, class Make>
V ReadNumbers(const JsonDictionary& dict, const std::string& name, std::size_t count, V otherwise, bool* found,
              Make make) {
  const JsonValue* value = dict.Find(name);
  const auto numbers = value ? JsonTools::ReadFloatList(*value) : std::nullopt;
  // The length must match, but an element that is no number still counts and reads as 0, because
  // ReadFloat gives 0 for other kinds.
  const bool reads = numbers && numbers->size() == count;
  if (found) *found = reads;
  return reads ? make(*numbers) : otherwise;
}

// Throws FormatError if the first value cannot be converted to the type of the second one.
bool SameInTypeOfSecond(const JsonValue& a, const JsonValue& b) {
  // The kind of b decides: the text "TRUE" equals the flag true, since ConvertTo ignores case.
  if (const bool* const flag = b.As<bool>()) return JsonTools::ConvertTo<bool>(a) == *flag;
  // A flag compares with a number as 1 or 0, so true equals 1. By text it would be "True" against
  // "1".
  if (a.As<bool>() && !b.As<std::string>()) return JsonTools::ConvertTo<double>(a) == JsonTools::ConvertTo<double>(b);
  return JsonTools::Text(a) == JsonTools::Text(b);
}

bool Same(const JsonValue& a, const JsonValue& b) {
  const JsonDictionary *dictionaryA = a.As<JsonDictionary>(), *dictionaryB = b.As<JsonDictionary>();
  if (dictionaryA && dictionaryB) return DictionaryEquals(*dictionaryA, *dictionaryB);
  const JsonList *listA = a.As<JsonList>(), *listB = b.As<JsonList>();
  // Lists need the same length and the same order, unlike dictionaries.
  if (listA && listB) return std::ranges::equal(*listA, *listB, Same);
  // Null must be settled before the conversions, which turn it into 0, false or an empty text and
  // would make it equal to those.
  if (a.IsNull() || b.IsNull()) return a.IsNull() && b.IsNull();
  try {
    return SameInTypeOfSecond(a, b);
  } catch (const FormatError&) {
    // A value that cannot be converted, such as "abc" against true, is merely different.
    return false;
  }
}

}  // namespace

Vec2 ReadVector2(const Dictionary& dict, Name name, Vec2 otherwise, bool* found) {
  return ReadNumbers(dict, name, 2, otherwise, found, [](const auto& n) { return Vec2(n[0], n[1]); });
}
Vec3 ReadVector3(const Dictionary& dict, Name name, Vec3 otherwise, bool* found) {
  return ReadNumbers(dict, name, 3, otherwise, found, [](const auto& n) { return Vec3(n[0], n[1], n[2]); });
}
Quat ReadQuaternion(const Dictionary& dict, Name name, Quat otherwise, bool* found) {
  // AddQuaternion stores x, y, z, w, but the constructor takes w first, so the last number leads.
  return ReadNumbers(dict, name, 4, otherwise, found, [](const auto& n) { return Quat(n[3], n[0], n[1], n[2]); });
}

void WriteColorAsHexString(Dictionary& dict, Name name, Colour colour) {
  std::string text = colour.Text();
  // Seven characters are "#RRGGBB", so the cut drops the alpha digits of an opaque colour.
  if (colour.A == 1) text.resize(7);
  dict.Set(name, text);
}

Colour ReadColorFromHexString(const Dictionary& dict, Name name, bool& found, Colour otherwise) {
  const std::string* text = dict.Find(name) ? dict.Find(name)->As<std::string>() : nullptr;
  const auto colour = text ? Colour::Parse(*text) : std::nullopt;
  found = colour.has_value();
  return colour.value_or(otherwise);
}

Colour ReadColor(const Dictionary& dict, Name name, bool& found) {
  found = false;
  const std::string text = ReadString(dict, name).value_or("");
  const std::size_t open = text.find('('), close = text.find(')');
  // At least one character must stand between the brackets. This also catches a closing bracket
  // before the opening one, for which the unsigned length below would wrap around.
  if (open == text.npos || close == text.npos || close < open + 2) return {0, 0, 0, 1};
  const std::vector<std::string> parts = Split(std::string_view(text).substr(open + 1, close - open - 1), ",");
  if (parts.size() < 3) return {0, 0, 0, 1};
  // With only three parts the alpha is 1, so "RGB(1, 0.5, 0)" is opaque.
  const auto part = [&](std::size_t i) { return i < parts.size() ? JsonTools::ConvertTo<float>(parts[i]) : 1; };
  const Colour colour{part(0), part(1), part(2), part(3)};
  // Set only after all parts are converted, because ConvertTo throws FormatError for a part that
  // is no number.
  found = true;
  return colour;
}

DateTime ReadDateTime(const Dictionary& dict, Name name, bool& found, DateTime otherwise) {
  const DateTime date = DateTime::Parse(ReadString(dict, name).value_or("")).value_or(DateTime());
  // The default DateTime marks a failed read, so a stored date equal to it also counts as not
  // found.
  found = date != DateTime();
  return found ? date : otherwise;
}

void AddDateTimeList(Dictionary& dict, Name name, const std::vector<DateTime>& list) {
  std::vector<std::string> texts;
  for (const DateTime date : list) texts.push_back(date.ToString());
  AddStringList(dict, name, texts);
}

void AddDictionaryStringStringList(Dictionary& dict, Name name, const std::vector<Map<std::string>>& list) {
  JsonList maps;
  for (const Map<std::string>& map : list) {
    JsonDictionary inner;
    for (const auto& [key, value] : map) inner.Set(key, value);
    // An empty map stays in the list as an empty dictionary, which keeps the positions of the
    // others.
    maps.push_back(std::move(inner));
  }
  if (!maps.empty()) dict.AddNew(name, std::move(maps));
}

bool ReadJSONList(const Dictionary& dict, Name name, JsonList& list) {
  const JsonValue* value = dict.Find(name);
  if (!value) return false;
  const JsonList* stored = value->As<JsonList>();
  // An entry of another kind empties the list, and the result is still true.
  list = stored ? *stored : JsonList();
  return true;
}

// Readable dates are appended to what the list already holds. An unreadable one is left out and
// turns the result false, but the dates after it are still read.
bool ReadDateTimeList(const Dictionary& dict, Name name, std::vector<DateTime>& list) {
  std::vector<std::string> texts;
  bool all = ReadStringList(dict, name, texts);
  for (const std::string& text : texts) {
    const DateTime date = DateTime::Parse(text).value_or(DateTime());
    if (date != DateTime()) list.push_back(date);
    all = all && date != DateTime();
  }
  return all;
}

bool ReadDictionary(const Dictionary& dict, Name name, Dictionary& map) {
  const JsonValue* value = dict.Find(name);
  if (!value) return false;
  const Dictionary* stored = value->As<Dictionary>();
  map = stored ? *stored : Dictionary();
  return true;
}

bool ReadDictionaryStringStringList(const Dictionary& dict, Name name, Map<std::vector<std::string>>& map) {
  Dictionary inner;
  if (!ReadDictionary(dict, name, inner)) return false;
  // Cleared only once the entry is found, so a missing one leaves the caller's map as it was. A
  // value that is no list gives its key an empty list.
  map.Clear();
  for (const auto& [key, value] : inner)
    map[key] = JsonTools::ReadStringList(value).value_or(std::vector<std::string>());
  return true;
}

// With equal counts and unique keys, finding each key of a in b is enough; the order of the
// entries does not matter.
bool DictionaryEquals(const Dictionary& a, const Dictionary& b) {
  return a.Count() == b.Count() && std::ranges::all_of(a, [&](const auto& entry) {
           const JsonValue* other = b.Find(entry.first);
           return other && Same(entry.second, *other);
         });
}

}  // namespace Ostrel::Nembra::Utilities::DictionaryHelper
