/*
 * Turns the status text of a power's formula into a factory for checkers, so that each activation
 * gets its own. Parse chooses the question by name and reads a range in the brackets at once, so a
 * malformed one throws while the formula is read and not when the status is first asked. Most
 * checkers only wrap a question that fetches the current value each time. The hold gesture has no
 * such value to ask for here and follows events instead.
 */
#include "game/runner/powers/sub_power_status.h"

#include <algorithm>
#include <cmath>

#include "engine/errors/errors.h"
#include "engine/text/format.h"
#include "engine/text/numbers.h"
#include "engine/text/text.h"
#include "framework/events/core_events.h"
#include "framework/events/game_event_system.h"
#include "framework/objects/service_locator.h"
#include "framework/values/global_game_values.h"
#include "game/runner/powers/sub_power_trigger.h"
#include "game/runner/run/i_runner_game_lifetime.h"
#include "game/runner/runner_pawn_extension.h"

namespace Vantor::Powers {
namespace {

// ">5", "<5", ":5" or "1...5" with whole numbers.
class ValueRange {
 public:
  // The dots are looked for first. After that the first mark found in the order >, <, : decides,
  // and text before it is ignored. A part that cannot be read as an int throws FormatError.
  explicit ValueRange(std::string_view text) {
    const auto number = [=](std::string_view part) {
      if (const auto found = ParseNumber<int>(Trim(part))) return static_cast<float>(*found);
      throw FormatError(
          Format("[RunnerSpeedStatus] Failed to parse condition string: '{0}' for 'BaseValueRangeStatus'", text));
    };
    if (const std::size_t dots = text.find("..."); dots != std::string_view::npos) {
      operator_ = '.';
      primary_ = number(text.substr(0, dots));
      // Skips the dots: in "1...5" they start at 1, so the second number starts at 4.
      secondary_ = number(text.substr(dots + 3));
      return;
    }
    for (const char mark : {'>', '<', ':'}) {
      const std::size_t found = text.find(mark);
      if (found == std::string_view::npos) continue;
      operator_ = mark;
      primary_ = number(text.substr(found + 1));
      return;
    }
    throw FormatError(
        Format("[ValueRangeStatus] operator 'Error' is invalid. Write >5, <5, :5 or 1...5 in place of '{0}'", text));
  }

  // A range includes both ends, so 1...5 contains 1 and 5, whereas >5 and <5 leave out 5. The
  // value is not rounded: 5.5 does not match :5. With swapped bounds, as in 5...1, nothing
  // matches.
  bool Contains(float value) const {
    switch (operator_) {
      case '>': return value > primary_;
      case '<': return value < primary_;
      case ':': return value == primary_;
      default: return primary_ <= value && value <= secondary_;
    }
  }
  std::string GetDebugString() const { return Format("Range{0}-{1}", primary_, secondary_); }

 private:
  char operator_;
  float primary_, secondary_ = 0;
};

struct Asking final : StateConditionChecker {
  explicit Asking(const std::function<bool()>& question) : Question(question) {}
  bool GameStateIsMatch() override { return Question(); }
  std::function<bool()> Question;
};
// Each checker gets its own copy of the question, so the factory can be called any number of
// times.
SubPowerStatus::CheckerMaker Ask(std::function<bool()> question) {
  return [=] { return std::make_unique<Asking>(question); };
}

// The runner whose power asks.
const RunnerPawnExtension& Runner() {
  // Resolved anew for each question, so that no checker holds on to a runner. The cast to a
  // reference throws std::bad_cast if the pawn is of another type.
  return dynamic_cast<const RunnerPawnExtension&>(Services().Resolve<IRunnerPawn>());
}

// Counts only touches that begin after this checker was created.
class HoldTouchGesture final : public StateConditionChecker {
 public:
  HoldTouchGesture() {
    // Both handlers capture this, so they are registered with this object as owner, and the
    // destructor must remove them.
    GameEventSystem::ListenFor(CoreEvents::BeginHoldGesture, [this](auto*) { isTouchHeld_ = true; }).SetOwner(this);
    GameEventSystem::ListenFor(CoreEvents::EndHoldGesture, [this](auto*) { isTouchHeld_ = false; }).SetOwner(this);
  }
  ~HoldTouchGesture() override { GameEventSystem::StopListening(this); }
  // A held touch does not count during a forced jump. isTouchHeld_ stays set meanwhile, so the
  // status holds again after the jump unless the touch has ended.
  bool GameStateIsMatch() override { return isTouchHeld_ && !Runner().IsJumpForced; }

 private:
  bool isTouchHeld_ = false;
};

bool IsAtFullHealth() { return Runner().Health().HitPointsRemaining() == Runner().Health().MaxHitPoints(); }
bool IsShielded() {
  return std::ranges::any_of(Runner().Shields.AllShields(), [](const auto& shield) { return shield->IsActive(); });
}
float SpeedBracket() { return static_cast<float>(Runner().Motor().AccelerationBracket()); }

SubPowerStatus::CheckerMaker OfVariable(const NameWithParameter& source) {
  const std::string name(Trim(std::string_view(source.Name).substr(1)));
  const auto compared = [name](auto holds) {
    return [=] {
      // The variable is looked up when a checker is made, not when the formula is read. The
      // checker keeps a reference and reads the current value at each question, so the variable
      // must outlive it.
      const GameVariable<float>& variable = GlobalGameValues::Get<float>(name);
      return std::make_unique<Asking>([=, &variable] { return holds(variable.Value()); });
    };
  };
  if (!source.HasParameter) return compared([](float value) { return value > 0; });
  return compared([range = ValueRange(source.Parameter)](float value) { return range.Contains(value); });
}

std::string DebugStringOfVariable(const NameWithParameter& source) {
  const std::string_view name = Trim(std::string_view(source.Name).substr(1));
  if (!source.HasParameter) return Format("'{0}?'", name);
  return Format("'{0}' in {1}", name, ValueRange(source.Parameter).GetDebugString());
}

}  // namespace

// Names must match exactly. Brackets after FullHealth, Shielded and HoldTouchGesture have no
// effect, while DistanceRun and SpeedBracket need them, since ValueRange throws on a text without
// an operator.
SubPowerStatus SubPowerStatus::Parse(std::string_view text) {
  const NameWithParameter source(text);
  if (text.starts_with("$")) return {OfVariable(source), DebugStringOfVariable(source)};
  const auto status = [&](CheckerMaker make) { return SubPowerStatus(std::move(make), source.Name + "Status"); };
  if (source.Name == "FullHealth") return status(Ask(IsAtFullHealth));
  if (source.Name == "Shielded") return status(Ask(IsShielded));
  if (source.Name == "HoldTouchGesture") {
    return status([] { return std::make_unique<HoldTouchGesture>(); });
  }
  if (source.Name == "DistanceRun") {
    return status(Ask([range = ValueRange(source.Parameter)] {
      return range.Contains(static_cast<float>(IRunnerGameLifetime::CurrentRunMeters()));
    }));
  }
  if (source.Name == "SpeedBracket") {
    return status(Ask([range = ValueRange(source.Parameter)] { return range.Contains(SpeedBracket()); }));
  }
  throw NotFound(Format("[ActivateSubPowerEffect] Could not find status name '{0}'.", text));
}

}  // namespace Vantor::Powers
