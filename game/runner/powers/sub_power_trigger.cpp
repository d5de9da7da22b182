/*
 * Parses the trigger of a sub power and calls back when it fires. Parse makes a VariableTrigger
 * for a text that starts with $, and an EventTrigger for any other. Each call of Listen creates a
 * listener with its own counters, so several activations count separately. A listener subscribes
 * in its constructor, filters what happens through Counts and unsubscribes in its destructor, so
 * its owner decides how long callbacks can come. Listeners refer back to their trigger, which must
 * outlive them.
 */
#include "game/runner/powers/sub_power_trigger.h"

#include <cmath>
#include <optional>

#include "engine/errors/errors.h"
#include "engine/log/log.h"
#include "engine/text/format.h"
#include "engine/text/numbers.h"
#include "engine/text/text.h"
#include "framework/events/game_event_system.h"
#include "framework/random/random_utilities.h"
#include "framework/values/global_game_values.h"

namespace Vantor::Powers {

// "EnemyKilled(c:6)" has its brackets at 11 and 15, which gives the name "EnemyKilled" and the 3
// characters "c:6" as parameter. Text after the closing bracket is ignored. Empty brackets still
// set HasParameter.
NameWithParameter::NameWithParameter(std::string_view text) {
  const std::size_t open = text.find('(');
  Name = text.substr(0, open);
  if (open == std::string_view::npos) return;
  const std::size_t close = text.find(')', open);
  if (close == std::string_view::npos) throw FormatError(Format("A bracket stays open in '{0}'", text));
  Parameter = text.substr(open + 1, close - open - 1);
  HasParameter = true;
}

namespace {

// The text in a trigger's brackets: "%Chance:25", "c:10", "2", "increase" or "decrease"; see SubPowerTrigger.
struct Parameter {
  // The forms are tried in turn, and a chance or count that can be read ends the search. A text
  // that fits no form leaves all fields unset, which each kind of trigger treats in its own way.
  explicit Parameter(const NameWithParameter& source) {
    const std::string_view text = source.Parameter;
    if (!source.HasParameter) return;
    if (const std::size_t colon = text.find(':'); text.starts_with("%Chance") && colon != std::string_view::npos) {
      if ((Chance = ParseNumber<float>(Trim(text.substr(colon + 1))))) return;
    }
    if (StartsWithIgnoringCase(text, "c:") && (Count = ParseNumber<int>(Trim(text.substr(2))))) {
      // Counts below 1 are rejected here, since the count later serves as the divisor of fmod.
      if (*Count <= 0) throw FormatError(Format("'{0}' must count at least 1", text));
      return;
    }
    Match = ParseNumber<float>(Trim(text));
    Sign = EqualsIgnoringCase(text, "increase") ? 1 : EqualsIgnoringCase(text, "decrease") ? -1 : 0;
  }
  std::optional<float> Chance, Match;
  std::optional<int> Count;
  int Sign = 0;
};

bool HappensWithChance(float chance) {
  return RandomUtilities::sharedRandomNumberGenerator->ValueBetween0And1() <= chance;
}

// ---- game events ----

class EventTrigger final : public SubPowerTrigger {
 public:
  // never_ is computed from parameter_, so parameter_ must stay declared before it. Words such as
  // "increase" set only Sign, which does not count for events, so they make the trigger never
  // fire.
  explicit EventTrigger(const NameWithParameter& source)
      : eventId_(GameEventSystem::GetEventId(source.Name)),
        parameter_(source),
        text_(source.Parameter),
        never_(source.HasParameter && !parameter_.Chance && !parameter_.Count && !parameter_.Match) {
    // Values above 1 are percentages: 25 becomes 0.25. 0.5 stays as it is, and so does 1, which
    // means certain and not one percent.
    if (parameter_.Chance && *parameter_.Chance > 1) *parameter_.Chance /= 100;
    if (never_) LogWarning(Format("Nothing counts '{0}': {1} never comes with it", source.Parameter, source.Name));
  }

  std::unique_ptr<SubPowerTriggerListener> Listen(Callback callback) const override {
    return std::make_unique<Listener>(*this, std::move(callback));
  }
  std::string GetDebugString() const override {
    const std::string name = GameEventSystem::GetEventName(eventId_);
    if (parameter_.Chance) return Format("{0}=chance:{1}", name, *parameter_.Chance);
    if (parameter_.Count) return Format("{0} every '{1}' times", name, *parameter_.Count);
    return text_.empty() ? name : Format("{0}={1}", name, text_);
  }

 private:
  class Listener final : public SubPowerTriggerListener {
   public:
    Listener(const EventTrigger& trigger, Callback callback) : trigger_(trigger), callback_(std::move(callback)) {
      const auto happened = [this](const IGameEventData* data) {
        if (Counts(data)) callback_();
      };
      GameEventSystem::ListenFor(trigger_.eventId_, happened).SetOwner(this);
    }
    ~Listener() override { GameEventSystem::StopListening(this); }

