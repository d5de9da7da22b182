/*
 * Records the runner's state after each frame in which it moved, and shows the record on a debug
 * page or copies it as text. Events of the runner gather in a string between snapshots, while a
 * blackboard gathers positions, slopes and the ground grid; OnLateUpdate joins both into a
 * FrameSnapshot. The page and the copy button only read the finished history, which they reach
 * through the collector found in the scene.
 */
#include "tools/pages/runner_snapshots.h"

#include <SDL_clipboard.h>

#include "engine/scenes/scenes.h"
#include "engine/text/format.h"
#include "game/runner/run/i_runner_game_lifetime.h"
#include "game/track/building/voxel_grid_log.h"
#include "game/track/lanes/track_lane_follower.h"
#include "tools/pages/debug_pages.h"
#include "tools/pages/run_drawing.h"

namespace Vantor::Tools {

// Starts on another runner: drops the frames of the former one and lets the new one's events write
// into logs_. It empties the history and adds listeners, so it must run only when the runner
// changes, not in each frame.
void RunnerPawnDebugSnapshotsCollector::Follow(RunnerPawnExtension& runner) {
  runner_ = &runner;
  History_.clear();
  runner.ShouldPerformAction.Add(this, [this](StandardRunnerAction a) { logs_.append(NameOfEnum(a)).append(" "); });
  runner.OnDamageTaken.Add(this, [this](const Damage& damage) { logs_ += "hurt by " + damage.DamageSource() + " "; });
  runner.OnLandEvent.Add(this, [this] { logs_ += "landed "; });
}

static float SlopeUnder(const RunnerPawnExtension& runner) {
  const Vec3 normal = runner.Motor().GroundInfo().GroundSurfaceNormal;
  // Along a plane with normal n, one metre forward changes the height by -(n · forward) / n.y. A
  // normal of (0, 0.8, -0.6) and a forward of (0, 0, 1) give 0.6 / 0.8 = 0.75, uphill. A normal
  // that does not point up gives 0, which also avoids a division by zero.
  return normal.y > 0 ? -Dot(normal, runner.Motor().Transform().Forward()) / normal.y : 0;
}

void RunnerPawnDebugSnapshotsCollector::SaveGround(const RunnerPawnExtension& runner) {
  const auto ground = SurfaceAround(runner);
  // Notes the runner's own cell along with the grid; GroundText prints the last of the noted cells
  // as the runner's.
  RunnerDebugBlackboard::AddRelevantCoordinates(ground.GetCoordinates(runner.Position()));
  board_->SaveGridHistory(ground);
}

// A stopped game adds no snapshots.
void RunnerPawnDebugSnapshotsCollector::OnLateUpdate() {
  // Drops the blackboard but keeps History_, so the frames can still be read after the run or
  // after the switch is turned off.
  if (!Collects || !IsInRun()) return board_.reset();
  if (!board_) board_.emplace();
  RunnerPawnExtension& runner = *IRunnerGameLifetime::ActiveInstancePawn();
  const auto* const lane = runner.TrackLaneFollower();
  board_->AddPositionHistoryEntry(runner.Position());
  board_->AddGroundPointHistoryEntry(runner.CurrentElevation);
  board_->AddGroundSlopeHistoryEntry(SlopeUnder(runner));
  board_->AddLaneFollowerPositionHistoryEntry(lane ? lane->Position() : Vec3(0));
  board_->FlushLogs();
  if (runner_ != &runner) Follow(runner);
  // Events of a frame without movement are not lost: logs_ is left as it is and goes into the next
  // snapshot.
  if (!History_.empty() && Approximately(History_.back().PawnPosition, runner.Position())) return;
  SaveGround(runner);
  RunnerDebugBlackboard::GridData ground = board_->GetGridDataDebugValues();
  // Takes the collected text and leaves logs_ empty for the next snapshot.
  History_.push_back({.Logs = std::exchange(logs_, {}),
                      .Moves = board_->ConsolidatedLogs(),
                      .State = std::string(runner.CurrentState()->DisplayName()),
                      .PawnPosition = runner.Position(),
                      .LaneFollower = board_->PollLaneFollowerPositionValue(),
                      .GroundHeight = board_->PollHeightValue(),
                      .GroundSlope = board_->PollSlopeValue(),
                      .Speed = runner.ForwardSpeed(),
                      .IsGrounded = runner.IsGrounded(),
                      .GridCells = RunnerPawnDebugReportsHelper::Flatten(ground.Cells),
                      .GridDimensions = RunnerPawnDebugReportsHelper::GetDimensions(ground.Cells),
                      .GridOrigin = ground.Origin,
                      .GridForward = ground.Forward,
                      .RelevantGridCoordinates = std::move(ground.RelevantCoordinates)});
  if (History_.size() > HistoryCapacity) History_.pop_front();
}

static RunnerPawnDebugSnapshotsCollector* Collector() { return scenes->FindAny<RunnerPawnDebugSnapshotsCollector>(); }

static std::string GroundText(const FrameSnapshot& frame) {
  // Snapshots hold the cells as a flat list with their dimensions, so the grid has to be rebuilt
  // before cells can be looked up by coordinates.
  const auto ground = RunnerPawnDebugReportsHelper::Create3D(frame.GridCells, frame.GridDimensions);
  return Format("Origin: {0} \nForward: {1}\nRunner: {2}\n", frame.GridOrigin, frame.GridForward,
                frame.RelevantGridCoordinates.back()) +
         FormatGridString(ground.Dimensions(), [&](Coordinates cell) {
           // Prints how full the cell is halfway through it, so a slope shows as its middle
           // height.
           return Format("{0:0.0},", ground[cell].GetCellFillPercentile(0.5f));
         });
}

static void CopyMoves() {
  std::string text;
  for (const FrameSnapshot& frame : Collector()->History()) {
    text += Format("{0}  {1}, slope {2:0.00}\n{3}\n{4}\n", frame.State, frame.PawnPosition, frame.GroundSlope,
                   frame.Moves, GroundText(frame));
  }
  SDL_SetClipboardText(text.c_str());
  Say(Format("Copied {0} frames", Collector()->History().size()));
}

static void ShowSnapshots(DebugRows& rows) {
  rows.Switch("Remember the last frames", RunnerPawnDebugSnapshotsCollector::Collects);
  const auto& history = Collector()->History();
  if (history.empty()) return;
  rows.Button("Copy what moved the runner in each frame", &CopyMoves);
  rows.Section("Metres before now, the latest first");
  const Vec3 now = history.back().PawnPosition;
  // The test comes before the decrement, so i runs from the newest index down to 0 and the
  // unsigned value never wraps inside the loop.
  for (std::size_t i = history.size(); i-- > 0;) {
    const FrameSnapshot& frame = history[i];
    // A row appears only where the state or the contact with the ground differs from the frame
    // before, or where something was logged. The oldest frame has none before it and is always
    // shown.
    const bool isSame = i > 0 && frame.State == history[i - 1].State && frame.IsGrounded == history[i - 1].IsGrounded;
    if (isSame && frame.Logs.empty()) continue;
    // The distance to the lane is measured with both heights set to 0, so a jump does not count as
    // leaving it.
    rows.Fact(Format("{0:0.0} m  {1}", Distance(frame.PawnPosition, now), frame.State),
              Format("{0}{1:0.0} m/s, {2:0.0} m up, {3:0.0} m off its lane", frame.Logs, frame.Speed,
                     frame.PawnPosition.y - frame.GroundHeight,
                     Distance(Vec3(frame.PawnPosition.x, 0, frame.PawnPosition.z),
                              Vec3(frame.LaneFollower.x, 0, frame.LaneFollower.z))));
  }
}

// The last function tests that a collector exists; ShowSnapshots and CopyMoves rely on that and
// use the pointer without a test of their own.
const DebugPage DebugSnapshotsPage{"Last Frames", &ShowSnapshots, [] { return Collector() != nullptr; }};

}  // namespace Vantor::Tools
