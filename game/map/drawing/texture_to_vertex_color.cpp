/*
 * Samples a picture at the texture coordinates of each vertex and writes the colours into a copy
 * of the mesh, which then takes the place of the renderer's mesh.
 */
#include "game/map/drawing/texture_to_vertex_color.h"

#include <algorithm>

#include "engine/storage/paths.h"

namespace Vantor::ExplorationScoutMode {

void TextureToVertexColor::Describe(TypeBuilder<TextureToVertexColor>& type) {
  type.Field("colorTexture", &TextureToVertexColor::colorTexture_)
      .Operation("CopyTextureToVertexColor", &TextureToVertexColor::CopyTextureToVertexColor);
}

void TextureToVertexColor::SetColorTexture(std::string picture) {
  colorTexture_ = std::move(picture);
  CopyTextureToVertexColor();
}

void TextureToVertexColor::CopyTextureToVertexColor() {
  auto* const renderer = Owner().Find<MeshRenderer>();
  if (!renderer || !renderer->Mesh || colorTexture_.empty()) return;
  const engine::Picture picture = engine::LoadPicture(engine::AssetsFolder() / colorTexture_);
  engine::MeshGeometry painted = renderer->Mesh->Geometry();
  for (engine::MeshVertex& corner : painted.Vertices) {
    // Uv is a 16-bit share of the picture. With a width of 256, 65535 gives 256, which min brings
    // back to 255, the last pixel.
    const auto pixel = [](std::uint16_t share, int size) { return std::min(share * size / 65535, size - 1); };
    std::copy_n(picture.At(pixel(corner.Uv[0], picture.Width), pixel(corner.Uv[1], picture.Height)), 3, corner.Colour);
  }
  // After an earlier call the renderer's mesh is the old copy, which this assignment releases, so
  // its geometry is read before.
  mesh_ = MakeOwned<Mesh>(std::move(painted));
  renderer->Mesh = mesh_.get();
}

}  // namespace Vantor::ExplorationScoutMode
