#pragma once
#include <cstdint>
#include <vector>

#include "engine/math/rect.h"
#include "engine/math/vector.h"

namespace engine {

class Material;
class Texture;

struct FlatVertex {
  Vec3 Position{0};
  Vec2 Uv{0};  // 0, 0 is the upper left corner of the texture
  std::uint32_t Colour = ~0u;  // Colour::Bytes(); multiplies the texture
};

// What a mask does to the pixels of a batch.
enum class Mask : std::uint8_t {
  None,
  Add,  // marks the pixels that it covers by at least half, and draws nothing
  Remove,  // takes the marks away again
  Inside,  // draws on marked pixels only
  Outside,  // draws on unmarked pixels only
};

// Triangles that share everything but their vertices.
struct FlatBatch {
  const engine::Texture* Texture = nullptr;  // null: plain white
  const engine::Material* Material = nullptr;  // null: Shader::Plain, blended by alpha
  Rect Clip{{-1e9f, -1e9f}, {1e9f, 1e9f}};  // in the units of the list; ignored in the world
  engine::Mask Mask = engine::Mask::None;
  std::uint32_t FirstIndex = 0, IndexCount = 0;
};

// Triangles of the interface or of particles, for the renderer: drawn in order, both sides, without light. Keep and
// refill the list, so that its memory is used again.
struct TriangleList {
  std::vector<FlatVertex> Vertices;
  std::vector<std::uint32_t> Indices;
  std::vector<FlatBatch> Batches;

  void Clear() {
    Vertices.clear();
    Indices.clear();
    Batches.clear();
  }
  bool Empty() const { return Indices.empty(); }

  // Adds to the last batch if only the index range differs, else begins a new one.
  void AddQuad(const FlatBatch& look, const FlatVertex (&corners)[4]);  // the corners are in order around the quad
  // Starts a batch or continues the last one; then add vertices and indices, and close it with End.
  void Begin(const FlatBatch& look);
  void End() { Batches.back().IndexCount = static_cast<std::uint32_t>(Indices.size()) - Batches.back().FirstIndex; }
};

}  // namespace engine
