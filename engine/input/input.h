#pragma once
#include <array>
#include <cstdint>
#include <optional>
#include <string>
#include <vector>

#include "engine/input/controls.h"
#include "engine/input/keyboard.h"
#include "engine/input/touchscreen.h"
#include "engine/objects/object.h"

union SDL_Event;

namespace engine {

class InputAction;

enum class InputDevice { Touchscreen, Mouse, Keyboard, Gamepad };

// Collects the events of all devices and applies them once a frame, in their order. Each change first reaches keyboard
// and touchscreen, then the actions bound to it. Works without a window, too.
class Input {
 public:
  Input();
  ~Input();

  // For the owner of the window: all its events, and the size of its picture. `scale` is pixels for each unit of the
  // mouse.
  void HandleEvent(const SDL_Event& event);
  void SetScreen(Vec2 pixels, float dotsPerInch, float scale = 1);

  // For scripts, tests and tools. The events take effect in the next Update. Times are seconds on the clock of
  // Time::Real. `finger` is any number that stays the same until the finger lifts.
  void Send(Control control, float value, double time);
  void SendKey(Key key, bool down, double time) { Send(ControlOf(key), down ? 1.f : 0.f, time); }
  void SendText(std::string text);
  void SendFinger(std::int64_t finger, TouchPhase phase, Vec2 position, double time);
  void SendWheel(Vec2 notches);

  void Update();  // called first in every frame

  // What the player used last. Before that a guess: a touchscreen where there is one, else a keyboard.
  InputDevice LastDevice() const { return lastDevice_; }
  // Whether the player points, by finger or mouse, instead of using keys.
  bool LastDeviceIsPointer() const { return lastDevice_ <= InputDevice::Mouse; }
  // Whether the player swipes, by finger or by a mouse with its button down.
  bool LastDeviceSwipes() const { return LastDeviceIsPointer() && (lastDevice_ != InputDevice::Mouse || mouseSwipes_); }
  float ValueOf(Control control) const { return values_[static_cast<std::size_t>(control)]; }
  void Listen(InputAction& action);  // the action hears of changes until it is disabled

 private:
  struct Sent {
    double Time = 0;
    engine::Control Control = engine::Control::Count;
    float Value = 0;
    std::int64_t Finger = 0;
    TouchPhase Phase = TouchPhase::None;
    Vec2 Position{0};
  };
  // State of a finger besides its Touch. Only its latest move in a frame counts, so that a fast mouse looks like a
  // finger.
  struct Finger {
    std::int64_t Device = 0;
    int Place = 0;  // the lowest free number when the finger landed, see Control::FirstFinger
    Vec2 LandedAt{0};
    bool Moves = false;
    Vec2 MovedTo{0};
    double MovedAt = 0;
  };

  void SendMouse(TouchPhase phase, int x, int y, double time);
  Vec2 FromTop(Vec2 position) const { return {position.x, touchscreen_.size_.y - position.y}; }
  void BeginFrame();
  void Apply(const Sent& sent);
  void ApplyFinger(const Sent& sent);
  // A `position` of null stands for the finger's last one.
  void Lift(std::size_t finger, TouchPhase phase, std::optional<Vec2> position, double time);
  void RaiseMove(std::size_t finger);
  bool Leads(std::size_t finger, Vec2 position) const;
  void RaiseTouch(std::size_t finger, TouchPhase phase, Vec2 position, double time);
  void Changed(Control control, double time);

  Keyboard keyboard_;
  Touchscreen touchscreen_;
  float scale_ = 1;
  std::array<float, static_cast<std::size_t>(Control::Count)> values_{};
  std::vector<Sent> sent_, now_;
  std::string typed_;
  Vec2 wheel_{0}, hover_{0};
  std::vector<Finger> fingers_;  // in the same order as touchscreen_.fingers_
  int lastTouch_ = 0;
  InputDevice lastDevice_;
  bool mouseSwipes_ = false;  // true from a swipe by mouse until the next key
  std::vector<Ref<InputAction>> listening_;
};

inline constinit Input* input = nullptr;

}  // namespace engine
