#pragma once
#include <cstdint>
#include <memory>

#include "engine/rendering/mesh.h"
#include "engine/rendering/texture.h"

namespace engine {

// One copy of a mesh among those that are drawn in one call.
struct MeshInstance {
  // The upper three rows of the matrix from the mesh to the world.
  Vec4 Rows[3] = {{1, 0, 0, 0}, {0, 1, 0, 0}, {0, 0, 1, 0}};
  std::uint32_t Tint = ~0u;
  std::uint8_t Heading[4] = {255, 0, 0, 0};  // weights of the headings north, east, south and west

  MeshInstance() = default;
  MeshInstance(const Mat4& toWorld, std::uint32_t tint);
};

// A mesh's buffers in the memory of the graphics chip.
struct Mesh::OnChip {
  explicit OnChip(const MeshGeometry& geometry);
  ~OnChip();
  OnChip(const OnChip&) = delete;

  // Draws so many instances, the first of which lies at `offset` bytes in the bound array buffer.
  void Draw(std::uint32_t firstIndex, std::uint32_t indices, std::size_t offset, int instances) const;

  std::unique_ptr<Texture> ShadowSheet;

 private:
  std::uint32_t array_ = 0, vertices_ = 0, indices_ = 0;
  bool shortIndices_;
};

}  // namespace engine
