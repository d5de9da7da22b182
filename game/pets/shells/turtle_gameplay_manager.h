#pragma once
#include <memory>
#include <vector>

#include "framework/events/game_event_data.h"
#include "game/damage/shields.h"
#include "game/pets/shells/additional_turtle_settings.h"

namespace Vantor {
class RunnerPawnExtension;
}

namespace Vantor::Pets {

// The shells of an active pet. Each takes one hit or is thrown with a tap. The last one ends the pet's activation.
class TurtleGameplayManager final : public Component {
 public:
  static TurtleGameplayManager* ActiveInstance() { return active_; }  // null if there is none
  void Initialize(Ref<const AdditionalTurtleSettings> settings) { settings_ = settings; }

  bool IsActive() const { return TurtleCharges_ > 0; }
  int TurtleCharges() const { return TurtleCharges_; }  // shells left
  void Activate(int initialCharges);  // adds to the remaining shells
  void AddTurtleCharges(int charges) { TurtleCharges_ += charges; }
  void Deactivate(bool alsoDestroyShells);  // false: thrown shells stay on the road until they finish
  void ConsumeCharge();
  Enemies::TurtleShellActor* SpawnTurtleShell();  // throws a shell ahead; null if none is left

  void OnCreate() override { active_ = this; }
  void OnLateUpdate() override;
  void OnDestroy() override;

 private:
  void HandleTap(const IGameEventData* data);
  void TakeBonusShells();
  void ShowOrbitingShells(const RunnerPawnExtension& runner);

  inline static constinit TurtleGameplayManager* active_ = nullptr;

  Ref<const AdditionalTurtleSettings> settings_;
  int TurtleCharges_ = 0;
  std::shared_ptr<IShield> PetShield_;
  int prevBonusShells_ = 0;  // shells that powers had added by the last frame
  double activationStartTime_ = 0;  // game time
  std::vector<Ref<SceneObject>> orbitingShells_;
  std::vector<Ref<SceneObject>> thrownShells_;
};

}  // namespace Vantor::Pets
