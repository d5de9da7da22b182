#pragma once
#include <deque>
#include <optional>
#include <string>

#include "game/damage/damage.h"
#include "game/runner/motion/runner_debug_blackboard.h"
#include "game/runner/runner_pawn_extension.h"

namespace Vantor::Tools {

// The runner's state in one frame.
struct FrameSnapshot {
  std::string Logs;  // requested actions and events
  std::string Moves;  // what moved the runner, and why
  std::string State;
  Vec3 PawnPosition{0}, LaneFollower{0};
  float GroundHeight = 0;  // height of the ground under the runner
  float GroundSlope = 0;  // metres that the ground rises for each metre ahead
  float Speed = 0;  // metres a second
  bool IsGrounded = false;
  std::vector<CellSurfaceData> GridCells;  // the ground around the runner, see RunnerPawnDebugReportsHelper
  Coordinates GridDimensions;
  Vec3 GridOrigin{0}, GridForward{0};
  std::vector<Coordinates> RelevantGridCoordinates;
};

// Keeps the last frames of a run, to find out why a move failed.
class RunnerPawnDebugSnapshotsCollector final : public Component {
 public:
  static constexpr std::size_t HistoryCapacity = 256;
  inline static constinit bool Collects = false;

  const std::deque<FrameSnapshot>& History() const { return History_; }  // the oldest first
  void OnLateUpdate() override;

 private:
  void Follow(RunnerPawnExtension& runner);
  void SaveGround(const RunnerPawnExtension& runner);

  std::deque<FrameSnapshot> History_;
  Ref<RunnerPawnExtension> runner_;
  std::string logs_;  // collected for the current frame
  std::optional<RunnerDebugBlackboard> board_;  // exists while this collects
};

}  // namespace Vantor::Tools
