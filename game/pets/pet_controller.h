#pragma once
#include <memory>

#include "engine/animation/animator.h"
#include "framework/effects/fx.h"
#include "framework/events/game_event_data.h"
#include "game/damage/shields.h"
#include "game/pets/hub_pet.h"
#include "game/pets/pet.h"
#include "game/pets/pets_in_run_settings.h"

namespace Vantor {
class RunnerPawnExtension;
}  // namespace Vantor

namespace Vantor::Pets {

class PetsShooting;

// Moves a pet beside its runner and gives the runner the pet's power while the pet is active. During a run the pet is
// hidden until its meter is full, and again after it has helped.
class PetController final : public Component, public IHubPet {
 public:
  static void Describe(TypeBuilder<PetController>& type);
  void Initialize(std::shared_ptr<const Pet> pet, const PetsSystemSettings& settings, const PetsInRunSettings& inRun);
  void SetPet(std::shared_ptr<const Pet> pet) { pet_ = std::move(pet); }  // updates the data of the same pet
  void SetPauseIdleBreaksInHub(bool paused) override;
  bool StandsOnRoad() const override { return !pet_->Data().IsFlying; }
  SceneObject* HubCameraFollowTarget() const override { return Owner().Child("Focus"); }
  // Play an idle animation at once. `number` is the IdleNumber of the animator, by which it may choose one.
  void ChangeHubIdle(int number) { ChangeIdle("HubIdleBreak", number); }
  void ChangeGameplayIdle(int number) { ChangeIdle("IdleBreak", number); }
  void DoALilCelebrate();
  void Hop();

  void BeginRun();  // the pet leaves
  void ShowReady();  // the pet comes, because its meter is full
  void ToggleActivePet(bool on);  // on: the pet becomes active
  void HandlePetBanishedDueToDamage();  // hides the pet at once
  bool IsActivated() const { return IsActivated_; }
  bool Visible() const { return Visible_; }
  bool HasArrived() const { return Visible_ && !moving_.Running(); }  // beside the runner, not on the way

  void OnCreate() override;
  void OnLateUpdate() override;

 private:
  void HandleHubLeaveStart(const IGameEventData* data);
  const SceneObject* HipsInHub() const;
  Vec3 PlaceInHub() const;
  void WaitInHub();
  void BreakIdleness();
  void ChangeIdle(std::string_view trigger, int number);
  void FollowRunner(const RunnerPawnExtension& runner);
  Vec3 PlaceBeside(const RunnerPawnExtension& runner) const;
  Routine Arrive();  // flies in
  Routine Leave();  // flies off and hides
  Routine Sink();  // digs itself into the road and hides
  void ToggleVisiblePet(bool on);
  void ActivatePetPowers(RunnerPawnExtension& runner);
  void DeactivatePetPowers(RunnerPawnExtension& runner);

  bool UseLegacyOffsets_ = false;  // true: follows at LegacyFlyingPetOffset of the settings
  std::vector<Ref<SceneObject>> ObjectsToHideWhenInvisible_;

  std::shared_ptr<const Pet> pet_;
  Ref<const PetsSystemSettings> settings_;
  Vec3 place_{0};  // metres to the right of the runner, above and ahead of him
  float road_ = 0;  // height at which the runner last touched the ground
  Ref<Animator> animator_;
  Ref<SceneObject> spot_;  // where the pet waits in the hub
  Vec3 fromSpot_{0};  // offset from spot_ in world space, metres
  bool isAtBody_ = false;  // true: waits at the runner's hips, not at spot_
  bool IsInHub_ = true, PauseIdleBreaksInHub_ = false;
  bool Visible_ = true, IsActivated_ = false;
  float sinkSeconds_ = 0;  // time in which the pet sinks into the road when it is called; 0: it stays in sight
  bool fliesOffAfterHit_ = false;  // false: vanishes at once
  float sunk_ = 0;  // how deep the pet is in the road, from 0 to 1
  RoutineHandle moving_;  // Arrive, Leave or Sink
  double nextIdleBreak_ = 0;  // game time
  Ref<FX> readyFX_, abilityFX_, hidesFX_;  // children of the pet, so that they move with it; may be null
  Ref<PetsShooting> shooting_;  // null if the pet does not shoot
  std::shared_ptr<IShield> PetShield_;  // absorbs one hit on the runner
  int powerID_ = -1;  // id of the power that the pet gave the runner; -1: none
};

}  // namespace Vantor::Pets
