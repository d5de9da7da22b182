#pragma once
#include <array>
#include <cstdint>
#include <span>
#include <vector>

#include "engine/math/rect.h"
#include "engine/rendering/triangle_list.h"

namespace engine {

// Puts the shapes of a screen into few batches. Letters and pictures take turns in most lists, and a batch for each
// turn costs more than its triangles: a shape joins an earlier batch of its kind when nothing lies between the two.
class LayeredTriangles {
 public:
  void Begin(Vec2 sheet);  // pixels
  // The corners of a convex shape, in order around it.
  void Add(const Texture* texture, const Material* material, std::span<const FlatVertex> corners);
  const TriangleList& Finish();  // valid until the next Begin

 private:
  static constexpr int Cells = 64;  // along each side of the sheet
  std::uint16_t BatchFor(const Texture* texture, const Material* material, const Rect& place);

  TriangleList list_;
  std::vector<std::uint32_t> added_;  // indices in the order in which their shapes came
  std::vector<std::uint16_t> batches_;  // of each triangle
  std::array<std::uint16_t, Cells * Cells> highest_{};  // batch that touches the cell, counted from 1
  Vec2 cellsPerPixel_{0};
};

}  // namespace engine