   private:
    bool Counts(const IGameEventData* data) {
      // Null if the event has no data or its data carries no value. A match then fails, while a
      // count takes the event as 1.
      const auto* const values = dynamic_cast<const IGameEventData::IValueProvider*>(data);
      const Parameter& wanted = trigger_.parameter_;
      if (trigger_.never_) return false;
      if (wanted.Chance) return HappensWithChance(*wanted.Chance);
      if (wanted.Match) return values && values->ValueChange() == *wanted.Match;
      if (!wanted.Count) return true;
      const float period = static_cast<float>(*wanted.Count);
      // With c:10 and changes of 4 and 13, the first is not enough; the second brings the sum to
      // 17, fires and leaves 7 towards the next time.
      counted_ += values ? values->ValueChange() : 1;
      if (counted_ < period) return false;
      counted_ = std::fmod(counted_, period);  // fires once, even after several periods
      return true;
    }

    const EventTrigger& trigger_;
    Callback callback_;
    float counted_ = 0;
  };

  int eventId_;
  Parameter parameter_;
  std::string text_;  // in the brackets
  bool never_;
};

// ---- game variables ----

class VariableTrigger final : public SubPowerTrigger {
 public:
  explicit VariableTrigger(const NameWithParameter& source) : name_(source.Name), parameter_(source) {
    // Unlike an event trigger, which never fires on a parameter that it cannot read, this one then
    // fires on each change.
    if (!source.HasParameter || parameter_.Chance || parameter_.Count || parameter_.Match || parameter_.Sign) return;
    LogWarning(
        Format("Unable to parse trigger parameter: ${0}({1}), falling back on default trigger for any '{0}' "
               "change",
               source.Name, source.Parameter));
  }

  std::unique_ptr<SubPowerTriggerListener> Listen(Callback callback) const override {
    return std::make_unique<Listener>(*this, std::move(callback));
  }
  std::string GetDebugString() const override { return name_; }

 private:
  class Listener final : public SubPowerTriggerListener {
   public:
    Listener(const VariableTrigger& trigger, Callback callback)
        : wanted_(trigger.parameter_),
          callback_(std::move(callback)),
          variable_(GlobalGameValues::Get<float>(trigger.name_)) {
      const auto changed = [this] {
        if (Counts(variable_.Value())) callback_();
      };
      // The value can change through its modifiers or its base value, so the same handler listens
      // to both.
      tokens_[0] = variable_.OnModifierAddedOrRemoved.Add(changed);
      tokens_[1] = variable_.OnBaseValueChanged.Add(changed);
    }
    ~Listener() override {
      if (!gameValuesTable) return;  // the game has ended
      // Both handlers capture this, so each token must be removed before the listener is gone.
      variable_.OnModifierAddedOrRemoved.Remove(tokens_[0]);
      variable_.OnBaseValueChanged.Remove(tokens_[1]);
    }

   private:
    bool Counts(float value) {
      if (wanted_.Chance) return HappensWithChance(*wanted_.Chance);
      if (wanted_.Count) {
        // previous_ is the part of the value already counted. It moves by one count for each
        // firing, and a change fires at most once: with c:10, a value of 25 fires and moves it
        // from 0 to 10, and the next change at 25 fires again and moves it to 20.
        if (value - previous_ < static_cast<float>(*wanted_.Count)) return false;
        previous_ += static_cast<float>(*wanted_.Count);
        return true;
      }
      // Fires when the value arrives at the wanted one, not while it stays there: for a match of
      // 2, the values 1, 2, 2, 3, 2 fire at the first and the last 2. Another value resets
      // matched_, and that assignment also gives the result false.
      if (wanted_.Match) return value == *wanted_.Match ? !std::exchange(matched_, true) : (matched_ = false);
      if (!wanted_.Sign) return true;
      // Here previous_ is the value at the last notification, so a notification that leaves the
      // value equal counts as neither increase nor decrease.
      const float change = value - std::exchange(previous_, value);
      return wanted_.Sign > 0 ? change > 0 : change < 0;
    }

    const Parameter& wanted_;
    Callback callback_;
    GameVariable<float>& variable_;
    Event<>::Token tokens_[2];
    float previous_ = 0;
    bool matched_ = false;
  };

  std::string name_;
  Parameter parameter_;
};

}  // namespace

std::shared_ptr<const SubPowerTrigger> SubPowerTrigger::Parse(std::string_view text) {
  // The $ is cut off before the text is split, so that name_ is the plain name by which the
  // listener looks up the variable.
  if (text.starts_with("$")) return std::make_shared<VariableTrigger>(NameWithParameter(text.substr(1)));
  return std::make_shared<EventTrigger>(NameWithParameter(text));
}

}  // namespace Vantor::Powers
