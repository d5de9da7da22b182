/*
 * Sorts convex shapes into few batches that still look as if drawn in the order of adding. Add
 * stores the corners of a shape and asks BatchFor for its batch, which is found through a coarse
 * grid of the highest batch in each cell. Finish then gathers the triangles batch by batch. Begin
 * must open each new list, as it resets the grid.
 */
#include "engine/ui/layered_triangles.h"

#include <algorithm>
#include <utility>

namespace engine {

void LayeredTriangles::Begin(Vec2 sheet) {
  list_.Clear();
  added_.clear();
  batchOfTriangle_.clear();
  highest_.fill(0);
  lastMask_ = 0;
  // max keeps an empty sheet from dividing by zero. A sheet 1280 wide gets 0.05 cells per pixel,
  // so a cell is 20 pixels wide.
  cellsPerPixel_ = static_cast<float>(Cells) / glm::max(sheet, Vec2(1));
}

void LayeredTriangles::Add(const Texture* texture, const Material* material, std::span<const FlatVertex> corners,
                           Mask mask) {
  Vec2 low = corners[0].Position, high = low;
  for (const FlatVertex& corner : corners) {
    low = glm::min(low, Vec2(corner.Position));
    high = glm::max(high, Vec2(corner.Position));
  }
  const std::uint16_t batch = BatchFor({.Texture = texture, .Material = material, .Mask = mask}, {low, high});
  const auto first = static_cast<std::uint32_t>(list_.Vertices.size());
  list_.Vertices.insert(list_.Vertices.end(), corners.begin(), corners.end());
  // A fan from the first corner: four corners give 0 1 2 and 0 2 3. Needs at least three corners.
  for (std::uint32_t i = 2; i < corners.size(); ++i) {
    added_.insert(added_.end(), {first, first + i - 1, first + i});
    batchOfTriangle_.push_back(batch);
  }
  list_.Batches[batch].IndexCount += 3 * (static_cast<std::uint32_t>(corners.size()) - 2);
}

// The earliest batch of this look in which the shape still covers everything below it. Masks, and what they cut, keep
// their order.
std::uint16_t LayeredTriangles::BatchFor(const FlatBatch& look, const Rect& place) {
  const auto cell = [](float along) { return std::clamp(static_cast<int>(along), 0, Cells - 1); };
  const Vec2 low = place.Min * cellsPerPixel_, high = place.Max * cellsPerPixel_;
  const int left = cell(low.x), right = cell(high.x) + 1, bottom = cell(low.y), top = cell(high.y);
  std::uint16_t below = 0;
  for (int y = bottom; y <= top; ++y) {
    for (int x = left; x < right; ++x) below = std::max(below, highest_[y * Cells + x]);
  }
  auto& all = list_.Batches;
  const bool isMask = look.Mask == Mask::Add || look.Mask == Mask::Remove;
  if (isMask) below = static_cast<std::uint16_t>(all.size());
  if (look.Mask != Mask::None) below = std::max(below, lastMask_);
  // `below` counts from 1, so below - 1 is the topmost batch under the shape. That one may be
  // joined, since triangles in one batch keep their order; in an earlier one the shape could be
  // painted over.
  const auto found = std::find_if(all.begin() + std::max(below - 1, 0), all.end(), [&](const FlatBatch& batch) {
    return batch.Texture == look.Texture && batch.Material == look.Material && batch.Mask == look.Mask;
  });
  const auto batch = static_cast<std::uint16_t>(found - all.begin());
  if (found == all.end()) all.push_back(look);
  if (isMask) lastMask_ = static_cast<std::uint16_t>(batch + 1);
  for (int y = bottom; y <= top; ++y)
    std::fill(&highest_[y * Cells + left], &highest_[y * Cells] + right, static_cast<std::uint16_t>(batch + 1));
  return batch;
}

const TriangleList& LayeredTriangles::Finish() {
  std::uint32_t first = 0;
  for (FlatBatch& batch : list_.Batches) {
    // Counts become starts: 6, 3 and 9 indices give 0, 6 and 9. Each count restarts at 0 and
    // serves as the write position below.
    batch.FirstIndex = first;
    first += std::exchange(batch.IndexCount, 0);
  }
  list_.Indices.resize(added_.size());
  for (std::size_t i = 0; i < batchOfTriangle_.size(); ++i) {
    FlatBatch& batch = list_.Batches[batchOfTriangle_[i]];
    std::copy_n(&added_[i * 3], 3, &list_.Indices[batch.FirstIndex + batch.IndexCount]);
    batch.IndexCount += 3;
  }
  return list_;
}

}  // namespace engine
