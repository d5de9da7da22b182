#pragma once
#include <array>
#include <compare>
#include <cstdint>
#include <functional>
#include <optional>
#include <string>
#include <string_view>

namespace engine {

// A unique name for one thing, in all files and on all machines. In data: "0c6e8a1e-6d0b-4c55-9a5e-2f1d3b7a9c42".
struct Guid {
  std::array<std::uint8_t, 16> Bytes{};  // in the order of the text, so both sort alike

  static Guid Random();
  static std::optional<Guid> Parse(std::string_view text);  // 36 characters, any case

  bool IsEmpty() const { return *this == Guid{}; }
  std::string ToString() const;  // 36 characters, lower case
  std::int32_t Hash() const;

  friend auto operator<=>(const Guid&, const Guid&) = default;
};

}  // namespace engine

template <>
struct std::hash<engine::Guid> {
  std::size_t operator()(const engine::Guid& guid) const { return static_cast<std::uint32_t>(guid.Hash()); }
};
