/*
 * Places the pet, plays its animations and switches its powers on and off. Initialize has to come
 * first, as it supplies the pet and the settings; without a pet, OnStart removes the component.
 * OnLateUpdate then moves the pet, at its hub spot until BeginRun and beside the runner
 * afterwards. In a run, ShowReady brings the pet in, and ToggleActivePet starts and ends its help,
 * also on behalf of the methods for an empty charge and for damage. Visible_, IsActivated_ and the
 * routine moving_ are the shared state that decides what a call still has to do.
 */
#include "game/pets/pet_controller.h"

#include <algorithm>

#include "engine/animation/joint_pose.h"
#include "engine/log/log.h"
#include "engine/loop/time.h"
#include "engine/math/random.h"
#include "engine/rendering/ground_shadow.h"
#include "engine/rendering/mesh_renderer.h"
#include "engine/scenes/scenes.h"
#include "engine/text/format.h"
#include "framework/events/game_event_system.h"
#include "game/characters/dovu_perk_helper.h"
#include "game/game_events.h"
#include "game/pets/active_pet_system.h"
#include "game/pets/meter/active_pet_meter.h"
#include "game/pets/pet_controller_extension.h"
#include "game/pets/shells/turtle_gameplay_manager.h"
#include "game/pets/shots/pets_shooting.h"
#include "game/powers/power.h"
#include "game/runner/run/i_runner_game_lifetime.h"
#include "game/runner/runner_pawn_extension.h"
#include "game/runner/spawning/menu_actor_positions.h"

