/*
 * Bakes small recipes written as JSON and measures what comes out: volume, shadow sheet, facing of
 * the triangles and the key. The fixture adds each recipe to the assets of a running TestGame and
 * finds it again as a Model, so the JSON is read on the way as well. The two suites at the end
 * need no recipe: one drops the themed forms of a mesh and compares the colours of those made
 * anew, the other writes a mesh file, reads it back and then cuts it short.
 */
#include "engine/baker/model.h"

#include <gtest/gtest.h>

#include <filesystem>

#include "engine/data/assets.h"
#include "engine/loop/test_game.h"
#include "engine/rendering/mesh_file.h"
#include "engine/rendering/theme.h"

namespace engine {
namespace {

class Recipes : public testing::Test {
 protected:
  // Both lines build the same name, and the count goes up only in the second, so the next call
  // gets an asset of its own: recipe0, then recipe1. The fields are pasted behind the type and
  // must be members without the outer braces.
  const Model& Read(const std::string& fields) {
    assets->AddText("recipe" + std::to_string(count_), R"({"type": "Model", )" + fields + "}");
    return *assets->Find<Model>("recipe" + std::to_string(count_++));
  }
  TestGame game_;
  int count_ = 0;
};

TEST_F(Recipes, MakeClosedSolidsOfTheirSize) {
  const MeshGeometry box =
      Read(R"("Parts": [{"type": "Box", "Size": [2, 1, 4], "Bevel": 0.1, "Colour": "#FF0000"}])").Bake(nullptr, false);
  // 6 faces and 12 bevelled edges of two triangles each, and 8 corners of one: 12 + 24 + 8 = 44.
  EXPECT_EQ(box.Indices.size() / 3, 44u);
  const Mesh mesh{box};
  EXPECT_TRUE(Approximately(mesh.Bounds().Size(), {2, 1, 4}));

  // The enclosed volume is positive only if all faces point outwards. Expected: the box without its bevels.
  float volume = 0;
  // Each triangle forms a tetrahedron with the origin, and its signed volume is a sixth of the
  // triple product. Over a closed surface the parts outside the solid cancel out, wherever the
  // origin lies.
  for (std::size_t i = 0; i < box.Indices.size(); i += 3) {
    const auto corner = [&](int k) { return box.Vertices[box.Indices[i + k]].Position - Vec3(0, 0.5f, 0); };
    volume += Dot(corner(0), Cross(corner(1), corner(2))) / 6;
  }
  // 2 * 1 * 4 = 8. Flat cuts 0.1 deep along 28 of edges take away about 0.14, which the tolerance
  // allows for.
  EXPECT_NEAR(std::abs(volume), 8, 0.3);
}

TEST_F(Recipes, ShadeCornersAndThrowShadows) {
  const MeshGeometry wall = Read(R"("Parts": [
      {"type": "Box", "At": [0, -0.2, 0], "Size": [8, 0.2, 8], "Bevel": 0, "Colour": "#808080"},
      {"type": "Box", "At": [-1, 0, 0], "Size": [0.2, 3, 6], "Bevel": 0, "Colour": "#808080"}], "ShadowSheet": [-4, -4, 4, 4])")
                                .Bake(nullptr);
  const Picture sheet = wall.ShadowSheet;
  // The sheet begins at x = -4 and a pixel is 0.06 wide, so x = 0 is read in column 66 and x = -3
  // in column 16, both in the middle row. The heading picks one value of the pixel.
  const auto shadow = [&](float x, int heading) {
    return sheet.At(static_cast<int>((x + 4) / 0.06f), sheet.Height / 2)[heading];
  };
  // High values mean shade. The wall stands at x = -1, between the two places, so each lies in its
  // shadow for one heading and in the light for the other.
  EXPECT_GT(shadow(0, 0), 200);  // while running north, the sun stands on the left
  EXPECT_LT(shadow(-3, 0), 60);
  EXPECT_GT(shadow(-3, 2), 200);  // while running south, on the right
  EXPECT_LT(shadow(0, 2), 60);
}

TEST_F(Recipes, ShowTheRoadTheSideThatFacesIt) {
  const MeshGeometry pier = Read(R"("Seen": "Road", "ShadowSheet": [26, -4, 34, 4], "Parts": [
      {"type": "Box", "At": [19, 0, 0], "Size": [2, 4, 2], "Bevel": 0, "Colour": "#808080"}])")
                                .Bake(nullptr);
  int towardsIt = 0, awayFromIt = 0;
  for (const MeshPiece& piece : pier.Pieces) {
    // The flags of the piece stand in the loop condition, so pieces for the view from aside and
    // shadows are passed over whole.
    for (std::uint32_t i = 0; i < piece.IndexCount && !piece.Aside && !piece.Shadow; ++i) {
      // The sheet spans x from 26 to 34, beyond the pier at 19, so the faces that must stay are
      // those whose normal points towards growing x.
      const int right = pier.Vertices[pier.Indices[piece.FirstIndex + i]].Normal[0];
      towardsIt += right > 100;
      awayFromIt += right < -100;
    }
  }
  EXPECT_GT(towardsIt, 0);
  EXPECT_EQ(awayFromIt, 0);
}

TEST_F(Recipes, HideFromTheRoadPartsBehindTheirOwnWalls) {
  const MeshGeometry wall = Read(R"("Seen": "Road", "DetailFrom": [20], "Parts": [
      {"type": "Box", "Size": [14, 8, 0.5], "Bevel": 0, "Colour": "#808080"},
      {"type": "Box", "At": [0, 0, -0.8], "Size": [1, 1, 0.5], "Bevel": 0, "Colour": "#808080"},
      {"type": "Box", "At": [0, 0, 0.8], "Size": [1, 1, 0.5], "Bevel": 0, "Colour": "#808080"}])")
                                .Bake(nullptr);
  int before = 0, behind = 0, behindFromAside = 0;
  for (const MeshPiece& piece : wall.Pieces) {
    for (std::uint32_t i = 0; i < piece.IndexCount; ++i) {
      // The wall ends at z = 0.25 and the small boxes begin at 0.55 on either side, so a limit of
      // 0.5 counts corners of the small boxes alone.
      const float z = wall.Vertices[wall.Indices[piece.FirstIndex + i]].Position.z;
      before += !piece.Aside && z < -0.5f;
      (piece.Aside ? behindFromAside : behind) += z > 0.5f;
    }
  }
  EXPECT_GT(before, 0);
  EXPECT_EQ(behind, 0);
  EXPECT_GT(behindFromAside, 0);  // the back is lit for a camera that flies past
}

