#include "game/ui/framework/screen_fitting.h"

#include <gtest/gtest.h>

#include "engine/loop/test_game.h"
#include "engine/rendering/renderer.h"
#include "engine/ui/canvas.h"
#include "game/ui/framework/custom_canvas_scaler.h"
#include "game/ui/widgets/dynamic_rows_layout.h"

using namespace Vantor::UI;

namespace {

TEST(CustomCanvasScaler, CountsNoScreenAsMuchWiderThanTheReference) {
  engine::TestGame game;
  game.Create("Canvas").Add<engine::Canvas>();
  auto& scaler = game.Add<CustomCanvasScaler>("Scaler");
  const struct {
    engine::Vec2 Screen;
    float Expected;
  } cases[] = {{{1080, 1920}, 1}, {{1080, 2400}, 1.25f}, {{1536, 2048}, 2048 / 1920.f}, {{2048, 1536}, 0.8f}};
  for (const auto& c : cases) EXPECT_FLOAT_EQ(scaler.ScaleFor(c.Screen), c.Expected) << c.Screen.x;
}

class OnACanvas : public testing::Test {
 protected:
  OnACanvas() { canvas.Add<engine::Canvas>(); }
  engine::RectTransform& Box(std::string name, engine::SceneObject& parent, engine::Vec2 size) {
    auto& box = game.Create(std::move(name), &parent).Add<engine::RectTransform>();
    box.SetAnchors(engine::Anchors::TopLeft);
    box.SetSize(size);
    return box;
  }
  engine::TestGame game;  // 1080 × 1920
  engine::SceneObject& canvas = game.Create("Canvas");
};

TEST_F(OnACanvas, RowsBreakWhereTheNextChildNoLongerFits) {
  auto& rows = Box("Rows", canvas, {300, 400});
  rows.Owner().Add<DynamicRowsLayout>();
  engine::RectTransform* boxes[] = {&Box("A", rows.Owner(), {140, 20}), &Box("B", rows.Owner(), {150, 20}),
                                    &Box("C", rows.Owner(), {10, 20})};
  game.Frames(3);
  const auto corner = [&](int i) {
    const engine::Vec3 at = boxes[i]->WorldCorners()[1], origin = rows.WorldCorners()[1];
    return engine::Vec2(at.x - origin.x, origin.y - at.y);
  };
  EXPECT_EQ(corner(0), engine::Vec2(0, 0));
  EXPECT_EQ(corner(1), engine::Vec2(150, 0));  // fills the row exactly
  EXPECT_EQ(corner(2), engine::Vec2(0, 60));
  EXPECT_EQ(boxes[2]->Height(), 50);
}

TEST_F(OnACanvas, ColumnsStayInTheMiddleOfWideScreens) {
  auto& column = Box("Column", canvas, {0, 0});
  column.Owner().Add<RectWidthLimiter>();
  EXPECT_EQ(column.Anchors().Min.x, 0);
  engine::renderer->SetSize(1920, 1080);
  game.Frames(2);
  EXPECT_NEAR(column.Anchors().Min.x, 0.342f, 0.001f);
  EXPECT_NEAR(column.Anchors().Max.x, 0.658f, 0.001f);
}

}  // namespace
