#pragma once
#include <memory>
#include <span>
#include <string>
#include <typeinfo>
#include <vector>

#include "engine/data/event.h"
#include "engine/input/composite.h"

namespace engine {

class InputAction;

// What an action tells its listeners.
struct ActionReading {
  const InputAction& Action;
  double Time;  // when it happened at the device: real time since start-up

  template <class T>
  T Value() const;
};

// One line of a binding list, as it is written. A composite is followed by its parts.
struct InputBinding {
  static void Describe(TypeBuilder<InputBinding>& type);

  std::string Name;  // of a composite's part
  std::string Id;
  std::string Path;  // "<Keyboard>/a", or the kind of a composite
  std::string Interactions;  // "Hold(duration=5)": performed only once it was held for so many seconds
  std::string Processors;  // "AxisDeadzone(min=0.9)"
  std::string Groups;
  std::string Action;
  bool IsComposite = false, IsPartOfComposite = false;
};

// Something the player can do, whatever key, stick or finger does it. Lives as long as the InputActions that hold it.
class InputAction final : public Object {
 public:
  enum class Kind { Button, Value };

  InputAction(std::string name, Kind kind, bool tellsStateWhenEnabled);
  const std::string& Name() const override { return name_; }

  bool Triggered() const;  // performed in this frame: true for one frame a press
  bool IsPressed() const { return actuated_; }
  bool Enabled() const { return enabled_; }

  // float: how far a button or stick is pressed. Vec2: two axes. Composites of one's own give a type of their own.
  template <class T>
  T Value() const {
    T value{};
    Read(typeid(T), &value);
    return value;
  }

  // A button is Performed once a press, a value with each change. Canceled: let go, or disabled meanwhile.
  Event<const ActionReading&> Started, Performed, Canceled;

  std::span<const InputBinding> Bindings() const { return bindings_; }

 private:
  friend class Input;
  friend class InputActionMap;
  friend class InputActions;
  struct Source {
    BoundControls Controls;
    std::unique_ptr<InputComposite> Composite;  // or this, over the parts
    std::vector<BoundControls> Parts;
    float HoldSeconds = 0;

    bool Has(Control control) const;
    float Magnitude() const;
  };

  void Bind(const InputBinding& binding);
  void SetEnabled(bool on);
  const Source* Strongest() const;
  void Read(const std::type_info& type, void* value) const;

  void ControlChanged(Control control, double time);
  void Update(double time);  // once a frame, before the events
  void LookAgain(double time);
  void Perform(double time);
  void Tell(const Event<const ActionReading&>& event, double time);

  std::string name_;
  Kind kind_;
  bool tellsStateWhenEnabled_;
  std::vector<InputBinding> bindings_;
  std::vector<Source> sources_;

  bool enabled_ = false, actuated_ = false;
  bool asksAtOnce_ = false;  // enabled in this moment: what is held already counts
  bool waitsForRelease_ = false;  // what was held when it was enabled does not count as a press
  double performsAt_ = 0;  // while something has to be held for long enough
  std::uint64_t performedIn_ = ~0ull;  // frame
};

template <class T>
T ActionReading::Value() const {
  return Action.Value<T>();
}

}  // namespace engine
