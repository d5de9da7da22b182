/*
 * Runs the lessons that stop the game until the player makes the taught move, and those that wait
 * for a tap on a screen. In a run, Monitor starts Teach, which looks every frame whether the
 * awaited thing has come; HoldUp then restricts the runner, slows time and shows the message.
 * FTUERunnerActionTarget notes moves and avoided obstacles in flags that both coroutines read and
 * that WatchAnew clears. On screens, Monitor prepares the overlay and WaitForTap does the waiting.
 */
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
#include "game/tutorial/ftue_manager.h"

namespace Vantor::FTUE {

using enum StandardRunnerAction;

// ---- the runner as a target ----

void FTUERunnerActionTarget::Describe(TypeBuilder<FTUERunnerActionTarget>& type) {
  type.Base<FTUEBaseActionTarget>().Field("CloseCallDetector", &FTUERunnerActionTarget::CloseCallDetector_);
}

RunnerPawnExtension& FTUERunnerActionTarget::Runner() const { return PartOf<RunnerPawnExtension>(Owner()); }

// The runner must exist by now, whereas GameState may be missing; then bypassed obstacles are not
// listened for.
void FTUERunnerActionTarget::OnCreate() {
  Runner().ShouldPerformAction.Add(this, &FTUERunnerActionTarget::OnAction);
  if (GameState* const run = GameState::Instance()) run->OnBypassObstacle.Add(this, &FTUERunnerActionTarget::OnBypass);
}

// An action outside the list is ignored, so a wrong move does not complete a lesson.
void FTUERunnerActionTarget::OnAction(StandardRunnerAction action) {
  if (std::ranges::count(AllowedActions_, action) > 0) hasPerformed_ = true;
}

// Without this, a move or an avoided obstacle from before would complete the next lesson at once.
void FTUERunnerActionTarget::WatchAnew() {
  hasPerformed_ = hasAvoided_ = false;
  CloseCallDetector_->SetActive(true);
}

// The same list goes to the runner and to OnAction, so what he may do is also what counts. Each
// change of the list clears the flags, so read them before calling this if they still matter.
void FTUERunnerActionTarget::SetAllowableActionMask(std::vector<StandardRunnerAction> actions) {
  AllowedActions_ = std::move(actions);
  Runner().SetAllowableActions(AllowedActions_);
  WatchAnew();
}

// Takes the actions from the names of the enum, so an action missing in NamesOf would stay
// forbidden after a lesson.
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

// Gives null both without a run and while it does not run. Coroutines ask again after each wait,
// since the run may have ended meanwhile.
static IRunnerGameLifetime* RunThatRuns() {
  IRunnerGameLifetime* const run = IRunnerGameLifetime::ActiveInstance();
  return run && run->IsRunning() ? run : nullptr;
}

// The turn is so near that a player who knows turns has already swiped.
static bool TurnsNow(const RunnerPawn& runner, LaneChangeDirection side) {
  // A time instead of a distance, so the reach grows with the speed: at 10 metres a second a
  // corner counts from 1.5 metres on. Without a corner on that side there is no distance, and the
  // answer is false.
  constexpr float Notice = 0.15f;  // seconds
  const std::optional<float> corner = runner.TrackLaneFollower()->GetDistanceToTurn(side);
  return corner && *corner < Notice * runner.ForwardSpeed();
}

bool FTUETriggerObstacleAvoidanceRoutine::Allows(StandardRunnerAction action) const {
  return std::ranges::count(AllowedActions_, action) > 0;
}

// hasPassed stands in for an obstacle that is already behind the runner, so that Teach stops
// waiting for it. Diagonal enemies, flags and turns do not take it into account.
bool FTUETriggerObstacleAvoidanceRoutine::HasCome(const RunnerPawnExtension& runner, bool hasPassed) const {
  const FrontEnemiesDetectorConfiguration& ahead = *ObstacleConfiguration_;
  switch (ExpectedObstacle_) {
    case FTUERunnerObstacle::None: return true;
    case FTUERunnerObstacle::FrontObstacle: return ahead.ObstacleInFront || hasPassed;
    case FTUERunnerObstacle::FrontEnemy: return ahead.EnemyInFront || hasPassed;
    case FTUERunnerObstacle::FrontAny:
      return ahead.ObstacleInFront || ahead.EnemyInFront || ahead.PowerPickupInFront || hasPassed;
    case FTUERunnerObstacle::PowerPickup: return ahead.PowerPickupInFront || hasPassed;
    case FTUERunnerObstacle::DiagonalEnemy: return ahead.EnemyInDiagonal;
    // Without a running run no flag can come, so the wait ends instead of lasting forever; HoldUp
    // then finds its lesson done.
    case FTUERunnerObstacle::ExplicitTrigger: return !RunThatRuns() || RunThatRuns()->HasPendingTutorialFlag;
    case FTUERunnerObstacle::Turn:
      return TurnsNow(runner, LaneChangeDirection::Left) || TurnsNow(runner, LaneChangeDirection::Right);
  }
  return false;
}

// Call it only while a run runs, as the result of RunThatRuns is not checked here. A part of the
// name is enough: "Jump" fits a segment "Road_Jump_2".
bool FTUETriggerObstacleAvoidanceRoutine::IsOnItsStretch() const {
  const Ref<TrackSegment> segment = RunThatRuns()->GetCurrentTrackSegment();
  return segment && segment->Name().find(Stretch_) != std::string::npos;
}

bool FTUETriggerObstacleAvoidanceRoutine::IsPerforming(const RunnerPawnExtension& runner) const {
  const auto& moves = PartOf<RunnerPawnStatesHandler>(runner.Owner());
  // For a turn, being near the corner and unable to queue another change to that side is taken as
  // a swipe already made. Elsewhere the current lane change must go to the same side.
  const auto goesTo = [&](LaneChangeDirection side) {
    // Near a corner a swipe waits for it.
    if (ExpectedObstacle_ == FTUERunnerObstacle::Turn)
      return TurnsNow(runner, side) && !runner.Motor().CanQueueLaneChange(side);
    return moves.IsChangingLanes() && IsToTheLeft(moves.LaneChangeDirection()) == IsToTheLeft(side);
  };
  const IReadOnlyState* const now = runner.CurrentState();
  const RunnerPawnStates& states = runner.States();
  return std::ranges::any_of(AllowedActions_, [&](StandardRunnerAction action) {
    switch (action) {
      case ChangeLaneLeft:
      case ForceChangeLaneLeft: return goesTo(LaneChangeDirection::Left);
      case ChangeLaneRight:
      case ForceChangeLaneRight: return goesTo(LaneChangeDirection::Right);
      // A jump lasts until the landing, so both kinds of falling belong to it.
      case Jump: return now == &states.Jumping || now == &states.Falling || now == &states.FastFalling;
      case Slide: return now == &states.Sliding;
      default: return false;
    }
  });
}

// Takes away lane changes that lead nowhere and fits the hint to what remains. In the leftmost
// lane, a lesson with both sides loses ChangeLaneLeft and then shows the input and message for the
// right. The forced lane changes stay untouched.
void FTUETriggerObstacleAvoidanceRoutine::KeepToRoad(const RunnerPawnExtension& runner) {
  const bool isTurn = ExpectedObstacle_ == FTUERunnerObstacle::Turn;
  const bool isChangingLanes = PartOf<RunnerPawnStatesHandler>(runner.Owner()).IsChangingLanes();
  const auto leads = [&](LaneChangeDirection side) {
    // During a lane change both sides stay allowed, whatever the runner could do next.
    return isTurn ? TurnsNow(runner, side) : isChangingLanes || runner.CanChangeLane(side);
  };
  std::size_t removed = 0;
  if (!leads(LaneChangeDirection::Left)) removed += std::erase(AllowedActions_, ChangeLaneLeft);
  if (!leads(LaneChangeDirection::Right)) removed += std::erase(AllowedActions_, ChangeLaneRight);
  const bool isLeft = Allows(ChangeLaneLeft);
  // Highlight and message from the data stay if nothing was removed, or if neither side is left.
  // If the list is empty now, HoldUp does not wait for a move.
  if (removed == 0 || isLeft == Allows(ChangeLaneRight)) return;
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
  // Teach gets a copy of the lesson. KeepToRoad can thus change the actions and texts for this one
  // time, and the coroutine does not depend on this object living on.
  return Teach(&manager, runner, *this);
}

namespace {

// Restores the time scale and all actions at the end of the lesson, for whatever reason it ends.
struct HeldUpRun {
  Ref<FTUERunnerActionTarget> Runner;

