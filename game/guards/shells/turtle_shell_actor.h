#pragma once
#include <optional>
#include <vector>

#include "engine/data/event.h"
#include "engine/objects/scene_object.h"
#include "game/guards/moves/road_probe.h"
#include "game/runner_pawn_collidable.h"
#include "game/track/runner/runner_pawn_status.h"

namespace Vantor::Enemies {

class EnemyBody;

// A shell that the turtle throws. It lands ahead of the runner and slides along the road, breaks what it meets, jumps
// over holes, and ends at a wall.
class TurtleShellActor final : public Component, public IRunnerPawnCollidable {
 public:
  enum class MoveMode { Idle, Arcing, Sliding, Disappearing };
  friend EnumNames<MoveMode> NamesOf(MoveMode);
  struct RunnerCollisionResponse {  // what it does when the runner meets it so
    MeleeAttackState HitType = MeleeAttackState::Running;
    MoveMode Response = MoveMode::Sliding;

    static void Describe(TypeBuilder<RunnerCollisionResponse>& type);
  };

  static void Describe(TypeBuilder<TurtleShellActor>& type);

  // Ahead of the runner, or of itself; nothing happens when there is no road. What is not given is its own.
  void JumpToValidTrackSpot(bool searchFromPlayer, std::optional<float> minDistance = {},
                            std::optional<float> maxDistance = {}, std::optional<float> seconds = {});
  void ChangeMoveMode(MoveMode mode);
  void ApplyVisualOffsetForDisplayShell();  // for one that only circles the runner
  MoveMode Mode() const { return mode_; }
  Event<TurtleShellActor&> Disappeared;  // whoever threw it takes it away

  void OnStart() override;
  void OnUpdate() override;
  void HandlePawnColliderEntered(IRunnerPawn& pawn, const MotorCollisionInfo& info) override;

 private:
  static std::optional<Vec3> FindSurfaceAhead(Vec3 origin, Vec3 forward, float min, float max);
  Routine Jump(Vec3 end, float seconds);
  Routine HopAway();
  void Slide();
  void BreakAlong(Vec3 moved);
  void BreakAround();
  static void Kill(EnemyBody& guard);

  float CollisionRadius_ = 1;  // metres; five times as far where it lands
  float JumpDuration_ = 0.75f;  // seconds
  float MinJumpDistance_ = 45, MaxJumpDistance_ = 75;  // metres
  float SlideSpeed_ = 35;  // metres a second
  Ref<SceneObject> VisualRoot_;  // its look; may be null
  Vec3 OrbitModeVisualsOffset_{0};  // metres of the look from its middle, while it circles
  std::vector<RunnerCollisionResponse> CollisionResponses_;  // without one of its own a touch does nothing

  MoveMode mode_ = MoveMode::Idle;
  RoadMover mover_;
  RoutineHandle flight_;
};

}  // namespace Vantor::Enemies
