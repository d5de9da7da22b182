/*
 * Moves a runner along the road, with lanes, jumps, slides and obstacles. Do takes the player's
 * moves; OnUpdate then counts the timers, works out the way ahead and the way up or down, touches
 * the obstacles on that way, moves the capsule and settles where it ended. distance_ and aside_
 * say where he ought to be on the road, and each frame steers the capsule from where it really is
 * towards that place. A hit lowers pace_, which then climbs back to 1.
 */
#include "samples/causeway/runner.h"

#include <algorithm>
#include <cmath>

#include "engine/loop/time.h"
#include "engine/physics/character_capsule.h"
#include "engine/scenes/scenes.h"
#include "engine/tweens/ease.h"

namespace samples {

using namespace engine;

void Runner::Describe(TypeBuilder<Runner>& type) {
  type.Field("LaneSeconds", &Runner::LaneSeconds_)
      .Field("StartSpeed", &Runner::StartSpeed_)
      .Field("TopSpeed", &Runner::TopSpeed_)
      .Field("Acceleration", &Runner::Acceleration_)
      .Field("JumpHeight", &Runner::JumpHeight_)
      .Field("Gravity", &Runner::Gravity_)
      .Field("DropSpeed", &Runner::DropSpeed_)
      .Field("SlideSeconds", &Runner::SlideSeconds_)
      .Field("SlideHeight", &Runner::SlideHeight_)
      .Field("Patience", &Runner::Patience_)
      .Field("Grace", &Runner::Grace_)
      .Field("HurtPace", &Runner::HurtPace_)
      .Field("BouncePace", &Runner::BouncePace_)
      .Field("SafeSeconds", &Runner::SafeSeconds_)
      .Field("Jumped", &Runner::Jumped)
      .Field("Landed", &Runner::Landed)
      .Field("Dropped", &Runner::Dropped)
      .Field("SlideBegan", &Runner::SlideBegan)
      .Field("SlideEnded", &Runner::SlideEnded)
      .Field("ChangedLane", &Runner::ChangedLane)
      .Field("Bumped", &Runner::Bumped)
      .Field("Hurt", &Runner::Hurt)
      .Field("Fell", &Runner::Fell)
      .Field("CoinTaken", &Runner::CoinTaken);
}

void Runner::OnStart() {
  road_ = scenes->FindAny<Road>();
  capsule_ = Owner().Find<CharacterCapsule>();
  standingHeight_ = capsule_->Height();
  speed_ = StartSpeed_;
  if (road_) distance_ = road_->Start();
}

void Runner::OnUpdate() {
  const float seconds = Time::Delta();
  // WayAhead divides by seconds, so a frame without time must stop here.
  if (seconds <= 0 || !road_) return;
  Count(seconds);
  Vec3 way = WayAhead(seconds);
  way.y = WayUp(seconds, way);
  MeetObstacles(way);
  capsule_->Move(way);
  Settle();
  Moved();
}

// ---- what the player asks for ----

void Runner::Do(RunnerMove move) {
  switch (move) {
    case RunnerMove::None: return;
    case RunnerMove::Left: return ChangeLane(lane_ - 1);
    case RunnerMove::Right: return ChangeLane(lane_ + 1);
    case RunnerMove::Jump:
    case RunnerMove::Slide: rememberedLeft_ = Patience_; Begin(move);
  }
}

void Runner::Begin(RunnerMove move) {
  // Shortly after running off an edge he may still jump. Rising rules that out, so the grace gives
  // no second jump right after the first.
  const bool stands = grounded_ || (airTime_ < Grace_ && riseSpeed_ <= 0);
  remembered_ = RunnerMove::None;
  if (move == RunnerMove::Jump && stands && (!Sliding() || HasHeadroom())) return Jump();
  if (move == RunnerMove::Slide && grounded_) return Slide();
  // Not possible yet: Count tries again each frame, a jump until rememberedLeft_ runs out, a slide
  // until it can begin.
  remembered_ = move;
  if (move == RunnerMove::Slide && riseSpeed_ > -DropSpeed_) {  // out of the air, and on sliding
    riseSpeed_ = -DropSpeed_;
    Dropped();
  }
}

void Runner::ChangeLane(int to) {
  if (std::abs(to) > 1) return Bumped();
  formerLane_ = std::exchange(lane_, to);
  // Starts from where he is, not from the old lane, so that a new change halfway through another
  // does not make him leap sideways.
  laneFrom_ = aside_;
  laneShare_ = 0;
  ChangedLane();
}

void Runner::Jump() {
  if (Sliding()) Stand();
  // The speed that gravity has used up at JumpHeight_: Gravity_ 20 and JumpHeight_ 2.5 would give
  // 10, and 10 * 10 / (2 * 20) is 2.5 again.
  riseSpeed_ = std::sqrt(2 * Gravity_ * JumpHeight_);
  grounded_ = false;
  Jumped();
}

void Runner::Slide() {
  slideLeft_ = SlideSeconds_;
  SetHeight(SlideHeight_);
  SlideBegan();
}

void Runner::KeepSliding(float seconds) {
  slideLeft_ -= seconds;
  if (slideLeft_ > 0) return;
  if (HasHeadroom()) return Stand();
  slideLeft_ = 0.01f;  // asks again in the next frame
}

void Runner::Stand() {
  slideLeft_ = 0;
  SetHeight(standingHeight_);
  SlideEnded();
}

void Runner::SetHeight(float height) {
  capsule_->SetHeight(height);
  capsule_->SetCentre({0, height / 2, 0});
}

bool Runner::HasHeadroom() const {
  const float radius = capsule_->Radius();
  const Vec3 feet = Owner().Position();
  ColliderRef above[1];
  return OverlapCapsule(feet + Up * (standingHeight_ - radius), feet + Up * (SlideHeight_ - radius), radius, above,
                        1u << Layer::Obstacle)
      .empty();
}

// ---- a frame ----

void Runner::Count(float seconds) {
  speed_ = std::min(speed_ + Acceleration_ * seconds, TopSpeed_);
  // Recovers fast up to HurtPace_, then slowly: above it, going from 0.6 to 1 takes half a second.
  pace_ = MoveTowards(pace_, 1, seconds * (pace_ < HurtPace_ ? 4 : 0.8f));
  safeLeft_ = std::max(safeLeft_ - seconds, 0.f);
  if (Sliding()) KeepSliding(seconds);
  if (remembered_ == RunnerMove::None) return;
  rememberedLeft_ -= seconds;
  if (remembered_ == RunnerMove::Slide || rememberedLeft_ >= 0) {  // who drops slides on, however long he falls
    Begin(remembered_);
  } else {
    remembered_ = RunnerMove::None;
  }
}

Vec3 Runner::WayAhead(float seconds) {
  distance_ += speed_ * pace_ * seconds;
  road_->Reach(distance_);
  laneShare_ = std::min(laneShare_ + seconds / LaneSeconds_, 1.f);
  const float before = std::exchange(
      aside_, Lerp(laneFrom_, static_cast<float>(lane_) * road_->LaneWidth(), Eased(Ease::OutCubic, laneShare_)));
  asideSpeed_ = (aside_ - before) / seconds;
  const RoadPlace place = road_->At(distance_, aside_);
  Owner().SetRotation(place.Rotation);
  // Measured from his real position, so that being pushed off the line is made up for. WayUp sets
  // the height.
  Vec3 way = place.Position - Owner().Position();
  way.y = 0;
  return way;
}

float Runner::WayUp(float seconds, Vec3 ahead) {
  if (grounded_) {  // down steps and slopes he stays on the ground
    static constexpr float Highest = 0.5f, Lowest = 0.35f;
    const Vec3 above = Owner().Position() + ahead + Up * Highest;
    const Hit ground = RayCast(above, -Up, Highest + Lowest, DefaultLayers & ~(1u << Layer::Pawn), Triggers::Ignore);
    // Goes down only. The extra 0.01 presses him onto the ground, so that the capsule keeps
    // touching it. With no ground within 0.35 m below, he begins to fall.
    if (ground.Collider) return std::min(ground.Point.y - Owner().Position().y, 0.f) - 0.01f;
  }
  const float before = riseSpeed_;
  riseSpeed_ = std::max(riseSpeed_ - Gravity_ * seconds, -2 * DropSpeed_);
  // The mean of the speeds before and after is exact under constant gravity, whatever the length
  // of the frame.
  return (before + riseSpeed_) / 2 * seconds;
}

void Runner::Settle() {
  static constexpr float Stumble = 0.12f;  // seconds in the air that nobody notices: down a step
  const Vec3 now = Owner().Position();
  const RoadPlace place = road_->At(distance_, aside_);
  // His place on the road may lead him by 0.3 m: if he is held up 0.5 m behind it, distance_ goes
  // back by 0.2.
  distance_ -= std::max(Dot(place.Position - now, place.Rotation * Forward) - 0.3f, 0.f);  // something holds him up

  // The capsule may still touch the ground as a jump begins; the rising speed keeps that from
  // counting as a landing.
  grounded_ = capsule_->Grounded() && riseSpeed_ <= 0;
  const float flight = std::exchange(airTime_, grounded_ ? 0 : airTime_ + Time::Delta());
  if (grounded_) {
    ground_ = now.y;
    riseSpeed_ = 0;
    if (flight > Stumble) Landed();
  } else if (now.y < place.Position.y - 7) {
    Fell();
    ReturnToRoad();
  }
}

void Runner::ReturnToRoad() {
  // Moves on metre by metre, at least once, until the middle lane has ground and 12 m without
  // obstacles.
  do road_->Reach(distance_ += 1);
  while (!IsFree(0, 12));
  Owner().SetPosition(road_->At(distance_).Position + Up * 2.5f);
  lane_ = formerLane_ = 0;
  aside_ = asideSpeed_ = laneFrom_ = riseSpeed_ = 0;
  laneShare_ = 1;
  pace_ = HurtPace_;
  safeLeft_ = SafeSeconds_;
}

// ---- what stands and lies on the road ----

void Runner::OnTriggerEnter(Collider& other) {
  if (other.Owner().Layer() != Layer::Pickup) return;
  ++coins_;
  CoinTaken();
}

void Runner::MeetObstacles(Vec3 way) {
  const float radius = capsule_->Radius(), height = capsule_->Height();
  const Vec3 feet = Owner().Position();
  Hit hits[8];
  for (const Hit& obstacle : CapsuleCast(feet + Up * (height - radius), feet + Up * radius, radius, way, Length(way),
                                         hits, 1u << Layer::Obstacle)) {
    Touch(obstacle);
  }
}

void Runner::Touch(const Hit& obstacle) {
  static constexpr float Forgiven = 0.22f;  // metres by which feet or hair may miss
  const Bounds box = obstacle.Collider->WorldBounds();
  const float feet = Owner().Position().y, head = feet + capsule_->Height();
  if (box.Max().y < feet + Forgiven || box.Min().y > head - Forgiven) return;
  const bool tall = box.Max().y > feet + 1.2f && box.Min().y < feet + 0.5f, changesLane = laneShare_ < 1;
  // While Safe() holds, low obstacles are ignored, but a tall one straight ahead still slows him
  // and sends him aside, without Hurt.
  if (Safe() && (!tall || changesLane)) return;
  const bool fromTheSide = std::abs(Dot(obstacle.Normal, Owner().Right())) > 0.7f;
  if (changesLane && fromTheSide) {
    // Hit from the side during a change, he goes back to the lane he came from and loses no pace.
    ChangeLane(formerLane_);
    return Bumped();
  }
  pace_ = tall ? BouncePace_ : HurtPace_;
  if (tall) StepAside();
  if (Safe()) return;
  safeLeft_ = SafeSeconds_;
  Hurt();
}

// Nobody is left running against a wall.
void Runner::StepAside() {
  // The lane he came from is tried first, then the neighbours, then two lanes over. Lanes off the
  // road are skipped, as ChangeLane would only bump. With none free he stays.
  for (const int lane : {formerLane_, lane_ - 1, lane_ + 1, lane_ - 2, lane_ + 2}) {
    if (lane != lane_ && std::abs(lane) <= 1 && IsFree(lane, 4)) return ChangeLane(lane);
  }
}

bool Runner::IsFree(int lane, float metres) const {
  const RoadPlace place = road_->At(distance_, static_cast<float>(lane) * road_->LaneWidth());
  ColliderRef inTheWay[1];
  // Ground is sought only where the stretch begins, from 2 m above the road to 1 m below; the box
  // ahead is 2 m wide.
  return RayCast(place.Position + Up * 2.f, -Up, 3, DefaultLayers & ~(1u << Layer::Pawn), Triggers::Ignore).Collider &&
         OverlapBox(place.Position + place.Rotation * Vec3(0, 1, metres / 2), {1, 0.9f, metres / 2}, place.Rotation,
                    inTheWay, 1u << Layer::Obstacle)
             .empty();
}

}  // namespace samples
