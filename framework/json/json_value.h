#pragma once
#include <concepts>
#include <cstdint>
#include <string>
#include <string_view>
#include <utility>
#include <variant>
#include <vector>

#include "engine/text/format.h"
#include "framework/collections/ordered_map.h"
#include "framework/names.h"

namespace Ostrel::Nembra::Utilities {

class JsonValue;
using JsonList = std::vector<JsonValue>;

// Values by name, in the order in which the names were added.
class JsonDictionary : public OrderedMap<std::string, JsonValue> {
 public:
  JsonDictionary();
  JsonDictionary(std::initializer_list<std::pair<std::string, JsonValue>> entries);

  bool Empty() const { return Count() == 0; }
  void Set(const std::string& name, JsonValue value);  // replaces an existing value
  void AddNew(const std::string& name, JsonValue value);  // throws InvalidArgument when the name exists
};

// A value in JSON text. Parsing gives 64-bit integers, which are unsigned only above the signed range, and doubles.
// Floats are made only by code, and are written with fewer digits.
class JsonValue {
 public:
  using Content = std::variant<std::nullptr_t, bool, std::int64_t, std::uint64_t, float, double, std::string, JsonList,
                               JsonDictionary>;

  JsonValue(std::nullptr_t = nullptr) {}
  template <class T>
  requires std::integral<T> || std::is_enum_v<T> JsonValue(T value) {
    if constexpr (std::is_enum_v<T>) {
      content_ = Format("{0}", value);  // its name, or its number if it has none
    } else if constexpr (std::same_as<T, bool>) {
      content_ = value;
    } else if constexpr (std::same_as<T, char>) {
      content_ = std::string(1, value);
    } else if constexpr (std::unsigned_integral<T> && sizeof(T) == 8) {
      content_ = static_cast<std::uint64_t>(value);
    } else {
      content_ = static_cast<std::int64_t>(value);
    }
  }
  JsonValue(float value) : content_(value) {}
  JsonValue(double value) : content_(value) {}
  JsonValue(std::string value) : content_(std::move(value)) {}
  JsonValue(std::string_view value) : content_(std::string(value)) {}
  JsonValue(const char* value) : content_(std::string(value)) {}
  JsonValue(JsonList value) : content_(std::move(value)) {}
  JsonValue(JsonDictionary value) : content_(std::move(value)) {}

  bool IsNull() const { return content_.index() == 0; }
  template <class T>
  const T* As() const {  // null when the value is of another kind
    return std::get_if<T>(&content_);
  }
  const Content& Get() const { return content_; }

 private:
  Content content_;
};

}  // namespace Ostrel::Nembra::Utilities