  // Also runs when the coroutine is destroyed while it waits, because its locals go with it. The
  // runner, the overlay and the time scale manager may be gone by then, hence the checks.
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
};

}  // namespace

Routine FTUETriggerObstacleAvoidanceRoutine::Teach(Ref<FTUEManager> manager, Ref<FTUERunnerActionTarget> runner,
                                                   Lesson lesson) {
  constexpr float Pause = 5, FirstLesson = 60;  // metres since the step began, and since the start of the run
  runner->WatchAnew();
  const auto hasPassed = [&] { return lesson.CompleteOnObstacleSkip_ && runner->HasAvoidedObstacle(); };
  // After 20 metres the lesson can begin beyond max(25, 60) = 60 metres, after 100 metres beyond
  // 105.
  const float begin = std::max(runner->Runner().TotalDistanceRan() + Pause, FirstLesson);
  for (bool wasThere = false;; co_await NextFrame()) {
    // Stands first in each round, because the runner may have vanished during the wait and the
    // lines below use him.
    if (!runner || manager->CanSkipStep()) co_return;
    if (!lesson.Stretch_.empty() && RunThatRuns()) {
      const bool isThere = lesson.IsOnItsStretch();
      // The lesson ends if its stretch was reached and left again without the awaited thing.
      // Before the stretch, wasThere is false and the wait goes on.
      if (wasThere && !isThere) co_return;
      wasThere = isThere;
      // After a fall the runner repeats a stretch with obstacles that were already taught.
      if (!isThere) RunThatRuns()->HasPendingTutorialFlag = false;
    }
    if (runner->Runner().TotalDistanceRan() > begin && lesson.HasCome(runner->Runner(), hasPassed())) break;
  }
  const bool awaitedFlag = lesson.ExpectedObstacle_ == FTUERunnerObstacle::ExplicitTrigger;
  // The flag is used up here; otherwise the next lesson that waits for one would start at once.
  if (awaitedFlag && RunThatRuns()) RunThatRuns()->HasPendingTutorialFlag = false;
  // The obstacle is already behind, so time is not slowed. HeldUpRun does not exist yet, so the
  // actions are given back directly.
  if (hasPassed()) co_return runner->AllowEverything();
  co_await HoldUp(manager, runner, lesson);
}

Routine FTUETriggerObstacleAvoidanceRoutine::HoldUp(Ref<FTUEManager> manager, Ref<FTUERunnerActionTarget> runner,
                                                    Lesson lesson) {
  constexpr float BeforeMessage = 0.5f, Longest = 1;  // seconds of real time
  // A fast fall needs a runner in the air. Leaves before anything has been changed, so there is
  // nothing to restore.
  if (lesson.Allows(FastFall) && runner->Runner().IsGrounded()) co_return;
  const HeldUpRun heldUp{runner};
  const bool performs = lesson.IsPerforming(runner->Runner());
  lesson.KeepToRoad(runner->Runner());
  FTUEHighlightOverlay& overlay = *FTUEHighlightOverlay::Instance();
  overlay.DisplayHighlight(lesson.HighlightStyle_);
  // Comes after KeepToRoad, so the runner gets the shortened list. It also clears the flags: only
  // what happens from now on completes the lesson.
  runner->SetAllowableActionMask(lesson.AllowedActions_);
  // The player is already making the move, so time runs on and just the highlight shows for a
  // second.
  if (performs) {
    co_await RealSeconds(Longest);
    co_return;
  }

  // The check for the runner must come first, as later ones use him. An empty list counts as done,
  // because no move could ever complete it.
  const auto isDone = [&] {
    return !runner || !RunThatRuns() || lesson.AllowedActions_.empty() || runner->HasDesiredActionPerformed() ||
           runner->HasAvoidedObstacle() || manager->CanSkipStep();
  };
  bool isTold = false;
  for (float waited = 0; !isDone(); co_await NextFrame()) {
    // Counts real time, since game time slows down and then stands still. For the first half
    // second it runs at a tenth, so 0.05 seconds of the game pass; after that it stops until
    // isDone holds.
    waited += Time::UnscaledDelta();
    HeldUpRun::SetTimeScale(waited <= BeforeMessage ? 0.1f : 0);
    // The exchange is reached only after the half second and lets the message through once, not in
    // every frame.
    if (waited > BeforeMessage && !std::exchange(isTold, true))
      overlay.ShowMessage(texts->Find(lesson.HelpMessage_), FTUEHighlightMessagePosition::CenterLow);
  }
  // Time must run again before the wait below, or the runner would never get past the obstacle.
  // The destructor would do it too late.
  HeldUpRun::SetTimeScale(1);
  overlay.ShowMessage("", FTUEHighlightMessagePosition::Center);

  // Another action could end the jump or the slide before the obstacle.
  if (!runner || runner->HasAvoidedObstacle() || !(lesson.Allows(Jump) || lesson.Allows(Slide))) co_return;
  runner->SetAllowableActionMask({});
  // The new list has cleared the flags, so this waits for a fresh report of the avoided obstacle.
  // After a second of real time it gives up, so the player is not left without control; then
  // heldUp allows everything again.
  for (float waited = 0; runner && !runner->HasAvoidedObstacle() && waited < Longest; waited += Time::UnscaledDelta())
    co_await NextFrame();
}

// ---- lessons on screens ----

void FTUEGenericUIInteractionRoutine::Describe(TypeBuilder<FTUEGenericUIInteractionRoutine>& type) {
  using Part = FTUEGenericUIInteractionRoutine;
  type.Field("AllowFullscreenClick", &Part::AllowFullscreenClick_)
      .Field("ShowIndicator", &Part::ShowIndicator_)
      .Field("IndicatorOrientation", &Part::IndicatorOrientation_)
      .Field("OverrideIndicatorObject", &Part::OverrideIndicatorObject_);
}

// If the target disappears, another page has opened, which may have a lesson, too. This one starts again later.
static Routine WaitForTap(Ref<FTUEManager> lessons, Ref<FTUEBaseActionTarget> target, std::shared_ptr<bool> isTapped) {
  while (!*isTapped && target && target->ActiveAndEnabled()) co_await EndOfFrame();
  if (*isTapped) co_return;
  // The sequence is left before the preconditions are evaluated, so that the lesson of the new
  // page can get its turn.
  lessons->TryForceExitActiveSequence();
  lessons->ForceEvaluateFTUESequencePreconditions();
  co_await EndOfFrame();  // the routine ends here
}

// Not a coroutine itself: the overlay is ready as soon as this returns, and only the waiting is
// left to WaitForTap. The target is read once, so the routine keeps watching the same one.
Routine FTUEGenericUIInteractionRoutine::Monitor(FTUEManager& manager) {
  FTUEHighlightOverlay& overlay = *FTUEHighlightOverlay::Instance();
  const Ref<FTUEBaseActionTarget> target = manager.ActiveTarget();
  // Shared with the click handler, which the overlay may still hold after the routine has ended.
  const auto isTapped = std::make_shared<bool>(false);
  overlay.ShowInteractionTarget(target);
  overlay.SetOnClick([isTapped] { *isTapped = true; }, AllowFullscreenClick_);
  if (ShowIndicator_) overlay.ShowInteractionIndicator(IndicatorOrientation_, OverrideIndicatorObject_);
  return WaitForTap(&manager, target, isTapped);
}

}  // namespace Vantor::FTUE
