#pragma once
#include <deque>
#include <string>

#include "game/damage/damage.h"
#include "game/runner/runner_pawn_extension.h"

namespace Vantor::Tools {

// The runner in one frame.
struct FrameSnapshot {
  std::string Logs;  // what it was asked for, and what happened to it
  std::string State;
  Vec3 PawnPosition{0}, LaneFollower{0};
  float GroundHeight = 0;  // under its feet
  float Speed = 0;  // metres a second, ahead
  bool IsGrounded = false;
};

// Remembers the last frames of a run, so that one sees afterwards why a move failed.
class RunnerPawnDebugSnapshotsCollector final : public Component {
 public:
  static constexpr std::size_t HistoryCapacity = 256;
  inline static constinit bool Collects = false;

  const std::deque<FrameSnapshot>& History() const { return History_; }  // the oldest first
  void OnLateUpdate() override;

 private:
  void Follow(RunnerPawnExtension& runner);

  std::deque<FrameSnapshot> History_;
  Ref<RunnerPawnExtension> runner_;
  std::string logs_;  // of this frame
};

}  // namespace Vantor::Tools
