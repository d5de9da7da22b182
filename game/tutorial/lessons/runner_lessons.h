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

// Sits on the runner. Lessons see by it what the player does, and let him do only that.
class FTUERunnerActionTarget final : public FTUEBaseActionTarget {
 public:
  static void Describe(TypeBuilder<FTUERunnerActionTarget>& type);

  void SetAllowableActionMask(std::vector<StandardRunnerAction> actions);  // none: the runner only runs
  void AllowEverything();
  void DamagePlayer() const;  // one heart, unless something protects it
  // Since the mask was set.
  bool HasDesiredActionPerformed() const { return hasPerformed_; }
  bool HasAvoidedObstacle() const { return hasAvoided_; }
  RunnerPawnExtension& Runner() const;

  void OnEnable() override;
  void OnDisable() override;

 private:
  void OnAction(StandardRunnerAction action);
  void OnBypass(float) { hasAvoided_ = true; }

  Ref<SceneObject> CloseCallDetector_;  // notices obstacles that lie behind; awake while a lesson wants to know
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
  Turn  // a bend, or a fork that one turns at: the player is shown the side that the road leads to
};
EnumNames<FTUERunnerObstacle> NamesOf(FTUERunnerObstacle);

// Waits for the right place on the road, slows the run down, stops it, and shows what to do, until the player does it.
// Who does it already, or need not, is not held up; who does nothing sees it done after a while.
class FTUETriggerObstacleAvoidanceRoutine final : public IFTUERoutine {
 public:
  static void Describe(TypeBuilder<FTUETriggerObstacleAvoidanceRoutine>& type);
  Routine Monitor(FTUEManager& manager) override;

 private:
  using Lesson = FTUETriggerObstacleAvoidanceRoutine;
  static Routine Teach(Ref<FTUEManager> manager, Ref<FTUERunnerActionTarget> runner, Lesson lesson);
  static Routine HoldUp(Ref<FTUERunnerActionTarget> runner, Lesson lesson);
  bool HasCome() const;
  bool IsOnItsStretch() const;
  bool IsNeedless(const RunnerPawnExtension& runner) const;
  bool Allows(StandardRunnerAction action) const;
  void KeepToRoad(const RunnerPawnExtension& runner);  // only the sides that lead on are allowed and shown

  Ref<FrontEnemiesDetectorConfiguration> ObstacleConfiguration_;
  FTUERunnerObstacle ExpectedObstacle_ = FTUERunnerObstacle::None;
  std::string Stretch_;  // of the road, the only one with this lesson's obstacle; behind it there is nothing to learn
  // Of a turn, the lesson shows and names the side that leads on instead.
  FTUEHighlightStyle HighlightStyle_ = FTUEHighlightStyle::None;
  std::string HelpMessage_;  // key of a text
  bool CompleteOnObstacleSkip_ = true;  // an obstacle that is passed before ends it
  std::vector<StandardRunnerAction> AllowedActions_;  // each of them will do; the first is shown
};

// Lights up the target and waits until it is tapped.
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