TEST_F(Recipes, KeepTheirKeyUntilSomethingShows) {
  // The last part is left open, so that each line below can add members to it before closing the
  // brackets.
  const std::string part = R"("Parts": [{"type": "Ball", "Size": [1, 1, 1], "Rough": 0.1, "Colour": "#FF0000")";
  const std::uint64_t key = Read(part + "}]").KeyOf(nullptr);
  // These members are written out but change nothing in what is baked, so a key made from the bare
  // text would fail here.
  EXPECT_EQ(Read(part + R"(, "Mirrored": false}], "Seed": 1)").KeyOf(nullptr), key);
  EXPECT_NE(Read(part + R"(, "At": [0, 0.1, 0]}])").KeyOf(nullptr), key);
}

TEST_F(Recipes, NameAMissingJoint) {
  std::vector<std::string> complaints;
  Read(R"("Parts": [{"type": "Box", "Joint": "Elbow", "Colour": "#FF0000"}])").Bake(nullptr, false, &complaints);
  // One complaint for the part, not one for each of its vertices.
  EXPECT_EQ(complaints, std::vector<std::string>{"no such joint: Elbow"});
}

TEST(Models, LookTheSameAgainOnceTheirOtherFormsHaveGone) {
  TestGame game;
  // Looks up mesh and theme afresh in each call, so no reference to a form is held while forms are
  // dropped.
  const auto colours = [](const char* model, const char* theme) {
    std::vector<int> all;
    for (const MeshVertex& vertex : assets->Find<Mesh>(model)->In(assets->Find<Theme>(theme)).Geometry().Vertices)
      all.insert(all.end(), std::begin(vertex.Colour), std::end(vertex.Colour));
    return all;
  };
  constexpr const char *Arrow = "models/signs/arrow", *First = "themes/mossvale", *Second = "themes/cindergorge";
  const std::vector<int> first = colours(Arrow, First), second = colours(Arrow, Second);
  EXPECT_NE(first, second);
  // Each of the two forms is dropped and made again in turn, and "themes/sands" keeps neither. The
  // colours asked for at the end of a round bring both back, so the next round has something to
  // drop.
  for (const char* const kept : {First, Second, First, "themes/sands", Second}) {
    Mesh::KeepOnlyFormsFor(*assets->Find<Theme>(kept));
    // Asked before the colours, while the dropped forms have not been made again.
    EXPECT_FALSE(assets->Find<Mesh>(Arrow)->Bounds().Extents == Vec3(0)) << kept;
    EXPECT_EQ(colours(Arrow, Second), second) << kept;
    EXPECT_EQ(colours(Arrow, First), first) << kept;
  }
}

TEST(MeshFiles, ReadBackUnlessTheyAreCutOff) {
  const std::filesystem::path file = std::filesystem::temp_directory_path() / "vantor-mesh-test.mesh";
  MeshGeometry geometry;
  geometry.Vertices.resize(3);
  geometry.Vertices[1].Position = {1, 2, 3};
  geometry.Indices = {0, 1, 2};
  geometry.Joints = {{"Hips", -1, {0, 1, 0}}};
  Picture shade(5, 3);  // odd sizes, of which no half is whole
  // With four values to a pixel, 59 is the last of 5 * 3 * 4, and the run from 23 to 25 crosses
  // from one pixel into the next.
  for (const int i : {4, 5, 23, 24, 25, 59}) shade.Pixels[i] = 200;
  geometry.ShadowSheet = shade;
  WriteMesh(file, geometry, 77);
  EXPECT_EQ(KeyOfMesh(file), 77u);
  const auto read = ReadMesh(file);
  // Stops the test here on failure, as the lines below reach through the result.
  ASSERT_TRUE(read);
  EXPECT_EQ(read->Vertices[1].Position, Vec3(1, 2, 3));
  EXPECT_EQ(read->Joints[0].Name, "Hips");
  EXPECT_EQ(Picture(read->ShadowSheet).Pixels, shade.Pixels);
  // With its last 8 bytes gone the file must give nothing at all, not a mesh with a part missing.
  std::filesystem::resize_file(file, std::filesystem::file_size(file) - 8);
  EXPECT_FALSE(ReadMesh(file));
  std::filesystem::remove(file);
}

}  // namespace
}  // namespace engine
