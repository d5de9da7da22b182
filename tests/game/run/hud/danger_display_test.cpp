#include <gmock/gmock.h>

#include "engine/data/assets.h"
#include "engine/ui/button.h"
#include "engine/ui/canvas.h"
#include "engine/ui/canvas_group.h"
#include "engine/ui/rect_transform.h"
#include "game/damage/abstract_health_bar_ui.h"
#include "game/run/hud/ui_frame_manager.h"
#include "guards/guard_world.h"

namespace Vantor::UI {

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
  edge.Find<Button>()->Clicked();
  EXPECT_EQ(image.Colour(), Colour::Hex(0xFF000000)) << "at once";
  game.Run(0.25);
  EXPECT_NEAR(size(), 0.1f, 0.02f);
  game.Run(0.3);
  EXPECT_FLOAT_EQ(size(), 0.2f);
  EXPECT_EQ(image.Colour(), Colour::Hex(0xFF0000FF));
  EXPECT_EQ(assets->Find<Material>("ui/kit/edge_glow")->Values.Float("_FrameSize"), 0) << "others wear it, too";
  edge.Find<UI_FrameManager>()->SetLerpFrame({.FrameSize = 0.2f}, {.FrameSize = 0.4f}, 0.5f);
  EXPECT_FLOAT_EQ(size(), 0.3f);
}

TEST(HealthBars, KnowWhoseHitPointsTheyShow) {
  Enemies::GuardWorld road;
  const Enemies::EnemyBody& guard = road.Put("stander", 45);
  EXPECT_EQ(AbstractHealthBarUI::GetNameOf(&guard), guard.Owner().Name());
  EXPECT_EQ(AbstractHealthBarUI::GetNameOf(&road.Runner().PawnHealth()), "") << "it is no component";
  EXPECT_EQ(AbstractHealthBarUI::GetNameOf(nullptr), "");
}

TEST(DangerLevelHUD, DrainsToANotchWhenALevelEnds) {
  Enemies::GuardWorld road;
  const SceneObject& danger = Instantiate(*assets->Find<SceneObject>("ui/views/run_hud")->Child("DangerLevel"),
                                          &road.World.game.Add<Canvas>().Owner());
  const auto fill = [&] { return danger.Child("Bar/Fill")->Find<Image>()->FillAmount(); };
  const auto notches = [&] {
    std::vector<float> places;
    danger.Child("Bar/Notches")->EachChild([&](const SceneObject& notch) {
      if (notch.ActiveItself()) places.push_back(notch.Find<RectTransform>()->Anchors().Min.x);
    });
    return places;
  };
  const auto shown = [&] { return danger.Find<CanvasGroup>()->Alpha(); };
  const auto top = [](const SceneObject& part) { return part.Find<RectTransform>()->WorldCorners()[1].y; };
  const auto runTo = [&](int metres) {
    ASSERT_TRUE(road.StepUntil([&] { return road.GetCurrentRunMeters() >= metres; }, 20));
  };
  Enemies::EnemyGameplayManager::SetDangerLevelTo(1);
  runTo(40);
  EXPECT_EQ(shown(), 0) << "the first metres are quiet";
  runTo(60);
  EXPECT_EQ(shown(), 1);
  EXPECT_THAT(notches(), testing::IsEmpty());

  Enemies::EnemyGameplayManager::SetDangerLevelTo(3);
  road.Step(0.1f);
  EXPECT_GT(fill(), 0.95f);
  EXPECT_GT(danger.Child("Head")->LocalScale().x, 1.2f);
  EXPECT_LT(top(*danger.Child("Head")), top(danger) + 5) << "the multiplier of the score is above it";
  ASSERT_THAT(notches(), testing::Pointwise(testing::FloatNear(0.001f), {1 / 3.f, 2 / 3.f}));
  ASSERT_TRUE(road.StepUntil([&] { return road.Director->DangerLevel() == 2; }, 30));
  road.Step(0.05f);
  EXPECT_NEAR(fill(), 2 / 3.f, 0.01f);
  EXPECT_THAT(notches(), testing::Pointwise(testing::FloatNear(0.001f), {1 / 3.f}));
  Enemies::EnemyGameplayManager::SetDangerLevelTo(0);
  road.Step(1);
  EXPECT_EQ(shown(), 0);
}

}  // namespace Vantor::UI
