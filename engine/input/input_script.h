#pragma once
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/input/keys.h"
#include "engine/input/touchscreen.h"

namespace engine {

class Input;

// Plays keys and touches from a text with one of them in each line, so that people and tests can play the game by
// script:
//
//   0.5  key space          pressed and let go
//   1    key w for 0.8      held for 0.8 seconds
//   +0.3 swipe left         0.3 seconds after the line above; also right, up, down; from the middle of the screen
//   +0.2 swipe up at 20 50
//   2.5  tap 50 10          places are percent of the screen's width and height, from the bottom left
//   +1   hold 50 50 for 0.6
//   +1   drag 50 20 to 50 80 for 0.4
//   +1   type Ada
//
// Times are seconds of real time since the script began. Lines that start with # and empty lines are left out.
class InputScript {
 public:
  // Throws FormatError, naming the line.
  static InputScript Read(std::string_view text);

  // Sends the events that are due by `now`. Call it each frame before Input::Update; the first call begins the script.
  void Play(Input& input, const Touchscreen& screen, double now);
  bool Finished() const { return next_ == steps_.size(); }

 private:
  friend class ScriptReader;
  struct Step {
    double Time = 0;
    engine::Key Key = engine::Key::None;
    bool Down = false;
    TouchPhase Phase = TouchPhase::None;
    int Finger = 0;
    Vec2 Place{0};  // 0 to 1 of the screen's width and height
    Vec2 Inches{0};  // added to Place
    std::string Text = {};
  };

  std::vector<Step> steps_;  // the steps in the order of their times
  std::size_t next_ = 0;
  std::optional<double> begun_;  // real time
};

}  // namespace engine
