#pragma once
#include <string>
#include <type_traits>
#include <typeinfo>

#include "engine/data/describe.h"

namespace engine {

std::string NameOfClass(const std::type_info& type);  // the registered name; "object" for an interface that has none
std::string TextOfRecord(const TypeInfo& type);  // "{Time: number, Count: whole number}"
std::string TextOfParts(bool (*fits)(Part& part));  // the classes that a list of different ones may hold

// Tells authors of data files what a field takes. Where a kind of value has no words here, its default value explains
// it.
template <class T>
struct DataKind {
  static std::string Text() {
    if constexpr (std::same_as<T, bool>) {
      return "true or false";
    } else if constexpr (std::is_enum_v<T>) {
      std::string names;
      for (const auto& [name, value] : EnumNames<T>(NamesOf(T())))
        names.append(names.empty() ? "" : " | ").append(name);
      return names;
    } else if constexpr (std::integral<T>) {
      return "whole number";
    } else if constexpr (std::floating_point<T>) {
      return "number";
    } else if constexpr (std::same_as<T, std::string>) {
      return "text";
    } else if constexpr (std::same_as<T, Quat>) {
      return "[x, y, z] in degrees";
    } else if constexpr (requires { Value<T>::Type(); }) {
      return TextOfRecord(Value<T>::Type());
    } else {
      return "";
    }
  }
};
template <class T>
struct DataKind<std::vector<T>> {
  static std::string Text() { return "list of " + DataKind<T>::Text(); }
};
template <class T, std::size_t N>
struct DataKind<std::array<T, N>> {
  static std::string Text() { return "list of " + std::to_string(N) + " × " + DataKind<T>::Text(); }
};
template <class T>
struct DataKind<std::optional<T>> {
  static std::string Text() { return DataKind<T>::Text() + ", or null"; }
};
template <class T>
struct DataKind<Ref<T>> {
  static std::string Text() { return "reference to a " + NameOfClass(typeid(T)); }
};
template <class I>
struct DataKind<std::unique_ptr<I>> {
  static std::string Text() {
    return TextOfParts([](Part& part) { return dynamic_cast<I*>(&part) != nullptr; });
  }
};

}  // namespace engine
