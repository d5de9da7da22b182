#pragma once
#include <memory>

#include "engine/animation/animator.h"
#include "framework/effects/fx.h"
#include "framework/events/game_event_data.h"
#include "game/damage/shields.h"
#include "game/pets/hub_pet.h"
#include "game/pets/pet.h"
#include "game/pets/pet_animation_bridge.h"

namespace Vantor {
class RunnerPawnExtension;
}  // namespace Vantor

namespace Vantor::Pets {

class IPetControllerMovementOverride;
class IPetControllerToggleVisibilityOverride;
class PetsShooting;

// Moves a pet beside its runner and gives the runner the pet's power while the pet is active. During a run the pet is
// hidden until its meter is full, and again after it has helped.
class PetController final : public Component, public IHubPet, public PetAnimationNames {
 public:
  static void Describe(TypeBuilder<PetController>& type);
  void Initialize(std::shared_ptr<const Pet> pet, const PetsSystemSettings& settings);
  void SetPet(std::shared_ptr<const Pet> pet) { pet_ = std::move(pet); }  // updates the data of the same pet
  void SetPauseIdleBreaksInHub(bool paused) override;
  bool StandsOnRoad() const override { return !pet_->Data().IsFlying; }
  SceneObject* HubCameraFollowTarget() const override { return Owner().Child("Focus"); }
  // Play an idle animation at once: 1 to 3 in the hub, 1 or 2 in a run.
  void ChangeHubIdle(int number) { ChangeIdle(HubIdleBreakAnimationTriggerName, number); }
  void ChangeGameplayIdle(int number) { ChangeIdle(GameplayIdleBreakAnimationTriggerName, number); }
  void DoALilCelebrate();
  void Hop();

  void BeginRun();  // the pet leaves
  void ShowReady();  // the pet comes, because its meter is full
  void ToggleActivePet(bool on);  // on: the pet becomes active
  void ToggleVisiblePet(bool on, bool instant);  // instant: vanishes without flying off
  void HandlePetChargeDepleted();
  void HandlePetBanishedDueToDamage();
  bool IsActivated() const { return IsActivated_; }
  double ActivatedTime() const { return ActivatedTime_; }  // game time of the last activation
  bool Visible() const { return Visible_; }
  bool HasArrived() const { return Visible_ && !moving_.Running(); }  // beside the runner, not on the way
  Vec3 PlaceBeside(const RunnerPawnExtension& runner) const;  // where the pet follows, in world space

  Event<> AbilityActivateEffects, PetChargeFullEffects, PetChargeEmptyEffects, PetBanishedEffects;

  void OnCreate() override;
  void OnStart() override;
  void OnLateUpdate() override;

 private:
  void HandleHubLeaveStart(const IGameEventData* data);
  const SceneObject* HipsInHub() const;
  Vec3 PlaceInHub() const;
  void WaitInHub();
  void BreakIdleness();
  void ChangeIdle(const std::string& trigger, int number);
  Vec3 Offset() const;
  void MoveInRun(const RunnerPawnExtension& runner);
  void FollowRunner(const RunnerPawnExtension& runner);
  Routine Arrive();  // flies in
  Routine Leave();  // flies off and hides
  void ActivatePetPowers(RunnerPawnExtension& runner);
  void DeactivatePetPowers(RunnerPawnExtension& runner);

  bool UseLegacyOffsets_ = false;  // true: follows at LegacyFlyingPetOffset of the settings, not at GameplayPetOffset
  bool PlayExitAnimWhenBanishedByDamage_ = false;  // false: vanishes at once after a hit
  float HideAnimationDuration_ = 1.2f;  // seconds until a leaving pet is hidden; the length of its clip
  std::vector<Ref<SceneObject>> ObjectsToHideWhenInvisible_;
  Ref<FX> ReadyFX_;  // plays while the pet can be activated

  std::shared_ptr<const Pet> pet_;
  Ref<const PetsSystemSettings> settings_;
  Ref<Animator> animator_;
  Ref<SceneObject> spot_;  // where the pet waits in the hub
  Vec3 fromSpot_{0};  // offset from spot_ in world space, metres
  bool isAtBody_ = false;  // true: waits at the runner's hips, not at spot_
  bool IsInHub_ = true, PauseIdleBreaksInHub_ = false;
  bool Visible_ = true, IsActivated_ = false;
  double ActivatedTime_ = 0;
  RoutineHandle moving_;  // Arrive or Leave
  double nextIdleBreak_ = 0;  // game time
  std::vector<IPetControllerMovementOverride*> movers_;  // components of this pet, as are the next ones
  std::vector<IPetControllerToggleVisibilityOverride*> hiders_;
  Ref<PetsShooting> shooting_;  // null if the pet does not shoot
  std::shared_ptr<IShield> PetShield_;  // absorbs one hit on the runner
  int powerID_ = -1;  // id of the power that the pet gave the runner; -1: none
};

}  // namespace Vantor::Pets
