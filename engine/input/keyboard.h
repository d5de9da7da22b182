#pragma once
#include <bitset>
#include <span>
#include <string>
#include <vector>

#include "engine/input/keys.h"

namespace engine {

// One key stroke for text entries: a key that is held down repeats it.
struct KeyStroke {
  engine::Key Key = engine::Key::None;
  bool Ctrl = false, Shift = false;
};

// The state of the keyboard in this frame.
class Keyboard {
 public:
  bool Present() const { return true; }  // always there on a desktop; a phone build must ask its system
  bool IsDown(Key key) const { return down_[Index(key)]; }
  bool WasPressed(Key key) const { return pressed_[Index(key)]; }  // in this frame
  bool WasReleased(Key key) const { return released_[Index(key)]; }  // in this frame
  bool AnythingPressed() const { return pressed_.any(); }  // in this frame
  bool BackPressed() const { return WasPressed(Key::Escape); }  // the back key of phones arrives as Escape

  std::span<const KeyStroke> Strokes() const { return strokes_; }  // in this frame, in order
  const std::string& TypedText() const { return typed_; }  // in this frame, UTF-8

 private:
  friend class Input;
  static std::size_t Index(Key key) { return static_cast<std::size_t>(key); }

  std::bitset<static_cast<std::size_t>(Key::Count)> down_, pressed_, released_;
  std::vector<KeyStroke> strokes_;
  std::string typed_;
};

inline constinit Keyboard* keyboard = nullptr;

}  // namespace engine
