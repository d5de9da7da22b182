/*
 * Turns changes of controls into Started, Performed and Canceled. Bind makes a source of each
 * binding that is no part of a composite, and hands parts to the source made last. SetEnabled
 * registers the action with Input, which from then on calls Update as a frame begins and
 * ControlChanged for each control that changes. Both can lead to LookAgain, which holds the
 * strongest source against the thresholds and decides what to raise.
 */
#include "engine/input/action.h"

#include <algorithm>
#include <array>
#include <cmath>

#include "engine/input/input.h"
#include "engine/log/log.h"
#include "engine/loop/time.h"
#include "engine/text/numbers.h"

namespace engine {
namespace {

// With a gap between them, a stick that trembles at the edge presses once.
constexpr float PressedAt = 0.5f, ReleasedAt = 0.375f;

// The number behind "min=" in "AxisDeadzone(min=0.9)".
float Argument(std::string_view call, std::string_view name, float otherwise) {
  // In "AxisDeadzone(min=0.9,max=1)" the name "min" is found at 13, so the rest starts at 17 and
  // is cut at the comma: 0.9. A missing name or a text that is no number gives the fallback.
  const std::size_t found = call.find(std::string(name) + "=");
  if (found == call.npos) return otherwise;
  const std::string_view rest = call.substr(found + name.size() + 1);
  return ParseNumber<float>(rest.substr(0, rest.find_first_of(",)"))).value_or(otherwise);
}

BoundControls ControlsOf(const InputBinding& binding) {
  BoundControls controls{binding.Name, ControlsAt(binding.Path)};
  if (controls.Controls.empty()) LogError("The binding of " + binding.Action + " names no control: " + binding.Path);
  if (binding.Processors.starts_with("AxisDeadzone")) {
    controls.DeadBelow = Argument(binding.Processors, "min", 0.125f);
    // BoundControls::Value divides by the distance between the two, so it must stay above 0: a min
    // of 0.95 without a max gives 0.951 here, not 0.925.
    controls.FullAbove = std::max(Argument(binding.Processors, "max", 0.925f), controls.DeadBelow + 0.001f);
  } else if (!binding.Processors.empty()) {
    LogError("The binding of " + binding.Action + " has an unknown processor: " + binding.Processors);
  }
  return controls;
}

std::unique_ptr<InputComposite> CompositeNamed(std::string name) {
  // Data may write the name with spaces: "Button With One Modifier" ends up as "OneModifier". For
  // an unknown name the result is null, which Bind reports.
  std::erase(name, ' ');
  if (name == "ButtonWithOneModifier") name = "OneModifier";
  const PartType* type = FindPart(name);
  return type ? Value<std::unique_ptr<InputComposite>>::Make(*type) : nullptr;
}

}  // namespace

void InputBinding::Describe(TypeBuilder<InputBinding>& type) {
  type.Field("name", &InputBinding::Name)
      .Field("id", &InputBinding::Id)
      .Field("path", &InputBinding::Path)
      .Field("interactions", &InputBinding::Interactions)
      .Field("processors", &InputBinding::Processors)
      .Field("groups", &InputBinding::Groups)
      .Field("action", &InputBinding::Action)
      .Field("isComposite", &InputBinding::IsComposite)
      .Field("isPartOfComposite", &InputBinding::IsPartOfComposite);
}

bool InputBinding::Fits(const InputBinding& mask) const {
  // An empty text in the mask matches everything, any other must be equal as a whole. Id,
  // interactions and processors are not compared.
  return std::ranges::all_of(
      std::array{&InputBinding::Name, &InputBinding::Path, &InputBinding::Groups, &InputBinding::Action},
      [&](auto text) { return (mask.*text).empty() || mask.*text == this->*text; });
}

bool InputAction::Source::Has(Control control) const {
  return Controls.Has(control) ||
         std::any_of(Parts.begin(), Parts.end(), [&](auto& part) { return part.Has(control); });
}

float InputAction::Source::Magnitude() const {
  // Absolute, so that an axis at -0.8 counts as much as one at 0.8.
  return Composite ? Composite->Magnitude(Parts) : std::abs(Controls.Value());
}

InputAction::InputAction(std::string name, std::string id, Kind kind, bool raisesWhenEnabled)
    : name_(std::move(name)), id_(std::move(id)), kind_(kind), raisesWhenEnabled_(raisesWhenEnabled) {}

// Comparing frame numbers spares a flag that would have to be reset after each frame.
bool InputAction::Triggered() const { return performedIn_ == Time::Frame(); }

void InputAction::Bind(const InputBinding& binding) {
  bindings_.push_back(binding);
  if (binding.IsPartOfComposite) {
    // Parts join the source made last, so they have to come right after their composite.
    if (!sources_.empty()) sources_.back().Parts.push_back(ControlsOf(binding));
    return;
  }
  Source& source = sources_.emplace_back();
  // "Hold" without a duration takes 0.4 seconds. Without a hold HoldSeconds stays 0, and a press
  // performs at once.
  if (binding.Interactions.starts_with("Hold")) source.HoldSeconds = Argument(binding.Interactions, "duration", 0.4f);
  if (!binding.IsComposite) {
    source.Controls = ControlsOf(binding);
  } else if (!(source.Composite = CompositeNamed(binding.Path))) {
    // The source stays in the list, but has no controls of its own and so reads as at rest.
    LogError("The binding of " + binding.Action + " names no composite: " + binding.Path);
  }
}

const InputAction::Source* InputAction::Strongest() const {
  const Source* strongest = nullptr;
  float most = 0;
  for (const Source& source : sources_) {
    const float magnitude = source.Magnitude();
    // The first source is taken even at 0, so null means that there are no sources at all. In a
    // tie the earlier binding wins.
    if (strongest && magnitude <= most) continue;
    strongest = &source;
    most = magnitude;
  }
  return strongest;
}

void InputAction::Read(const std::type_info& type, void* value) const {
  const Source* source = Strongest();
  // What is not written here keeps the zero value that Value<T> has put there.
  if (!source) return;
  if (source->Composite) return source->Composite->Read(source->Parts, type, value);
  if (type == typeid(float)) *static_cast<float*>(value) = source->Controls.Value();
  // ControlsAt lists the x axis of a stick before its y axis, and the Vec2 below relies on that
  // order.
  const std::vector<ControlPart>& controls = source->Controls.Controls;
  if (type == typeid(Vec2) && controls.size() == 2) {  // a stick
    *static_cast<Vec2*>(value) = {input->ValueOf(controls[0].Control), input->ValueOf(controls[1].Control)};
  }
}

void InputAction::SetEnabled(bool on) {
  if (enabled_ == on) return;
  enabled_ = on;
  if (on) {
    input->Listen(*this);
    const Source* source = Strongest();
    const bool held = source && source->Magnitude() >= PressedAt;
    // Of a control already held, one flag at most is set: either the next Update treats it as a
    // press, or it is ignored until it has been let go.
    asksAtOnce_ = held && raisesWhenEnabled_;
    waitsForRelease_ = held && !raisesWhenEnabled_;
    return;
  }
  // Ends a hold under way. actuated_ is cleared before the event, so listeners see the action as
  // released and a nested call does not raise Canceled again.
  performsAt_ = 0;
  if (std::exchange(actuated_, false)) Raise(Canceled, Time::Real());
}

void InputAction::Update(double time) {
  if (std::exchange(asksAtOnce_, false)) LookAgain(time);
  if (performsAt_ > 0 && time >= performsAt_) {
    // Cleared first, so that a hold performs once. Pressed at 10.0 with a hold of 5 seconds, it
    // performs in the first Update at or after 15.0.
    performsAt_ = 0;
    Perform(time);
  }
}

void InputAction::ControlChanged(Control control, double time) {
  if (std::any_of(sources_.begin(), sources_.end(), [&](const Source& s) { return s.Has(control); })) LookAgain(time);
}

void InputAction::LookAgain(double time) {
  const Source* source = Strongest();
  const float magnitude = source ? source->Magnitude() : 0;
  // A button at 0.45 is still pressed when it comes from 0.6, but not yet when it comes from rest.
  // A value counts as pressed from anything above 0.
  const bool pressed = kind_ == Kind::Value ? magnitude > 0 : magnitude >= (actuated_ ? ReleasedAt : PressedAt);
  if (waitsForRelease_) {
    // Swallows all changes up to and including the release; the next press counts again.
    waitsForRelease_ = pressed;
    return;
  }
  if (!pressed) {
    performsAt_ = 0;
    if (std::exchange(actuated_, false)) Raise(Canceled, time);
    return;
  }
  const bool begins = !std::exchange(actuated_, true);
  // Becomes null if a listener of Started destroys the action, after which no member may be
  // touched.
  const Ref<InputAction> self = this;
  if (begins) Raise(Started, time);
  if (!self || !enabled_) return;  // a listener has destroyed or disabled the action
  if (source->HoldSeconds > 0) {
    // Only the start of a press sets the time; a stick that moves on during the hold does not
    // prolong it.
    if (begins) performsAt_ = time + source->HoldSeconds;
  } else if (begins || kind_ == Kind::Value) {
    Perform(time);
  }
}

// An exception in a listener is logged, so that the frame's other input still arrives.
void InputAction::Raise(const Event<const ActionReading&>& event, double time) {
  const Ref<InputAction> self = this;
  try {
    event({*this, time});
  } catch (...) {
    // name_ can be read only while the action still exists.
    LogException(std::current_exception(), self ? name_ : "An input action", self.Get());
  }
}

void InputAction::Perform(double time) {
  // Noted before the event, so that Triggered is already true for the listeners.
  performedIn_ = Time::Frame();
  Raise(Performed, time);
}

}  // namespace engine
