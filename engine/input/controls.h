#pragma once
#include <cstdint>
#include <string_view>
#include <vector>

#include "engine/input/keys.h"

namespace engine {

// Everything on any device that can be pressed or moved, numbered in one row: 0 is at rest, 1 and -1 are the ends.
enum class Control : std::uint16_t {
  FirstKey = 0,
  FirstPadButton = 256,
  FirstPadAxis = FirstPadButton + 32,
  FirstStickButton = FirstPadAxis + 8,
  FirstStickAxis = FirstStickButton + 16,
  FirstFinger = FirstStickAxis + 4,  // pressed or not, the first ten to come down
  TouchPosition = FirstFinger + 10,  // where the primary finger is: 1 while there is one
  Count,
};

constexpr Control ControlAt(Control first, int index) { return static_cast<Control>(static_cast<int>(first) + index); }
constexpr Control ControlOf(Key key) { return ControlAt(Control::FirstKey, static_cast<int>(key)); }

// A whole control, or one half of an axis read as a button.
struct ControlPart {
  engine::Control Control = engine::Control::FirstKey;
  int Side = 0;  // 1 or -1: only that half, as a value above 0
  float From(float value) const { return Side == 0 ? value : value * static_cast<float>(Side); }
};

// "<Keyboard>/shift", "<Gamepad>/leftStick/left", "<Touchscreen>/position". Shift is two keys. None: there is no such.
std::vector<ControlPart> ControlsAt(std::string_view path);

}  // namespace engine