namespace Vantor::Pets {

void PetController::Describe(TypeBuilder<PetController>& type) {
  type.Base<PetAnimationNames>()
      .Field("UseLegacyOffsets", &PetController::UseLegacyOffsets_)
      .Field("PlayExitAnimWhenBanishedByDamage", &PetController::PlayExitAnimWhenBanishedByDamage_)
      .Field("HideAnimationDuration", &PetController::HideAnimationDuration_)
      .Field("ObjectsToHideWhenInvisible", &PetController::ObjectsToHideWhenInvisible_)
      .Field("ReadyFX", &PetController::ReadyFX_)
      .Field("AbilityActivateEffects", &PetController::AbilityActivateEffects)
      .Field("PetChargeFullEffects", &PetController::PetChargeFullEffects)
      .Field("PetChargeEmptyEffects", &PetController::PetChargeEmptyEffects)
      .Field("PetBanishedEffects", &PetController::PetBanishedEffects);
}

void PetController::OnCreate() {
  animator_ = Owner().FindInChildren<Animator>();
  GameEventSystem::ListenFor(GameEvents::HubLeaveStart, this, &PetController::HandleHubLeaveStart);
}

// Returns metres in world space. The settings give them in the directions of the runner.
static Vec3 OffsetInHub(const Ref<UI::MenuActorSettings>& settings, bool flies) {
  if (!settings) return Vec3(0);
  const Vec3 offset = flies ? settings->FlyingPetHubOffset : settings->GroundPetHubOffset;
  // Only x and z change sign: (1, 0, 2) in the settings becomes (-1, 0, -2) in the runner's own
  // axes, and is then turned with him.
  return IRunnerGameLifetime::ActiveInstancePawn()->Rotation() * Vec3(-offset.x, offset.y, -offset.z);
}

// A pet that is only shown, such as a reward, needs no controller.
void PetController::OnStart() {
  if (!pet_) Destroy(this);
}

void PetController::Initialize(std::shared_ptr<const Pet> pet, const PetsSystemSettings& settings) {
  pet_ = std::move(pet);
  settings_ = &settings;
  // Runs after pet_ and settings_ are set, because an extension receives this controller and may
  // already ask it for them.
  for (auto* const extension : Owner().FindAllInChildren<PetControllerExtension>()) extension->Initialize(*pet_, *this);
  movers_ = Owner().FindAllInChildren<IPetControllerMovementOverride>();
  hiders_ = Owner().FindAllInChildren<IPetControllerToggleVisibilityOverride>();
  // Stays null for a kind that is no shooter, even if the template has a PetsShooting, so later
  // code tests the pointer alone.
  if (pet_->Data().IsShooter) shooting_ = Owner().FindInChildren<PetsShooting>();
  nextIdleBreak_ = Time::Now() + settings.SecondsBeforeFirstIdleBreakerHub;
  animator_->SetTrigger(HubEntryAnimationTriggerName);
  auto* const places = IRunnerGameLifetime::ActiveInstance()->MenuActorPositions();
  if (!places) return;
  const auto waitsInHub = [this, places] {
    spot_ = places->HubPetIdlePoint;
    fromSpot_ = OffsetInHub(places->ActorSettings, pet_->Data().IsFlying);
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
  // The hub may already be open when the pet is created, so its screen event cannot be relied on.
  // Setting the position at once keeps the pet from gliding in from where it was created.
  waitsInHub();
  if (spot_) Owner().SetPosition(PlaceInHub());
}

void PetController::OnLateUpdate() {
  const RunnerPawnExtension* const runner = IRunnerGameLifetime::ActiveInstancePawn();
  if (!runner) return;  // the pet poses behind the result of a run
  IsInHub_ ? WaitInHub() : MoveInRun(*runner);
  BreakIdleness();
  // The pet can be called while it waits beside a runner on his feet.
  const bool isReady = Visible_ && !IsInHub_ && !IsActivated_ && !moving_.Running() && !runner->Health().IsDead();
  // Play and Stop are called only when the state changes, so the effect does not start anew in
  // each frame.
  if (ReadyFX_->IsPlaying() != isReady) isReady ? ReadyFX_->Play() : ReadyFX_->Stop();
}

// ---- hub ----

// Null if the pet waits at its own spot.
const SceneObject* PetController::HipsInHub() const {
  return isAtBody_ ? FindJoint(IRunnerGameLifetime::ActiveInstancePawn()->Owner(), "Hips") : nullptr;
}

Vec3 PetController::PlaceInHub() const {
  const float ground = IRunnerGameLifetime::ActiveInstancePawn()->Position().y;
  const SceneObject* const hips = HipsInHub();
  // Takes x and z from the hips but the height from the ground, so the pet does not bob with the
  // runner's body.
  Vec3 place = fromSpot_ + (hips ? Vec3(hips->Position().x, ground, hips->Position().z) : spot_->Position());
  if (StandsOnRoad()) place.y = ground + Offset().y;
  return place;
}

void PetController::WaitInHub() {
  if (!spot_) return;
  // Limited to 1, so that a long frame puts the pet on its place and not beyond it: a rate of 10
  // and 0.2 seconds would give 2.
  const float step = std::clamp(settings_->LerpInterpolation * Time::Delta(), 0.f, 1.f);
  const SceneObject& runner = IRunnerGameLifetime::ActiveInstancePawn()->Owner();
  const Quat look = HipsInHub() ? LookRotation(-runner.Forward()) : spot_->Rotation();
  Owner().SetPose(Lerp(Owner().Position(), PlaceInHub(), step), look);
}

void PetController::SetPauseIdleBreaksInHub(bool paused) {
  PauseIdleBreaksInHub_ = paused;
  // The animation may still wait for the end of another one.
  if (paused) animator_->ResetTrigger(TextHash(HubIdleBreakAnimationTriggerName));
}

// Plays a random idle animation at intervals.
void PetController::BreakIdleness() {
  if (Time::Now() < nextIdleBreak_) return;
  // Set before the conditions below, so a paused hub or a pet that is not activated skips this
  // turn and waits a full interval.
  nextIdleBreak_ = Time::Now() + (IsInHub_ ? settings_->SecondsBetweenIdleBreakersHub
                                           : settings_->SecondsBetweenIdleBreakersGameplay);
  Random chance(Random::FreshSeed());
  // Below(3) gives 0 to 2, hence the 1 added: idle animations are numbered from 1.
  if (IsInHub_ && !PauseIdleBreaksInHub_) ChangeHubIdle(1 + chance.Below(3));
  if (!IsInHub_ && IsActivated_) ChangeGameplayIdle(1 + chance.Below(2));
}

void PetController::ChangeIdle(const std::string& trigger, int number) {
  // The number is set before the trigger, so the transition finds the right one when it starts.
  animator_->SetInteger(IdleNumberParamName, number);
  animator_->SetTrigger(trigger);
}

void PetController::DoALilCelebrate() { animator_->SetTrigger("UICelebration"); }

void PetController::Hop() { animator_->CrossFade(Animator::StringToHash("Hop"), 0.05f); }

// ---- run ----

// Before the run begins, because the camera flies past the pet on its way behind the runner.
void PetController::HandleHubLeaveStart(const IGameEventData*) { ToggleVisiblePet(false, false); }

void PetController::BeginRun() {
  IsInHub_ = false;
  // HandleHubLeaveStart may have started Leave, and Visible_ stays true until that ends. Without
  // this test the exit animation would begin again.
  if (!moving_.Running()) ToggleVisiblePet(false, false);
}

// Returns metres to the right of the runner, above and ahead of him.
Vec3 PetController::Offset() const {
  return UseLegacyOffsets_ ? settings_->LegacyFlyingPetOffset : settings_->GameplayPetOffset;
}

Vec3 PetController::PlaceBeside(const RunnerPawnExtension& runner) const {
  return runner.Owner().WorldPoint(Offset());
}

void PetController::MoveInRun(const RunnerPawnExtension& runner) {
  // An error costs one frame of movement, while the idle breaks and the ready effect in
  // OnLateUpdate still run.
  try {
    FollowRunner(runner);
  } catch (const std::exception& error) {
    LogWarning(Format("[PetController] An error ({0}) occured in pet movement: '{1}' ({2})", typeid(error).name(),
                      error.what(), Owner().Origin()),
               this);
  }
}

// Keeps the pet level with the runner along the road. Only sideways and vertical movement is smoothed.
void PetController::FollowRunner(const RunnerPawnExtension& runner) {
  for (IPetControllerMovementOverride* const mover : movers_) {
    // The first override that returns true has this frame to itself; those after it are not asked.
    if (mover->OverrideMovement(*this)) return;
  }
  // Metres; at a larger distance the runner was teleported, and the pet moves with him at once.
  constexpr float Teleported = 8;
  constexpr float TurnRate = 12;  // per second
  const Vec3 forward = runner.Owner().Forward(), goal = PlaceBeside(runner);
  Vec3 away = Owner().Position() - goal;
  if (Length(away) > Teleported) away = Vec3(0);
  // Drops the part along the road, so smoothing cannot make the pet lag behind. A pet 3 metres
  // behind and 1 metre to the side keeps only the 1 metre.
  away -= forward * Dot(away, forward);
  const float seconds = Time::Delta(), step = std::clamp(settings_->LerpInterpolation * seconds, 0.f, 1.f);
  // The limit on height grows with the distance, which counts as at least 1 metre. With a setting
  // of 2 and a frame of 0.02 seconds, a pet 3 metres too low may rise 0.12 metres, and one 0.5
  // metres too low 0.04.
  const float most = std::max(std::abs(away.y), 1.f) * seconds * settings_->FlyingMotionMaxHeightChangePerSecond;
  // What remains of the distance is added to the goal: 1 metre sideways with a step of 0.1 leaves
  // 0.9.
  const Vec3 place = goal + away - Vec3(away.x * step, std::clamp(away.y * step, -most, most), away.z * step);
  const std::optional<Vec3> target = shooting_ ? shooting_->AimsAt() : std::nullopt;
  // The aim is taken from the new place, since that is where the pet stands when it turns.
  const Quat look = LookRotation(target ? *target - place : forward);
  Owner().SetPose(place, Slerp(Owner().Rotation(), look, TurnRate * seconds));
}

void PetController::ToggleVisiblePet(bool on, bool instant) {
  if (Visible_ == on) return;
  // Only starts Leave, and Visible_ stays true until that routine calls back with instant set.
  // Showing happens at once in either case.
  if (!on && !instant) return StartRoutine(moving_, Leave());
  Visible_ = on;
  Owner().FindInChildren<FigureRenderer>()->SetEnabled(on);
  if (auto* const shadow = Owner().FindInChildren<GroundShadow>()) shadow->SetEnabled(on);
  for (const Ref<SceneObject>& other : ObjectsToHideWhenInvisible_) other->SetActive(on);
}

Routine PetController::Leave() {
  animator_->SetTrigger(GameplayExitAnimationTriggerName);
  co_await Seconds(HideAnimationDuration_);
  ToggleVisiblePet(false, true);
}

Routine PetController::Arrive() {
  constexpr float FlightDuration = 0.7f;  // seconds; the length of the clip
  ToggleVisiblePet(true, true);
  animator_->SetTrigger(GameplayEntryAnimationTriggerName);
  // Nothing follows the wait, but it keeps moving_ running, which holds back the ready effect in
  // OnLateUpdate until the flight is over.
  co_await Seconds(FlightDuration);
}

void PetController::ShowReady() {
  StartRoutine(moving_, Arrive());
  PetChargeFullEffects();
}

// ---- activation ----

void PetController::ToggleActivePet(bool on) {
  // A repeated call with the same value ends here, so the power and the shield are not added
  // twice.
  if (std::exchange(IsActivated_, on) == on) return;
  RunnerPawnExtension& runner = *IRunnerGameLifetime::ActiveInstancePawn();
  if (on) {
    // A Leave still under way would otherwise hide the pet in the middle of its help.
    moving_.Stop();
    ActivatedTime_ = Time::Now();
  }
  // The first hider that returns true ends the search. The usual change of visibility and the
  // ability animation are then both left to it.
  const bool isHandled =
      std::ranges::any_of(hiders_, [on](auto* hider) { return hider->OverrideToggleActiveVisibility(on); });
  if (!isHandled) ToggleVisiblePet(on, false);
  if (shooting_) shooting_->SetEnabled(on);
  if (!on) return DeactivatePetPowers(runner);
  if (!isHandled) animator_->SetTrigger(ActivateAbilityAnimationTriggerName);
  AbilityActivateEffects();
  // Only a pet that is fired by hand needs the advice, so the scenes are searched for a meter in
  // that case alone. Without a meter the text is left out.
  if (auto* const meter = shooting_ && shooting_->IsManualShot() ? scenes->FindAny<UI::ActivePetMeter>() : nullptr) {
    meter->ShowTimedPetSystemText("Fire", 3);
  }
  ActivatePetPowers(runner);
}

void PetController::HandlePetChargeDepleted() {
  ToggleActivePet(false);
  // Comes after the switch, so listeners find the pet no longer activated.
  PetChargeEmptyEffects();
}

void PetController::HandlePetBanishedDueToDamage() {
  // Has to come before ToggleActivePet, whose own gradual hide then finds Visible_ false and plays
  // no exit animation.
  if (!PlayExitAnimWhenBanishedByDamage_) ToggleVisiblePet(false, true);
  ToggleActivePet(false);
  PetBanishedEffects();
}

void PetController::ActivatePetPowers(RunnerPawnExtension& runner) {
  const PowersTableEntry* const row = pet_->CorePower().GetPower();
  if (row) {
    const std::shared_ptr<Power> power = Power::CreateFrom(*row);
    Perks::DovuPerkHelper::AddDovuSourceForPerkOrTrait(*power, pet_->CorePower().TraitID());
    // Hands over a function rather than a number, because the time left shrinks while the power
    // runs. It gives 0 once the run or its pet is gone.
    power->InstanceData[typeid(StartedByPet)] = StartedByPet{[] {
      const IRunnerGameLifetime* const run = IRunnerGameLifetime::ActiveInstance();
      const ActivePetSystem* const pet = run ? run->ActivePet() : nullptr;
      return pet ? pet->SecondsLeft() : 0;
    }};
    // Kept because DeactivatePetPowers ends the power by this id.
    powerID_ = row->ID;
    runner.ActivePowers()->ActivatePower(power);
    const auto* const shells = TurtleGameplayManager::ActiveInstance();
    // Asked after ActivatePower, since the power just started may be what makes the shells active.
    if (shells && shells->IsActive()) return;  // the shells take the hits
  }
  // Also reached without a row in the powers table, so a pet with no such power still shields the
  // runner. The pointer is kept to remove this very shield later.
  PetShield_ = std::make_shared<DamageLimitShield>(DamageLimitShieldSettings{.ShieldStrength = 1});
  runner.Shields.AddShield(PetShield_);
}

void PetController::DeactivatePetPowers(RunnerPawnExtension& runner) {
  // Both members are cleared as they are read, so a second call finds nothing to undo. An id of -1
  // means that no power was started.
  if (const auto shield = std::exchange(PetShield_, nullptr)) runner.Shields.RemoveShield(*shield);
  if (const int id = std::exchange(powerID_, -1); id >= 0) runner.ActivePowers()->DeactivatePower(id, false);
}

}  // namespace Vantor::Pets
