#pragma once
#include <memory>
#include <string>
#include <string_view>
#include <typeinfo>
#include <vector>

#include "engine/data/event.h"
#include "engine/objects/object.h"

namespace engine {

class InputAction;

// What an action tells its listeners.
struct ActionReading {
  const InputAction& Action;
  double Time;  // when it happened at the device, in real time since start-up

  template <class T>
  T Value() const;
};

// Something the player can do, whatever key, stick or finger does it. Lives as long as the InputActions that hold it.
class InputAction final : public Object {
 public:
  const std::string& Name() const override { return name_; }

  bool Triggered() const;  // performed in this frame: true for exactly one frame a press
  bool IsPressed() const;
  bool Enabled() const;

  // float: how far a button or stick is pressed. Vec2: two axes. A composite of its own gives its own type.
  template <class T>
  T Value() const {
    T value{};
    Read(typeid(T), &value);
    return value;
  }

  // Started when touched, Performed when pressed far enough (and with each change, for values), Canceled when let go.
  Event<const ActionReading&> Started, Performed, Canceled;

 private:
  friend class InputActionMap;
  void Read(const std::type_info& type, void* value) const;

  std::string name_;
};

template <class T>
T ActionReading::Value() const {
  return Action.Value<T>();
}

}  // namespace engine
