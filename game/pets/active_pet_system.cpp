/*
 * Creates the controller of the current pet, fills a meter with pet food and lets the pet be
 * activated when the meter is full. Initialize must come first, then InstantiateCurrentPet;
 * InitializeActivePet then sets hasBegun_, without which the meter takes no charge. Food flows
 * through AddPetFood and AddAmount to SetAmount, which clamps the meter and tells the listeners.
 * While the pet is active, OnUpdate drains the meter until it is empty; BanishPet empties it at
 * once.
 */
#include "game/pets/active_pet_system.h"

#include <algorithm>
#include <cmath>

#include "engine/log/log.h"
#include "engine/loop/time.h"
#include "framework/effects/time_scale_manager.h"
#include "framework/events/game_event_system.h"
#include "framework/objects/service_locator.h"
#include "game/game_events.h"
#include "game/pets/pet_controller.h"
#include "game/pets/pets_in_run_settings.h"
#include "game/powers/values/vn_vars.h"
#include "game/raise_safely.h"
#include "game/runner/run/i_runner_game_lifetime.h"
#include "game/runner/runner_pawn_extension.h"

namespace Vantor::Pets {

void ActivePetSystem::Initialize(const PetsSystemSettings& settings, const PetsInRunSettings& inRun) {
  settings_ = &settings;
  inRun_ = &inRun;
}

void ActivePetSystem::InstantiateCurrentPet(PetPtr pet) {
  // Compared before pet_ is replaced, because both the old and the new item are needed.
  const bool isSame = pet && pet_ && controller_ && pet->Item()->InstanceId() == pet_->Item()->InstanceId();
  pet_ = std::move(pet);
  if (isSame) return controller_->SetPet(pet_);  // the item may have changed, for example by learning a perk
  if (controller_) Destroy(&controller_->Owner());
  controller_ = nullptr;
  if (petFood_) petFood_->Disabled = !pet_;
  if (!pet_) return;
  if (!pet_->Data().ControllerTemplate) {
    LogError("Pet " + pet_->Data().Name + " is missing its controller prefab!");
    pet_ = nullptr;
    return;
  }
  // Made once and kept when pets change; from then on its Disabled flag follows whether there is a
  // pet.
  if (!petFood_ && inRun_->PetFood)
    petFood_ = Instantiate(*inRun_->PetFood, &Owner()).FindInChildren<Coins::PetFoodManager>();
  controller_ = &Instantiate(*pet_->Data().ControllerTemplate, &Owner());
  controller_->Initialize(pet_, *settings_);
}

void ActivePetSystem::InitializeActivePet() {
  if (hasBegun_ || !controller_) return;
  // Set before the calls below, so that charge added during them already counts. It also switches
  // MaxFillValue to the pet's own value.
  hasBegun_ = true;
  controller_->BeginRun();
  pet_->ApplyTraits(*IRunnerGameLifetime::ActiveInstancePawn());
  Initialized();
}

// ---- meter ----

float ActivePetSystem::MaxFillValue() const {
  constexpr float BeforeTheRun = 100;
  // At least 1, so that CurrentFillPercent never divides by zero.
  return hasBegun_ ? static_cast<float>(std::max(pet_->Data().ChargeToActivate, 1)) : BeforeTheRun;
}
float ActivePetSystem::CurrentFillPercent() const { return pet_ ? fill_ / MaxFillValue() : 0; }

void ActivePetSystem::AddPetFood(int amount) {
  if (IsActivated() && !pet_->Data().AllowChargeWhileActive) return;
  AddAmount(static_cast<float>(amount));
}

void ActivePetSystem::AddAmount(float amount) {
  if (!hasBegun_) return;
  // Carries the fraction over, so that small gains are not lost: with a multiplier of 1.25, four
  // calls with 1 add 1, 1, 1 and 2. Negative amounts skip both the multiplier and the carry.
  const float exact = amount > 0 ? amount * VNVars::PetChargeFillSpeedMultiplier->Value() + fraction_ : amount;
  const float whole = std::trunc(exact);
  if (amount > 0) fraction_ = exact - whole;
  totalPetFoodThisRun_ += static_cast<int>(whole);
  SetAmount(fill_ + whole);
  GameEventSystem::Report(GameEvents::CollectPetFood, whole, static_cast<float>(totalPetFoodThisRun_));
}

void ActivePetSystem::SetAmount(float amount) {
  if (!hasBegun_) return;
  const float before = std::exchange(fill_, std::clamp(amount, 0.f, MaxFillValue()));
  // Holds just on the step from below the maximum to it, so food for a full meter does not count
  // or report the filling again.
  if (before < MaxFillValue() && fill_ >= MaxFillValue()) {
    ++AmountOfTimesBarIsFilled;
    GameEventSystem::Report(GameEvents::PetMeterFilled);
    if (!IsActivated()) controller_->ShowReady();
  }
  RaiseSafely(*this, OnFillPercentChanged, CurrentFillPercent());
}

// ---- activation ----

bool ActivePetSystem::IsActivated() const { return controller_ && controller_->IsActivated(); }

float ActivePetSystem::SecondsLeft() const {
  return IsActivated() && drain_ > 0 ? fill_ / drain_ * VNVars::PetActiveDurationMultiplier->Value() : 0;
}

// Gives the first reason that applies, or null if the pet may be activated.
const char* ActivePetSystem::WhyNotActivated() const {
  const auto* const time = ServiceLocator::Find<ITimeScaleManager>();
  const RunnerPawnExtension* const runner = IRunnerGameLifetime::ActiveInstancePawn();
  if (isPaused_ || (time && time->IsPaused())) return "[ActivePetSystem] Tried to activate pet while game is paused";
  if (!hasBegun_) return "[ActivePetSystem] Cannot activate pet: pet null / not available";
  if (fill_ < MaxFillValue()) return "[ActivePetSystem] Cannot activate pet without full meter";
  if (IsActivated()) return "[ActivePetSystem] Tried to activate already active pet";
  if (!runner || runner->Health().IsDead()) return "[ActivePetSystem] Tried to activate the pet of a fallen runner";
  return nullptr;
}

bool ActivePetSystem::CanActivatePet(bool printReason) const {
  const char* const reason = WhyNotActivated();
  if (reason && printReason) Log(reason);
  return !reason;
}

bool ActivePetSystem::ActivatePet() {
  if (!CanActivatePet(true)) return false;
  // Units per second that empty the meter in ActiveDuration: 100 units and 8 seconds give 12.5.
  // The minimum of 0.1 keeps the divisor above zero.
  drain_ = fill_ / std::max(pet_->Data().ActiveDuration, 0.1f);
  controller_->ToggleActivePet(true);
  GameEventSystem::Report(GameEvents::PlayerActivatedPet);
  ++AmountOfTimesPetIsActivated;
  return true;
}

// While the pet is active its meter empties; PetActiveDurationMultiplier slows this down.
void ActivePetSystem::OnUpdate() {
  const IRunnerGameLifetime* const run = IRunnerGameLifetime::ActiveInstance();
  if (!hasBegun_ || !run || !run->IsRunning()) return;
  const RunnerPawnExtension& runner = *run->ActivePawn();
  if (!IsActivated()) {
    // The first check is silent, so that taps with a part-filled meter don't fill the log;
    // ActivatePet alone would print the reason.
    if (runner.CurrentActions()[StandardRunnerAction::Tap] && CanActivatePet()) ActivatePet();
    return;
  }
  const float longer = std::max(VNVars::PetActiveDurationMultiplier->Value(), 0.01f);
  // A multiplier of 2 halves a drain_ of 12.5 to 6.25 per second. SetAmount is called directly,
  // since AddAmount would truncate these small steps and count them as food.
  SetAmount(runner.Health().IsDead() ? 0 : fill_ - drain_ / longer * Time::Delta());
  if (fill_ <= 0) controller_->HandlePetChargeDepleted();
}

// Works for an active pet or, once the runner has fallen, also for an inactive one. Otherwise
// nothing changes, and logFailureError decides whether that is logged.
void ActivePetSystem::BanishPet(bool logFailureError) {
  const RunnerPawnExtension* const runner = IRunnerGameLifetime::ActiveInstancePawn();
  const bool hasFallen = runner && runner->Health().IsDead();
  if (hasBegun_ && (IsActivated() || hasFallen)) {
    controller_->HandlePetBanishedDueToDamage();
    SetAmount(0);
  } else if (logFailureError) {
    LogError(hasBegun_ ? "[ActivePetSystem] Tried to deactivate already inactive pet"
                       : "[ActivePetSystem] Cannot deactivate pet: pet null / not available");
  }
}

}  // namespace Vantor::Pets
