/*
 * Watches the player's gestures while a power runs, and starts or ends a second power by them.
 * AssignFormula reads and checks the JSON and has to succeed before gestures are processed, as it
 * sets the function that Matches calls. Activate creates a Listener, which enters itself in one
 * static list. ProcessGestures then walks this list, and each Listener compares the frame's
 * gestures with the state of the power it started.
 */
#include "game/runner/powers/listen_for_gesture_effect.h"

#include <algorithm>
#include <memory>

#include "engine/data/json_text.h"
#include "engine/errors/errors.h"
#include "engine/log/log.h"
#include "engine/text/format.h"
#include "engine/text/numbers.h"
#include "engine/text/text.h"
#include "framework/gestures/hold.h"
#include "framework/gestures/tap.h"
#include "game/powers/powers_table.h"
#include "game/runner/run/i_runner_game_lifetime.h"

namespace Vantor::Powers {
namespace {

// Also true for classes derived from T.
template <class T>
bool IsA(const IGesture& gesture) {
  return dynamic_cast<const T*>(&gesture) != nullptr;
}
// The name is looked up once, in AssignFormula; after that Matches only calls the function found
// here.
constexpr std::pair<std::string_view, bool (*)(const IGesture&)> gestureTypes[] = {
    {"Swipe", IsA<Swipe>}, {"Tap", IsA<Tap>}, {"DoubleTap", IsA<DoubleTap>}, {"Hold", IsA<Hold>}};

}  // namespace

void ListenForGestureEffect::GestureConfig::Describe(TypeBuilder<GestureConfig>& type) {
  type.Field("Power", &GestureConfig::Power)
      .Field("GestureType", &GestureConfig::GestureType)
      .Field("Direction", &GestureConfig::Direction)
      .Field("RunnerState", &GestureConfig::RunnerState)
      .Field("StopWhenGestureStops", &GestureConfig::StopWhenGestureStops);
}

// One activation of the effect. It refers to the effect's settings without owning them, so the
// effect must outlive it.
class ListenForGestureEffect::Listener final : public IGameEffectInstanceData {
 public:
  explicit Listener(const ListenForGestureEffect& config) : config_(config) { Listeners().push_back(this); }
  // Covers a listener that was never deactivated. After Deactivate the pointer is already gone
  // from the list and this does nothing.
  ~Listener() override { std::erase(Listeners(), this); }

  void Deactivate() override {
    std::erase(Listeners(), this);
    if (ActivePowers* const powers = IRunnerGameLifetime::ActivePowers()) ReleasePower(*powers);
  }

  void Process(std::span<const Ref<IGesture>> gestures, std::string_view runnerState, ActivePowers& powers) {
    const bool made = std::ranges::any_of(
        gestures, [&](const auto& gesture) { return gesture && config_.Matches(*gesture, runnerState); });
    const bool active = IsActive(powers);
    // While the power runs, further matching frames do not restart it. If its timer ends during a
    // lasting gesture, the next matching frame starts it anew.
    if (made && !active) {
      ActivatePower(powers);
    } else if (!made && active && EqualsIgnoringCase(Trim(config_.config_.StopWhenGestureStops), "true")) {
      ReleasePower(powers);
    }
  }

 private:
  void ActivatePower(ActivePowers& powers) {
    const PowersTableEntry* const row = PowersTable::Find(config_.config_.Power);
    if (row) {
      powers.ActivatePower(Power::CreateFrom(*row));
      Power* const running = powers.GetActivePowerByID(row->ID);
      // If no power with this id is running now, power_ stays empty, IsActive is false and the
      // next matching frame tries again.
      power_ = running ? running->weak_from_this() : std::weak_ptr<Power>();
    } else {
      LogError("Missing power: '" + config_.config_.Power + "'");
    }
  }
  void ReleasePower(ActivePowers& powers) {
    // IsActive has to come first: it makes sure that lock() gives a power, and that an instance
    // started by someone else under the same id keeps running.
    if (IsActive(powers)) powers.DeactivatePower(power_.lock()->ID(), false);
    power_.reset();
  }
  bool IsActive(const ActivePowers& powers) const {
    const std::shared_ptr<const Power> power = power_.lock();
    return power && powers.GetActivePowerByID(power->ID()) == power.get();
  }

