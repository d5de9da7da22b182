/*
 * Collects what the devices send and hands it on once a frame. HandleEvent translates events of
 * SDL and queues controls and fingers in sent_; Update first clears what belonged to the last
 * frame, then applies the queue in order. Apply and RaiseTouch store the new values and tell the
 * listening actions through Changed. The mouse with its left button held passes as a finger, so
 * that both share one path.
 */
#include "engine/input/input.h"

#include <SDL.h>

#include <algorithm>
#include <cmath>

#include "engine/input/action.h"
#include "engine/loop/time.h"

namespace engine {
namespace {

// Stand in for a finger's number from the device: the first for the mouse, the second for all
// fingers that are down.
constexpr std::int64_t Mouse = -1, AllFingers = -2;
// Seconds. Touchscreens report a finger some 120 times a second, and gestures rely on that rate; a mouse may send a
// thousand.
constexpr double BetweenMoves = 0.007;

double TimeOf(const SDL_Event& event) {
  // An event that waited 30 ms is dated 0.03 seconds back. The age is capped at 100 ms, so that
  // after a long stall input is not dated far into the past. A timestamp of 0 counts as now.
  const std::uint32_t age = event.common.timestamp == 0 ? 0 : SDL_GetTicks() - event.common.timestamp;
  return Time::Real() - std::min(age, 100u) / 1000.0;
}

// The lowest value is -32768, which would come out slightly below -1.
float AxisOf(int value) { return std::clamp(static_cast<float>(value) / 32767, -1.f, 1.f); }

TouchPhase PhaseOf(std::uint32_t type) {
  if (type == SDL_FINGERDOWN || type == SDL_MOUSEBUTTONDOWN) return TouchPhase::Began;
  return type == SDL_FINGERUP || type == SDL_MOUSEBUTTONUP ? TouchPhase::Ended : TouchPhase::Moved;
}

// Touchpads count as touch devices, too, but a player does not swipe over the picture with them.
bool HasTouchscreen() {
  for (int i = 0; i < SDL_GetNumTouchDevices(); ++i) {
    if (SDL_GetTouchDeviceType(SDL_GetTouchDevice(i)) == SDL_TOUCH_DEVICE_DIRECT) return true;
  }
  return false;
}

}  // namespace

// A first guess at the device, which holds until the player uses one.
Input::Input() : lastDevice_(HasTouchscreen() ? InputDevice::Touchscreen : InputDevice::Keyboard) {
  // The global pointers lead to members of this object, so they are valid only as long as it
  // lives.
  keyboard = &keyboard_;
  touchscreen = &touchscreen_;
}

Input::~Input() {
  keyboard = nullptr;
  touchscreen = nullptr;
}

void Input::SetScreen(Vec2 pixels, float dotsPerInch, float scale) {
  touchscreen_.size_ = pixels;
  // The lower limit also keeps the division in ApplyFinger from meeting a 0 where the density is
  // not known.
  touchscreen_.dotsPerInch_ = std::max(dotsPerInch, Touchscreen::LeastDotsPerInch);
  scale_ = scale;
}

// ---- events of the devices ----

void Input::HandleEvent(const SDL_Event& event) {
  const double time = TimeOf(event);
  switch (event.type) {
    case SDL_KEYDOWN:
    case SDL_KEYUP: {
      // The back key of phones has a code of its own, and counts as Escape.
      const int code =
          event.key.keysym.scancode == SDL_SCANCODE_AC_BACK ? SDL_SCANCODE_ESCAPE : event.key.keysym.scancode;
      // Codes from Key::Count on have no key and are dropped. The cast needs Key to number its
      // keys as SDL numbers its scancodes.
      if (code < static_cast<int>(Key::Count)) SendKey(static_cast<Key>(code), event.type == SDL_KEYDOWN, time);
      break;
    }
    case SDL_TEXTINPUT: SendText(event.text.text); break;
    case SDL_MOUSEWHEEL: SendWheel({event.wheel.preciseX, event.wheel.preciseY}); break;
    case SDL_MOUSEMOTION:
      // SDL also reports touches as mouse events under this id. They arrive as fingers already and
      // would count twice.
      if (event.motion.which != SDL_TOUCH_MOUSEID) SendMouse(TouchPhase::Moved, event.motion.x, event.motion.y, time);
      break;
    case SDL_MOUSEBUTTONDOWN:
    case SDL_MOUSEBUTTONUP:
      if (event.button.which != SDL_TOUCH_MOUSEID && event.button.button == SDL_BUTTON_LEFT) {
        SendMouse(PhaseOf(event.type), event.button.x, event.button.y, time);
      }
      break;
    case SDL_FINGERDOWN:
    case SDL_FINGERUP:
    case SDL_FINGERMOTION:
      // The reverse case: touches that SDL makes up from the mouse, which is handled above.
      if (event.tfinger.touchId != SDL_MOUSE_TOUCHID) {
        // SDL gives fractions of the window: (0.5, 0.25) on 1080 by 1920 pixels is (540, 480).
        const Vec2 position = Vec2(event.tfinger.x, event.tfinger.y) * touchscreen_.size_;
        SendFinger(event.tfinger.fingerId, PhaseOf(event.type), FromTop(position), time);
      }
      break;
    case SDL_WINDOWEVENT:
      // A window without the focus is not told when fingers are lifted. AllFingers includes those that have landed
      // since the last frame.
      if (event.window.event == SDL_WINDOWEVENT_FOCUS_LOST) SendFinger(AllFingers, TouchPhase::Canceled, {}, time);
      break;
    // SDL sends buttons and axes of a gamepad only after it has been opened.
    case SDL_CONTROLLERDEVICEADDED: SDL_GameControllerOpen(event.cdevice.which); break;
    case SDL_CONTROLLERDEVICEREMOVED:
      SDL_GameControllerClose(SDL_GameControllerFromInstanceID(event.cdevice.which));
      break;
    case SDL_CONTROLLERBUTTONDOWN:
    case SDL_CONTROLLERBUTTONUP:
      // The block of pad buttons has 32 places; a higher number would run into the axes. The
      // limits on the other buttons and axes below serve the same end.
      if (event.cbutton.button < 32) {
        Send(ControlAt(Control::FirstPadButton, event.cbutton.button), event.cbutton.state, time);
      }
      break;
    case SDL_CONTROLLERAXISMOTION: {
      const int axis = event.caxis.axis;
      // SDL counts stick values downwards, while here up is positive.
      const bool upsideDown = axis == SDL_CONTROLLER_AXIS_LEFTY || axis == SDL_CONTROLLER_AXIS_RIGHTY;
      if (axis < 8)
        Send(ControlAt(Control::FirstPadAxis, axis), AxisOf(event.caxis.value) * (upsideDown ? -1 : 1), time);
      break;
    }
    case SDL_JOYDEVICEADDED:
      // Gamepads also show up as joysticks. They are opened above, and the cases below skip their
      // joystick events, so that a press is not sent twice.
      if (!SDL_IsGameController(event.jdevice.which)) SDL_JoystickOpen(event.jdevice.which);
      break;
    case SDL_JOYBUTTONDOWN:
    case SDL_JOYBUTTONUP:
      if (event.jbutton.button < 16 && !SDL_GameControllerFromInstanceID(event.jbutton.which)) {
        Send(ControlAt(Control::FirstStickButton, event.jbutton.button), event.jbutton.state, time);
      }
      break;
    case SDL_JOYAXISMOTION:
      if (event.jaxis.axis < 4 && !SDL_GameControllerFromInstanceID(event.jaxis.which)) {
        const float value = AxisOf(event.jaxis.value);
        Send(ControlAt(Control::FirstStickAxis, event.jaxis.axis), event.jaxis.axis == 1 ? -value : value, time);
      }
      break;
    default: break;
  }
}

void Input::Send(Control control, float value, double time) {
  sent_.push_back({.Time = time, .Control = control, .Value = value});
}
void Input::SendText(std::string text) { typed_ += text; }
void Input::SendWheel(Vec2 notches) { wheel_ += notches; }
void Input::SendFinger(std::int64_t finger, TouchPhase phase, Vec2 position, double time) {
  sent_.push_back({.Time = time, .Finger = finger, .Phase = phase, .Position = position});
}
void Input::SendMouse(TouchPhase phase, int x, int y, double time) {
  // The pointer's place is kept even while no button is held; ApplyFinger ignores such moves.
  hover_ = FromTop(Vec2(x, y) * scale_);
  SendFinger(Mouse, phase, hover_, time);
}

// ---- once a frame ----

void Input::Update() {
  // Must come before the queue is applied, or it would wipe out the presses and samples of this
  // very frame.
  BeginFrame();
  // Whatever listeners send while the loop runs lands in the other list and waits for the next
  // frame, so the list under the loop does not change.
  now_.swap(sent_);
  for (const Sent& sent : now_) Apply(sent);
  now_.clear();
  for (std::size_t i = 0; i < fingers_.size(); ++i) {
    // Sends on a move that ApplyFinger held back, so that a finger which then stops still arrives
    // at its last position.
    if (Time::Real() - touchscreen_.fingers_[i].Time >= BetweenMoves) RaiseMove(i);
  }
}

void Input::BeginFrame() {
  keyboard_.pressed_.reset();
  keyboard_.released_.reset();
  keyboard_.strokes_.clear();
  keyboard_.typed_.clear();
  // Hands over the text typed since the last frame and leaves an empty one for the next.
  keyboard_.typed_.swap(typed_);
  touchscreen_.samples_.clear();
  touchscreen_.wheel_ = std::exchange(wheel_, Vec2(0));
  touchscreen_.hover_ = hover_;
  // Holds for the frame unless the queue brings something new for the finger.
  for (Touch& touch : touchscreen_.fingers_) touch.Phase = TouchPhase::Stationary;
  if (touchscreen_.primary_.Down()) touchscreen_.primary_.Phase = TouchPhase::Stationary;

  // Actions do not sign off themselves; destroyed and disabled ones are dropped here.
  std::erase_if(listening_, [](const Ref<InputAction>& action) { return !action || !action->Enabled(); });
  // By index, since a listener that enables an action lengthens the list, which can invalidate
  // iterators.
  for (std::size_t i = 0; i < listening_.size(); ++i) {  // listeners may enable further actions
    if (InputAction* action = listening_[i].Get()) action->Update(Time::Real());
  }
}

void Input::Listen(InputAction& action) {
  // An action that was disabled and enabled again within a frame is still in the list; a second
  // entry would tell it everything twice.
  if (std::find(listening_.begin(), listening_.end(), Ref(&action)) == listening_.end()) listening_.push_back(&action);
}

void Input::Changed(Control control, double time) {
  for (std::size_t i = 0; i < listening_.size(); ++i) {
    InputAction* action = listening_[i].Get();
    // Checked for each action, as a listener called earlier in the loop may have disabled or
    // destroyed this one.
    if (action && action->Enabled()) action->ControlChanged(control, time);
  }
}

void Input::Apply(const Sent& sent) {
  if (sent.Phase != TouchPhase::None) return ApplyFinger(sent);
  const bool down = sent.Value > 0;
  // The back key of a phone arrives as Escape and must not make the game believe that a keyboard
  // is in use.
  const bool isBackOfPhone = static_cast<Key>(sent.Control) == Key::Escape && lastDevice_ == InputDevice::Touchscreen;
  if (std::abs(sent.Value) > 0.5f && !isBackOfPhone) {  // less is a stick that drifts
    lastDevice_ = sent.Control < Control::FirstPadButton ? InputDevice::Keyboard : InputDevice::Gamepad;
    mouseSwipes_ = false;
  }
  if (sent.Control < Control::FirstPadButton) {
    const auto key = static_cast<Key>(sent.Control);
    const std::size_t index = Keyboard::Index(key);
    if (down) {
      const auto held = [this](Key left, Key right) { return keyboard_.IsDown(left) || keyboard_.IsDown(right); };
      // Repeats count as strokes, too, but not as presses. The state is that before this key: the
      // first stroke of the left Ctrl key itself does not have Ctrl held.
      keyboard_.strokes_.push_back({key, held(Key::LeftCtrl, Key::RightCtrl), held(Key::LeftShift, Key::RightShift)});
    }
    if (keyboard_.down_[index] == down) return;  // the key repeats while it is held
    keyboard_.down_[index] = down;
    (down ? keyboard_.pressed_ : keyboard_.released_)[index] = true;
  }
  // Stored before Changed, because the actions read the values from here while they are told.
  values_[static_cast<std::size_t>(sent.Control)] = sent.Value;
  Changed(sent.Control, sent.Time);
}

// ---- fingers ----

void Input::ApplyFinger(const Sent& sent) {
  if (sent.Finger == AllFingers) {
    while (!fingers_.empty()) Lift(0, sent.Phase, {}, sent.Time);
    return;
  }
  const auto found = std::find_if(fingers_.begin(), fingers_.end(), [&](auto& f) { return f.Device == sent.Finger; });
  // For a new finger this is the size of the list, and so the index it gets below. Computed now,
  // since push_back may invalidate the iterator.
  const auto index = static_cast<std::size_t>(found - fingers_.begin());
  const bool known = found != fingers_.end();
  if (sent.Phase == TouchPhase::Began) {
    if (known) return;
    lastDevice_ = sent.Finger == Mouse ? InputDevice::Mouse : InputDevice::Touchscreen;
    // The lowest free place: with fingers at 0 and 1, if 0 lifts, the next to land gets 0. A
    // finger keeps its place until it lifts, while its index shifts when an earlier one goes.
    int place = 0;
    while (std::any_of(fingers_.begin(), fingers_.end(), [&](auto& f) { return f.Place == place; })) ++place;
    fingers_.push_back({.Device = sent.Finger, .Place = place, .LandedAt = sent.Position});
    // Both lists of fingers run in parallel: the same index is the same finger, so they must grow
    // and shrink together.
    touchscreen_.fingers_.push_back({.Id = ++lastTouch_});
    if (!touchscreen_.primary_.Down()) touchscreen_.primary_.Id = lastTouch_;
    return RaiseTouch(index, sent.Phase, sent.Position, sent.Time);
  }
  if (!known) return;  // the mouse moves without its button
  if (sent.Phase == TouchPhase::Moved) {
    constexpr float Swipe = 0.2f;  // inches, as the runner is steered
    const float inches = glm::distance(found->LandedAt, sent.Position) / touchscreen_.dotsPerInch_;
    mouseSwipes_ = mouseSwipes_ || (sent.Finger == Mouse && inches > Swipe);
    // Only the latest position is kept until 7 ms have passed since the last sample. A mouse that
    // reports every millisecond thus yields about one move in seven.
    found->Moves = true;
    found->MovedTo = sent.Position;
    found->MovedAt = sent.Time;
    if (sent.Time - touchscreen_.fingers_[index].Time >= BetweenMoves) RaiseMove(index);
    return;
  }
  Lift(index, sent.Phase, sent.Position, sent.Time);
}

void Input::Lift(std::size_t index, TouchPhase phase, std::optional<Vec2> position, double time) {
  // A move held back goes out first, so that the samples show the whole path before its end. The
  // finger is erased last, because both calls still read it by index.
  RaiseMove(index);
  RaiseTouch(index, phase, position.value_or(touchscreen_.fingers_[index].Position), time);
  fingers_.erase(fingers_.begin() + static_cast<std::ptrdiff_t>(index));
  touchscreen_.fingers_.erase(touchscreen_.fingers_.begin() + static_cast<std::ptrdiff_t>(index));
}

void Input::RaiseMove(std::size_t index) {
  if (!std::exchange(fingers_[index].Moves, false)) return;
  // A finger that is back where it was last reported raises nothing.
  if (fingers_[index].MovedTo == touchscreen_.fingers_[index].Position) return;
  RaiseTouch(index, TouchPhase::Moved, fingers_[index].MovedTo, fingers_[index].MovedAt);
}

// Whether a later finger becomes the primary one, which takes 0.1 inches: a palm that rests on the screen and trembles
// must not.
bool Input::Leads(std::size_t index, Vec2 position) const {
  // Measured from where the finger landed, so a slow drift adds up as well.
  return !touchscreen_.primary_.Down() && glm::length(touchscreen_.Inches(position - fingers_[index].LandedAt)) > 0.1f;
}

void Input::RaiseTouch(std::size_t index, TouchPhase phase, Vec2 position, double time) {
  Touch& touch = touchscreen_.fingers_[index];
  // The former sample is needed below for its time and position.
  const Touch before = std::exchange(touch, {touch.Id, phase, position, time});
  touchscreen_.samples_.push_back(touch);
  const auto set = [this, value = touch.Down() ? 1.f : 0.f](Control control, double at) {
    values_[static_cast<std::size_t>(control)] = value;
    Changed(control, at);
  };
  if (phase == TouchPhase::Moved && Leads(index, position)) {
    // In slow frames half of the swipe is over before the former finger is lifted: it then counts from where the finger
    // landed.
    const bool swipes = time - before.Time < 0.15;
    // The new primary touch begins no earlier than the finger's last sample and at most 0.05
    // seconds before this move. With samples at 10.00 and 10.20 it begins at 10.15 from the former
    // position; with 10.00 and 10.03 at 10.00 from the landing point.
    const double since = std::max(before.Time, time - 0.05);
    touchscreen_.primary_ = {touch.Id, TouchPhase::Began, swipes ? fingers_[index].LandedAt : before.Position, since};
    set(Control::TouchPosition, since);
  }
  const bool primary = touch.Id == touchscreen_.primary_.Id;
  // Replaces the Began set above, which is thus seen only by listeners called in between. Updated
  // before the controls, so that listeners find the current touch.
  if (primary) touchscreen_.primary_ = touch;
  const int place = fingers_[index].Place;
  // Moving does not change whether a finger is pressed. Only the first ten places have a control.
  if (phase != TouchPhase::Moved && place < 10) set(ControlAt(Control::FirstFinger, place), time);
  if (primary) set(Control::TouchPosition, time);
}

}  // namespace engine
