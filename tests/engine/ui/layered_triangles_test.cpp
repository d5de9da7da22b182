/*
 * Adds textured rectangles in painting order and checks the finished triangle list. Triangles may
 * be regrouped by texture to save batches, but where two rectangles overlap, the later one must
 * still be drawn later.
 */
#include "engine/ui/layered_triangles.h"

#include <gtest/gtest.h>

#include <algorithm>

#include "engine/math/random.h"

namespace engine {
namespace {

const Texture* Kind(std::uintptr_t name) { return reinterpret_cast<const Texture*>(name); }  // never dereferenced

// Each rectangle adds four corners and yields six indices, so an index divided by 4 gives the
// number of the rectangle.
void Add(LayeredTriangles& triangles, const Texture* texture, const Rect& place) {
  const FlatVertex corners[] = {
      {Vec3(place.Min, 0)}, {{place.Min.x, place.Max.y, 0}}, {Vec3(place.Max, 0)}, {{place.Max.x, place.Min.y, 0}}};
  triangles.Add(texture, nullptr, corners);
}

TEST(LayeredTriangles, ALongListOfPicturesAndLettersTakesAFewBatches) {
  LayeredTriangles triangles;
  triangles.Begin({400, 1000});
  // Each row is a background, an icon and twenty letters. Drawn strictly in order, the ten rows
  // would need 21 batches.
  for (float y = 0; y < 1000; y += 100) {
    Add(triangles, Kind(1), Rect::At({10, y}, {380, 80}));
    Add(triangles, Kind(2), Rect::At({20, y + 20}, {40, 40}));
    for (float x = 100; x < 300; x += 10) Add(triangles, Kind(1), Rect::At({x, y + 30}, {9, 20}));
  }
  EXPECT_LE(triangles.Finish().Batches.size(), 3u);
}

TEST(LayeredTriangles, CoveringOnesAreStillDrawnLast) {
  // The fixed seed gives the same rectangles in each run.
  Random chance(5);
  const auto share = [&] { return static_cast<float>(chance.Unit()); };
  LayeredTriangles triangles;
  triangles.Begin({400, 400});
  std::vector<Rect> places;
  for (int i = 0; i < 300; ++i) {
    // Places range from -20 to 400, so some rectangles stick out over the edges.
    places.push_back(Rect::At(Vec2(share(), share()) * 420.f - 20.f, Vec2(share(), share()) * 60.f));
    Add(triangles, Kind(1 + i % 3), places.back());
  }
  const TriangleList& list = triangles.Finish();
  ASSERT_EQ(list.Indices.size(), places.size() * 6);
  std::vector<std::size_t> drawn(places.size());  // position in the drawing order
  for (std::size_t i = 0; i < list.Indices.size(); i += 6) drawn[list.Indices[i] / 4] = i;
  for (std::size_t above = 0; above < places.size(); ++above) {
    for (std::size_t below = 0; below < above; ++below) {
      if (places[above].Overlaps(places[below])) {
        EXPECT_LT(drawn[below], drawn[above]);
      }
    }
  }
  for (const FlatBatch& batch : list.Batches) {
    // Rectangle i was given texture 1 + i % 3, so regrouping must not have mixed up the textures.
    for (std::uint32_t i = 0; i < batch.IndexCount; ++i)
      EXPECT_EQ(batch.Texture, Kind(1 + list.Indices[batch.FirstIndex + i] / 4 % 3));
  }
}

}  // namespace
}  // namespace engine
