#pragma once
#include <span>
#include <string_view>
#include <utility>
#include <vector>

#include "engine/math/vector.h"

namespace engine {

enum class TouchPhase { None, Began, Moved, Ended, Canceled, Stationary };
inline constexpr std::pair<std::string_view, TouchPhase> TouchPhaseNames[] = {
    {"None", TouchPhase::None},   {"Began", TouchPhase::Began},       {"Moved", TouchPhase::Moved},
    {"Ended", TouchPhase::Ended}, {"Canceled", TouchPhase::Canceled}, {"Stationary", TouchPhase::Stationary}};
constexpr std::span<const std::pair<std::string_view, TouchPhase>> NamesOf(TouchPhase) { return TouchPhaseNames; }

// One finger at one moment.
struct Touch {
  int Id = 0;  // counts up with each finger that lands; 0 when there never was one
  TouchPhase Phase = TouchPhase::None;
  Vec2 Position{0};  // pixels from the bottom left corner of the screen
  double Time = 0;  // seconds on the real-time clock

  bool Down() const {
    return Phase == TouchPhase::Began || Phase == TouchPhase::Moved || Phase == TouchPhase::Stationary;
  }
};

// The fingers on the screen. On desktops the left mouse button is a finger.
class Touchscreen {
 public:
  // Everything that fingers did in this frame, in order. Each finger has exactly one Began and one Ended or Canceled,
  // and a quick tap may have both in one frame. The interface's pointer follows these.
  std::span<const Touch> Samples() const { return samples_; }

  std::span<const Touch> Fingers() const { return fingers_; }  // on the screen now, in the order in which they landed
  bool Pressed() const { return primary_.Down(); }

  // The finger that steers the game, with its last state, also after it was lifted. While no primary finger is down,
  // the next that lands or moves becomes it.
  const Touch& Primary() const { return primary_; }

  Vec2 Size() const { return size_; }  // pixels
  float DotsPerInch() const { return dotsPerInch_; }  // at least 160, even if the screen reports less
  Vec2 Inches(Vec2 pixels) const { return pixels / dotsPerInch_; }

  // Where the mouse is, pressed or not, and how many notches its wheel turned in this frame (y up, x right).
  Vec2 Hover() const { return hover_; }
  Vec2 Wheel() const { return wheel_; }

 private:
  friend class Input;
  static constexpr float LeastDotsPerInch = 160;

  std::vector<Touch> samples_, fingers_;
  Touch primary_;
  Vec2 size_{0}, hover_{0}, wheel_{0};
  float dotsPerInch_ = LeastDotsPerInch;
};

inline constinit Touchscreen* touchscreen = nullptr;  // null on a device without one

}  // namespace engine
