#pragma once
#include <type_traits>

namespace engine {

// An enumeration whose values can be combined. It declares this right behind itself, without a body:
//   void AreFlags(CellWalls);
template <class E>
concept Flags = std::is_enum_v<E> && requires(E e) { AreFlags(e); };

template <Flags E>
constexpr E operator|(E a, E b) {
  return static_cast<E>(static_cast<std::underlying_type_t<E>>(a) | static_cast<std::underlying_type_t<E>>(b));
}
template <Flags E>
constexpr bool HasAll(E set, E flags) {
  return (set | flags) == set;
}

}  // namespace engine
