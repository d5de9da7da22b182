/*
 * Writes log lines about a blueprint to a text file and prints grids as tables. LogToFile adds
 * lines to a text in memory, and FlushToFile writes that text to a file named after the current
 * blueprint. FormatGridString lays out a table and leaves the content of each cell to its caller;
 * DebugReportAllCells uses it to show which piece fills which cell of a segment.
 */
#include "game/track/building/voxel_grid_log.h"

#include <algorithm>
#include <filesystem>

#include "engine/log/log.h"
#include "engine/storage/files.h"
#include "engine/text/format.h"
#include "game/track/blueprints/track_blueprint_instance.h"
#include "game/track/blueprints/track_segment.h"
#include "game/track/building/track_voxel_blueprint.h"

namespace Ostrel::Nembra::RunnerMode {

void DebugLogBlueprintInstanceGridToFileHelper::ChangeLogsDirectory(const std::string& path) {
  if (!path.empty()) folder_ = path;
}

void DebugLogBlueprintInstanceGridToFileHelper::LogToFile(std::shared_ptr<const TrackBlueprintInstance> blueprint,
                                                          std::string_view line) {
  UpdateBlueprintInstance(std::move(blueprint));
  text_ += line;
  text_ += '\n';
}

void DebugLogBlueprintInstanceGridToFileHelper::FlushToFile() {
  // The blueprint's name gives the file name: "Ramp.v2" becomes "Ramp.txt", because the part from
  // the last dot on is replaced.
  if (!about_) return;
  // Emptied before writing, so that the lines of a failed write do not turn up in the next file.
  const std::string text = std::exchange(text_, {});
  try {
    // filename() drops folders in the name, so the file stays inside folder_.
    const auto file = std::filesystem::path(about_->Template->Name()).filename().replace_extension(".txt");
    std::filesystem::create_directories(folder_);
    WriteFile(folder_ / file, file.string() + text);
  } catch (const std::exception& error) {
    LogError(error.what());
  }
}

// `cell` must return four characters to stay in line with the head of the table, where each Z
// takes four.
std::string FormatGridString(GridDimensions size, const std::function<std::string(Coordinates)>& cell) {
  std::string text;
  for (int x = 0; x < size.Width; ++x) {
    text += Format("---- X:{0:00} ----\nZ:   |", x);
    for (int z = 0; z < size.Depth; ++z) text += Format("{0:000}|", z);
    text += "\n     -";
    for (int z = 0; z < size.Depth; ++z) text += "----";
    text += '\n';
    for (int y = size.Height - 1; y >= 0; --y) {
      text += Format("Y:{0:00}| ", y);
      for (int z = 0; z < size.Depth; ++z) text += cell({x, y, z});
      text += '\n';
    }
    text += '\n';
  }
  return text;
}

std::string DebugReportAllCells(const TrackSegment& segment) {
  const Grid3D<Voxel>& grid = *segment.VoxelGrid;
  const auto& pieces = segment.Blueprint->PartInstances();
  return FormatGridString(grid.Dimensions(), [&](Coordinates cell) -> std::string {
    const Voxel* const voxel = grid.Find(cell);
    // A voxel without a GridElement is not found among the pieces and shows as blank, like a
    // missing voxel. The first piece has number 1.
    const auto piece = voxel ? std::ranges::find(pieces, voxel->GridElement) : pieces.end();
    return piece == pieces.end() ? "___," : Format("{0:000},", piece - pieces.begin() + 1);
  });
}

}  // namespace Ostrel::Nembra::RunnerMode
