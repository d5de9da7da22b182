#pragma once
#include "game/runner/lookout/front_enemies_detector.h"
#include "game/track/runner/runner_pawn_actions.h"
#include "game/tutorial/ftue_action_targets.h"
#include "game/tutorial/ftue_highlight_overlay.h"
#include "game/tutorial/ftue_sequence_data.h"

namespace Vantor {
class RunnerPawnExtension;
}

namespace Vantor::FTUE {

// A component of the runner by which lessons watch and restrict the player's actions.
class FTUERunnerActionTarget final : public FTUEBaseActionTarget {
 public:
  static void Describe(TypeBuilder<FTUERunnerActionTarget>& type);

  void SetAllowableActionMask(std::vector<StandardRunnerAction> actions);  // with an empty list the runner only runs
  void AllowEverything();
  void WatchAnew();  // forgets what the runner has done
  void DamagePlayer() const;  // takes one heart, unless the runner is protected
  // Both count since the last call of SetAllowableActionMask or WatchAnew.
  bool HasDesiredActionPerformed() const { return hasPerformed_; }
  bool HasAvoidedObstacle() const { return hasAvoided_; }
  RunnerPawnExtension& Runner() const;

  void OnCreate() override;

 private:
  void OnAction(StandardRunnerAction action);
  void OnBypass(float) { hasAvoided_ = true; }

  // Detects obstacles that the runner has passed; active only while a lesson needs it.
  Ref<SceneObject> CloseCallDetector_;
  std::vector<StandardRunnerAction> AllowedActions_;
  bool hasPerformed_ = false, hasAvoided_ = false;
};

enum class FTUERunnerObstacle {
  None,
  FrontObstacle,
  FrontEnemy,
  FrontAny,
  PowerPickup,
  DiagonalEnemy,
  ExplicitTrigger,
  Turn  // a bend, or a fork at which the runner can turn: the lesson shows the direction in which the road continues
};
EnumNames<FTUERunnerObstacle> NamesOf(FTUERunnerObstacle);

// Waits for the right place on the road, slows the run down to a stop, and shows an action until the player performs
// it. If the runner already performs it, the run is not slowed.
class FTUETriggerObstacleAvoidanceRoutine final : public IFTUERoutine {
 public:
  static void Describe(TypeBuilder<FTUETriggerObstacleAvoidanceRoutine>& type);
  Routine Monitor(FTUEManager& manager) override;

 private:
  using Lesson = FTUETriggerObstacleAvoidanceRoutine;
  static Routine Teach(Ref<FTUEManager> manager, Ref<FTUERunnerActionTarget> runner, Lesson lesson);
  static Routine HoldUp(Ref<FTUEManager> manager, Ref<FTUERunnerActionTarget> runner, Lesson lesson);
  bool HasCome(const RunnerPawnExtension& runner,
               bool hasPassed) const;  // hasPassed: the runner has passed an obstacle
  bool IsOnItsStretch() const;
  bool IsPerforming(const RunnerPawnExtension& runner) const;
  bool Allows(StandardRunnerAction action) const;
  void KeepToRoad(const RunnerPawnExtension& runner);  // removes the directions in which the road does not continue

  Ref<FrontEnemiesDetectorConfiguration> ObstacleConfiguration_;
  FTUERunnerObstacle ExpectedObstacle_ = FTUERunnerObstacle::None;
  // Name of the only stretch of road with this obstacle; the lesson ends when the runner has left it.
  std::string Stretch_;
  // For turns the lesson replaces gesture and message by those of the direction in which the road continues.
  FTUEHighlightStyle HighlightStyle_ = FTUEHighlightStyle::None;
  std::string HelpMessage_;  // key of a text
  bool CompleteOnObstacleSkip_ = true;  // no lesson if the runner passes an obstacle before
  std::vector<StandardRunnerAction> AllowedActions_;  // any of them completes the lesson
};

// Lights up the target and waits for a tap on it.
class FTUEGenericUIInteractionRoutine final : public IFTUERoutine {
 public:
  static void Describe(TypeBuilder<FTUEGenericUIInteractionRoutine>& type);
  Routine Monitor(FTUEManager& manager) override;

 private:
  bool AllowFullscreenClick_ = false;  // a tap anywhere counts
  bool ShowIndicator_ = false;
  Vantor::FTUE::IndicatorOrientation IndicatorOrientation_ = Vantor::FTUE::IndicatorOrientation::Center;
  Ref<SceneObject> OverrideIndicatorObject_;
};

}  // namespace Vantor::FTUE
