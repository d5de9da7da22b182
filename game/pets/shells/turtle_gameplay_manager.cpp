/*
 * Keeps count of an active pet's shells and spends them on hits and taps. Activate adds charges,
 * gives the runner one shield and listens for taps. A hit reaches ConsumeCharge through the
 * shield, a tap through SpawnTurtleShell, and the last charge leads to Deactivate, which undoes
 * the setup and banishes the pet. OnLateUpdate fits the circling shells to TurtleCharges_, so
 * other methods need only change the count. Initialize must have set the settings before shells
 * are thrown or shown.
 */
#include "game/pets/shells/turtle_gameplay_manager.h"

#include <algorithm>

#include "engine/loop/time.h"
#include "engine/scenes/scenes.h"
#include "framework/events/core_events.h"
#include "framework/events/game_event_system.h"
#include "framework/values/global_game_values.h"
#include "game/pets/active_pet_system.h"
#include "game/pets/meter/active_pet_meter.h"
#include "game/runner/run/i_runner_game_lifetime.h"
#include "game/runner/runner_pawn_extension.h"

namespace Vantor::Pets {

void AdditionalTurtleSettings::Describe(TypeBuilder<AdditionalTurtleSettings>& type) {
  using Self = AdditionalTurtleSettings;
  type.Field("Shell", &Self::Shell)
      .Field("OrbitingShell", &Self::OrbitingShell)
      .Field("MinSpawnInDistance", &Self::MinSpawnInDistance)
      .Field("MaxSpawnInDistance", &Self::MaxSpawnInDistance)
      .Field("SpawnInDuration", &Self::SpawnInDuration)
      .Field("OrbitingShellsAppearDelay", &Self::OrbitingShellsAppearDelay)
      .Field("OrbitingShellsSpreadDelay", &Self::OrbitingShellsSpreadDelay)
      .Field("OrbitingShellsSpeed", &Self::OrbitingShellsSpeed)
      .Field("OrbitingShellsOrbitOffsetDeg", &Self::OrbitingShellsOrbitOffsetDeg)
      .Field("OrbitingShellsAxisOffsetDeg", &Self::OrbitingShellsAxisOffsetDeg)
      .Field("OrbitingShellsAxialRotationMultiplier", &Self::OrbitingShellsAxialRotationMultiplier);
}

namespace {

// Uses up one shell for each hit, instead of hearts.
class TurtleMultiHitShield final : public IShield {
 public:
  explicit TurtleMultiHitShield(TurtleGameplayManager& shells) : shells_(&shells) {}
  // A hit without damage passes through and costs no shell. The damage is cleared before
  // ConsumeCharge, because the last charge makes Deactivate remove this shield; no member is used
  // after that call.
  bool Modify(Damage& damage) override {
    if (damage.ModifiedValue <= 0 || !IsActive()) return false;
    damage.ModifiedValue = 0;
    shells_->ConsumeCharge();
    return true;
  }
  bool IsActive() const override { return shells_ && shells_->IsActive(); }
  bool HasBeenConsumed() const override { return !IsActive(); }
  bool Invisible() const override { return true; }
  std::string_view TypeName() const override { return "TurtleMultiHitShield"; }

