/*
 * Steers a runner along a BuiltRoad by reading the drawings of its stretches instead of looking at
 * the world. In each frame a corner close ahead comes first; otherwise the moves of the current
 * plan are carried out as their distance is reached. A plan is made once per stretch and reaches
 * into the next one, so it still holds while the runner enters that in the air. Moves are timed by
 * the current speed, so plans fit best when the speed is even.
 */
#pragma once
#include "game/track/blueprints/drawn_stretch.h"
#include "game/track/track_blueprint_instance.h"
#include "game/track/track_segment.h"
#include "track/blueprints/way_through.h"
#include "track/building/built_road.h"

namespace Ostrel::Nembra::RunnerMode {

// Knows the drawings of the road and runs along it without a scratch, ways out of forks in turn.
class SteadyRunner {
 public:
  explicit SteadyRunner(BuiltRoad& road) : road_(road) {}

  void Frame() {
    if (!Turn()) Dodge();
    road_.Road->Update();
    road_.World.Frames(1);
  }

 private:
  using enum StandardRunnerAction;
  static constexpr float Cell = VoxelMetrics::SurfaceVoxelSizeInMeters.z;

  // Bends and square forks are taken by a swipe before the corner.
  bool Turn() {
    for (const auto side : {LaneChangeDirection::Left, LaneChangeDirection::Right}) {
      const std::optional<float> distance = road_.Follower().GetDistanceToTurn(side);
      if (!distance || *distance > 5 || *distance < 0) continue;
      // Swipes once per stretch. True is still returned in later frames near the corner, which
      // keeps Dodge from adding moves there.
      if (corner_ != Here()) road_.World.Do(side == LaneChangeDirection::Left ? ChangeLaneLeft : ChangeLaneRight);
      corner_ = Here();
      return true;
    }
    return false;
  }

  void Dodge() {
    const RunnerMotor& motor = road_.World.motor();
    const Vec3 feet = Here()->Owner().LocalPoint(road_.World.runner().Position());
    // Planning waits for a runner on the ground and settled in a lane, since the plan starts from
    // there. Until then the old plan goes on.
    if (planned_ != Here() && motor.IsGrounded() && !motor.IsLaneChanging()) Plan(feet);
    const float along = motor.TotalXZDistanceMoved() - start_;
    // Move number i is due after i * Step * speed metres, and several can fall due in one frame.
    for (; next_ < moves_.size() && static_cast<float>(next_) * WayThrough::Step * motor.ForwardSpeed() <= along;
         ++next_) {
      // next_ stays put, so the jump is tried again in the next frame and later moves wait behind
      // it.
      if (moves_[next_] == Move::Jump && !motor.IsGrounded()) return;
      switch (moves_[next_]) {
        case Move::Left: road_.World.Do(ChangeLaneLeft); break;
        case Move::Right: road_.World.Do(ChangeLaneRight); break;
        case Move::Jump: road_.World.Do(Jump); break;
        case Move::Slide: road_.World.Do(Slide); break;
        case Move::Drop: road_.World.Do(FastFall); break;
        default: break;
      }
    }
  }

  // Through what is left of this stretch and the next one.
  void Plan(Vec3 feet) {
    planned_ = Here();
    moves_.clear();
    next_ = 0;
    const bool isFork = Here()->Blueprint->Template->Experience().Shape() == TrackSegmentShape::Junction;
    // One lane width to the left gives 0, the middle 1, one to the right 2.
    const int lane = std::clamp(static_cast<int>(std::lround(feet.x / VoxelMetrics::LaneWidth)) + 1, 0, 2);
    if (isFork && lane == 1) road_.World.Do(forks_++ % 2 ? ChangeLaneRight : ChangeLaneLeft);
    std::vector<std::string> rows = RowsOf(*Here());
    if (rows.empty()) return;
    const int cell = std::max(0, static_cast<int>(std::floor(feet.z / Cell)));
    // Counts from the start of the cell the feet are in. If cells were 4 long, feet at 9 would be
    // in cell 2 and start_ would lie 1 metre back.
    start_ = road_.World.motor().TotalXZDistanceMoved() - (feet.z - static_cast<float>(cell) * Cell);
    const auto next = Here()->NextSegments().empty() ? std::vector<std::string>() : RowsOf(*Here()->NextSegments()[0]);
    // This lane hides the runner's own, which is used again further down. A next stretch with a
    // drawing needs at least as many lanes as this one.
    for (std::size_t lane = 0; lane < rows.size(); ++lane) {
      rows[lane].erase(0, cell);
      rows[lane] += next.empty() ? "...." : next[lane];
      std::ranges::replace(rows[lane], ' ', 'X');
    }
    const float speed = road_.World.motor().ForwardSpeed();
    // Tries the widest margin first and gives it up step by step. If no way is found even at 0,
    // moves_ stays empty and the runner keeps straight on.
    for (const float care : {0.04f, 0.02f, 0.f}) {
      if (const auto moves = WayThrough(rows, speed, 0.35f, care).From(lane)) {
        moves_ = *moves;
        return;
      }
    }
  }

  // Nothing where the road turns: there is nothing to dodge.
  static std::vector<std::string> RowsOf(const TrackSegment& segment) {
    const auto* drawn = dynamic_cast<const DrawnStretch*>(segment.Blueprint->Template.Get());
    if (!drawn || drawn->Experience().Shape() != TrackSegmentShape::Straight) return {};
    return drawn->Cells();
  }
  Ref<TrackSegment> Here() const { return road_.Follower().CurrentTrackSegment(); }

  BuiltRoad& road_;
  Ref<TrackSegment> corner_, planned_;
  std::vector<Move> moves_;
  std::size_t next_ = 0;
  float start_ = 0;  // of the plan, in metres run
  int forks_ = 0;
};

}  // namespace Ostrel::Nembra::RunnerMode
