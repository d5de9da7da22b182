#pragma once
#include "engine/objects/component.h"
#include "game/game_state.h"

namespace Vantor::ExplorationScoutMode {

// The airship above the player's cell. Flies to the next cell when the player moves.
class AirshipController final : public Component {
 public:
  static void Describe(TypeBuilder<AirshipController>& type);

  void MoveAirshipToPosition(Vec3 destination);
  float AirshipHeight() const { return AirshipHeight_; }
  float AirshipFlightDuration() const { return AirshipFlightDuration_; }

  void OnEnable() override;
  void OnDisable() override;
  void OnLateUpdate() override;

 private:
  Routine Fly();
  Routine Turn(Vec3 way);

  float HoverAmount_ = 0.125f;  // metres up and down
  float HoverSpeed_ = 2;  // radians a second
  Ref<SceneObject> Airship_;  // child with the visible model
  float AirshipHeight_ = 1.5f;  // metres above the board
  float AirshipFlightDuration_ = 0.4f;  // seconds
  Ref<Vantor::GameState> GameState_;

  Vec3 destination_{0};
  bool hasPlace_ = false;
  RoutineHandle flight_;
};

}  // namespace Vantor::ExplorationScoutMode
