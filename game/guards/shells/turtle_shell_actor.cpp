/*
 * Drives a thrown shell through its modes. An idle shell waits until it is far enough behind the
 * runner, then flies in an arc to a spot ahead of him and slides on from there. Slide runs from
 * OnUpdate, while the jump and the final hop are routines held in flight_, so mode_ decides who
 * moves the shell. A gap leads from sliding into another jump; a wall or a lost lane leads to the
 * hop that ends in Disappeared.
 */
#include "game/guards/shells/turtle_shell_actor.h"

#include <algorithm>
#include <array>

#include "engine/log/log.h"
#include "engine/loop/time.h"
#include "engine/text/format.h"
#include "engine/tweens/tween.h"
#include "framework/events/game_event_system.h"
#include "game/game_events.h"
#include "game/guards/enemy_body.h"
#include "game/guards/moves/jump_arc.h"
#include "game/layer_masks.h"
#include "game/runner/run/i_runner_game_lifetime.h"
#include "game/runner/runner_pawn_extension.h"
#include "game/runner/strikes/destroy_obstacle_helper.h"

namespace Vantor::Enemies {

EnumNames<TurtleShellActor::MoveMode> NamesOf(TurtleShellActor::MoveMode) {
  using enum TurtleShellActor::MoveMode;
  static constexpr std::pair<std::string_view, TurtleShellActor::MoveMode> names[] = {
      {"Idle", Idle}, {"Arcing", Arcing}, {"Sliding", Sliding}, {"Disappearing", Disappearing}};
  return names;
}

void TurtleShellActor::RunnerCollisionResponse::Describe(TypeBuilder<RunnerCollisionResponse>& type) {
  type.Field("HitType", &RunnerCollisionResponse::HitType).Field("Response", &RunnerCollisionResponse::Response);
}

void TurtleShellActor::Describe(TypeBuilder<TurtleShellActor>& type) {
  type.Field("CollisionRadius", &TurtleShellActor::CollisionRadius_)
      .Field("JumpDuration", &TurtleShellActor::JumpDuration_)
      .Field("MinJumpDistance", &TurtleShellActor::MinJumpDistance_)
      .Field("MaxJumpDistance", &TurtleShellActor::MaxJumpDistance_)
      .Field("JumpHeight", &TurtleShellActor::JumpHeight_)
      .Field("SlideSpeed", &TurtleShellActor::SlideSpeed_)
      .Field("VisualRoot", &TurtleShellActor::VisualRoot_)
      .Field("OrbitModeVisualsOffset", &TurtleShellActor::OrbitModeVisualsOffset_)
      .Field("CollisionResponses", &TurtleShellActor::CollisionResponses_)
      .Field("AdditionalSettings", &TurtleShellActor::AdditionalSettings_);
}

// The speed is copied once, so a later change of SlideSpeed_ does not reach the mover.
void TurtleShellActor::OnStart() { mover_.Speed = SlideSpeed_; }

void TurtleShellActor::OnUpdate() {
  constexpr float LeftBehind = 20;  // metres behind the runner
  const RunnerPawnExtension* const runner = IRunnerGameLifetime::ActiveInstancePawn();
  if (!runner) return;  // it lies behind the result of a run, or a tool shows it alone
  if (mode_ == MoveMode::Sliding) return Slide();
  // DistanceAhead is negative behind the runner: at -21 the shell is thrown ahead, at -19 it still
  // waits.
  const bool isBehind = runner->DistanceAhead(Owner().Position()) < -LeftBehind;
  if (mode_ == MoveMode::Idle && isBehind) ChangeMoveMode(MoveMode::Arcing);
}

void TurtleShellActor::HandlePawnColliderEntered(IRunnerPawn& pawn, const MotorCollisionInfo&) {
  const auto* const runner = dynamic_cast<RunnerPawnExtension*>(&pawn);
  // Contacts no longer count while the shell disappears. A response could otherwise stop HopAway
  // before it raises Disappeared.
  if (!runner || mode_ == MoveMode::Disappearing) return;
  Log("[TurtleShell] Runner Collided with Turtle Shell");
  const auto response =
      std::ranges::find(CollisionResponses_, runner->GetMeleeAttackState(), &RunnerCollisionResponse::HitType);
  if (response != CollisionResponses_.end()) ChangeMoveMode(response->Response);
}

void TurtleShellActor::ChangeMoveMode(MoveMode mode) {
  BeginMove(mode);
  // Every mode but Arcing stops the flight, or a running jump would go on setting the position and
  // switch to Sliding at its end.
  mode == MoveMode::Arcing ? JumpToValidTrackSpot(true) : flight_.Stop();
}

void TurtleShellActor::BeginMove(MoveMode mode) {
  Log(Format("[TurtleShell] Starting move {0}", NameOfEnum(mode)));
  mode_ = mode;
  TurnAlongRoad();
}

void TurtleShellActor::TurnAlongRoad() {
  const RunnerPawnExtension* const runner = IRunnerGameLifetime::ActiveInstancePawn();
  // Without a runner the shell keeps its rotation.
  if (runner) Owner().SetRotation(LookRotation(runner->Owner().Forward()));
}

void TurtleShellActor::ApplyVisualOffsetForDisplayShell() {
  if (VisualRoot_) VisualRoot_->SetLocalPosition(OrbitModeVisualsOffset_);
}

// ---- jumps ----

static Vec3 FromRunner(Vec3 place) { return IRunnerGameLifetime::ActiveInstancePawn()->Owner().LocalPoint(place); }

std::optional<Vec3> TurtleShellActor::FindSurfaceAhead(Vec3 origin, Vec3 forward, float min, float max) {
  for (int quarter = 0; quarter < 4; ++quarter) {
    // Tries the nearest spot first and never max itself: 45 and 75 give 45, 52.5, 60 and 67.5
    // metres.
    const float distance = Lerp(min, max, 0.25f * static_cast<float>(quarter));
    const Vec3 place = RoadProbe::OnLane(origin + forward * distance);
    // The probe starts 5 metres above the lane point, so that ground higher than the shell is
    // found too.
    const auto floor = RoadProbe::FloorBelow(place + Up * 5.f, 10);
    if (!floor) continue;
    const Vec3 ground{place.x, *floor, place.z};
    Log(Format("[TurtleShell] pos (rel):{0} start (rel):{1} end (rel):{2}, nearest (rel):{3}, ground: {4}",
               FromRunner(origin), FromRunner(origin + forward * min), FromRunner(origin + forward * max),
               FromRunner(place), FromRunner(ground)));
    return ground;
  }
  return {};
}

static void LogWayTo(Vec3 place) { Log(Format("[TurtleShell] bumped back to rel:{0}", FromRunner(place))); }

void TurtleShellActor::JumpToValidTrackSpot(bool searchFromPlayer, std::optional<float> minDistance,
                                            std::optional<float> maxDistance, std::optional<float> seconds) {
  const SceneObject& from = searchFromPlayer ? IRunnerGameLifetime::ActiveInstancePawn()->Owner() : Owner();
  const auto place = FindSurfaceAhead(from.Position(), from.Forward(), minDistance.value_or(MinJumpDistance_),
                                      maxDistance.value_or(MaxJumpDistance_));
  if (!place) return;
  LogWayTo(*place);
  // Set only once a spot is found, so a failed search leaves a sliding shell in Sliding. Slide
  // calls this method without ChangeMoveMode; if the mode stayed, OnUpdate would slide the shell
  // during its jump.
  mode_ = MoveMode::Arcing;
  // The lower limit keeps Jump from dividing by zero seconds.
  StartRoutine(flight_, Jump(*place, std::max(seconds.value_or(JumpDuration_), 0.05f)));
}

Routine TurtleShellActor::Jump(Vec3 end, float seconds) {
  ScaleTo(Owner(), 1, seconds);
  TurnAlongRoad();
  const Vec3 start = Owner().Position();
  const double since = Time::Now();
  // Progress comes from game time, not from a count of frames: 0.3 s into a jump of 0.75 s, t is
  // 0.4.
  for (float t = 0; t < 1; t = static_cast<float>(Time::Now() - since) / seconds) {
    const Vec3 before = Owner().Position();
    Owner().SetPosition(JumpArc(start, end, t, seconds, JumpHeight_));
    BreakAlong(Owner().Position() - before);
    co_await NextFrame();
  }
  // The loop ends before it places the shell at t = 1, so the exact landing spot is set here.
  Owner().SetPosition(end);
  mover_.Land();
  // BeginMove and not ChangeMoveMode, which would stop flight_, the very routine that runs here,
  // before the effect and BreakAround.
  BeginMove(MoveMode::Sliding);
  DestroyObstacleHelper::PlayDestroyObstacleFX(end, Owner().Rotation(), Vec3(0.5f), false);
  BreakAround();
}

void TurtleShellActor::HandleStopCondition() {
  // Sets the mode directly, because ChangeMoveMode(Disappearing) only stops the flight, while this
  // ending needs a new one.
  mode_ = MoveMode::Disappearing;
  StartRoutine(flight_, HopAway());
}

Routine TurtleShellActor::HopAway() {
  constexpr float Seconds = 0.5f;
  ScaleTo(Owner(), 0, Seconds);
  // One metre back on the lane and one metre down, so the shell sinks while it shrinks to nothing.
  const Vec3 start = Owner().Position(), end = RoadProbe::OnLane(start - Owner().Forward()) - Up;
  LogWayTo(end);
  const double since = Time::Now();
  for (float t = 0; t < 1; t = static_cast<float>(Time::Now() - since) / Seconds) {
    Owner().SetPosition(JumpArc(start, end, t, Seconds));
    co_await NextFrame();
  }
  // Must stay the last step: a listener may remove the shell.
  Disappeared(*this);
}

// ---- sliding ----

void TurtleShellActor::Slide() {
  const RoadMover::View ahead = mover_.LookAhead(Owner());
  // A wall is checked before a gap, so a shell that meets both ends here instead of jumping.
  if (ahead.IsBlocked || mover_.IsLost()) return HandleStopCondition();
  // Without a place to land, the shell waits at the edge and searches again: the road may grow meanwhile.
  if (ahead.HasGap) return JumpToValidTrackSpot(false);
  const Vec3 before = Owner().Position();
  mover_.Move(Owner(), ahead, Time::Delta());
  BreakAlong(Owner().Position() - before);
}

void TurtleShellActor::Kill(EnemyBody& guard) {
  // A guard who is no threat takes no damage and is not reported as killed.
  if (!guard.Brain().IsThreatening()) return;
  guard.TakeFatalDamage(Damage(0, {DamageTags::PetTag, DamageTags::LethalTag}));
  GameEventSystem::Report(GameEvents::EnemyKilledByTurtleShell);
}

// Damage by the shell counts as the player's. The hits have their own buffer, because dying guards may start other
// queries.
void TurtleShellActor::BreakAlong(Vec3 moved) {
  std::array<Hit, 32> hits;
  // The shell has already moved, so the sweep starts at its former place and covers the whole
  // step. At 35 m/s and 30 frames per second that is about 1.2 metres, more than a test at the end
  // point alone would cover.
  const Vec3 before = Owner().Position() - moved;
  for (const Hit& hit : SphereCast(before, CollisionRadius_, moved, Length(moved), hits, LayerMasks::Obstacles)) {
    // Checked for each hit, because the death or destruction of an earlier one may have taken this
    // collider away.
    if (!hit.Collider) continue;
    SceneObject& met = hit.Collider->Owner();
    if (auto* const guard = met.FindInParents<EnemyBody>()) {
      Kill(*guard);
    } else if (auto* const obstacle = met.Find<Obstacle>()) {
      DestroyObstacleHelper::DestroySafe(*obstacle, true, true);
    }
  }
}

void TurtleShellActor::BreakAround() {
  std::array<ColliderRef, 32> found;
  // Runs once per landing. With a radius of 1 it reaches 5 metres in all directions, not only
  // along the path.
  for (const ColliderRef& collider :
       OverlapSphere(Owner().Position(), CollisionRadius_ * 5, found, LayerMasks::Obstacles)) {
    if (!collider) continue;
    if (auto* const guard = collider->Owner().FindInParents<EnemyBody>()) {
      Kill(*guard);
      continue;
    }
    auto* const obstacle = collider->Owner().Find<Obstacle>();
    // Tested first so that the event below is reported only for obstacles that can break.
    if (!obstacle || !DestroyObstacleHelper::IsDestructibleObstacle(*obstacle)) continue;
    DestroyObstacleHelper::DestroySafe(*obstacle, true);
    GameEventSystem::Report(GameEvents::ObstacleDestroyedByTurtleShell);
  }
}

}  // namespace Vantor::Enemies
