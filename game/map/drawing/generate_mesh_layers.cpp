/*
 * Builds one mesh out of shifted copies of a source mesh and gives it to the owner's renderer.
 * Running Generate again replaces the mesh; without a source it does nothing.
 */
#include "game/map/drawing/generate_mesh_layers.h"

#include <algorithm>

namespace Vantor::ExplorationScoutMode {

void GenerateMeshLayers::Describe(TypeBuilder<GenerateMeshLayers>& type) {
  type.Field("source", &GenerateMeshLayers::source_)
      .Field("layerCount", &GenerateMeshLayers::layerCount_)
      .Field("layerHeight", &GenerateMeshLayers::layerHeight_)
      .Operation("Generate", &GenerateMeshLayers::Generate);
}

void GenerateMeshLayers::Generate() {
  if (!source_) return;
  const engine::MeshGeometry& source = source_->Geometry();
  const auto corners = static_cast<std::uint32_t>(source.Vertices.size());
  engine::MeshGeometry all;
  for (int layer = 0; layer < layerCount_; ++layer) {
    // Rises from 0 at the lowest layer to 1 at the highest. Of 16 layers, number 5 gets 5/15 and
    // so a red of 85. A single layer gets 1, which avoids a division by zero.
    const float share = layerCount_ > 1 ? static_cast<float>(layer) / static_cast<float>(layerCount_ - 1) : 1;
    // Each corner is a copy, so the source stays unchanged.
    for (engine::MeshVertex corner : source.Vertices) {
      const Vec3 normal = Vec3(corner.Normal[0], corner.Normal[1], corner.Normal[2]) / 127.f;
      // Layer 0 lies on the source itself; with a height of 0.5, layer 3 is 1.5 metres out.
      corner.Position += normal * (layerHeight_ * static_cast<float>(layer));
      corner.Colour[0] = static_cast<std::uint8_t>(share * 255);
      corner.Colour[1] = corner.Colour[2] = 0;
      all.Vertices.push_back(corner);
    }
    for (const std::uint32_t index : source.Indices)
      all.Indices.push_back(index + corners * static_cast<std::uint32_t>(layer));
  }
  layers_ = MakeOwned<Mesh>(std::move(all));
  auto* renderer = Owner().Find<MeshRenderer>();
  if (!renderer) renderer = &Owner().Add<MeshRenderer>();
  // The renderer only refers to the mesh; layers_ owns it and has to outlive that use.
  renderer->Mesh = layers_.get();
}

}  // namespace Vantor::ExplorationScoutMode
