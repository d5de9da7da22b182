/*
 * Owns the list of running powers and starts, ticks and removes them. Effects of a power can start
 * or remove other powers in the middle of such a step, so Change tracks nested changes, Tick and
 * Reset walk copies of the list, and shared pointers keep a power alive until its removal is done.
 * Expired powers stay in the list until the next Tick, which is why there are two lookups by id.
 */
#include "game/powers/active_powers.h"

#include <algorithm>

#include "engine/log/log.h"
#include "engine/objects/scene_object.h"
#include "engine/text/format.h"

namespace Ostrel::Nembra::RunnerMode {

// Guards against powers that start each other without end, by their effects or by changing a value that another power
// watches. A power that is being activated or removed is not activated again inside that change, and one outermost
// change causes at most MostChanges others.
class ActivePowers::Change {
 public:
  Change(ActivePowers& powers, const Power& power) : powers_(powers) {
    // An empty stack means that no other change is under way, so the count starts again at 0.
    // Nested changes add 1 each and do not subtract it when they end, so a long row of siblings
    // reaches the limit as well as deep nesting does.
    const bool outermost = powers.changing_.empty();
    powers.changes_ = outermost ? 0 : powers.changes_ + 1;
    powers.changing_.push_back(power.ID());
  }
  ~Change() { powers_.changing_.pop_back(); }

  static bool MayActivate(ActivePowers& powers, const Power& power) {
    // Only activations are refused. Removals count towards the limit but still go through.
    const bool runsInCircles = std::ranges::count(powers.changing_, power.ID()) || powers.changes_ >= MostChanges;
    // Each id is logged once, however often it is refused.
    if (runsInCircles && !std::ranges::count(powers.refused_, power.ID())) {
      powers.refused_.push_back(power.ID());
      LogError(Format("The power '{0}' activates itself in a loop. Nested activations are ignored.",
                      power.Row().GetDisplayName()));
    }
    return !runsInCircles;
  }

