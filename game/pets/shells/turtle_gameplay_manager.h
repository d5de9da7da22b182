#pragma once
#include <memory>
#include <vector>

#include "framework/events/game_event_data.h"
#include "framework/values/game_variable.h"
#include "game/damage/shields.h"
#include "game/pets/shells/additional_turtle_settings.h"

namespace Vantor {
class RunnerPawnExtension;
}

namespace Vantor::Pets {

// The shells of a run's pet. Each takes a hit, or is thrown with a tap. With the last one the help ends.
class TurtleGameplayManager final : public Component {
 public:
  static TurtleGameplayManager* ActiveInstance() { return active_; }  // or null
  void Initialize(Ref<const AdditionalTurtleSettings> settings) { settings_ = settings; }

  bool IsActive() const { return TurtleCharges_ > 0; }
  int TurtleCharges() const { return TurtleCharges_; }  // shells left
  void Activate(int initialCharges);  // in place of those that are left
  void Deactivate(bool alsoDestroyShells);  // else those on the road finish their course
  void ConsumeCharge();
  void SpawnTurtleShell();  // thrown ahead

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
  GameVariable<float>* bonusShells_ = nullptr;  // powers may add some meanwhile
  int prevBonusShells_ = 0;
  double activationStartTime_ = 0;  // game time
  std::vector<Ref<SceneObject>> orbitingShells_;
  std::vector<Ref<SceneObject>> thrownShells_;
};

}  // namespace Vantor::Pets
