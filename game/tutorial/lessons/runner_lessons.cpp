#include "game/tutorial/lessons/runner_lessons.h"

#include <algorithm>

#include "engine/errors/errors.h"
#include "engine/log/log.h"
#include "engine/loop/time.h"
#include "engine/text/format.h"
#include "engine/ui/text/texts.h"
#include "framework/effects/time_scale_manager.h"
#include "framework/objects/part_of.h"
#include "framework/objects/service_locator.h"
#include "game/game_state.h"
#include "game/runner/events/runner_pawn_states_handler.h"
#include "game/runner/motion/runner_motor.h"
#include "game/runner/run/i_runner_game_lifetime.h"
#include "game/runner/runner_pawn_extension.h"
#include "game/runner/states/states.h"
#include "game/track/blueprints/track_segment.h"
#include "game/track/lanes/track_lane_follower.h"
#include "game/track/runner/runner_pawn_action_controller.h"
#include "game/tutorial/ftue_manager.h"
#include "game/ui/widgets/choosing_frame.h"

namespace Vantor::FTUE {

using enum StandardRunnerAction;

// ---- the runner as a target ----

void FTUERunnerActionTarget::Describe(TypeBuilder<FTUERunnerActionTarget>& type) {
  type.Base<FTUEBaseActionTarget>().Field("CloseCallDetector", &FTUERunnerActionTarget::CloseCallDetector_);
}

RunnerPawnExtension& FTUERunnerActionTarget::Runner() const { return PartOf<RunnerPawnExtension>(Owner()); }

void FTUERunnerActionTarget::OnEnable() {
  Runner().ShouldPerformAction.Add(this, &FTUERunnerActionTarget::OnAction);
  if (GameState* const run = GameState::Instance()) run->OnBypassObstacle.Add(this, &FTUERunnerActionTarget::OnBypass);
  FTUEBaseActionTarget::OnEnable();
}

void FTUERunnerActionTarget::OnDisable() {
  FTUEBaseActionTarget::OnDisable();
  if (auto* const runner = Owner().Find<RunnerPawnExtension>())  // the runner may already be destroyed
    runner->ShouldPerformAction.Remove(this, &FTUERunnerActionTarget::OnAction);
  if (GameState* const run = GameState::Instance())
    run->OnBypassObstacle.Remove(this, &FTUERunnerActionTarget::OnBypass);
}

void FTUERunnerActionTarget::OnAction(StandardRunnerAction action) {
  if (std::ranges::count(AllowedActions_, action) > 0) hasPerformed_ = true;
}

void FTUERunnerActionTarget::SetAllowableActionMask(std::vector<StandardRunnerAction> actions) {
  AllowedActions_ = std::move(actions);
  hasPerformed_ = hasAvoided_ = false;
  if (CloseCallDetector_) CloseCallDetector_->SetActive(true);
  Runner().SetAllowableActions(AllowedActions_);
}

void FTUERunnerActionTarget::AllowEverything() {
  std::vector<StandardRunnerAction> all;
  for (const auto& [name, action] : NamesOf(StandardRunnerAction{})) all.push_back(action);
  SetAllowableActionMask(std::move(all));
}

void FTUERunnerActionTarget::DamagePlayer() const { Runner().TakeDamage(Damage(1, {}, "Default")); }

// ---- lessons of the run ----

EnumNames<FTUERunnerObstacle> NamesOf(FTUERunnerObstacle) {
  using enum FTUERunnerObstacle;
  static constexpr std::pair<std::string_view, FTUERunnerObstacle> names[] = {{"None", None},
                                                                              {"FrontObstacle", FrontObstacle},
                                                                              {"FrontEnemy", FrontEnemy},
                                                                              {"FrontAny", FrontAny},
                                                                              {"PowerPickup", PowerPickup},
                                                                              {"DiagonalEnemy", DiagonalEnemy},
                                                                              {"ExplicitTrigger", ExplicitTrigger},
                                                                              {"Turn", Turn}};
  return names;
}

void FTUETriggerObstacleAvoidanceRoutine::Describe(TypeBuilder<FTUETriggerObstacleAvoidanceRoutine>& type) {
  type.Field("ObstacleConfiguration", &Lesson::ObstacleConfiguration_)
      .Field("ExpectedObstacle", &Lesson::ExpectedObstacle_)
      .Field("Stretch", &Lesson::Stretch_)
      .Field("HighlightStyle", &Lesson::HighlightStyle_)
      .Field("HelpMessage", &Lesson::HelpMessage_)
      .Field("CompleteOnObstacleSkip", &Lesson::CompleteOnObstacleSkip_)
      .Field("AllowedActions", &Lesson::AllowedActions_);
}

static IRunnerGameLifetime* RunThatRuns() {
  IRunnerGameLifetime* const run = IRunnerGameLifetime::ActiveInstance();
  return run && run->IsRunning() ? run : nullptr;
}

// The turn is so near that a player who knows turns has already swiped.
static bool TurnsNow(const RunnerPawn& runner, LaneChangeDirection side) {
  constexpr float Notice = 0.15f;  // seconds
  const ITrackLaneFollower* const road = runner.TrackLaneFollower();
  const std::optional<float> corner = road ? road->GetDistanceToTurn(side) : std::nullopt;
  return corner && *corner < Notice * runner.ForwardSpeed();
}

bool FTUETriggerObstacleAvoidanceRoutine::Allows(StandardRunnerAction action) const {
  return std::ranges::count(AllowedActions_, action) > 0;
}

bool FTUETriggerObstacleAvoidanceRoutine::HasCome() const {
  const FrontEnemiesDetectorConfiguration& ahead = *ObstacleConfiguration_;
  switch (ExpectedObstacle_) {
    case FTUERunnerObstacle::None: return true;
    case FTUERunnerObstacle::FrontObstacle: return ahead.ObstacleInFront;
    case FTUERunnerObstacle::FrontEnemy: return ahead.EnemyInFront;
    case FTUERunnerObstacle::FrontAny: return ahead.ObstacleInFront || ahead.EnemyInFront || ahead.PowerPickupInFront;
    case FTUERunnerObstacle::PowerPickup: return ahead.PowerPickupInFront;
    case FTUERunnerObstacle::DiagonalEnemy: return ahead.EnemyInDiagonal;
    case FTUERunnerObstacle::ExplicitTrigger:
      return RunThatRuns() && RunThatRuns()->HasPendingTutorialFlag && (Stretch_.empty() || IsOnItsStretch());
    case FTUERunnerObstacle::Turn: {
      const RunnerPawnExtension* const runner = IRunnerGameLifetime::ActiveInstancePawn();
      return runner && (TurnsNow(*runner, LaneChangeDirection::Left) || TurnsNow(*runner, LaneChangeDirection::Right));
    }
  }
  return false;
}

bool FTUETriggerObstacleAvoidanceRoutine::IsOnItsStretch() const {
  const Ref<TrackSegment> segment = RunThatRuns()->GetCurrentTrackSegment();
  return segment && segment->Name().find(Stretch_) != std::string::npos;
}

// The runner already performs the action, no obstacle is near, or the action is impossible now.
bool FTUETriggerObstacleAvoidanceRoutine::IsNeedless(const RunnerPawnExtension& runner) const {
  if (ExpectedObstacle_ == FTUERunnerObstacle::Turn) {
    const auto hasSwiped = [&](LaneChangeDirection side) {
      return TurnsNow(runner, side) && !runner.Motor().CanQueueLaneChange(side);
    };
    return hasSwiped(LaneChangeDirection::Left) || hasSwiped(LaneChangeDirection::Right);
  }
  const IReadOnlyState* const now = runner.CurrentState();
  const RunnerPawnStates& states = runner.States();
  if (Allows(Slide) && now == &states.Sliding) return true;
  if (Allows(FastFall) && (runner.IsGrounded() || now == &states.FastFalling)) return true;
  const bool left = Allows(ChangeLaneLeft), right = Allows(ChangeLaneRight);
  if (!left && !right) return false;
  const auto* const moves = runner.Owner().Find<RunnerPawnStatesHandler>();
  if (moves && moves->IsChangingLanes()) return true;
  if (!ObstacleConfiguration_->ObstacleInFront) return true;
  return !(left && runner.CanChangeLane(LaneChangeDirection::Left)) &&
         !(right && runner.CanChangeLane(LaneChangeDirection::Right));
}

void FTUETriggerObstacleAvoidanceRoutine::KeepToRoad(const RunnerPawnExtension& runner) {
  const bool isTurn = ExpectedObstacle_ == FTUERunnerObstacle::Turn;
  const auto leads = [&](LaneChangeDirection side) {
    return isTurn ? TurnsNow(runner, side) : runner.CanChangeLane(side);
  };
  if (Allows(ChangeLaneLeft) && !leads(LaneChangeDirection::Left)) std::erase(AllowedActions_, ChangeLaneLeft);
  if (Allows(ChangeLaneRight) && !leads(LaneChangeDirection::Right)) std::erase(AllowedActions_, ChangeLaneRight);
  const bool isLeft = Allows(ChangeLaneLeft);
  if (isLeft == Allows(ChangeLaneRight)) return;
  HighlightStyle_ = isLeft ? FTUEHighlightStyle::LeftInput : FTUEHighlightStyle::RightInput;
  if (isTurn) {
    HelpMessage_ = isLeft ? "Tutorial_TurnLeft" : "Tutorial_TurnRight";
  } else {
    HelpMessage_ = isLeft ? "Tutorial_Left" : "Tutorial_Right";
  }
}

Routine FTUETriggerObstacleAvoidanceRoutine::Monitor(FTUEManager& manager) {
  const Ref<FTUERunnerActionTarget> runner = dynamic_cast<FTUERunnerActionTarget*>(manager.ActiveTarget());
  if (!runner) throw InvalidOperation("The target of a lesson about running must be the runner");
  Log(Format("[FTUE] FTUE is Starting New Monitor on {0} -> Allow x{1}", NameOfEnum(ExpectedObstacle_),
             AllowedActions_.size()));
  return Teach(&manager, runner, *this);
}

namespace {

// Restores the time scale and all actions at the end of the lesson, for whatever reason it ends.
struct HeldUpRun {
  Ref<FTUERunnerActionTarget> Runner;

