/*
 * Covers several separate helpers: loading assets with retries, season content found by name,
 * debug drawing, colour mixes for colour blindness and checks on scene names. Loading and drawing
 * depend on the frame loop, so those tests run frames between asking for something and checking
 * it.
 */
#include <gtest/gtest.h>

#include "engine/data/assets.h"
#include "engine/loop/test_game.h"
#include "framework/debug/gizmos_helper.h"
#include "framework/debug/validation_utilities.h"
#include "framework/effects/colorblind_post_process.h"
#include "framework/files/season_content.h"

namespace Ostrel::Nembra::Utilities {
namespace {

TEST(AddressablesManagers, TryAgainAsOftenAsAsked) {
  TestGame game;
  int failures = 0, loaded = 0;
  const auto load = [&](std::string key, int tryCount) {
    AddressablesManager<SoundClip>::GetAssetByKey(
        key, [&](SoundClip&) { ++loaded; }, [&](std::exception_ptr) { ++failures; }, {}, tryCount);
    // Gives the load and its retries time to finish, so the counters are final when load returns.
    game.Frames(20);
  };
  load("sounds/nothing", 0);
  EXPECT_EQ(failures, 1);
  load("sounds/nothing", 2);
  // The count is of further tries: 2 means three attempts in all, and each one reports its
  // failure, so 1 + 3 = 4.
  EXPECT_EQ(failures, 4);
  load("sounds/coin", 2);
  EXPECT_EQ(loaded, 1);
  EXPECT_EQ(failures, 4);
}

TEST(SeasonContent, IsFoundByNameOnceItWasFetched) {
  TestGame game;
  // The label "Season2" fits the database's CurrentSeason of 2, which is how the fetch finds this
  // template.
  assets->AddText("season/chest",
                  R"({"guid": "00000000-0000-0000-0000-0000000000c1", "type": "Template", "labels": ["Season2"],
                                      "root": {"name": "Chest"}})");
  assets->AddText("season/database",
                  R"({"guid": "00000000-0000-0000-0000-0000000000c2", "type": "AssetsDatabase", "CurrentSeason": 2})");
  assets->AddText("season/shelf",
                  R"({"guid": "00000000-0000-0000-0000-0000000000c3", "type": "Template", "root": {"components": [
      {"type": "FetchRemoteContentAndLoadIntoDatabase", "assetsDatabase": "season/database"},
      {"type": "InstatiateGOFromDatabase", "AssetsDatabase": "season/database", "ObjectName": "Chest"}]}})");
  SceneObject& shelf = Instantiate(*assets->Find<SceneObject>("season/shelf"));
  auto& fetch = *shelf.Find<FetchRemoteContentAndLoadIntoDatabase>();
  fetch.OnButtonClicked();
  // Switching the object off breaks off the load begun by the first click.
  shelf.SetActive(false);  // after an interrupted load the button still works
  shelf.SetActive(true);
  fetch.OnButtonClicked();
  game.Frames(5);
  shelf.Find<InstatiateGOFromDatabase>()->InstantiateAsset();
  // The fetched template is found by its name and its copy is placed under the shelf.
  ASSERT_EQ(shelf.ChildCount(), 1);
  EXPECT_EQ(shelf.Child(0)->Name(), "Chest(Clone)");
}

TEST(DebugVisualizers, DrawTheShapesOfTheirContexts) {
  TestGame game;
  auto& visualizer = DebugVisualizer::Instance();
  EXPECT_EQ(&DebugVisualizer::Instance(), &visualizer);
  auto& context = visualizer.GetNewContext();
  context.WireCube(Zero, One, NoRotation, {1, 0, 0, 1});
  const Vec3 points[] = {Zero, Up, One};
  EXPECT_EQ(visualizer.GlobalContext.MultiPointLine(points, 0.1f, {})->Points.size(), 3u);
  const auto ray = context.Ray(Zero, Zero, {}, 0.1f, 20, 0.2f);
  // A ray without length keeps its zero direction, where normalising would divide by zero.
  EXPECT_EQ(ray->Direction, Zero);
  game.Frames(2);
  // Clearing only lets go of the ray. Its origin point still exists, so it can be added again.
  context.Clear();
  EXPECT_TRUE(ray->OriginPoint);
  context.Add(ray);
  // Destroying a context, unlike clearing it, also destroys the objects of the shapes in it.
  visualizer.DestroyContext(context);
  EXPECT_FALSE(ray->OriginPoint);
  visualizer.DestroyContext(visualizer.GlobalContext);
  // The global context outlives a request to destroy it and keeps its line.
  EXPECT_EQ(visualizer.GlobalContext.Drawables.size(), 1u);
}

