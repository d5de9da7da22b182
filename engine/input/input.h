#pragma once
#include <memory>
#include <string>
#include <vector>

#include "engine/input/keys.h"
#include "engine/input/touchscreen.h"

union SDL_Event;

namespace engine {

class InputDevices;

// Gathers what the devices send and tells it once a frame, in the order in which it happened: first the state of
// keyboard, touchscreen and gamepad changes, then the actions bound to it hear of it. Works without a window too.
class Input {
 public:
  Input();
  ~Input();

  // For the window's owner: every event it gets, and its size when that changes.
  void HandleEvent(const SDL_Event& event);
  void SetScreen(Vec2 pixels, float dotsPerInch);

  // For scripts, tests and tools. `time` is real time since start-up; what is sent takes effect in the next Update.
  void SendKey(Key key, bool down, double time);
  void SendText(std::string text);
  void SendFinger(int finger, TouchPhase phase, Vec2 position,
                  double time);  // `finger`: any number, the same until it lifts

  void Update();  // the first thing in a frame

 private:
  std::unique_ptr<InputDevices> devices_;
};

inline constinit Input* input = nullptr;

}  // namespace engine
