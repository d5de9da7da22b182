#pragma once
#include <string>

#include "engine/animation/animator.h"
#include "engine/data/event.h"
#include "engine/objects/scene_object.h"
#include "framework/tags/layer_mask_asset.h"
#include "game/names.h"

namespace Vantor {
class RunnerPawnExtension;
}

namespace Vantor::Enemies {

class ChaserGameplayManager;

// The Great Gharrow: gallops behind the runner while the danger is high, and never strikes.
class ChaserEnemyBehaviour final : public Component {
 public:
  // A chase stays in Arriving, unless ChangeMode sets Active: the chaser then follows as before.
  enum class MovementMode { Idle, Arriving, Active, Departing, EnemyVictory };

  static void Describe(TypeBuilder<ChaserEnemyBehaviour>& type);
  void BeginChase(const ChaserGameplayManager& chase);
  void Retreat();  // the chaser stands still, and the runner leaves him behind
  void HandlePlayerDeath();  // places the chaser right behind the fallen runner
  void HideInstant();  // removes the chaser from the picture at once, until the next BeginChase
  void HandleDangerLevelChange(int change, int level, bool heartWasLost);
  void ChangeMode(MovementMode mode);
  MovementMode CurrentMovementMode() const { return mode_; }
  float FollowDistance() const;  // metres behind the runner

  // For animations, sounds and effects that data binds.
  Event<> BeginStartOfRun;  // the first chase of a run begins; StartArriving is for all later ones
  Event<> StartArriving, EndArriving, StartActive, EndActive, StartDeparting, EndDeparting;
  Event<> StopChase, BeginRageMode, EndRageMode, Victory;
  Event<> Alert, AlertWithoutStumble;  // the danger has risen; the second only if the runner has lost no heart
  Event<> LaneChangeAny, LaneChangeLeft, LaneChangeRight;
  Event<int> OnDangerLevelChange;  // the new danger level

  void OnUpdate() override;

 private:
  // Operations that data binds to the events above.
  void PlayHubIdleAnim() { SetTrigger(HubIdleTrigger_); }
  void PlayStartOfRunAnim() { SetTrigger(RunStartTrigger_); }
  void PlayAlertAnim() { SetTrigger(AlertTrigger_); }
  void PlayLaneChangeLeft() { SetTrigger(LaneChangeLeftTrigger_); }
  void PlayLaneChangeRight() { SetTrigger(LaneChangeRightTrigger_); }
  void PlayVictoryAnim() { SetTrigger(VictoryTrigger_); }
  void ResetWinAnim() { SetTrigger(ResetVictoryTrigger_); }
  void PlayRunLoopAnim();
  void PlayRageAnimLoop() { SetRage(1); }
  void StopRageAnimLoop() { SetRage(0); }
  void TriggerLookBack();  // makes the runner look back

  void SetTrigger(const std::string& parameter);
  void SetRage(float rage);
  Vec3 PlaceBehind(const RunnerPawnExtension& runner) const;
  void Follow(const RunnerPawnExtension& runner);

  Ref<Animator> AnimatorController_;
  // Parameters of the animator.
  std::string HubIdleTrigger_ = "HubIdle", RunStartTrigger_ = "RunStart", AlertTrigger_ = "Alert",
              LaneChangeLeftTrigger_ = "LaneChangeLeft", LaneChangeRightTrigger_ = "LaneChangeRight",
              VictoryTrigger_ = "Victory", ResetVictoryTrigger_ = "ResetVictory", RageParam_ = "Rage";
  Ref<LayerMaskAsset> GroundLayer_;  // layers that the chaser runs on; null: those of the road

  const ChaserGameplayManager* chase_ = nullptr;  // outlives this object; null before the first chase
  MovementMode mode_ = MovementMode::Idle;
  bool isRaging_ = false, hasChased_ = false;
  double lastLaneChange_ = 0;  // seconds of game time
};

}  // namespace Vantor::Enemies
