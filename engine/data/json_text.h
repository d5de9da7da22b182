#pragma once
#include <string>
#include <string_view>

#include "engine/data/describe.h"

namespace engine {

// Records as JSON text, for what services and stored files exchange. Members go by the names that the record's Describe
// gives. Reading takes names in any letter case, passes over what the record does not have, and leaves a field as it is
// where the text says null. Writing leaves nulls out, and enumerations are numbers.

// The most levels of lists and records within each other. Each takes some of the stack while it is read.
inline constexpr int DeepestJson = 256;

// Calls `read` with the parsed text. Throws FormatError for text that cannot be parsed or does not fit.
void ParseJson(std::string_view text, void (*read)(void* to, const DataNode& data, const Reader& reader), void* to);
std::string WriteJson(void (*write)(const void* from, DataWriter& data), const void* from);

template <class T>
void OverwriteFromJson(std::string_view text, T& to) {
  const auto read = [](void* to, const DataNode& data, const Reader& reader) {
    Value<T>::Read(*static_cast<T*>(to), data, reader);
  };
  ParseJson(text, read, &to);
}
template <class T>
T FromJson(std::string_view text) {
  T record{};
  OverwriteFromJson(text, record);
  return record;
}
template <class T>
std::string ToJson(const T& record) {
  return WriteJson([](const void* from, DataWriter& data) { Value<T>::Write(*static_cast<const T*>(from), data); },
                   &record);
}

}  // namespace engine
