#pragma once
#include <array>
#include <cstdint>
#include <span>
#include <vector>

#include "engine/math/rect.h"
#include "engine/rendering/triangle_list.h"

namespace engine {

// Draws the shapes of a screen in few batches. Letters and pictures alternate in most lists, and a batch for each
// change costs more than its triangles. So a shape joins an earlier batch of its kind when no shape between the two
// overlaps it.
class LayeredTriangles {
 public:
  void Begin(Vec2 sheet);  // pixels
  // Adds a convex shape; its corners are in order around it.
  void Add(const Texture* texture, const Material* material, std::span<const FlatVertex> corners,
           Mask mask = Mask::None);
  const TriangleList& Finish();  // valid until the next Begin

 private:
  static constexpr int Cells = 64;  // along each side of the sheet
  std::uint16_t BatchFor(const FlatBatch& look, const Rect& place);

  TriangleList list_;
  std::vector<std::uint32_t> added_;  // in the order in which the shapes were added
  std::vector<std::uint16_t> batchOfTriangle_;
  // For each cell the highest batch that touches it, counted from 1.
  std::array<std::uint16_t, Cells * Cells> highest_{};
  std::uint16_t lastMask_ = 0;  // the last batch of masks, counted likewise; 0: none
  Vec2 cellsPerPixel_{0};
};

}  // namespace engine
