#include <gtest/gtest.h>

#include "engine/data/assets.h"
#include "engine/ui/button.h"
#include "engine/ui/canvas.h"
#include "engine/ui/canvas_group.h"
#include "game/run/hud/ui_frame_manager.h"
#include "guards/guard_world.h"

namespace Vantor::UI {

static SceneObject& OnCanvas(TestGame& game, const std::string& root) {
  assets->AddText("part", R"({"type": "Template", "root": )" + root + "}");
  return Instantiate(*assets->Find<SceneObject>("part"), &game.Add<Canvas>().Owner());
}

TEST(UI_FrameManager, FadesFromWhatIsSeenToTheLookThatDataNames) {
  TestGame game;
  assets->AddText("looks", R"({"type": "UI_FrameData", "ProceduralFrameSettings": [
      {"Name": "Chased", "Color": "#FF0000FF", "FrameSize": 0.2}, {"Name": "Calm", "Color": "#FF000000"}]})");
  SceneObject& edge =
      OnCanvas(game, R"({"components": [{"type": "RectTransform"}, {"type": "Image", "Material": "ui/kit/edge_glow"},
      {"type": "UI_FrameManager", "Image": "#", "Looks": "looks", "FadeDuration": 0.5},
      {"type": "Button", "Clicked": [{"target": "#", "call": "LerpCurrentTo", "with": "Chased"}]}]})");
  const auto& image = *edge.Find<Image>();
  const auto size = [&] { return image.Material()->Values.Float("_FrameSize"); };
  edge.Find<Button>()->Clicked();
  game.Run(0.25);
  EXPECT_NEAR(size(), 0.1f, 0.02f);
  game.Run(0.3);
  EXPECT_FLOAT_EQ(size(), 0.2f);
  EXPECT_EQ(image.Colour(), Colour::Hex(0xFF0000FF));
  EXPECT_EQ(assets->Find<Material>("ui/kit/edge_glow")->Values.Float("_FrameSize"), 0) << "others wear it, too";
}

TEST(ChaseDangerUIController, IsFullWithEachStarAndDrainsWithTheDanger) {
  Enemies::GuardWorld road;
  const SceneObject& bar =
      OnCanvas(road.World.game, R"({"components": [{"type": "RectTransform"}, {"type": "CanvasGroup"},
      {"type": "Image", "Fill": "Horizontal"}, {"type": "ChaseDangerUIController", "ChaseBarFill": "#", "ChaseUIFadeController": "#",
       "BarSegmentColors": ["#FFC93CFF", "#FF8A30FF"]}]})");
  const auto fill = [&] { return bar.Find<Image>()->FillAmount(); };
  const auto shown = [&] { return bar.Find<CanvasGroup>()->Alpha(); };
  road.Step(1);
  EXPECT_EQ(shown(), 0);
  Enemies::EnemyGameplayManager::SetDangerLevelTo(3);
  road.Step(1);
  EXPECT_GT(fill(), 0.95f);
  EXPECT_EQ(shown(), 1);
  road.Step(30);
  EXPECT_NEAR(fill(), 0.4f, 0.1f);
  Enemies::EnemyGameplayManager::SetDangerLevelTo(0);
  road.Step(1);
  EXPECT_EQ(shown(), 0);
}

}  // namespace Vantor::UI
