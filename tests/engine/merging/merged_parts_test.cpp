/*
 * Checks how the parts of a road are merged into chunk meshes, with their geometry, sunlight and
 * baked shadows. The fixture places a road that leads east, and Look hangs a part with its own
 * mesh below it. A test hands parts to AddPart and then calls Joined, which closes the collection,
 * steps the merging until it is done and returns the geometry of the chunks. Chunk positions are
 * local to the road, while the renderer's bounds are in the world.
 */
#include "engine/merging/merged_parts.h"

#include <gtest/gtest.h>

#include "engine/loop/test_game.h"
#include "engine/objects/scene_object.h"
#include "engine/rendering/renderer.h"

namespace engine {
namespace {

// A stretch of road that leads east, with parts below it as they come from a pool.
class Road : public testing::Test {
 protected:
  Road() {
    road_.SetPose({100, 5, 0}, AngleAxis(90, Up));
    // A floor 3 m wide and 4 m long. Its four sun values differ, so that a turn shows in their
    // order.
    for (const Vec3 corner : {Vec3(-1.5f, 0, 0), Vec3(-1.5f, 0, 4), Vec3(1.5f, 0, 4), Vec3(1.5f, 0, 0)})
      floor_.Vertices.push_back({.Position = corner, .Colour = {200, 200, 200}, .Sun = {10, 20, 30, 40}, .OnFloor = 1});
    floor_.Indices = {0, 1, 2, 0, 2, 3};
  }

  MeshRenderer& Look(MeshGeometry shape, Vec3 at, float turn = 0) {
    // The renderer component is given a plain pointer, so the fixture keeps the mesh alive. A
    // growing vector moves the owners, not the meshes.
    meshes_.push_back(MakeOwned<Mesh>(std::move(shape)));
    SceneObject& look = game_.Create("Look", &road_);
    look.SetLocalPose(at, AngleAxis(turn, Up));
    return look.Add<MeshRenderer>([&](MeshRenderer& mesh) { mesh.Mesh = meshes_.back().get(); });
  }
  // A post that shades 2 x 2 m of ground, the same for every heading except the first.
  MeshGeometry Post(std::uint8_t shade) const {
    MeshGeometry post = floor_;
    for (MeshVertex& vertex : post.Vertices) vertex.OnFloor = 0;
    post.ShadowArea = {-1, 0, 1, 2};
    Picture sheet(33, 33);
    sheet.Pixels.assign(sheet.Pixels.size(), shade);
    // A pixel has four bytes, one for each heading; this clears the first.
    for (std::size_t i = 0; i < sheet.Pixels.size(); i += 4) sheet.Pixels[i] = 0;
    post.ShadowSheet = sheet;
    return post;
  }
  std::vector<const MeshGeometry*> Joined() {
    merged_.Close();
    while (!merged_.Step(1)) {
    }
    std::vector<const MeshGeometry*> chunks;
    for (int i = 0; i < road_.ChildCount(); ++i) {
      // The parts are children of the road too, so chunks are told apart by their name.
      const auto* const shown = road_.Child(i)->Name() == "Chunk" ? road_.Child(i)->Find<MeshRenderer>() : nullptr;
      if (shown && shown->Mesh) chunks.push_back(&shown->Mesh->Geometry());
    }
    return chunks;
  }
  static std::uint8_t ShadeAt(const MeshGeometry& chunk, float x, float z, int heading) {
    // A pixel covers 0.06 m and the sheet begins at x = -7.5. For x = -0.5 and z = 1 that is
    // column 7 / 0.06 = 116 and row 1 / 0.06 = 16.
    return Picture(chunk.ShadowSheet).At(static_cast<int>((x + 7.5f) / 0.06f), static_cast<int>(z / 0.06f))[heading];
  }

