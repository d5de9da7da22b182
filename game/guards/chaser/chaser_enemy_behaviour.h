#pragma once
#include <string_view>
#include <vector>

#include "engine/animation/animator.h"
#include "engine/data/event.h"
#include "engine/objects/scene_object.h"
#include "framework/events/game_event_data.h"
#include "game/names.h"

namespace Vantor {
class RunnerPawnExtension;
}

namespace Vantor::Enemies {

class ChaserGameplayManager;

// The Great Gharrow: gallops behind the runner while the danger is high, and never strikes.
class ChaserEnemyBehaviour final : public Component {
 public:
  enum class MovementMode { Idle, Arriving, Departing, EnemyVictory };

  static void Describe(TypeBuilder<ChaserEnemyBehaviour>& type);
  void BeginChase(const ChaserGameplayManager& chase);
  void Retreat();  // the runner leaves it behind
  void HandlePlayerDeath();  // it has won
  void HideInstant();  // until the next chase
  void HandleDangerLevelChange(int change, int level);
  MovementMode CurrentMovementMode() const { return mode_; }

  // What sounds and effects hang on; it moves by itself.
  Event<> StartArriving, StartDeparting, Alert, BeginRageMode, EndRageMode, Victory;
  Event<> LaneChangeAny, LaneChangeLeft, LaneChangeRight;
  Event<int> OnDangerLevelChange;  // stars

  void OnUpdate() override;

 private:
  void TriggerLookBack();  // the runner does
  void Show(std::string_view trigger);
  static void Film(std::string_view preset);  // empty: as usual
  void Surge();
  float Surging() const;  // 0 to 1 and back to 0
  float SideWithRoom() const;

  void RememberWay(const RunnerPawnExtension& runner);
  Vec3 OnWay(float metresBehind) const;
  void KeepDistance(float seconds);
  void Follow(const RunnerPawnExtension& runner, float seconds);
  void StandBeside(const RunnerPawnExtension& runner, float seconds);

  Ref<Animator> animator_;  // null: it has no body
  int glanceLayer_ = -1;
  const ChaserGameplayManager* chase_ = nullptr;  // outlives it
  MovementMode mode_ = MovementMode::Idle;
  bool isRaging_ = false;
  std::vector<Vec3> way_;  // where the runner was, the latest place first: round bends, over gaps, into other lanes
  float behind_ = 0;  // metres from him, along that way
  float side_ = 0;  // where there is room beside him: 1 right, -1 left, 0 nowhere
  float aside_ = 0;  // metres to the right of that way
  float height_ = 0;  // of the ground below it, in metres
  float fallsBack_ = 0;  // metres a second, once it gives up
  double lastLaneChange_ = 0, surgedAt_ = -1000;  // seconds of game time
};

}  // namespace Vantor::Enemies
