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
  // A chase stays in Arriving, unless ChangeMode sets Active: the chaser then follows as before.
  enum class MovementMode { Idle, Arriving, Active, Departing, EnemyVictory };

  static void Describe(TypeBuilder<ChaserEnemyBehaviour>& type);
  void BeginChase(const ChaserGameplayManager& chase);
  void Retreat();  // the chaser gives up
  void HandlePlayerDeath();
  void HideInstant();  // removes the chaser from the picture at once, until the next BeginChase
  void HandleDangerLevelChange(int change, int level, bool heartWasLost);
  void ChangeMode(MovementMode mode);
  MovementMode CurrentMovementMode() const { return mode_; }

  // For sounds and effects that data binds.
  Event<> BeginStartOfRun;  // the first chase of a run begins; StartArriving is for all later ones
  Event<> StartArriving, EndArriving, StartActive, EndActive, StartDeparting, EndDeparting;
  Event<> StopChase, BeginRageMode, EndRageMode, Victory;
  Event<> Alert, AlertWithoutStumble;  // the danger has risen; the second only if the runner has lost no heart
  Event<> LaneChangeAny, LaneChangeLeft, LaneChangeRight;
  Event<int> OnDangerLevelChange;  // the new danger level

  void OnUpdate() override;

 private:
  bool IsChasing() const { return mode_ == MovementMode::Arriving || mode_ == MovementMode::Active; }
  void TriggerLookBack();  // makes the runner look back
  void SetTrigger(std::string_view animatorTrigger);
  static void SetCameraPreset(std::string_view name);  // an empty name brings back the usual camera
  void ComeCloser();  // starts a lunge at the runner, which lasts 1.8 seconds
  float Closeness() const;  // strength of that lunge: rises from 0 to 1 and falls back to 0
  static float SideWithRoom(Vec3 from);
  static void MakeRoomInPicture();
  std::optional<Vec3> FarEdge() const;

  void RememberWay(const RunnerPawnExtension& runner);
  Vec3 OnWay(float metresBehind) const;
  void KeepDistance(const RunnerPawnExtension& runner, float seconds);
  void Follow(const RunnerPawnExtension& runner, float seconds);
  void StandByTheFallen(const RunnerPawnExtension& runner, float seconds);
  void LeapToFarEdge(const RunnerPawnExtension& runner);

  Ref<Animator> animator_;  // null if the chaser's template has no animator
  int glanceLayer_ = -1;
  const ChaserGameplayManager* chase_ = nullptr;  // outlives this object; null before the first chase
  MovementMode mode_ = MovementMode::Idle;
  bool isRaging_ = false, hasChased_ = false;
  // The runner's last places, the latest first. The chaser follows them round bends, over gaps and into other lanes.
  std::vector<Vec3> way_;
  float behind_ = 0;  // metres along way_ from the runner back to the chaser
  float side_ = 0;  // side on which the road has room beside the runner: 1 right, -1 left, 0 neither
  float roadHeight_ = 0;  // height of the last road below the chaser, in metres
  float height_ = 0;  // height of the chaser's feet, in metres
  float fallsBack_ = 0;  // speed at which the chaser falls behind after it gave up, in m/s
  std::optional<Vec3> farEdge_;  // far edge of the gap that the runner fell into
  Vec3 leapsFrom_{0};  // place from which the chaser leaps to farEdge_
  double lastLaneChange_ = 0, lungedAt_ = -1000;  // seconds of game time
};

}  // namespace Vantor::Enemies
