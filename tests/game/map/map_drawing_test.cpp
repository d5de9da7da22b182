/*
 * Builds small worlds around the map's drawing components and compares what they produce with
 * values worked out by hand. In most cases a template is added to the assets as JSON text and
 * instantiated, the component is run by frames or a direct call, and the resulting path, position
 * or mesh is read back. The world and the assets are reached through shared globals, so a TestGame
 * has to exist before objects are created or templates added. The index set is plain data and is
 * tested without a game.
 */
#include <gtest/gtest.h>

#include <array>

#include "engine/data/assets.h"
#include "engine/loop/test_game.h"
#include "engine/physics/colliders.h"
#include "engine/storage/paths.h"
#include "engine/text/format.h"
#include "game/map/drawing/fast_data_structure.h"
#include "game/map/drawing/generate_mesh_layers.h"
#include "game/map/drawing/line_generator.h"
#include "game/map/drawing/map_control.h"
#include "game/map/drawing/smooth_follow_2d.h"
#include "game/map/drawing/texture_to_vertex_color.h"

namespace Vantor::ExplorationScoutMode {
namespace {

TEST(WayOverTheMap, LeadsOverWaypointsInSightAndNeverBack) {
  TestGame game;
  const auto put = [&](const char* tag, Vec3 place) -> SceneObject& {
    SceneObject& object = world->Create(tag);
    object.SetTag(tag);
    object.SetPosition(place);
    return object;
  };
  put("Beginning", {0, 0, 0});
  put("Vorhold", {0, 0, 40});
  // The places are given out of order on purpose: 30, 10, 20 has to become 10, 20, 30 in the path,
  // so an order taken from creation would fail.
  for (const float z : {30.f, 10.f, 20.f}) put("Waypoint", {0, 0, z});
  put("Waypoint", {0, 0, -2});  // near the path, but not at its end
  const SceneObject& blocked = put("Waypoint", {30, 0, 30});
  // The rock stands one unit from the waypoint at x = 30, close enough to block it. Such a
  // waypoint is switched off and left out of the path.
  game.Add<SphereCollider>("Rock").Owner().SetPosition({31, 0, 30});
  auto& way = game.Add<LineGenerator>();
  way.FindAllWaypoints();
  std::vector<float> steps;
  for (const Vec3 point : way.Path()) steps.push_back(point.z);
  EXPECT_EQ(steps, (std::vector<float>{0, 10, 20, 30, 40}));
  EXPECT_FALSE(blocked.ActiveItself());
  EXPECT_EQ(way.Line().size(), 25u);
  EXPECT_EQ(way.Line().back(), Vec3(0, 0, 40));
}

TEST(WayOverTheMap, IsDrawnAnewWhenASliderStrewsMoreWaypoints) {
  TestGame game;
  assets->AddText("strewn", R"({"type": "Template", "root": {"children": [
      {"name": "Start", "tag": "Beginning", "position": [0, 0, -30]}, {"name": "End", "tag": "Vorhold", "position": [0, 0, 30]},
      {"name": "Map", "components": [{"type": "ScriptGraphRunner"}]},
      {"name": "Way", "components": [{"type": "LineGenerator"}, {"type": "MapEvents", "scriptGraphRunner": "#Map", "lineGenerator": "#Way"},
        {"type": "MapControl", "scriptGraphRunner": "#Map"}]}]}})");
  SceneObject& way = *Instantiate(*assets->Find<SceneObject>("strewn")).Child("Way");
  game.Frames(1);
  const auto& line = *way.Find<LineGenerator>();
  way.Find<MapControl>()->SetNodesAmount(20);
  // The size is copied before the slider moves again, because `line` refers to the living
  // component and its path is replaced by the next change.
  const std::size_t many = line.Path().size();
  way.Find<MapControl>()->SetConnectNodes(false);
  game.Frames(1);
  EXPECT_GT(many, 4u);
  EXPECT_LT(line.Path().size(), many);
}