  const ListenForGestureEffect& config_;
  // The power that the gesture has started. Not its id: another listener may have started the same power anew.
  std::weak_ptr<Power> power_;
};

std::vector<ListenForGestureEffect::Listener*>& ListenForGestureEffect::Listeners() {
  static std::vector<Listener*> listeners;
  return listeners;
}

void ListenForGestureEffect::AssignFormula(const std::string& source) {
  try {
    config_ = FromJson<GestureConfig>(source);
  } catch (const std::exception& error) {
    throw FormatError(
        Format("Failed to parse gesture formula, expected valid json: '{0}' \n{1}", source, error.what()));
  }
  // Both fields are checked before throwing, so that one message can name them both.
  std::vector<std::string> missing;
  if (config_.GestureType.empty()) missing.push_back("'Gesture'");
  if (config_.Power.empty()) missing.push_back("'Power'");
  if (!missing.empty()) {
    throw FormatError(Format("Failed to parse gesture formula, required fields are missing: {0}, source: '{1}'",
                             Join(missing, ", "), source));
  }
  constexpr std::string_view Namespace = "Ostrel.Nembra.GameCore.Input.Gestures.";
  std::string_view gesture = config_.GestureType;
  // "Ostrel.Nembra.GameCore.Input.Gestures.Tap" becomes "Tap". Only the view is cut; config_ keeps
  // the full text for the error message.
  if (gesture.starts_with(Namespace)) gesture.remove_prefix(Namespace.size());
  const auto type = std::ranges::find(gestureTypes, gesture, [](const auto& type) { return type.first; });
  if (type == std::end(gestureTypes)) {
    throw FormatError(Format("[ListenForGestureEffect] ERR: '{0}' is not a valid gesture", config_.GestureType));
  }
  isOfType_ = type->second;
  // Text that fits no name or number leaves direction_ as it was. On a new effect that is None,
  // which accepts any swipe.
  for (const auto& [name, direction] : NamesOf(SwipeDirection())) {
    const bool isNumber = ParseNumber<int>(config_.Direction) == static_cast<int>(direction);
    if (name == config_.Direction || isNumber) direction_ = direction;
  }
  // Matches takes an empty state as any state, so a text with "None" in it is stored as empty.
  if (Contains(config_.RunnerState, "None")) config_.RunnerState.clear();
}

std::shared_ptr<IGameEffectInstanceData> ListenForGestureEffect::Activate(Power&, const KeywordResolver&) const {
  return std::make_shared<Listener>(*this);
}

bool ListenForGestureEffect::Matches(const IGesture& gesture, std::string_view runnerState) const {
  if (!config_.RunnerState.empty() && config_.RunnerState != runnerState) return false;
  if (!isOfType_(gesture)) return false;
  const auto* const swipe = dynamic_cast<const Swipe*>(&gesture);
  // The direction narrows down swipes only: a "Tap" with the direction "Up" still matches.
  return direction_ == SwipeDirection::None || !swipe || swipe->Direction() == direction_;
}

void ListenForGestureEffect::ProcessGestures(std::span<const Ref<IGesture>> gestures, std::string_view runnerState,
                                             ActivePowers& powers) {
  // Starting and ending powers changes the list. Listeners added meanwhile wait for the next gesture, as each could add
  // another one.
  const std::size_t count = Listeners().size();
  // The limit is worked out anew on each pass because the list may shrink: if 3 listeners become
  // 2, the loop stops before index 2. An index also survives a reallocation of the vector, which
  // an iterator would not.
  for (std::size_t i = 0; i < std::min(count, Listeners().size()); ++i) {
    Listeners()[i]->Process(gestures, runnerState, powers);
  }
}

}  // namespace Vantor::Powers
