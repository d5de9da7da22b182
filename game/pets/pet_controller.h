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

// A pet beside its runner: it waits with him in the hub, keeps up with him on the road, and puts its power on him while
// it helps.
class PetController final : public Component, public IHubPet {
 public:
  void Initialize(std::shared_ptr<const Pet> pet, const PetsSystemSettings& settings, const PetsInRunSettings& inRun);
  void SetPet(std::shared_ptr<const Pet> pet) { pet_ = std::move(pet); }  // the same one, as it is now
  void SetPauseIdleBreaksInHub(bool paused) override { PauseIdleBreaksInHub_ = paused; }
  bool StandsOnRoad() const override { return !pet_->Data().IsFlying; }
  SceneObject* HubCameraFollowTarget() const override { return Owner().Child("Focus"); }
  void DoALilCelebrate();

  void BeginRun();
  void ShowReady();  // it has eaten enough
  void ToggleActivePet(bool on);  // on: it helps
  void HandlePetBanishedDueToDamage();  // it goes home, until it has eaten enough again
  bool IsActivated() const { return IsActivated_; }
  bool Visible() const { return Visible_; }

  void OnCreate() override;
  void OnLateUpdate() override;

 private:
  void HandleHubLeaveStart(const IGameEventData* data);
  Vec3 PlaceInHub() const;
  void WaitInHub();
  void BreakIdleness();
  void FollowRunner(const RunnerPawnExtension& runner);
  Vec3 PlaceBeside(const RunnerPawnExtension& runner) const;
  void ToggleVisiblePet(bool on);
  void ActivatePetPowers(RunnerPawnExtension& runner);
  void DeactivatePetPowers(RunnerPawnExtension& runner);

  std::shared_ptr<const Pet> pet_;
  Ref<const PetsSystemSettings> settings_;
  Vec3 place_{0};  // beside the runner
  float road_ = 0;  // height of the ground that the runner touched last
  Ref<Animator> animator_;
  Ref<SceneObject> spot_;  // where it waits in the hub
  Vec3 fromSpot_{0};  // metres in the world
  bool IsInHub_ = true, PauseIdleBreaksInHub_ = false;
  bool Visible_ = true, IsActivated_ = false;
  double nextIdleBreak_ = 0;  // game time
  Ref<FX> readyFX_, abilityFX_, hidesFX_;  // its own, for it takes them along; null for none
  Ref<PetsShooting> shooting_;  // null for one that does not shoot
  std::shared_ptr<IShield> PetShield_;  // takes one hit for the runner
  int powerID_ = -1;  // that it has put on the runner
};

}  // namespace Vantor::Pets
