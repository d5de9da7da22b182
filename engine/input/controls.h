#pragma once
#include <cstdint>
#include <string_view>
#include <vector>

#include "engine/input/keys.h"

namespace engine {

// Every control of every device: keys, buttons, axes, fingers. Its value is 0 at rest and goes from -1 to 1.
enum class Control : std::uint16_t {
  FirstKey = 0,
  FirstPadButton = 256,
  FirstPadAxis = FirstPadButton + 32,
  FirstStickButton = FirstPadAxis + 8,
  FirstStickAxis = FirstStickButton + 16,
  FirstFinger = FirstStickAxis + 4,  // pressed or not; one for each of the first ten fingers
  TouchPosition = FirstFinger + 10,  // the position of the primary finger: 1 while there is one
  Count,
};

constexpr Control ControlAt(Control first, int index) { return static_cast<Control>(static_cast<int>(first) + index); }
constexpr Control ControlOf(Key key) { return ControlAt(Control::FirstKey, static_cast<int>(key)); }

// A whole control, or one half of an axis read as a button.
struct ControlPart {
  engine::Control Control = engine::Control::FirstKey;
  int Side = 0;  // 1 or -1: only that half, as a positive value
  float From(float value) const { return Side == 0 ? value : value * static_cast<float>(Side); }
};

// The controls at a path such as "<Keyboard>/shift", which is two keys, "<Gamepad>/leftStick", which is its x and its y
// axis, "<Gamepad>/leftStick/left" or "<Touchscreen>/position". Empty when there is none.
std::vector<ControlPart> ControlsAt(std::string_view path);

}  // namespace engine