TEST(SmoothFollow2D, MovesJustEnough) {
  TestGame game;
  assets->AddText("eye",
                  R"({"type": "Template", "root": {"children": [{"name": "Target"}, {"name": "Eye", "components": [
      {"type": "SmoothFollow2D", "target": "#Target", "boundsWorldSpace": [-50, -50, 100, 100]}]}]}})");
  const SceneObject& both = Instantiate(*assets->Find<SceneObject>("eye"));
  // In the first case the target is 3 away and the eye moves only 1, which leaves a slack of 2. In
  // the second, 150 would draw it to 148, but the bounds run from -50 to -50 + 100 = 50 and stop
  // it there. The height of 0.5 lies within the slack, so y stays 0.
  for (const auto& [target, expected] : {std::pair(Vec3(3, 0, 0), Vec3(1, 0, 0)), {{150, 0.5f, 0}, {50, 0, 0}}}) {
    both.Child("Target")->SetPosition(target);
    game.Frames(1);
    EXPECT_EQ(both.Child("Eye")->Position(), expected);
  }
}

TEST(FastDataStructure, RemovesEachItemOnceAndGivesNoneWhenEmpty) {
  FastDataStructure set;
  set.AddRange(std::array{4, 7, 9, 9, 12, 15});
  // The 16 was not added, and removing it must do no harm. After 12, 15 and 4 are gone, 7 and 9
  // remain: the count of 2 shows that the doubled 9 was stored once. Two random removals then
  // empty the set.
  set.RemoveAll(std::array{12, 15, 16});
  EXPECT_TRUE(set.Remove(4));
  EXPECT_FALSE(set.Remove(4));
  EXPECT_EQ(set.Count(), 2);
  set.RemoveRandomElement();
  set.RemoveRandomElement();
  EXPECT_THROW(set.GetRandomElement(), InvalidOperation);
}

TEST(GenerateMeshLayers, GrowAlongTheNormals) {
  TestGame game;
  assets->AddText(
      "fur",
      R"({"type": "Template", "root": {"components": [{"type": "GenerateMeshLayers", "source": "models/hub/chest"}]}})");
  SceneObject& fur = Instantiate(*assets->Find<SceneObject>("fur"));
  fur.Find<GenerateMeshLayers>()->Generate();
  const auto& source = assets->Find<Mesh>("models/hub/chest")->Geometry();
  const auto& layers = fur.Find<MeshRenderer>()->Mesh->Geometry();
  EXPECT_EQ(layers.Vertices.size(), 16 * source.Vertices.size());
  // Each layer repeats the source's vertices, so its indices are shifted by whole vertex counts.
  // The sixteenth layer is shifted by 15 counts, and its last vertex lies about 7.5 out, which is
  // 15 steps of 0.5.
  EXPECT_EQ(layers.Indices.back(), source.Indices.back() + 15 * source.Vertices.size());
  EXPECT_NEAR(Distance(layers.Vertices.back().Position, source.Vertices.back().Position), 7.5f, 0.1f);
}

TEST(TextureToVertexColor, PaintsEachCornerInTheColourOfItsPlace) {
  TestGame game;
  engine::Picture picture(2, 1);
  picture.Pixels = {200, 0, 0, 255, 0, 100, 50, 255};
  engine::SavePng(engine::DataFolder() / "halves.png", picture);
  assets->AddText("flag", Format(R"({{"type": "Template", "root": {{"components": [
      {{"type": "TextureToVertexColor", "colorTexture": "{0}"}}]}}}})",
                                 (engine::DataFolder() / "halves.png").string()));
  SceneObject& flag = Instantiate(*assets->Find<SceneObject>("flag"));
  engine::MeshGeometry shape;
  // Texture coordinates are whole numbers up to 65535. The first corner stays at 0, and 30000 /
  // 65535 is about 0.46, so both fall on the left pixel with red 200. The third lies at the right
  // edge and takes red 0.
  shape.Vertices.resize(3);
  shape.Vertices[1].Uv[0] = 30000;
  shape.Vertices[2].Uv[0] = 65535;
  const auto plain = engine::MakeOwned<Mesh>(std::move(shape));
  auto& renderer = flag.Add<MeshRenderer>();
  renderer.Mesh = plain.get();
  flag.Find<TextureToVertexColor>()->CopyTextureToVertexColor();
  std::vector<int> reds;
  // The colours are read through the renderer, not through `plain`, since painting gives the
  // renderer a mesh of its own.
  for (const engine::MeshVertex& corner : renderer.Mesh->Geometry().Vertices) reds.push_back(corner.Colour[0]);
  EXPECT_EQ(reds, (std::vector{200, 200, 0}));
  EXPECT_EQ(plain->Geometry().Vertices[0].Colour[0], 255);  // the shared mesh keeps its colours
}

}  // namespace
}  // namespace Vantor::ExplorationScoutMode
