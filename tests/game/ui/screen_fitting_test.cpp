/*
 * Lays out boxes on a canvas, lets frames run and compares their corners with numbers worked out
 * by hand, so that rows, grids, pages and popups keep their places in tall and wide windows.
 * OnACanvas supplies the game and the canvas; a test adds a layout component and may resize the
 * window through engine::renderer. Corners are read after game.Frames or game.Run, the first
 * counting frames and the second seconds.
 */
#include "game/ui/framework/screen_fitting.h"

#include <gtest/gtest.h>

#include <cmath>
#include <set>

#include "engine/loop/test_game.h"
#include "engine/rendering/renderer.h"
#include "engine/ui/canvas.h"
#include "engine/ui/entrance.h"
#include "game/ui/framework/custom_canvas_scaler.h"
#include "game/ui/widgets/dynamic_rows_layout.h"
#include "game/ui/widgets/fitting_grid.h"
#include "game/ui/widgets/page_layout.h"

using namespace Vantor::UI;

namespace {

// The factor in all four cases is the height divided by 1920, however wide the screen: 2400 / 1920
// = 1.25 and 1536 / 1920 = 0.8.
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

// The row is 300 wide: A and B with a gap of 10 take 140 + 10 + 150 = 300, so C has to open a
// second row.
TEST_F(OnACanvas, RowsBreakWhereTheNextChildNoLongerFits) {
  auto& rows = Box("Rows", canvas, {300, 400});
  rows.Owner().Add<DynamicRowsLayout>();
  engine::RectTransform* boxes[] = {&Box("A", rows.Owner(), {140, 20}), &Box("B", rows.Owner(), {150, 20}),
                                    &Box("C", rows.Owner(), {10, 20})};
  game.Frames(3);
  const auto corner = [&](int i) {
    // Corner 1 is the upper left one. World y grows upwards, so the subtraction is turned round to
    // measure downwards from the top of the parent.
    const engine::Vec3 at = boxes[i]->WorldCorners()[1], origin = rows.WorldCorners()[1];
    return engine::Vec2(at.x - origin.x, origin.y - at.y);
  };
  EXPECT_EQ(corner(0), engine::Vec2(0, 0));
  EXPECT_EQ(corner(1), engine::Vec2(150, 0));  // the row is filled exactly
  EXPECT_EQ(corner(2), engine::Vec2(0, 60));
  // The layout sets the height itself: C asked for 20 and gets 50, which with the gap of 10 puts
  // the second row at 60.
  EXPECT_EQ(boxes[2]->Height(), 50);
}

TEST_F(OnACanvas, AGridShowsAllItsCellsWhateverTheWindow) {
  for (const engine::Vec2 room : {engine::Vec2(1000, 1380), {3333, 1380}, {500, 300}}) {
    auto& grid = Box("Grid", canvas, room);
    grid.SetAnchors(engine::Anchors::Centre);
    grid.Owner().Add<FittingGrid>();
    for (int count = 1; count <= 300; ++count) {
      Box("Cell", grid.Owner(), {100, 100});
      if (count > 20 && count < 300) continue;
      game.Frames(2);
      engine::Vec2 farthest(0);
      // Two cells with the same centre merge into one entry, so the size falls short of count when
      // cells lie on each other.
      std::set<std::pair<long, long>> places;
      for (const auto* const cell : grid.Owner().FindAllInChildren<engine::RectTransform>()) {
        if (cell == &grid) continue;
        const engine::Vec3 middle = cell->WorldCentre();
        places.emplace(std::lround(middle.x), std::lround(middle.y));
        for (const engine::Vec3& corner : cell->WorldCorners())
          farthest = glm::max(farthest, glm::abs(engine::Vec2(corner - grid.WorldCentre())));
      }
      EXPECT_EQ(places.size(), count);
      EXPECT_LE(farthest.x, room.x / 2 + 0.1f) << count;
      EXPECT_LE(farthest.y, room.y / 2 + 0.1f) << count;
    }
  }
}

TEST_F(OnACanvas, SectionsOfAPageStandSideBySideWhereThereIsRoom) {
  auto& page = Box("Page", canvas, {1080, 1500});
  page.Owner().Add<PageLayout>();
  engine::RectTransform* parts[] = {&Box("Head", page.Owner(), {984, 100}), &Box("Long", page.Owner(), {984, 500}),
                                    &Box("More", page.Owner(), {984, 50}), &Box("Next", page.Owner(), {984, 80})};
  for (const int section : {1, 3}) parts[section]->Owner().Add<BeginsColumn>();
  const auto corner = [&](int i) {
    const engine::Vec3 at = parts[i]->WorldCorners()[1], origin = page.WorldCorners()[1];
    return engine::Vec2(at.x - origin.x, origin.y - at.y);
  };
  game.Frames(3);
  // In one column the sections are centred, (1080 - 984) / 2 = 48 from the left, with a gap of 16
  // between them: 100 + 16 = 116, 116 + 500 + 16 = 632, 632 + 50 + 16 = 698.
  for (const auto& [part, top] : {std::pair(1, 116), {2, 632}, {3, 698}})
    EXPECT_EQ(corner(part), engine::Vec2(48, top));
  // Two columns of 984 and a gap of 48 fill 2016 exactly. Next goes left because the 100 there is
  // less than the 566 of Long and More with their gap.
  page.SetSize({2016, 1500});
  game.Frames(3);
  EXPECT_EQ(corner(0), engine::Vec2(0, 0));
  EXPECT_EQ(corner(1), engine::Vec2(1032, 0));
  EXPECT_EQ(corner(2), engine::Vec2(1032, 516));  // belongs to the section above it
  EXPECT_EQ(corner(3), engine::Vec2(0, 116));  // goes to the shorter column
}

TEST_F(OnACanvas, PagesAreLargerOnWideScreensAndAsBeforeWhenTheWindowIsTallAgain) {
  auto& window = game.Create("Window", &canvas).Add<engine::RectTransform>();
  window.SetMargins({0, 200, 0, 0});
  window.Owner().Add<LargerOnWideScreens>();
  const auto seen = [&] {
    const auto corners = window.WorldCorners();
    return engine::Rect{engine::Vec2(corners[0]), engine::Vec2(corners[2])};
  };
  game.Frames(3);
  const engine::Rect before = seen();
  engine::renderer->SetSize(3413, 1920);
  game.Frames(3);
  EXPECT_NEAR(window.Width(), 3413 / 1.4f, 1);  // larger units, so fewer of them
  EXPECT_NEAR(seen().Size().x, 3413, 1);
  EXPECT_NEAR(seen().Max.y, 1920 - 200, 1);
  engine::renderer->SetSize(1080, 1920);
  game.Frames(3);
  EXPECT_EQ(seen().Min, before.Min);
  EXPECT_EQ(seen().Max, before.Max);
}

TEST_F(OnACanvas, PagesLeaveRoomForTheSceneFromTheFrameInWhichTheWindowIsWide) {
  auto& page = game.Create("Page", &canvas).Add<engine::RectTransform>();
  page.Owner().Add<BesideScene>();
  auto& list = game.Create("List", &page.Owner()).Add<engine::RectTransform>();
  list.Owner().Add<LargerOnWideScreens>();
  auto& tabs = game.Create("Tabs", &page.Owner()).Add<engine::RectTransform>();
  tabs.Owner().Add<AcrossWindow>();
  // Left is where the page begins, Row the width of the list in its own units. At 3413 the page
  // takes the right 1904 pixels and the list is enlarged by 1.2, which leaves it about 1587 units.
  const struct {
    int Width, Height;
    float Left, Row;
  } cases[] = {{1080, 1920, 0, 1080},
               {3413, 1920, 3413 - 1904, 1904 / 1.2f},
               {1920, 1920, 1920 - 1080, 1080},
               {1296, 1920, 0, 1296}};
  for (const auto& c : cases) {  // the same window changes its size
    SCOPED_TRACE(c.Width);
    engine::renderer->SetSize(c.Width, c.Height);
    // One frame has to be enough; a layout that settles a frame later fails here.
    game.Frames(1);
    EXPECT_NEAR(page.WorldCorners()[0].x, c.Left, 1);
    EXPECT_NEAR(page.WorldCorners()[2].x, c.Width, 1);
    EXPECT_NEAR(list.WorldCorners()[0].x, c.Left, 1);
    EXPECT_NEAR(list.Width(), c.Row, 1);
    EXPECT_NEAR(tabs.WorldCorners()[0].x, 0, 1);
    EXPECT_NEAR(tabs.WorldCorners()[2].x, c.Width, 1);
  }
}

TEST_F(OnACanvas, PopupsKeepTheirSizeOnWideScreensHoweverOftenTheyCome) {
  engine::renderer->SetSize(3413, 1920);
  game.Frames(2);
  auto& popup = Box("Popup", canvas, {888, 600});
  popup.Owner().Add<LargerOnWideScreens>();
  auto& entrance = popup.Owner().Add<engine::Entrance>();
  game.Run(1);
  for (int time = 0; time < 2; ++time) {
    // A factor applied anew to an already enlarged popup would give 1.4 × 1.4 = 1.96 in the second
    // round.
    EXPECT_FLOAT_EQ(popup.Owner().LocalScale().x, 1.4f);
    entrance.Leave();
    game.Run(1);
    entrance.Enter();
    game.Run(1);
  }
}

TEST_F(OnACanvas, HighPopupsStayWhollyInAWideWindow) {
  engine::renderer->SetSize(3413, 1920);
  game.Frames(2);
  auto& popup = Box("Popup", canvas, {888, 1500});
  popup.SetAnchors({.Min = {0.5f, 0.54f}, .Max = {0.5f, 0.54f}});
  popup.Owner().Add<LargerOnWideScreens>();
  popup.Owner().Add<engine::Entrance>();
  game.Run(1);
  // At 1.4 the popup would be 2100 pixels high in a window of 1920, so the factor must be smaller
  // here, at most 1836 / 1500, about 1.22.
  EXPECT_GT(popup.Owner().LocalScale().x, 1);
  EXPECT_GE(popup.WorldCorners()[0].y, 0);
  EXPECT_LE(popup.WorldCorners()[2].y, 1920 - 84);  // its sign stands above it
}

TEST_F(OnACanvas, PartsAtOneEdgeGrowApart) {
  engine::renderer->SetSize(3413, 1920);
  auto& upper = Box("Upper", canvas, {136, 185});
  auto& lower = Box("Lower", canvas, {136, 185});
  upper.SetAnchoredPosition({32, -344});
  lower.SetAnchoredPosition({32, -560});
  for (auto* const part : {&upper, &lower}) part->Owner().Add<LargerOnWideScreens>();
  game.Frames(3);
  // The gap of 31 between them grows to 43.4. If they were enlarged without being moved, each
  // would be 259 high with tops 216 apart, and they would overlap.
  EXPECT_NEAR(upper.WorldCorners()[0].y - lower.WorldCorners()[1].y, 1.4f * (560 - 344 - 185), 1);
}

TEST_F(OnACanvas, ColumnsStayInTheMiddleOfWideScreens) {
  auto& column = Box("Column", canvas, {0, 0});
  column.Owner().Add<RectWidthLimiter>();
  EXPECT_EQ(column.Anchors().Min.x, 0);
  engine::renderer->SetSize(1920, 1080);
  game.Frames(2);
  // The column is as wide as a 1080 to 1920 screen of this height: 1080 × 1080 / 1920 = 607.5
  // pixels, 0.316 of the width, with 0.342 left on each side.
  EXPECT_NEAR(column.Anchors().Min.x, 0.342f, 0.001f);
  EXPECT_NEAR(column.Anchors().Max.x, 0.658f, 0.001f);
}

}  // namespace
