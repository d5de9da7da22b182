/*
 * Translates paths as bindings write them into numbers of controls. ControlsAt splits a path into
 * device and name, then searches the tables or rules of that device. The tables hold places within
 * the device's block of Control, the same ones at which Input stores the values, so both sides
 * have to agree on them.
 */
#include "engine/input/controls.h"

#include <SDL_gamecontroller.h>

#include <span>

namespace engine {
namespace {

// Index counts from the first control of the block that is passed to Find. Side is that of
// ControlPart: 0 for the whole control, 1 or -1 for one half of an axis.
struct NamedControl {
  std::string_view Name;
  int Index;
  int Side = 0;
};

// The library's own button numbers serve as places in the block, since Input sends buttons under
// the same numbers.
constexpr NamedControl PadButtons[] = {
    {"buttonSouth", SDL_CONTROLLER_BUTTON_A},
    {"buttonEast", SDL_CONTROLLER_BUTTON_B},
    {"buttonWest", SDL_CONTROLLER_BUTTON_X},
    {"buttonNorth", SDL_CONTROLLER_BUTTON_Y},
    {"select", SDL_CONTROLLER_BUTTON_BACK},
    {"start", SDL_CONTROLLER_BUTTON_START},
    {"leftStickPress", SDL_CONTROLLER_BUTTON_LEFTSTICK},
    {"rightStickPress", SDL_CONTROLLER_BUTTON_RIGHTSTICK},
    {"leftShoulder", SDL_CONTROLLER_BUTTON_LEFTSHOULDER},
    {"rightShoulder", SDL_CONTROLLER_BUTTON_RIGHTSHOULDER},
    {"dpad/up", SDL_CONTROLLER_BUTTON_DPAD_UP},
    {"dpad/down", SDL_CONTROLLER_BUTTON_DPAD_DOWN},
    {"dpad/left", SDL_CONTROLLER_BUTTON_DPAD_LEFT},
    {"dpad/right", SDL_CONTROLLER_BUTTON_DPAD_RIGHT},
};

// Up is positive here, unlike in the library that reads the gamepad.
constexpr NamedControl PadAxes[] = {
    {"leftStick", SDL_CONTROLLER_AXIS_LEFTX},
    {"leftStick", SDL_CONTROLLER_AXIS_LEFTY},
    {"rightStick", SDL_CONTROLLER_AXIS_RIGHTX},
    {"rightStick", SDL_CONTROLLER_AXIS_RIGHTY},
    {"leftStick/x", SDL_CONTROLLER_AXIS_LEFTX},
    {"leftStick/right", SDL_CONTROLLER_AXIS_LEFTX, 1},
    {"leftStick/left", SDL_CONTROLLER_AXIS_LEFTX, -1},
    {"leftStick/y", SDL_CONTROLLER_AXIS_LEFTY},
    {"leftStick/up", SDL_CONTROLLER_AXIS_LEFTY, 1},
    {"leftStick/down", SDL_CONTROLLER_AXIS_LEFTY, -1},
    {"rightStick/x", SDL_CONTROLLER_AXIS_RIGHTX},
    {"rightStick/right", SDL_CONTROLLER_AXIS_RIGHTX, 1},
    {"rightStick/left", SDL_CONTROLLER_AXIS_RIGHTX, -1},
    {"rightStick/y", SDL_CONTROLLER_AXIS_RIGHTY},
    {"rightStick/up", SDL_CONTROLLER_AXIS_RIGHTY, 1},
    {"rightStick/down", SDL_CONTROLLER_AXIS_RIGHTY, -1},
    {"leftTrigger", SDL_CONTROLLER_AXIS_TRIGGERLEFT},
    {"rightTrigger", SDL_CONTROLLER_AXIS_TRIGGERRIGHT},
};

// "stick" stands here twice, so that it yields both axes, x before y. Up is the positive half of
// axis 1, as Input flips that axis.
constexpr NamedControl StickAxes[] = {{"stick", 0},          {"stick", 1},   {"stick/x", 0},     {"stick/right", 0, 1},
                                      {"stick/left", 0, -1}, {"stick/y", 1}, {"stick/up", 1, 1}, {"stick/down", 1, -1}};

constexpr NamedControl StickButtons[] = {{"trigger", 0}, {"button2", 1}, {"button3", 2}, {"button4", 3}};

void Find(std::span<const NamedControl> table, Control first, std::string_view name, std::vector<ControlPart>& found) {
  for (const NamedControl& named : table) {
    // Goes on after a match, because a stick has one entry for each axis. "leftStick" adds two
    // parts, "leftStick/left" one with side -1.
    if (named.Name == name) found.push_back({ControlAt(first, named.Index), named.Side});
  }
}

void FindKey(std::string_view name, std::vector<ControlPart>& found) {
  // Names without a side stand for both keys, and BoundControls::Value takes whichever is pressed.
  const auto either = [&](Key left, Key right) { found = {{ControlOf(left)}, {ControlOf(right)}}; };
  if (name == "shift") return either(Key::LeftShift, Key::RightShift);
  if (name == "ctrl") return either(Key::LeftCtrl, Key::RightCtrl);
  if (name == "alt") return either(Key::LeftAlt, Key::RightAlt);
  // An unknown key adds nothing; the empty result is reported where the binding is made.
  if (const auto key = KeyNamed(name)) found.push_back({ControlOf(*key)});
}

void FindTouch(std::string_view name, std::vector<ControlPart>& found) {
  if (name == "position" || name == "primaryTouch/position") found.push_back({Control::TouchPosition});
  if (name == "press" || name == "primaryTouch/press") found.push_back({Control::FirstFinger});
  // Exactly one digit fits into 12 characters: "touch3/press" is the finger at place 3, while
  // "touch10/press" has 13 and is not found. Counting starts at 0, so "touch0/press" is the same
  // control as "press".
  if (name.size() == 12 && name.starts_with("touch") && name.ends_with("/press") && name[5] >= '0' && name[5] <= '9') {
    found.push_back({ControlAt(Control::FirstFinger, name[5] - '0')});
  }
}

}  // namespace

std::vector<ControlPart> ControlsAt(std::string_view path) {
  std::vector<ControlPart> found;
  // In "<Gamepad>/leftStick/left" the cut is at 8, which gives "<Gamepad>" and "leftStick/left".
  // Further slashes belong to the name.
  const std::size_t cut = path.find(">/");
  if (cut == path.npos) return found;
  const std::string_view device = path.substr(0, cut + 1), name = path.substr(cut + 2);
  if (device == "<Keyboard>") FindKey(name, found);
  if (device == "<Touchscreen>") FindTouch(name, found);
  if (device == "<Gamepad>") {
    // Buttons and axes share no name, so at most one of the two searches finds something.
    Find(PadButtons, Control::FirstPadButton, name, found);
    Find(PadAxes, Control::FirstPadAxis, name, found);
  }
  if (device == "<Joystick>") {
    Find(StickButtons, Control::FirstStickButton, name, found);
    Find(StickAxes, Control::FirstStickAxis, name, found);
  }
  return found;
}

}  // namespace engine