 private:
  static constexpr int MostChanges = 100;
  ActivePowers& powers_;
};

ActivePowers::ActivePowers(SceneObject* fxAttachRoot) : fxAttachRoot_(fxAttachRoot) {}

void ActivePowers::AttachFXTo(SceneObject& root) {
  // The root is kept for powers that start later; the loop serves those that already run.
  fxAttachRoot_ = &root;
  for (const auto& power : activePowers_) power->AttachFXTo(&root);
}

void ActivePowers::ActivatePower(std::shared_ptr<Power> power, const KeywordResolver& parameters) {
  // MayActivate has to run before the Change below, which pushes this power's id and would make
  // the check refuse it. While Reset runs, allEnd_ keeps effects of ending powers from starting
  // new ones.
  if (!power || allEnd_ || !Change::MayActivate(*this, *power)) return;
  const Change change(*this, *power);
  // A power with this id that has not expired is activated again, and the object passed in is
  // dropped. An expired one is not reused, so the new power can stand beside it until the next
  // Tick.
  if (Power* const running = GetActivePowerByID(power->ID())) {
    power = running->shared_from_this();
  } else {
    // The power joins the list before Activate, so its effects already find it there.
    activePowers_.push_back(power);
    power->AttachFXTo(fxAttachRoot_.Get());
    power->SetShown(areShown_);
  }
  power->Activate(parameters);
}

// The pointer is taken by value, so the power outlives its erasure from the list and can still be
// named in the log.
void ActivePowers::RemovePower(std::shared_ptr<Power> power) {
  const Change change(*this, *power);
  power->Stop();
  std::erase(activePowers_, power);
  Log("Power removed " + power->Row().GetDisplayName());
}

void ActivePowers::Tick(const CountdownStats& stats) {
  now_ = activePowers_;
  // Expired powers go before the others tick. One that expires during the second loop is therefore
  // removed in the next call at the earliest.
  for (const auto& power : now_) {
    if (power->HasExpired()) RemovePower(power);
  }
  // The copy is made again because the removals above may have ended or started other powers.
  now_ = activePowers_;
  for (const auto& power : now_) {
    // An earlier power's Tick may have removed this one.
    if (std::ranges::count(activePowers_, power)) power->Tick(stats);
  }
  // Without this the copy would keep removed powers alive until the next Tick.
  now_.clear();
}

void ActivePowers::Reset() {
  allEnd_ = true;
  const List all = activePowers_;
  for (const auto& power : all) RemovePower(power);
  allEnd_ = false;
}

void ActivePowers::SetShown(bool on) {
  if (std::exchange(areShown_, on) == on) return;
  for (const auto& power : activePowers_) power->SetShown(on);
}

void ActivePowers::DeactivatePower(int id, bool removeAllStacks) {
  Power* const found = TryGetActivePowerWithID(id);
  if (!found) return;
  // This keeps the power alive if Unstack leads to its removal.
  const auto power = found->shared_from_this();
  if (!removeAllStacks) {
    const Change change(*this, *power);
    power->Unstack();
  }
  // After Unstack the power stays if it still has a stack level other than 0.
  if (removeAllStacks || power->CurrentStackLevel() == 0) RemovePower(power);
}

bool ActivePowers::ForceStopPowerImmediate(int id) {
  Power* const found = TryGetActivePowerWithID(id);
  if (!found) return false;
  const auto power = found->shared_from_this();
  power->ForceStop();
  // RemovePower also calls Stop, so here Stop follows ForceStop. ForceRemovePower skips both Stop
  // and the log entry.
  RemovePower(power);
  return true;
}

void ActivePowers::ForceRemovePower(const Power& power) {
  // The search compares addresses, not ids, so another power with the same id is left alone.
  const auto found = std::ranges::find_if(activePowers_, [&](const auto& running) { return running.get() == &power; });
  if (found == activePowers_.end()) return;
  const std::shared_ptr<Power> removed = *found;
  const Change change(*this, *removed);
  removed->ForceStop();
  std::erase(activePowers_, removed);
}

// ---- queries ----

Power* ActivePowers::GetActivePowerByID(int id) const {
  for (const auto& power : activePowers_) {
    if (power->ID() == id && !power->HasExpired()) return power.get();
  }
  return nullptr;
}
Power* ActivePowers::TryGetActivePowerWithID(int id) const {
  // This also finds powers that have expired but are still in the list, unlike GetActivePowerByID.
  const auto found = std::ranges::find(activePowers_, id, &Power::ID);
  return found == activePowers_.end() ? nullptr : found->get();
}
void ActivePowers::GetAllActivePowers(std::vector<std::shared_ptr<Power>>& list) const { list = activePowers_; }

Power* ActivePowers::Find(int id, std::optional<ExpirationMode> expectedMode) const {
  Power* const power = TryGetActivePowerWithID(id);
  // A mismatch is only logged; the power is returned all the same.
  if (power && expectedMode && *expectedMode != power->Row().DurationMode) {
    LogWarning(Format("[ActivePowers] expected expiration mode {0} does not match actual mode {1}", *expectedMode,
                      power->Row().DurationMode));
  }
  return power;
}
bool ActivePowers::TryExtendPowerExpiration(int id, float extensionAmount, std::optional<ExpirationMode> expectedMode) {
  const Power* const power = Find(id, expectedMode);
  if (power) power->Timer().AddDuration(extensionAmount);
  return power;
}
bool ActivePowers::TryGetPowerExpirationValue(int id, float& timerValue, float& timerStartingValue,
                                              std::optional<ExpirationMode> expectedMode) const {
  const Power* const power = Find(id, expectedMode);
  // Both outputs become 0 if there is no such power.
  timerValue = power ? power->Timer().RemainingDuration() : 0;
  timerStartingValue = power ? power->Timer().StartingDuration() : 0;
  return power;
}

// The handlers hold `operations` by reference, so it has to outlive their subscriptions.
void ActivePowers::ForwardExternalModifiers(Ref<Object> owner, ModifiableOperations& operations) {
  ExternalModifierAdded.Add(owner, [&operations](const OperationConfiguration& added, int& modifierId) {
    // A listener without this operation leaves modifierId as it is, so the id comes from one that
    // has it.
    if (operations.ContainsOperation(added.OperationID)) modifierId = operations.ApplyConfiguration(added);
  });
  ExternalModifierUpdated.Add(owner, [&operations](int modifierId, const OperationConfiguration& change) {
    operations.UpdateModifier(modifierId, change);
  });
  ExternalModifierDecremented.Add(
      owner, [&operations](int operationId, int modifierId) { operations.DecrementModifier(operationId, modifierId); });
  ExternalModifierRemoved.Add(
      owner, [&operations](int operationId, int modifierId) { operations.RemoveModifier(operationId, modifierId); });
}

}  // namespace Ostrel::Nembra::RunnerMode
