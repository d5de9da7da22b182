/*
 * Builds a flat square grid mesh at the start, hands it to the ground's renderer and only then
 * runs the map's graph, so that the ground has its mesh before the graph begins.
 */
#include "samples/map/map_line_sample.h"

namespace samples {

void MapLineSample::Describe(engine::TypeBuilder<MapLineSample>& type) {
  type.Field("Size", &MapLineSample::Size_).Field("Ground", &MapLineSample::Ground_).Field("Map", &MapLineSample::Map_);
}

static engine::MeshGeometry Sheet(float size) {
  constexpr int Cells = 64;
  engine::MeshGeometry sheet;
  for (int row = 0; row <= Cells; ++row) {
    for (int column = 0; column <= Cells; ++column) {
      // A row has 65 vertices, so the corner one row ahead is 65 further on: the first cell gives
      // the triangles 0, 65, 66 and 0, 66, 1.
      const auto from = static_cast<std::uint32_t>(sheet.Vertices.size()), above = from + Cells + 1;
      const float across = static_cast<float>(column) / Cells, ahead = static_cast<float>(row) / Cells;
      engine::MeshVertex& corner = sheet.Vertices.emplace_back();
      corner.Position = {(across - 0.5f) * size, 0, (ahead - 0.5f) * size};
      corner.Uv[0] = static_cast<std::uint16_t>(65535 * across);
      corner.Uv[1] = static_cast<std::uint16_t>(65535 * (1 - ahead));
      // The last row and column only close the cells before them and begin none of their own.
      if (row == Cells || column == Cells) continue;
      sheet.Indices.insert(sheet.Indices.end(), {from, above, above + 1, from, above + 1, from + 1});
    }
  }
  return sheet;
}

void MapLineSample::OnStart() {
  mesh_ = engine::MakeOwned<engine::Mesh>(Sheet(Size_));
  Ground_->Mesh = mesh_.get();
  Map_->Run();
}

}  // namespace samples
