#pragma once
#include <memory>
#include <string>
#include <string_view>

#include "framework/names.h"

namespace Ostrel::Nembra::RunnerMode {

class TrackBlueprintInstance;
class TrackSegment;

#ifdef SEGMENT_VOXEL_GRID_DEBUG
inline constexpr bool LogsVoxelGrids = true;
#else
inline constexpr bool LogsVoxelGrids = false;  // compile with SEGMENT_VOXEL_GRID_DEBUG to see what fills each cell
#endif

// Collects lines about one stretch and writes them into a file of its name.
class DebugLogBlueprintInstanceGridToFileHelper {
 public:
  void ChangeLogsDirectory(const std::string& path);  // nothing changes for an empty one
  void UpdateBlueprintInstance(std::shared_ptr<const TrackBlueprintInstance> blueprint) {
    about_ = std::move(blueprint);
  }
  void LogToFile(std::shared_ptr<const TrackBlueprintInstance> blueprint, std::string_view line);
  void FlushToFile();  // replaces what was written before

 private:
  std::shared_ptr<const TrackBlueprintInstance> about_;
  std::string text_;
  std::string folder_ = "Logs/VoxelGridDebug/";
};

// The cells of a stretch that stands, slice by slice from the left: the number of the piece in each, counted from 1.
std::string DebugReportAllCells(const TrackSegment& segment);

}  // namespace Ostrel::Nembra::RunnerMode
