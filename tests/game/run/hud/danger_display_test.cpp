/*
 * Checks three separate parts of the run's display: the glowing frame that blends between named
 * looks, the name a health bar shows for its owner, and the row of danger stars. The frame is
 * built from JSON written in the test, while the stars come from the real HUD template. Time is
 * stepped by hand, so values can be read in the middle of a blend. The tests share no state.
 */
#include <gmock/gmock.h>

#include "engine/data/assets.h"
#include "engine/text/format.h"
#include "engine/ui/button.h"
#include "engine/ui/canvas.h"
#include "engine/ui/rect_transform.h"
#include "game/damage/abstract_health_bar_ui.h"
#include "game/run/hud/danger_level_hud.h"
#include "game/run/hud/ui_frame_manager.h"
#include "guards/guard_world.h"

namespace Vantor::UI {

// The root is pasted into the template's text, so it must be a complete JSON object. The new
// object hangs under a fresh Canvas.
static SceneObject& OnCanvas(TestGame& game, const std::string& root) {
  assets->AddText("part", R"({"type": "Template", "root": )" + root + "}");
  return Instantiate(*assets->Find<SceneObject>("part"), &game.Add<Canvas>().Owner());
}

TEST(UI_FrameManager, FadesToTheLookThatDataNames) {
  TestGame game;
  assets->AddText("looks", R"({"type": "UI_FrameData", "ProceduralFrameSettings": [
      {"Name": "Chased", "Color": "#FF0000FF", "FrameSize": 0.2}, {"Name": "Calm", "Color": "#FF000000"}]})");
  SceneObject& edge =
      OnCanvas(game, R"({"components": [{"type": "RectTransform"}, {"type": "Image", "Material": "ui/kit/edge_glow"},
      {"type": "UI_FrameManager", "Image": "#", "Looks": "looks", "FadeDuration": 0.5},
      {"type": "Button", "Clicked": [{"target": "#", "call": "SetFrame", "with": "Calm"},
                                      {"target": "#", "call": "LerpCurrentTo", "with": "Chased"}]}]})");
  const auto& image = *edge.Find<Image>();
  const auto size = [&] { return image.Material()->Values.Float("_FrameSize"); };
  // One click makes both calls in order: SetFrame puts on Calm at once, then LerpCurrentTo starts
  // from there towards Chased.
  edge.Find<Button>()->Clicked();
  EXPECT_EQ(image.Colour(), Colour::Hex(0xFF000000)) << "at once";
  game.Run(0.25);
  // Half of the 0.5 second fade has passed, so the size is halfway from 0 to 0.2. The tolerance
  // leaves room for about a frame of error.
  EXPECT_NEAR(size(), 0.1f, 0.02f);
  game.Run(0.3);
  EXPECT_FLOAT_EQ(size(), 0.2f);
  EXPECT_EQ(image.Colour(), Colour::Hex(0xFF0000FF));
  // The shared material asset must still hold 0: the blend has to write to the image's own
  // material.
  EXPECT_EQ(assets->Find<Material>("ui/kit/edge_glow")->Values.Float("_FrameSize"), 0) << "others wear it, too";
  // Sets a blend directly, without any time passing: halfway from 0.2 to 0.4 is 0.3.
  edge.Find<UI_FrameManager>()->SetLerpFrame({.FrameSize = 0.2f}, {.FrameSize = 0.4f}, 0.5f);
  EXPECT_FLOAT_EQ(size(), 0.3f);
}

// Null and a health source without a scene object must both give an empty name.
TEST(HealthBars, KnowWhoseHitPointsTheyShow) {
  Enemies::GuardWorld road;
  const Enemies::EnemyBody& guard = road.Put("stander", 45);
  EXPECT_EQ(AbstractHealthBarUI::GetNameOf(&guard), guard.Owner().Name());
  EXPECT_EQ(AbstractHealthBarUI::GetNameOf(&road.Runner().PawnHealth()), "") << "it is no component";
  EXPECT_EQ(AbstractHealthBarUI::GetNameOf(nullptr), "");
}

TEST(DangerLevelHUD, ShowsAStarForEachLevelInACentredRow) {
  Enemies::GuardWorld road;
  const SceneObject& danger = Instantiate(*assets->Find<SceneObject>("ui/views/run_hud")->Child("DangerLevel"),
                                          &road.World.game.Add<Canvas>().Owner());
  std::string told;
  auto& display = *danger.Find<DangerLevelHUD>();
  display.OnDangerStarted.Add([&] { told += "starts "; });
  display.OnDangerEnded.Add([&] { told += "ends "; });
  display.OnDangerLevelChanged.Add([&](int stars) { told += Format("{0} ", stars); });
  const auto places = [&] {
    std::vector<float> all;
    danger.EachChild([&](const SceneObject& star) {
      if (star.ActiveItself()) all.push_back(star.Find<RectTransform>()->AnchoredPosition().x);
    });
    return all;
  };
  // Pointwise also compares the number of stars, so a missing or extra one fails. The stars stand
  // 60 apart around 0: two at -30 and 30, three at -60, 0 and 60.
  const auto row = [](std::vector<float> goals) { return testing::Pointwise(testing::FloatNear(1), goals); };
  // The level is 2 from the start, yet no star may show until the runner has covered some ground.
  Enemies::EnemyGameplayManager::SetDangerLevelTo(2);
  road.Step(1);
  EXPECT_THAT(places(), testing::IsEmpty()) << "the first metres are quiet";
  ASSERT_TRUE(road.StepUntil([&] { return road.GetCurrentRunMeters() >= 50; }, 20));
  road.Step(1);
  EXPECT_THAT(places(), row({-30, 30}));
  Enemies::EnemyGameplayManager::SetDangerLevelTo(3);
  road.Step(1);
  EXPECT_THAT(places(), row({-60, 0, 60}));
  Enemies::EnemyGameplayManager::SetDangerLevelTo(1);
  road.Step(1);
  EXPECT_THAT(places(), row({0}));
  Enemies::EnemyGameplayManager::SetDangerLevelTo(0);
  road.Step(0.1f);
  EXPECT_THAT(places(), testing::IsEmpty());
  // The start is told before the first level above zero, and the end before the final 0. Going
  // from 3 to 1 is a plain change and ends nothing.
  EXPECT_EQ(told, "0 starts 2 3 1 ends 0 ");
}

}  // namespace Vantor::UI
