#pragma once
#include <functional>
#include <memory>
#include <string>
#include <string_view>

#include "framework/grids/volumes.h"
#include "framework/names.h"

namespace Ostrel::Nembra::RunnerMode {

class TrackBlueprintInstance;
class TrackSegment;

#if defined(SEGMENT_VOXEL_GRID_DEBUG) && defined(LOG_BPI_GRID_TO_FILE)
inline constexpr bool LogsVoxelGrids = true;
#else
// Compile with SEGMENT_VOXEL_GRID_DEBUG and LOG_BPI_GRID_TO_FILE to log the piece in each cell.
inline constexpr bool LogsVoxelGrids = false;
#endif

// Collects lines about one stretch and writes them into a text file named after it.
class DebugLogBlueprintInstanceGridToFileHelper {
 public:
  void ChangeLogsDirectory(const std::string& path);  // ignores an empty path
  void UpdateBlueprintInstance(std::shared_ptr<const TrackBlueprintInstance> blueprint) {
    about_ = std::move(blueprint);
  }
  void LogToFile(std::shared_ptr<const TrackBlueprintInstance> blueprint, std::string_view line);
  void FlushToFile();  // overwrites an older file

 private:
  std::shared_ptr<const TrackBlueprintInstance> about_;
  std::string text_;
  std::string folder_ = "Logs/VoxelGridDebug/";
};

// A grid as text, slice by slice from the left, each with its top row first. `cell` gives the text of a cell, which
// fits the heading with four characters.
std::string FormatGridString(GridDimensions size, const std::function<std::string(Coordinates)>& cell);

// The cells of a built segment, slice by slice from the left: the number of the piece in each, counted from 1.
std::string DebugReportAllCells(const TrackSegment& segment);

}  // namespace Ostrel::Nembra::RunnerMode
