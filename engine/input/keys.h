#pragma once
#include <cstdint>
#include <optional>
#include <string_view>

namespace engine {

// Keys by their position on the keyboard, so that W A S D lie together in every country. The numbers are the USB usage
// IDs.
// clang-format off
enum class Key : std::uint16_t {
  None,
  A = 4, B, C, D, E, F, G, H, I, J, K, L, M, N, O, P, Q, R, S, T, U, V, W, X, Y, Z,
  Digit1, Digit2, Digit3, Digit4, Digit5, Digit6, Digit7, Digit8, Digit9, Digit0,
  Enter, Escape, Backspace, Tab, Space, Minus, Equals, LeftBracket, RightBracket, Backslash,
  Semicolon = 51, Quote, Backquote, Comma, Period, Slash, CapsLock,
  F1, F2, F3, F4, F5, F6, F7, F8, F9, F10, F11, F12,
  Insert = 73, Home, PageUp, Delete, End, PageDown, RightArrow, LeftArrow, DownArrow, UpArrow,
  NumpadEnter = 88,
  LeftCtrl = 224, LeftShift, LeftAlt, LeftMeta, RightCtrl, RightShift, RightAlt, RightMeta,
  Count = 256,
};
// clang-format on

// "a", "space", "leftArrow", "f1": the names that bindings and input scripts use.
std::optional<Key> KeyNamed(std::string_view name);

}  // namespace engine
