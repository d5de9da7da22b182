#pragma once
#include <optional>
#include <vector>

#include "engine/data/data_asset.h"
#include "engine/data/event.h"
#include "engine/objects/scene_object.h"
#include "game/guards/moves/road_probe.h"
#include "game/runner_pawn_collidable.h"
#include "game/track/runner/runner_pawn_status.h"

namespace Vantor::Pets {
struct PetData;
}

namespace Vantor::Enemies {

class EnemyBody;

class TurtleShellAmmoActor final : public Component {  // marks a shell that is not thrown yet; not used
 public:
  static void Describe(TypeBuilder<TurtleShellAmmoActor>&) {}
};

// A thrown turtle shell. It lands ahead of the runner, slides along the road, breaks what it hits, jumps over holes,
// and ends at a wall.
class TurtleShellActor final : public Component, public IRunnerPawnCollidable {
 public:
  enum class MoveMode { Idle, Arcing, Sliding, Disappearing };
  friend EnumNames<MoveMode> NamesOf(MoveMode);
  struct RunnerCollisionResponse {  // the shell's response to one kind of contact with the runner
    MeleeAttackState HitType = MeleeAttackState::Running;
    MoveMode Response = MoveMode::Sliding;

    static void Describe(TypeBuilder<RunnerCollisionResponse>& type);
  };

  static void Describe(TypeBuilder<TurtleShellActor>& type);

  // Searches ahead of the runner or of the shell itself, and does nothing if there is no road. Missing arguments use
  // the shell's own settings.
  void JumpToValidTrackSpot(bool searchFromPlayer, std::optional<float> minDistance = {},
                            std::optional<float> maxDistance = {}, std::optional<float> seconds = {});
  void ChangeMoveMode(MoveMode mode);  // Disappearing: the shell freezes until its thrower removes it
  void HandleStopCondition();  // hops away and disappears
  void LinkToSourcePet(const Pets::PetData& pet) { petData_ = &pet; }
  void ApplyVisualOffsetForDisplayShell();  // for shells that only circle the runner
  MoveMode Mode() const { return mode_; }
  Event<TurtleShellActor&> Disappeared;  // tells the thrower to remove the shell

  void OnStart() override;
  void OnUpdate() override;
  void HandlePawnColliderEntered(IRunnerPawn& pawn, const MotorCollisionInfo& info) override;

 private:
  void BeginMove(MoveMode mode);
  void TurnAlongRoad();  // to where the runner looks
  static std::optional<Vec3> FindSurfaceAhead(Vec3 origin, Vec3 forward, float min, float max);
  Routine Jump(Vec3 end, float seconds);
  Routine HopAway();
  void Slide();
  void BreakAlong(Vec3 moved);
  void BreakAround();
  static void Kill(EnemyBody& guard);

  float CollisionRadius_ = 1;  // metres; five times as large at the landing
  float JumpDuration_ = 0.75f;  // seconds
  float MinJumpDistance_ = 45, MaxJumpDistance_ = 75;  // metres
  float JumpHeight_ = 5;  // metres for a jump of a second or more; shorter ones are lower
  float SlideSpeed_ = 35;  // m/s
  Ref<SceneObject> VisualRoot_;  // may be null
  Vec3 OrbitModeVisualsOffset_{0};  // offset of the visuals while the shell circles the runner, metres
  std::vector<RunnerCollisionResponse> CollisionResponses_;  // contacts without an entry have no effect
  Ref<DataAsset> AdditionalSettings_;  // not used: TurtleGameplayManager has those of the pet

  const Pets::PetData* petData_ = nullptr;  // the pet that threw it; not used
  MoveMode mode_ = MoveMode::Idle;
  RoadMover mover_;
  RoutineHandle flight_;
};

}  // namespace Vantor::Enemies
