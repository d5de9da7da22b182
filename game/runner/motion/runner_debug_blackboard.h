#pragma once
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "game/track/building/surface_voxel_grids.h"

namespace Ostrel::Nembra::RunnerMode {

// Turns a grid into a flat array and back. The cell (x, y, z) of X · Y · Z cells has the index (x · Y + y) · Z + z.
struct RunnerPawnDebugReportsHelper {
  using Grid = Grid3D<CellSurfaceData>;
  static Coordinates GetDimensions(const Grid& grid) { return {grid.Width(), grid.Height(), grid.Depth()}; }
  static std::vector<CellSurfaceData> Flatten(const Grid& grid);
  static Grid Create3D(const std::vector<CellSurfaceData>& cells, Coordinates dimensions);
};

// Tells developers what moved the runner in a frame, and why, and the ground around him. While there is no board, the
// functions by which the runner's code writes on it do nothing.
class RunnerDebugBlackboard {
 public:
  struct GridData {
    Grid3D<CellSurfaceData> Cells;
    Vec3 Origin{0}, Forward{0};
    std::vector<Coordinates> RelevantCoordinates;
  };

  RunnerDebugBlackboard() { current_ = this; }
  ~RunnerDebugBlackboard() { current_ = nullptr; }
  RunnerDebugBlackboard(const RunnerDebugBlackboard&) = delete;

  static void AddToTickLog(std::string_view logText) {
    if (current_) current_->misc_.append(logText) += '\n';
  }
  static void LogLogicResult(std::string_view resultText) {
    if (current_) current_->results_.append(current_->results_.empty() ? "" : " | ").append(resultText);
  }
  // newValue: the frame's way as it is after this step. Written down is how the step changed it.
  static void LogPositionDeltaChange(Vec3 newValue, std::string_view stepText) {
    if (current_) current_->AddPositionDelta(newValue, stepText);
  }
  static void PositionDeltaChangeAddLineBreak() {  // the next change counts from 0
    if (current_) current_->BreakPositions();
  }
  static void AddRelevantCoordinates(Coordinates cell) {  // a cell of the grid that was looked at
    if (current_) current_->relevantCoordinates_.push_back(cell);
  }

  void AddPositionHistoryEntry(Vec3 position);
  std::string GetPositionHistoryString() const;  // the runner's place, and how it has changed since the frame before
  Vec3 PollPawnPositionValue() const { return position_; }
  Vec3 PollPawnPrevPositionValue() const { return previousPosition_; }

  // The ground under the runner, and the point of his lane that he follows.
  void AddGroundPointHistoryEntry(float worldHeight) { groundHeight_ = worldHeight; }
  void AddGroundSlopeHistoryEntry(float worldSlope) { groundSlope_ = worldSlope; }
  void AddLaneFollowerPositionHistoryEntry(Vec3 position) { laneFollower_ = position; }
  float PollHeightValue() const { return groundHeight_; }
  float PollSlopeValue() const { return groundSlope_; }
  Vec3 PollLaneFollowerPositionValue() const { return laneFollower_; }

  void SaveGridHistory(const ISurfaceDataVoxelGrid& surfaceCells);
  std::vector<Coordinates> ConsumeRelevantCoordinates() { return std::exchange(relevantCoordinates_, {}); }
  static Grid3D<CellSurfaceData> DeepCopy(const Grid3D<CellSurfaceData>& source) { return source; }
  GridData GetGridDataDebugValues();  // consumes the relevant coordinates
  std::string GetGridDataDebugString() const;  // how full each cell is in its middle
  std::string GetGridDataDebugStringGroupedByLane(int lane) const;  // how full each cell is at its start and end

  const std::string& FlushLogs();  // the report of the frame, which ends with this call
  const std::string& ConsolidatedLogs() const { return consolidatedLogs_; }  // the latest such report

 protected:
  using CellText = std::string (*)(const CellSurfaceData& cell);
  std::string TextOfLane(int lane, CellText textOf) const;

  Vec3 gridOrigin_{0};

 private:
  void AddPositionDelta(Vec3 newValue, std::string_view stepText);
  void BreakPositions() {
    previousDelta_ = Vec3(0);
    positions_ += '\n';
  }

  inline static constinit RunnerDebugBlackboard* current_ = nullptr;
  std::string misc_, results_, positions_, consolidatedLogs_;
  Vec3 previousDelta_{0}, position_{0}, previousPosition_{0}, laneFollower_{0};
  float groundHeight_ = 0, groundSlope_ = 0;
  DebugVoxelGrid grid_{{}, Vec3(0), engine::Forward};
  std::vector<Coordinates> relevantCoordinates_;
};

// A board whose reports are not kept. It tells the heights of the lanes in place of how full their cells are.
class RunnerDebugReporting : public RunnerDebugBlackboard {
 public:
  void SaveGridHistory(const ISurfaceDataVoxelGrid& surfaceCells, Vec3 gridOrigin) {
    RunnerDebugBlackboard::SaveGridHistory(surfaceCells);
    gridOrigin_ = gridOrigin;
  }
  Vec3 GridOrigin() const { return gridOrigin_; }
  std::string GetGridDataDebugStringGroupedByLane(int lane) const;
  void FlushLogs() { RunnerDebugBlackboard::FlushLogs(); }
  static void SetEditorPref(std::string_view /*key*/, std::string_view /*value*/) {}  // nothing here reads them
};

}  // namespace Ostrel::Nembra::RunnerMode
