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

// What listeners of an action receive.
struct ActionReading {
  const InputAction& Action;
  double Time;  // when the device sent the input, in seconds on the clock of Time::Real

  template <class T>
  T Value() const;
};

// One binding, as it is written in data. The parts of a composite follow it.
struct InputBinding {
  static void Describe(TypeBuilder<InputBinding>& type);
  // Whether name, path, groups and action are those of the mask, as far as the mask has them.
  bool Fits(const InputBinding& mask) const;

  std::string Name;  // name of the composite's part that the binding stands for; else empty
  std::string Id;
  std::string Path;  // "<Keyboard>/a", or the name of a composite
  std::string Interactions;  // "Hold(duration=5)": performed only after being held for so many seconds
  std::string Processors;  // "AxisDeadzone(min=0.9)"
  std::string Groups;
  std::string Action;
  bool IsComposite = false, IsPartOfComposite = false;
};

// Something that the player can do, with any key, stick or finger that is bound to it. Belongs to its InputActions and
// ends with them.
class InputAction final : public Object {
 public:
  enum class Kind { Button, Value };

  InputAction(std::string name, std::string id, Kind kind, bool raisesWhenEnabled);
  const std::string& Name() const override { return name_; }
  const std::string& Id() const { return id_; }  // may be empty

  bool Triggered() const;  // performed in this frame: true for one frame with each press
  bool IsPressed() const { return actuated_; }
  bool Enabled() const { return enabled_; }

  // float: how far a button or stick is pressed. Vec2: two axes. An InputComposite may give a type of its own.
  template <class T>
  T Value() const {
    T value{};
    Read(typeid(T), &value);
    return value;
  }

  // A button is Performed once with each press, a value with each change. Canceled: released, or disabled while
  // pressed.
  Event<const ActionReading&> Started, Performed, Canceled;

  std::span<const InputBinding> Bindings() const { return bindings_; }

 private:
  friend class Input;
  friend class InputActionMap;
  friend class InputActions;
  struct Source {
    BoundControls Controls;
    std::unique_ptr<InputComposite> Composite;  // used instead of Controls when set, with Parts
    std::vector<BoundControls> Parts;
    float HoldSeconds = 0;

    bool Has(Control control) const;
    float Magnitude() const;
  };

  void Bind(const InputBinding& binding);
  void Unbind() { bindings_.clear(), sources_.clear(); }
  void SetEnabled(bool on);
  const Source* Strongest() const;
  void Read(const std::type_info& type, void* value) const;

  void ControlChanged(Control control, double time);
  void Update(double time);  // once a frame, before the events
  void LookAgain(double time);
  void Perform(double time);
  void Raise(const Event<const ActionReading&>& event, double time);

  std::string name_, id_;
  Kind kind_;
  bool raisesWhenEnabled_;
  std::vector<InputBinding> bindings_;
  std::vector<Source> sources_;

  bool enabled_ = false, actuated_ = false;
  bool asksAtOnce_ = false;  // was enabled while already held, which counts as a press in the next Update
  bool waitsForRelease_ = false;  // was enabled while already held, which does not count as a press
  double performsAt_ = 0;  // time at which a hold is long enough; 0: none is under way
  std::uint64_t performedIn_ = ~0ull;  // number of the frame of the last Performed
};

template <class T>
T ActionReading::Value() const {
  return Action.Value<T>();
}

}  // namespace engine
