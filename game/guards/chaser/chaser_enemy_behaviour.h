#pragma once
#include <optional>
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

// The Great Gharrow: gallops at the runner's heels while the danger is high, and never strikes.
class ChaserEnemyBehaviour final : public Component {
 public:
  enum class MovementMode { Idle, Arriving, Departing, EnemyVictory };

  static void Describe(TypeBuilder<ChaserEnemyBehaviour>& type);
  void BeginChase(const ChaserGameplayManager& chase);
  void Retreat();  // the chaser gives up
  void HandlePlayerDeath();
  void HideInstant();  // until the next chase
  void HandleDangerLevelChange(int change, int level);
  MovementMode CurrentMovementMode() const { return mode_; }

  // For sounds and effects that data binds.
  Event<> StartArriving, StartDeparting, Alert, BeginRageMode, EndRageMode, Victory;
  Event<> LaneChangeAny, LaneChangeLeft, LaneChangeRight;
  Event<int> OnDangerLevelChange;  // stars

  void OnUpdate() override;

 private:
  void TriggerLookBack();  // makes the runner look back
  void SetTrigger(std::string_view name);  // of the animator
  static void SetCameraPreset(std::string_view name);  // empty: the usual camera
  void ComeCloser();  // for a moment
  float Closeness() const;  // 0 to 1 and back to 0, after each ComeCloser
  float SideWithRoom() const;
  static void MakeRoomInPicture();
  std::optional<Vec3> FarEdge() const;

  void RememberWay(const RunnerPawnExtension& runner);
  Vec3 OnWay(float metresBehind) const;
  void KeepDistance(float seconds);
  void Follow(const RunnerPawnExtension& runner, float seconds);
  void StandByTheFallen(const RunnerPawnExtension& runner, float seconds);
  void LeapToFarEdge(const RunnerPawnExtension& runner, float seconds);

  Ref<Animator> animator_;  // null without a body
  int glanceLayer_ = -1;
  const ChaserGameplayManager* chase_ = nullptr;  // outlives this object
  MovementMode mode_ = MovementMode::Idle;
  bool isRaging_ = false;
  std::vector<Vec3> way_;  // where the runner was, the latest place first: round bends, over gaps, into other lanes
  float behind_ = 0;  // metres from the runner, along that way
  float side_ = 0;  // where the road has room beside the runner: 1 right, -1 left, 0 nowhere
  float roadHeight_ = 0;  // height of the last road below the chaser, in metres
  float height_ = 0;  // height of the chaser's feet, in metres
  float fallsBack_ = 0;  // metres a second, once the chaser gives up
  std::optional<Vec3> farEdge_;  // far edge of the gap that the runner fell into
  double lastLaneChange_ = 0, cameCloserAt_ = -1000;  // seconds of game time
};

}  // namespace Vantor::Enemies