TEST(GizmosHelpers, DrawForOneFrameInTheColourAndPlaceOfTheirScopes) {
  TestGame game;
  const Colour red{1, 0, 0, 1};
  // Holds a reference to the list that is refilled each frame, so it stays good after frames have
  // run.
  const TriangleList& list = DebugVisualizer::ThisFrame().List;
  {
    // Both scopes hold until the block ends, one for the colour and one for the place. They add
    // up, as the second does not undo the first.
    const GizmosHelper::DrawScope colour(red);
    const GizmosHelper::DrawScope place(glm::translate(Mat4(1), Vec3(100, 0, 0)));
    GizmosHelper::DrawArrow(Zero, Up, 0.1f, 0.2f, 20);
  }
  const std::size_t count = list.Vertices.size();
  ASSERT_GT(count, 0u);
  for (const FlatVertex& vertex : list.Vertices) {
    EXPECT_EQ(vertex.Colour, red.Bytes());
    // The arrow points straight up and its widest size is 0.2, so x stays well within 1 of the
    // shifted origin.
    EXPECT_NEAR(vertex.Position.x, 100, 1);
  }
  GizmosHelper::DrawArrow(Zero, Up, 0.1f, 0.2f, 20);
  // Outside the block the shift is gone and the arrow stands at the origin.
  EXPECT_NEAR(list.Vertices.back().Position.x, 0, 1);
  EXPECT_EQ(list.Vertices.size(), 2 * count);
  game.Frames(1);
  GizmosHelper::DrawArrow(Zero, Up, 0.1f, 0.2f, 20);
  // The new frame began with an empty list, so one arrow is left, not three.
  EXPECT_EQ(list.Vertices.size(), count);
}

TEST(ColorblindPostProcesses, KeepTheBrightnessOfGrey) {
  TestGame game;
  for (int mode = 0; mode <= 9; ++mode) {
    const ColorblindSettings mix = ColorblindPostProcess::GetChannelMix(static_cast<ColorblindMode>(mode));
    // Grey has equal red, green and blue, so a row that sums to 1 gives the same value back. The
    // tolerance allows for rounded weights.
    for (const Vec4 row : {mix.RedMix, mix.GreenMix, mix.BlueMix})
      EXPECT_NEAR(row.x + row.y + row.z, 1, 0.0011f) << mode;
    ColorblindPostProcess::SetColorblindMode(static_cast<ColorblindMode>(mode));
  }
}

TEST(ValidationUtilities, ExplainWrongSceneNames) {
  using GameCore::ValidationUtilities;
  TestGame game;
  // Each name breaks a different rule and has its own message, so the order of the checks matters
  // where a name could break several.
  const std::pair<const char*, const char*> cases[] = {
      {"", "Enter a scene name"},
      {"a/Runner", "The scene cannot exist as a path. Please only enter the scenes name"},
      {"Runner.scene", "The scene name cannot contain a path extension. Please remove the extension"},
      {"NoSuchScene", "The scene is not contained in build settings. Please add the scene to your build settings"}};
  for (const auto& [name, expected] : cases) {
    std::string message;
    EXPECT_FALSE(ValidationUtilities::ValidateSceneName(name, message));
    EXPECT_EQ(message, expected);
  }
  using enum GameCore::ValidationHooks;
  // Import cannot be combined with another hook here, though it is accepted alone below.
  EXPECT_THROW(GameCore::RunAsValidationAttribute(OnImport | OnBuild), InvalidArgument);
  EXPECT_NO_THROW(GameCore::RunAsValidationAttribute(OnPlay | OnBuild));
  EXPECT_NO_THROW(GameCore::RunAsValidationAttribute{OnImport});
}

}  // namespace
}  // namespace Ostrel::Nembra::Utilities