 private:
  Ref<TurtleGameplayManager> shells_;
};

}  // namespace

// Shells that powers have added.
static int BonusShells() { return static_cast<int>(GlobalGameValues::Get<float>("BonusShells", 0).Value()); }

// Calling this again while shells remain adds to them: 2 left and 3 new make 5. The old shield is
// replaced so that the runner carries just one. The charges come before the new shield, which
// counts as consumed while there are none.
void TurtleGameplayManager::Activate(int initialCharges) {
  RunnerPawnExtension& runner = *IRunnerGameLifetime::ActiveInstancePawn();
  if (PetShield_) runner.Shields.RemoveShield(*PetShield_);
  AddTurtleCharges(initialCharges);
  PetShield_ = std::make_shared<TurtleMultiHitShield>(*this);
  runner.Shields.AddShield(PetShield_);
  // Bonus shells that exist already are taken as the baseline, so only later increases add
  // charges.
  prevBonusShells_ = BonusShells();
  activationStartTime_ = Time::Now();
  // Removing the listener first leaves a single one after a repeated activation, so that a tap
  // throws one shell.
  GameEventSystem::StopListening(CoreEvents::TapGesture, this);
  GameEventSystem::ListenFor(CoreEvents::TapGesture, this, &TurtleGameplayManager::HandleTap);
  if (auto* const meter = scenes->FindAny<UI::ActivePetMeter>()) meter->ShowTimedPetSystemText("Throw", 3);
}

// This and ActivePetSystem::BanishPet call each other. PetShield_ is reset first, so that the second call ends here.
void TurtleGameplayManager::Deactivate(bool alsoDestroyShells) {
  // With the count at zero, IsActive is false for everything that is called from here on.
  TurtleCharges_ = 0;
  for (const Ref<SceneObject>& shell : std::exchange(orbitingShells_, {})) Destroy(shell);
  if (alsoDestroyShells) {
    for (const Ref<SceneObject>& shell : std::exchange(thrownShells_, {})) Destroy(shell);
  }
  // The local pointer keeps the shield alive until it has been removed from the runner.
  const std::shared_ptr<IShield> shield = std::exchange(PetShield_, nullptr);
  if (!shield) return;
  GameEventSystem::StopListening(CoreEvents::TapGesture, this);
  const IRunnerGameLifetime* const run = IRunnerGameLifetime::ActiveInstance();
  if (!run) return;
  if (RunnerPawnExtension* const runner = run->ActivePawn()) runner->Shields.RemoveShield(*shield);
  if (ActivePetSystem* const pet = run->ActivePet(); pet && pet->IsActivated()) pet->BanishPet(false);
}

void TurtleGameplayManager::OnDestroy() {
  // Another manager may have registered itself since, and its entry must stay.
  if (active_ == this) active_ = nullptr;
}

// ---- thrown shells ----

void TurtleGameplayManager::HandleTap(const IGameEventData*) {
  constexpr double OfTheCall = 0.06;  // seconds; earlier taps are those that activated the pet
  if (Time::Scale() > 0 && Time::Now() - activationStartTime_ > OfTheCall) SpawnTurtleShell();
}

Enemies::TurtleShellActor* TurtleGameplayManager::SpawnTurtleShell() {
  const RunnerPawnExtension* const runner = IRunnerGameLifetime::ActiveInstancePawn();
  if (!IsActive() || !runner) return nullptr;
  Enemies::TurtleShellActor& shell = Instantiate(*settings_->Shell);
  shell.Owner().SetPose(runner->Position() - runner->Owner().Forward() * 0.75f, runner->Rotation());
  // A thrown shell removes itself when it is finished, so thrownShells_ can hold references to
  // destroyed objects. They are dropped at the next throw.
  shell.Disappeared.Add([](Enemies::TurtleShellActor& gone) { Destroy(&gone.Owner()); });
  const ActivePetSystem* const pets = IRunnerGameLifetime::ActiveInstance()->ActivePet();
  if (pets && pets->CurrentPet()) shell.LinkToSourcePet(pets->CurrentPet()->Data());
  shell.JumpToValidTrackSpot(true, settings_->MinSpawnInDistance, settings_->MaxSpawnInDistance,
                             settings_->SpawnInDuration);
  std::erase_if(thrownShells_, [](const Ref<SceneObject>& thrown) { return !thrown; });
  // The shell is stored before its charge is spent. If it was the last one, ConsumeCharge calls
  // Deactivate(false), which leaves thrown shells alone, so the returned pointer still holds.
  thrownShells_.emplace_back(&shell.Owner());
  ConsumeCharge();
  return &shell;
}

void TurtleGameplayManager::ConsumeCharge() {
  if (!IsActive()) return;
  if (--TurtleCharges_ == 0) Deactivate(false);
}

// ---- circling shells ----

void TurtleGameplayManager::OnLateUpdate() {
  const RunnerPawnExtension* const runner = IRunnerGameLifetime::ActiveInstancePawn();
  if (!IsActive() || !runner) return;
  TakeBonusShells();
  ShowOrbitingShells(*runner);
}

// Adds only the increase since the last frame: a bonus going from 1 to 3 adds 2 charges. A falling
// bonus takes none away but lowers the baseline, so a later rise counts again.
void TurtleGameplayManager::TakeBonusShells() {
  const int bonus = BonusShells();
  AddTurtleCharges(std::max(0, bonus - std::exchange(prevBonusShells_, bonus)));
}

// The shells start at one point and then spread over the circle.
void TurtleGameplayManager::ShowOrbitingShells(const RunnerPawnExtension& runner) {
  constexpr float Radius = 1, Height = 0.7f;  // metres
  constexpr float Size = 0.4f;  // scale relative to a thrown shell; larger ones would hide the road
  const AdditionalTurtleSettings& look = *settings_;
  const float appear = look.OrbitingShellsAppearDelay, all = look.OrbitingShellsSpreadDelay - appear;
  const float elapsed = static_cast<float>(Time::Now() - activationStartTime_) - appear;
  if (elapsed < 0) return;
  // Runs from 0 to 1 between the two delays. With 0.25 and 1.25 seconds, it is 0.5 at 0.75 seconds
  // after the activation. If the spread delay is not the longer one, the shells are spread at
  // once.
  const float spread = all > 0 ? std::min(elapsed / all, 1.f) : 1;
  while (std::ssize(orbitingShells_) > TurtleCharges_) {
    Destroy(orbitingShells_.back());
    orbitingShells_.pop_back();
  }
  while (std::ssize(orbitingShells_) < TurtleCharges_) {
    orbitingShells_.emplace_back(&Instantiate(*look.OrbitingShell));
    orbitingShells_.back()->SetLocalScale(Vec3(Size));
  }

  const float way = look.OrbitingShellsOrbitOffsetDeg + look.OrbitingShellsSpeed * elapsed;
  // OnLateUpdate has checked that there are charges, so the divisor is above zero. Three shells at
  // half spread stand 60 degrees apart, and 120 at full spread. The sign makes them spread in the
  // direction in which they circle.
  const float between = (look.OrbitingShellsSpeed < 0 ? -360.f : 360.f) / static_cast<float>(TurtleCharges_) * spread;
  for (int i = 0; i < TurtleCharges_; ++i) {
    const float apart = between * static_cast<float>(i);
    // Angles count from the runner's forward direction, so the circle turns with him.
    const Vec3 side = Euler({0, way + apart, 0}) * runner.Owner().Forward();
    // At a multiplier of 1, a shell keeps a fixed angle to its place on the circle, namely
    // OrbitingShellsAxisOffsetDeg.
    const float spin = look.OrbitingShellsAxialRotationMultiplier * way + look.OrbitingShellsAxisOffsetDeg + apart;
    orbitingShells_[static_cast<std::size_t>(i)]->SetPose(runner.Position() + side * Radius + Up * Height,
                                                          Euler({0, spin, 0}));
  }
}

}  // namespace Vantor::Pets
