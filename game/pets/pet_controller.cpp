#include "game/pets/pet_controller.h"

#include <algorithm>

#include "engine/animation/joint_pose.h"
#include "engine/loop/time.h"
#include "engine/math/random.h"
#include "engine/rendering/ground_shadow.h"
#include "engine/rendering/mesh_renderer.h"
#include "engine/scenes/scenes.h"
#include "framework/events/game_event_system.h"
#include "game/characters/dovu_perk_helper.h"
#include "game/game_events.h"
#include "game/pets/active_pet_system.h"
#include "game/pets/meter/active_pet_meter.h"
#include "game/pets/shells/turtle_gameplay_manager.h"
#include "game/pets/shots/pets_shooting.h"
#include "game/powers/power.h"
#include "game/runner/run/i_runner_game_lifetime.h"
#include "game/runner/runner_pawn_extension.h"
#include "game/runner/spawning/menu_actor_positions.h"
#include "game/track/building/voxel_metrics.h"

namespace Vantor::Pets {

void PetController::Describe(TypeBuilder<PetController>& type) {
  type.Field("UseLegacyOffsets", &PetController::UseLegacyOffsets_)
      .Field("ObjectsToHideWhenInvisible", &PetController::ObjectsToHideWhenInvisible_);
}

void PetController::OnCreate() {
  animator_ = Owner().FindInChildren<Animator>();
  GameEventSystem::ListenFor(GameEvents::HubLeaveStart, this, &PetController::HandleHubLeaveStart);
}

// Returns metres in world space. The settings give them in the directions of the runner.
static Vec3 OffsetInHub(const UI::MenuActorPositions& places, bool flies) {
  const RunnerPawnExtension* const runner = IRunnerGameLifetime::ActiveInstancePawn();
  const UI::MenuActorSettings* const settings = places.ActorSettings.Get();
  if (!runner || !settings) return Vec3(0);
  const Vec3 offset = flies ? settings->FlyingPetHubOffset : settings->GroundPetHubOffset;
  return runner->Rotation() * Vec3(-offset.x, offset.y, -offset.z);
}

void PetController::Initialize(std::shared_ptr<const Pet> pet, const PetsSystemSettings& settings,
                               const PetsInRunSettings& inRun) {
  pet_ = std::move(pet);
  settings_ = &settings;
  const PetsInRunSettings::Kind* const kind = inRun.Find(pet_->Data().Name);
  place_ = kind ? kind->Place : settings.GameplayPetOffset;
  if (UseLegacyOffsets_) place_ = settings.LegacyFlyingPetOffset;
  sinkSeconds_ = kind ? kind->SpecialActivateAnimationDuration : 0;
  fliesOffAfterHit_ = kind && kind->PlayExitAnimWhenBanishedByDamage;
  const auto copy = [this](const Ref<FX>& effect) { return effect ? &Instantiate(*effect, &Owner()) : nullptr; };
  readyFX_ = copy(inRun.ReadyFX);
  abilityFX_ = copy(inRun.AbilityFX);
  hidesFX_ = copy(inRun.HidesFX);
  if (pet_->Data().IsShooter && kind && inRun.Projectiles) {
    shooting_ = &Owner().Add<PetsShooting>();
    shooting_->Initialize(*inRun.Projectiles, kind->ProjectileId, pet_->Rarity());
    shooting_->SetEnabled(false);
  }
  nextIdleBreak_ = Time::Now() + settings.SecondsBeforeFirstIdleBreakerHub;
  if (animator_) animator_->SetTrigger("HubIdle");
  const IRunnerGameLifetime* const run = IRunnerGameLifetime::ActiveInstance();
  auto* const places = run ? run->MenuActorPositions() : nullptr;
  if (!places) return;
  const auto waitsInHub = [this, places] {
    spot_ = places->HubPetIdlePoint;
    fromSpot_ = OffsetInHub(*places, pet_->Data().IsFlying);
    isAtBody_ = settings_->AttachPetToBodyDuringHub;
  };
  places->OnHubScreenEnterEvent.Add(this, waitsInHub);
  places->OnPetScreenEnterEvent.Add(this, waitsInHub);
  // On the runner's own screen a panel hides the road beside him, so pets that walk stand elsewhere.
  places->OnCharacterInfoScreenEnterEvent.Add(this, [this, places] {
    spot_ = places->CharacterScreenPetPoint;
    fromSpot_ = StandsOnRoad() ? settings_->GroundPetHubOffset : Vec3(0);
    isAtBody_ = false;
  });
  waitsInHub();
  if (spot_) Owner().SetPosition(PlaceInHub());
}

void PetController::OnLateUpdate() {
  const RunnerPawnExtension* const runner = IRunnerGameLifetime::ActiveInstancePawn();
  if (!runner) return;
  IsInHub_ ? WaitInHub() : FollowRunner(*runner);
  BreakIdleness();
  // The pet can be called while it waits beside a runner on his feet.
  const bool isReady = Visible_ && !IsInHub_ && !IsActivated_ && !moving_.Running() && !runner->Health().IsDead();
  if (readyFX_ && readyFX_->IsPlaying() != isReady) isReady ? readyFX_->Play() : readyFX_->Stop();
}

// ---- hub ----

// Null if the pet waits at its own spot.
const SceneObject* PetController::HipsInHub() const {
  const RunnerPawnExtension* const runner = isAtBody_ ? IRunnerGameLifetime::ActiveInstancePawn() : nullptr;
  return runner ? FindJoint(runner->Owner(), "Hips") : nullptr;
}

Vec3 PetController::PlaceInHub() const {
  const RunnerPawnExtension* const runner = IRunnerGameLifetime::ActiveInstancePawn();
  const SceneObject* const hips = HipsInHub();
  Vec3 place =
      fromSpot_ + (hips ? Vec3(hips->Position().x, runner->Position().y, hips->Position().z) : spot_->Position());
  if (StandsOnRoad() && runner) place.y = runner->Position().y + place_.y;
  return place;
}

void PetController::WaitInHub() {
  if (!spot_) return;
  const float step = std::clamp(settings_->LerpInterpolation * Time::Delta(), 0.f, 1.f);
  const RunnerPawnExtension* const runner = IRunnerGameLifetime::ActiveInstancePawn();
  const Quat look = HipsInHub() ? LookRotation(-runner->Owner().Forward()) : spot_->Rotation();
  Owner().SetPose(Lerp(Owner().Position(), PlaceInHub(), step), look);
}

void PetController::SetPauseIdleBreaksInHub(bool paused) {
  PauseIdleBreaksInHub_ = paused;
  // The animation may still wait for the end of another one.
  if (paused && animator_) animator_->ResetTrigger(Animator::StringToHash("HubIdleBreak"));
}

// Plays a random idle animation at intervals.
void PetController::BreakIdleness() {
  if (!animator_ || Time::Now() < nextIdleBreak_) return;
  nextIdleBreak_ = Time::Now() + (IsInHub_ ? settings_->SecondsBetweenIdleBreakersHub
                                           : settings_->SecondsBetweenIdleBreakersGameplay);
  if (IsInHub_ && !PauseIdleBreaksInHub_) {
    constexpr int Moves = 3;  // number of idle clips in `animation/pets/moves`
    ChangeHubIdle(Random(Random::FreshSeed()).Below(Moves));
  }
  if (!IsInHub_ && IsActivated_) ChangeGameplayIdle(0);
}

void PetController::ChangeIdle(std::string_view trigger, int number) {
  if (!animator_) return;
  animator_->SetInteger("IdleNumber", number);
  animator_->SetTrigger(trigger);
}

void PetController::DoALilCelebrate() {
  if (animator_) animator_->SetTrigger("UICelebration");
}

void PetController::Hop() {
  if (animator_) animator_->CrossFade(Animator::StringToHash("Hop"), 0.05f);
}

// ---- run ----

// Before the run begins, because the camera flies past the pet on its way behind the runner.
void PetController::HandleHubLeaveStart(const IGameEventData*) { StartRoutine(moving_, Leave()); }

void PetController::BeginRun() {
  IsInHub_ = false;
  if (Visible_ && !moving_.Running()) StartRoutine(moving_, Leave());
}

// Returns metres to the right of the runner, above and ahead of him.
Vec3 PetController::PlaceBeside(const RunnerPawnExtension& runner) const {
  constexpr float Low = 0.4f;  // metres
  Vec3 place = place_;
  const bool isInTheAir = !runner.IsGrounded();  // a high pet would hide the road from the camera
  if (runner.IsSliding() || isInTheAir) place.y = std::min(place.y, Low);
  // A narrow window ends close to the right lane and would cut off the wings.
  constexpr float CloserInRightLane = 0.3f;  // metres
  const float aside = Dot(-runner.Motor().GetOffsetToMiddleOfRoad(), runner.Owner().Right());
  place.x -= CloserInRightLane * std::clamp(aside / VoxelMetrics::LaneWidth, 0.f, 1.f);
  constexpr float Depth = 2;  // metres
  place.y -= Depth * sunk_ * sunk_ * sunk_;  // slowly at first
  return place;
}

// Keeps the pet level with the runner along the road. Only sideways and vertical movement is smoothed.
void PetController::FollowRunner(const RunnerPawnExtension& runner) {
  // Metres; at a larger distance the runner was teleported, and the pet moves with him at once.
  constexpr float Teleported = 8;
  constexpr float Beside = 0.6f;  // metres; smallest distance to the side of a runner on his feet
  constexpr float FeetRate = 20;  // per second; fast, so that pets on foot don't sink into slopes
  constexpr float TurnRate = 12;  // per second
  const SceneObject& body = runner.Owner();
  const Vec3 forward = body.Forward();
  const Vec3 place = PlaceBeside(runner);
  Vec3 goal = body.WorldPoint(place);
  if (runner.IsGrounded()) road_ = runner.Position().y;
  // The pet stays on the level of the road when the runner falls into a pit.
  goal.y += std::max(road_ - runner.Position().y, 0.f);
  Vec3 away = Owner().Position() - goal;
  if (Length(away) > Teleported) away = Vec3(0);
  away -= forward * Dot(away, forward);
  const float seconds = Time::Delta(), step = std::clamp(settings_->LerpInterpolation * seconds, 0.f, 1.f);
  Vec3 next = away * (1 - step);
  if (pet_->Data().IsFlying) {
    const float most = std::max(std::abs(away.y), 1.f) * seconds * settings_->FlyingMotionMaxHeightChangePerSecond;
    next.y = away.y + std::clamp(next.y - away.y, -most, most);
  } else {
    next.y = away.y * (1 - std::min(FeetRate * seconds, 1.f));
  }
  const float side = place.x < 0 ? -1.f : 1.f, aside = place.x + Dot(next, body.Right());
  if (aside * side < Beside) next += body.Right() * (side * Beside - aside);
  const std::optional<Vec3> target = shooting_ ? shooting_->AimsAt() : std::nullopt;
  const Quat look = LookRotation(target ? *target - (goal + next) : forward);
  Owner().SetPose(goal + next, Slerp(Owner().Rotation(), look, TurnRate * seconds));
}

void PetController::ToggleVisiblePet(bool on) {
  if (std::exchange(Visible_, on) == on) return;
  if (auto* const figure = Owner().FindInChildren<FigureRenderer>()) figure->SetEnabled(on);
  if (auto* const shadow = Owner().FindInChildren<GroundShadow>()) shadow->SetEnabled(on);
  for (const Ref<SceneObject>& other : ObjectsToHideWhenInvisible_) {
    if (other) other->SetActive(on);
  }
}

Routine PetController::Leave() {
  constexpr float HideAnimationDuration = 1.2f;  // seconds; the length of the clip
  if (animator_) animator_->SetTrigger("Exit");
  co_await Seconds(HideAnimationDuration);
  ToggleVisiblePet(false);
}

Routine PetController::Sink() {
  if (animator_) animator_->CrossFade(Animator::StringToHash("TurtleActivate"), 0.04f);
  for (; sunk_ < 1; co_await NextFrame()) sunk_ = std::min(sunk_ + Time::Delta() / sinkSeconds_, 1.f);
  ToggleVisiblePet(false);
}

Routine PetController::Arrive() {
  constexpr float FlightDuration = 0.7f;  // seconds; the length of the clip
  sunk_ = 0;
  ToggleVisiblePet(true);
  if (animator_) animator_->SetTrigger("ReadyAbility");
  co_await Seconds(FlightDuration);
}

void PetController::ShowReady() { StartRoutine(moving_, Arrive()); }

// ---- activation ----

void PetController::ToggleActivePet(bool on) {
  RunnerPawnExtension* const runner = IRunnerGameLifetime::ActiveInstancePawn();
  if (std::exchange(IsActivated_, on) == on || !runner) return;
  if (shooting_) shooting_->SetEnabled(on);
  if (!on) {
    StartRoutine(moving_, Leave());
    return DeactivatePetPowers(*runner);
  }
  moving_.Stop();
  if (sinkSeconds_ > 0) {
    StartRoutine(moving_, Sink());
  } else if (animator_) {
    animator_->SetTrigger("ActivateAbility");
  }
  if (abilityFX_) abilityFX_->Play();
  if (auto* const meter = shooting_ && shooting_->IsManualShot() ? scenes->FindAny<UI::ActivePetMeter>() : nullptr) {
    meter->ShowTimedPetSystemText("Fire", 3);
  }
  ActivatePetPowers(*runner);
}

void PetController::HandlePetBanishedDueToDamage() {
  if (hidesFX_) hidesFX_->Play();
  ToggleActivePet(false);
  if (!fliesOffAfterHit_) ToggleVisiblePet(false);
}

void PetController::ActivatePetPowers(RunnerPawnExtension& runner) {
  const PowersTableEntry* const row = pet_->CorePower().GetPower();
  if (row) {
    const std::shared_ptr<Power> power = Power::CreateFrom(*row);
    Perks::DovuPerkHelper::AddDovuSourceForPerkOrTrait(*power, pet_->CorePower().TraitID());
    power->InstanceData[typeid(StartedByPet)] = StartedByPet{[] {
      const IRunnerGameLifetime* const run = IRunnerGameLifetime::ActiveInstance();
      const ActivePetSystem* const pet = run ? run->ActivePet() : nullptr;
      return pet ? pet->SecondsLeft() : 0;
    }};
    powerID_ = row->ID;
    runner.ActivePowers()->ActivatePower(power);
    const auto* const shells = TurtleGameplayManager::ActiveInstance();
    if (shells && shells->IsActive()) return;  // the shells take the hits
  }
  PetShield_ = std::make_shared<DamageLimitShield>(DamageLimitShieldSettings{.ShieldStrength = 1});
  runner.Shields.AddShield(PetShield_);
}

void PetController::DeactivatePetPowers(RunnerPawnExtension& runner) {
  if (const auto shield = std::exchange(PetShield_, nullptr)) runner.Shields.RemoveShield(*shield);
  if (const int id = std::exchange(powerID_, -1); id >= 0) runner.ActivePowers()->DeactivatePower(id, false);
}

}  // namespace Vantor::Pets
