#pragma once
#include "engine/data/event.h"
#include "engine/objects/component.h"
#include "engine/physics/queries.h"
#include "samples/causeway/road.h"

namespace engine {
class CharacterCapsule;
}

namespace samples {

enum class RunnerMove { None, Left, Right, Jump, Slide };

// Runs along the road by himself; the player changes lanes, jumps, slides and drops out of a jump. Every move begins in
// the frame that asks for it. One that cannot begin yet is remembered for a moment.
class Runner final : public engine::Component {
 public:
  static void Describe(engine::TypeBuilder<Runner>& type);

  void Do(RunnerMove move);

  float Distance() const { return distance_; }  // metres along the road
  float Speed() const { return speed_; }  // metres a second
  float Aside() const { return aside_; }  // metres to the right of the middle
  float AsideSpeed() const { return asideSpeed_; }  // metres a second to the right
  float RiseSpeed() const { return riseSpeed_; }  // metres a second upwards
  float GroundHeight() const { return ground_; }  // metres, of what he ran on last
  bool Grounded() const { return grounded_; }
  float AirTime() const { return airTime_; }  // seconds since he left the ground
  bool Sliding() const { return slideLeft_ > 0; }
  bool Safe() const { return safeLeft_ > 0; }  // just hurt: nothing hurts again
  int Coins() const { return coins_; }
  Road& Way() const { return *road_; }
  int Lane() const { return lane_; }  // that he is in or on his way to: -1, 0 or 1
  int FormerLane() const { return formerLane_; }

  engine::Event<> Moved;  // each frame, once he stands in his new place
  engine::Event<> Jumped, Landed, Dropped, SlideBegan, SlideEnded, ChangedLane, Bumped, Hurt, Fell, CoinTaken;

  void OnStart() override;
  void OnUpdate() override;
  void OnTriggerEnter(engine::Collider& other) override;  // a coin

 private:
  void Begin(RunnerMove move);  // or remembers it
  void ChangeLane(int to);
  void Jump();
  void Slide();
  void KeepSliding(float seconds);
  void Stand();
  void SetHeight(float height);
  bool HasHeadroom() const;

  void Count(float seconds);
  engine::Vec3 WayAhead(float seconds);
  float WayUp(float seconds, engine::Vec3 ahead);
  void MeetObstacles(engine::Vec3 way);
  void Touch(const engine::Hit& obstacle);
  void StepAside();
  bool IsFree(int lane, float metres) const;
  void Settle();
  void ReturnToRoad();

  float LaneSeconds_ = 0.24f;  // that a lane change takes: most of the way lies in its first half
  float StartSpeed_ = 10;  // metres a second
  float TopSpeed_ = 17;  // metres a second
  float Acceleration_ = 0.12f;  // metres a second, gained each second
  float JumpHeight_ = 1.8f;  // metres
  float Gravity_ = 30;  // metres a second, each second: high, so that a jump is over soon
  float DropSpeed_ = 24;  // metres a second with which he drops out of a jump
  float SlideSeconds_ = 0.6f;  // and longer below something low
  float SlideHeight_ = 0.9f;  // metres that he needs while sliding
  float Patience_ = 0.18f;  // seconds that a move is remembered for which it is too early
  float Grace_ = 0.09f;  // seconds in which he can still jump after running off an edge
  float HurtPace_ = 0.45f;  // of his speed that is left after stumbling over something
  float BouncePace_ = -0.5f;  // of his speed with which something tall throws him back
  float SafeSeconds_ = 1.3f;  // in which nothing hurts again

  engine::Ref<Road> road_;
  engine::Ref<engine::CharacterCapsule> capsule_;
  float standingHeight_ = 1.7f;
  float distance_ = 0, speed_ = 0, pace_ = 1;  // pace: of the speed, lower after a hit
  int lane_ = 0, formerLane_ = 0;  // -1 left, 0 middle, 1 right
  float aside_ = 0, asideSpeed_ = 0, laneFrom_ = 0, laneShare_ = 1;  // share of the lane change that is done
  float riseSpeed_ = 0, ground_ = 0, airTime_ = 0;
  bool grounded_ = true;
  float slideLeft_ = 0, safeLeft_ = 0;
  RunnerMove remembered_ = RunnerMove::None;
  float rememberedLeft_ = 0;
  int coins_ = 0;
};

}  // namespace samples
