/*
 * Runs one power: its timer, its stack of activations and its visual effect. Activate collects the
 * instance data of the row's effects as one level of the stack, Tick advances the timer and then
 * those effects, and Unstack ends the latest level. Effects may call back into the power, so the
 * stack is brought in order before they are told to end. An exception from an effect's Activate,
 * Tick or Deactivate is logged, and the others go on.
 */
#include "game/powers/power.h"

#include <algorithm>

#include "engine/errors/errors.h"
#include "engine/log/log.h"
#include "engine/objects/scene_object.h"
#include "engine/text/format.h"
#include "framework/effects/fx.h"
#include "game/powers/gear_compatible_effect.h"

namespace Ostrel::Nembra::RunnerMode {

// Limits memory if a power activates itself again and again.
static constexpr std::size_t MostActivations = 1000;

// The stage of a power's visual effect that lasts until little time is left.
static constexpr std::string_view ActiveSubStateName = "Active";

std::shared_ptr<Power> Power::CreateFrom(const PowersTableEntry& entry) { return std::make_shared<Power>(entry); }

// The entry must already belong to a shared_ptr, because the power shares ownership of its row.
// restingTimer_ is a second view of timer_, null if that timer knows no rest.
Power::Power(const PowersTableEntry& entry)
    : row_(entry.shared_from_this()),
      timer_(PowerTimersHelper::CreateTimer(entry.DurationValue, entry.CooldownValue, entry.CycleCount,
                                            entry.DurationMode)),
      restingTimer_(dynamic_cast<const IRestingTimer*>(timer_.get())) {}

std::optional<float> Power::SecondsLeft() const {
  if (row_->DurationMode == ExpirationMode::Time) return timer_->RemainingDuration();
  const auto byPet = InstanceData.find(typeid(StartedByPet));
  if (byPet == InstanceData.end()) return std::nullopt;
  return std::any_cast<const StartedByPet&>(byPet->second).SecondsLeft();
}

bool Power::IsExtinguishing() const {
  // With a DurationValue of 10 and an ExtinguishingValue of 8, this turns true once
  // PercentRemaining falls below 0.2.
  return timer_->PercentRemaining() < 1 - row_->ExtinguishingValue / row_->DurationValue;
}

void Power::Activate(const KeywordResolver& parameters) {
  if (resting_) return;  // Tick activates it again after the cooldown
  // Only a repeated activation stacks the timer. This comes before the limit, so the timer is
  // still stacked when no further level fits.
  if (!stack_.empty() && PowerTimersHelper::StackTimer(row_->DurationStackingMode, *timer_)) DurationReset(*this);
  if (stack_.size() >= MostActivations) return;
  // Kept for Tick, which activates the power again after a cooldown.
  parameters_ = parameters;
  ActivateEffects();
  ShowFX();
}

void Power::ActivateEffects() {
  // Built apart from stack_, because an effect may activate or end this power while the loop runs.
  StackInstance added;
  const KeywordResolver parameters = IGearCompatibleEffect::WithGearLevel(*this, parameters_);
  for (const auto& effect : row_->AdvancedPowerEffects) {
    try {
      auto data = effect->Activate(*this, parameters);
      if (!data) continue;
      // Reserved only once there is data, so a level of instant effects needs no memory for its
      // list.
      added.reserve(row_->AdvancedPowerEffects.size());
      added.push_back({effect.get(), std::move(data)});
    } catch (...) {
      LogException(std::current_exception(),
                   Format("{0} of '{1}' was not activated", NameOf(*effect), row_->GetDisplayName()));
    }
  }
  // An empty level is added too, so that each activation has a level for Unstack to end.
  stack_.push_back(std::move(added));
}

void Power::Unstack() {
  if (stack_.empty()) return;
  // The level leaves the stack before its effects are deactivated. A Deactivate that ends this
  // power again thus cannot reach the same level twice.
  const StackInstance ended = std::move(stack_.back());
  stack_.pop_back();
  for (const TrackedEffect& tracked : ended) {
    try {
      tracked.Data->Deactivate();
    } catch (...) {
      LogException(std::current_exception(),
                   Format("{0} of '{1}' could not be deactivated", NameOf(*tracked.Effect), row_->GetDisplayName()));
    }
  }
  if (stack_.empty() && fx_) std::exchange(fx_, nullptr)->Stop();
}
void Power::Stop() {
  // The count is taken once, so the loop ends even if a Deactivate activates the power again.
  for (int count = CurrentStackLevel(); count > 0; --count) Unstack();
}
void Power::ForceStop() {
  // Clears fx_ first; otherwise the last Unstack would stop the visual effect in the ordinary way.
  if (fx_) std::exchange(fx_, nullptr)->StopImmediately();
  Stop();
}

void Power::Tick(const CountdownStats& stats) {
  timer_->Tick(stats);
  if (HasExpired()) return;  // ActivePowers removes it in the next frame
  ShowTimeLeft();
  if (restingTimer_ && restingTimer_->IsOnCooldown() != resting_) {
    // Must change before Activate is called, which does nothing while resting_ is set.
    resting_ = !resting_;
    resting_ ? ForceStop() : Activate(parameters_);
  }
  // By index, because effects may start and end powers, including this one.
  for (std::size_t i = 0; i < stack_.size(); ++i) {
    // Both bounds are checked on each step, as the last Tick may have removed this level.
    for (std::size_t j = 0; i < stack_.size() && j < stack_[i].size(); ++j) {
      // The copy keeps the instance data alive if the effect ends its own level during Tick.
      const TrackedEffect tracked = stack_[i][j];
      try {
        tracked.Data->Tick();
      } catch (...) {
        LogException(std::current_exception());
        LogError(Format("Error processing effect '{0}' for power '{1}'", NameOf(*tracked.Effect), row_->Name));
      }
    }
  }
}

bool Power::IsWaiting() const {
  const auto waits = [](const TrackedEffect& effect) { return effect.Data->IsWaiting(); };
  return std::ranges::any_of(stack_, [&](const StackInstance& effects) { return std::ranges::any_of(effects, waits); });
}

// ---- visual effect ----

void Power::SetShown(bool on) {
  // Repeating the current setting neither stops nor restarts the visual effect.
  if (std::exchange(isShown_, on) == on) return;
  if (!on && fx_) std::exchange(fx_, nullptr)->Stop();
  if (on && !stack_.empty()) ShowFX();
}

void Power::ShowFX() {
  if (!isShown_) return;
  try {
    // A further activation rewinds the effect that is playing instead of spawning a second one.
    if (fx_ && fx_->IsPlaying()) return fx_->GoToFirstState();
    const PowersTable* const table = PowersTable::Current();
    const FX* const original = table && table->VFX ? table->VFX->GetCachedFX(ID()) : nullptr;
    // A power without a visual effect in the table still works.
    if (!original) return;
    fx_ = &FX::Spawn(*original);
    AttachFXTo(fxRoot_.Get());
    fx_->Play();
  } catch (...) {
    LogException(std::current_exception(), "The visual effect of " + row_->GetDisplayName());
  }
}

void Power::ShowTimeLeft() {
  if (fx_ && !fx_->IsPlaying()) fx_ = nullptr;  // the effect has ended and may be reused from the pool
  // Acts only in the "Active" stage, so once the next stage plays, later frames leave it alone.
  if (!fx_ || !IsExtinguishing() || fx_->ActiveSubState().Name() != ActiveSubStateName) return;
  const auto& stages = fx_->RuntimeGetSubStates();
  const auto next = std::ranges::find(stages, Ref(&fx_->ActiveSubState())) + 1;
  // With no stage after "Active", the whole effect stops.
  if (next == stages.end()) return fx_->Stop();
  fx_->ActiveSubState().Stop();
  fx_->PlaySubStateAtIndex(static_cast<int>(next - stages.begin()));
}

void Power::AttachFXTo(SceneObject* parent) {
  // Remembered even when nothing is shown, because ShowFX attaches a later effect to it.
  fxRoot_ = parent;
  if (fx_ && parent) fx_->Owner().SetParent(parent, Keep::LocalPose);
}

// A null power throws during construction, so no reference without a PowerType comes into being.
SourcePowerReference::SourcePowerReference(const std::shared_ptr<Power>& sourcePower)
    : SourcePower(sourcePower),
      PowerType(sourcePower ? sourcePower->ID() : throw NullArgument("There is no power", "sourcePower")) {}

}  // namespace Ostrel::Nembra::RunnerMode