  ~HeldUpRun() {
    SetTimeScale(1);
    if (Runner) Runner->AllowEverything();
    if (auto* const overlay = FTUEHighlightOverlay::Instance()) {
      overlay->DisplayHighlight(FTUEHighlightStyle::None);
      overlay->ShowMessage("", FTUEHighlightMessagePosition::Center);
    }
  }
  static void SetTimeScale(float scale) {
    if (auto* const time = ServiceLocator::Find<ITimeScaleManager>()) time->SetTimeScale(scale);
  }
  static bool IsPaused() {
    const auto* const time = ServiceLocator::Find<ITimeScaleManager>();
    return time && time->IsPaused();
  }
};

// Allows no further action until the obstacle is passed: it could end the jump or the slide too early. If the player
// asks to drop during the jump, the runner drops behind the obstacle.
Routine PassObstacle(Ref<FTUERunnerActionTarget> runner, bool jumps) {
  runner->SetAllowableActionMask({});
  bool dropsLater = false;
  for (float waited = 0; runner && !runner->HasAvoidedObstacle() && waited < 1; waited += Time::Delta()) {
    co_await NextFrame();  // also in the frame that passes the obstacle, the player may ask to drop
    dropsLater |= jumps && runner && runner->Runner().CurrentActions().WasRefused(FastFall);
  }
  if (!dropsLater || !runner || runner->Runner().IsGrounded()) co_return;
  runner->AllowEverything();
  RunnerPawnActionController::PushTo(runner->Runner(), FastFall);
}

// For a jump that began a little early and would end on the obstacle: now it ends where a jump from here would.
void ProlongJump(RunnerMotor& motor) {
  if (motor.HasJumpQueued()) return;  // it begins here
  const float full = motor.MaxJumpHeight(), risen = full - motor.MetresLeftToRise();
  const float speed = 1 - risen / (4 * full);  // upwards, as a share of the speed at which a jump begins
  motor.QueueJump(full * speed * speed);
}

}  // namespace

Routine FTUETriggerObstacleAvoidanceRoutine::Teach(Ref<FTUEManager> manager, Ref<FTUERunnerActionTarget> runner,
                                                   Lesson lesson) {
  constexpr float Pause = 5, FirstLesson = 60;  // metres since the last lesson, and since the start of the run
  if (!RunThatRuns()) co_return;
  RunThatRuns()->HasPendingTutorialFlag = false;  // the flag may stem from an obstacle that the runner has passed
  const bool isPlaced = lesson.ExpectedObstacle_ == FTUERunnerObstacle::ExplicitTrigger ||
                        lesson.ExpectedObstacle_ == FTUERunnerObstacle::Turn;  // the road marks the place itself
  const float begin = isPlaced ? 0 : std::max(runner->Runner().TotalDistanceRan() + Pause, FirstLesson);
  runner->AllowEverything();
  bool wasThere = false;
  while (runner && (runner->Runner().TotalDistanceRan() < begin || !lesson.HasCome())) {
    const bool isPassed = lesson.CompleteOnObstacleSkip_ && !isPlaced && runner->HasAvoidedObstacle();
    if (!RunThatRuns() || isPassed || manager->CanSkipStep()) co_return;
    if (!lesson.Stretch_.empty()) {
      const bool isThere = lesson.IsOnItsStretch();
      if (wasThere && !isThere) co_return;
      wasThere = isThere;
      // After a fall the runner repeats a stretch with obstacles that were already taught.
      if (!isThere) RunThatRuns()->HasPendingTutorialFlag = false;
    }
    co_await NextFrame();
  }
  if (!runner || !RunThatRuns()) co_return;
  RunThatRuns()->HasPendingTutorialFlag = false;
  if (lesson.Allows(Jump)) {
    RunnerPawnExtension& pupil = runner->Runner();
    if (pupil.CurrentState() == &pupil.States().Jumping) {
      const HeldUpRun heldUp{runner};
      ProlongJump(pupil.Motor());
      co_await PassObstacle(runner, true);
      co_return;
    }
    // A jump past its top would end on the obstacle or right before it: the runner drops, and is taught on the ground.
    if (!pupil.IsGrounded()) RunnerPawnActionController::PushTo(pupil, FastFall);
    while (runner && RunThatRuns() && !runner->Runner().IsGrounded()) co_await NextFrame();
    if (!runner || !RunThatRuns()) co_return;
  }
  if (!lesson.IsNeedless(runner->Runner())) co_await HoldUp(runner, lesson);
}

Routine FTUETriggerObstacleAvoidanceRoutine::HoldUp(Ref<FTUERunnerActionTarget> runner, Lesson lesson) {
  constexpr float BeforeMessage = 0.5f, Patience = 10, LateAnswer = 1;  // seconds of real time
  const HeldUpRun heldUp{runner};
  lesson.KeepToRoad(runner->Runner());
  auto* const overlay = FTUEHighlightOverlay::Instance();
  if (overlay) overlay->DisplayHighlight(lesson.HighlightStyle_);
  // In the air, the same swipe first makes the runner fall faster.
  if (lesson.Allows(Slide) && !runner->Runner().IsGrounded())
    lesson.AllowedActions_.insert(lesson.AllowedActions_.begin(), FastFall);
  runner->SetAllowableActionMask(lesson.AllowedActions_);

  const auto isDone = [&] {
    return !runner || !RunThatRuns() || runner->HasDesiredActionPerformed() || runner->HasAvoidedObstacle();
  };
  bool isTold = false;
  for (float waited = 0; !isDone() && waited < Patience; co_await NextFrame()) {
    if (HeldUpRun::IsPaused()) continue;
    waited += Time::UnscaledDelta();
    HeldUpRun::SetTimeScale(waited <= BeforeMessage ? 0.1f : 0);
    if (waited > BeforeMessage && !std::exchange(isTold, true) && overlay)
      overlay->ShowMessage(texts->Find(lesson.HelpMessage_), FTUEHighlightMessagePosition::CenterLow);
  }
  HeldUpRun::SetTimeScale(1);
  if (!runner || !RunThatRuns()) co_return;
  const bool actsByItself = !isDone() && !lesson.AllowedActions_.empty();
  if (actsByItself) {
    RunnerPawnActionController::PushTo(runner->Runner(), lesson.AllowedActions_.front());
    co_await NextFrame();
  }
  if (overlay) overlay->ShowMessage("", FTUEHighlightMessagePosition::Center);

  if (actsByItself && !(lesson.Allows(Jump) || lesson.Allows(Slide))) {
    if (overlay) overlay->DisplayHighlight(FTUEHighlightStyle::None);
    // The player's own answer, which may just be coming, would lead the runner one lane too far.
    runner->SetAllowableActionMask({Jump, Slide, FastFall});
    co_await RealSeconds(LateAnswer);
    co_return;
  }
  if (!runner->HasDesiredActionPerformed() || !(lesson.Allows(Jump) || lesson.Allows(Slide))) co_return;
  if (overlay) overlay->DisplayHighlight(FTUEHighlightStyle::None);
  co_await PassObstacle(runner, lesson.Allows(Jump));
}

// ---- lessons on screens ----

void FTUEGenericUIInteractionRoutine::Describe(TypeBuilder<FTUEGenericUIInteractionRoutine>& type) {
  using Part = FTUEGenericUIInteractionRoutine;
  type.Field("AllowFullscreenClick", &Part::AllowFullscreenClick_)
      .Field("OnlyPoints", &Part::OnlyPoints_)
      .Field("ShowIndicator", &Part::ShowIndicator_)
      .Field("IndicatorOrientation", &Part::IndicatorOrientation_)
      .Field("OverrideIndicatorObject", &Part::OverrideIndicatorObject_);
}

// Also ends when the target disappears, since no tap is possible then.
static Routine WaitForTap(Ref<FTUEBaseActionTarget> target, std::shared_ptr<bool> isTapped, bool onlyPoints) {
  while (!*isTapped && target && target->ActiveAndEnabled()) co_await EndOfFrame();
  if (*isTapped || !onlyPoints) co_return;
  if (auto* const lessons = FTUEManager::Find()) lessons->TryForceExitActiveSequence();  // another page has opened
  FTUEManager::LookForLesson();  // the other page may have one, too
  co_await EndOfFrame();  // the routine ends here
}

// On a page to which the lesson has led, Enter then presses the target instead of the page's golden button.
static void FrameForKeys(const FTUEBaseActionTarget& target) {
  const auto* const button = dynamic_cast<const FTUEButtonActionTarget*>(&target);
  auto* const frame = target.Owner().FindInParents<UI::ChoosingFrame>();
  if (button && frame) frame->Frame(button->LinkedButton().Owner());
}

Routine FTUEGenericUIInteractionRoutine::Monitor(FTUEManager& manager) {
  auto* const overlay = FTUEHighlightOverlay::Instance();
  const Ref<FTUEBaseActionTarget> target = manager.ActiveTarget();
  if (!overlay || !target) throw InvalidOperation("The lesson has no overlay or no target to tap");
  const auto isTapped = std::make_shared<bool>(false);
  overlay->ShowInteractionTarget(target, !OnlyPoints_);
  if (OnlyPoints_ && manager.HasLedOn()) FrameForKeys(*target);
  overlay->SetOnClick([isTapped] { *isTapped = true; }, AllowFullscreenClick_);
  if (ShowIndicator_) overlay->ShowInteractionIndicator(IndicatorOrientation_, OverrideIndicatorObject_);
  return WaitForTap(target, isTapped, OnlyPoints_);
}

}  // namespace Vantor::FTUE
