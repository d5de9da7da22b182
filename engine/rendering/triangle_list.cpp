/*
 * Collects triangles in batches, where neighbours of the same look share one.
 */
#include "engine/rendering/triangle_list.h"

#include <tuple>

namespace engine {

void TriangleList::Begin(const FlatBatch& look) {
  const auto kind = [](const FlatBatch& b) { return std::tie(b.Texture, b.Material, b.Clip.Min, b.Clip.Max, b.Mask); };
  // The old FirstIndex stays and End counts from there again: a second quad of the same look
  // raises IndexCount from 6 to 12.
  if (!Batches.empty() && kind(Batches.back()) == kind(look)) return;
  Batches.push_back(look);
  Batches.back().FirstIndex = static_cast<std::uint32_t>(Indices.size());
  Batches.back().IndexCount = 0;
}

void TriangleList::AddQuad(const FlatBatch& look, const FlatVertex (&corners)[4]) {
  Begin(look);
  const auto first = static_cast<std::uint32_t>(Vertices.size());
  Vertices.insert(Vertices.end(), std::begin(corners), std::end(corners));
  for (const std::uint32_t corner : {0, 1, 2, 0, 2, 3}) Indices.push_back(first + corner);
  End();
}

}  // namespace engine