  // The road is made by the game and the merger by the road, so these members have to keep their
  // order.
  TestGame game_;
  SceneObject& road_ = game_.Create("Road");
  MergedParts& merged_ =
      road_.Add<MergedParts>([](MergedParts& merged) { merged.ShadeBefore = merged.ShadeAfter = 0; });
  MeshGeometry floor_;
  std::vector<Owned<Mesh>> meshes_;
};

TEST_F(Road, IsDrawnByTwelveMetresInPlaceOfItsParts) {
  // Five floors of 4 m make 20 m: the first three fill a chunk of 12 m, the other two begin a
  // second.
  for (const float z : {0.f, 4.f, 8.f, 12.f, 16.f}) EXPECT_TRUE(merged_.AddPart(Look(floor_, {0, 0, z})));
  const auto chunks = Joined();
  ASSERT_EQ(chunks.size(), 2u);
  EXPECT_EQ(renderer->Meshes().size(), 2u);
  EXPECT_EQ(chunks[0]->Pieces.size(), 4u);  // one strip for each of the four levels of detail
  const Bounds all = renderer->Meshes()[0]->WorldBounds();
  EXPECT_TRUE(Approximately(all.Min(), {100, 5, -1.5f}) && Approximately(all.Max(), {112, 5, 1.5f}));
}

TEST_F(Road, TurnsTheSunWithAPart) {
  merged_.AddPart(Look(floor_, {0, 0, 4}, 90));
  const MeshVertex& corner = Joined()[0]->Vertices[0];
  EXPECT_EQ(corner.Sun[0], 20);  // while the road leads north, the part leads east
  // The values move up by one place and wrap round, so the last takes the part's first.
  EXPECT_EQ(corner.Sun[3], 10);
  // The corner at x = -1.5 turns to z = 1.5, and the part stands at z = 4.
  EXPECT_TRUE(Approximately(corner.Position, {0, 0, 5.5f}));
}

TEST_F(Road, KeepsTheDarkestOfSeveralShadowsWhereThereIsFloor) {
  merged_.AddPart(Look(floor_, {0, 2, 0}));
  merged_.AddPart(Look(Post(100), {0, 0, 0}));
  merged_.AddPart(Look(Post(180), {1, 0, 0}));
  merged_.AddPart(Look(Post(120), {1, 0, 6}, 90));  // no floor below
  const MeshGeometry& chunk = *Joined()[0];
  EXPECT_EQ(ShadeAt(chunk, -0.5f, 1, 1), 100);
  // Both posts cover this spot, and the higher value, 180, wins over 100.
  EXPECT_EQ(ShadeAt(chunk, 0.5f, 1, 1), 180);
  EXPECT_EQ(ShadeAt(chunk, 0.5f, 1, 0), 0);
  EXPECT_EQ(ShadeAt(chunk, 2, 6, 3), 0);  // a turned part uses the shade baked for its heading
  // Turned by 90 degrees, the post covers x from 1 to 3 and z from 5 to 7. Heading 0 of the road
  // reads its second value, heading 3 its cleared first.
  EXPECT_EQ(ShadeAt(chunk, 2, 6, 0), 120);
  const MeshPiece& shade = chunk.Pieces.back();
  EXPECT_TRUE(shade.Shadow);
  // The shade lies 0.03 m above the floor at y = 2. It ends at z = 2 with the first two posts, as
  // the third has no floor below it.
  EXPECT_NEAR(shade.Bounds.Min().y, 2.03f, 0.001f);
  EXPECT_NEAR(shade.Bounds.Max().z, 2, 0.001f);
}

TEST_F(Road, ForgetsAllWhenItGoesBackToItsPool) {
  MeshRenderer& look = Look(floor_, {0, 0, 0});
  merged_.AddPart(look);
  Joined();
  // Switching the road off and on drops the merged state, so the same part can be added again.
  road_.SetActive(false);
  road_.SetActive(true);
  EXPECT_FALSE(merged_.Done());
  EXPECT_EQ(renderer->Meshes()[0], &look);  // drawn by itself, not as part of the merged mesh
  merged_.AddPart(look);
  EXPECT_EQ(Joined().size(), 1u);
}

TEST_F(Road, MergesNoPartWithAMaterialOfItsOwn) {
  MeshRenderer& glass = Look(floor_, {0, 0, 0});
  glass.OwnMaterial();
  EXPECT_FALSE(merged_.AddPart(glass));
  // The refused part goes on being drawn by itself.
  EXPECT_EQ(renderer->Meshes().size(), 1u);
}

}  // namespace
}  // namespace engine
