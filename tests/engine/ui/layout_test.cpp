/*
 * Builds small trees of rectangles on a test screen, runs a few frames and compares sizes and
 * corners with sums done by hand. Rectangles follow their anchors and parents, layout groups share
 * out space among children, and the canvas scales everything to the real screen. The number of
 * frames before a check matters: it is the time that a layout is allowed to take.
 */
#include <gtest/gtest.h>

#include "engine/ui/image.h"
#include "engine/ui/label.h"
#include "engine/ui/layout_group.h"
#include "engine/ui/text/text_style.h"
#include "ui/screen.h"

namespace engine {
namespace {

TEST(Rectangle, HasItsPlaceOnTheScreenInPixels) {
  TestScreen screen(540, 960);
  RectTransform& corner = screen.Box({200, 100}, Anchors::TopRight);
  // On the canvas of 1080 by 1920 the lower left corner is at 1080 - 40 - 200 = 840 and 1920 - 20
  // - 100 = 1800. The screen has half that size, hence 420 and 900.
  corner.SetAnchoredPosition({-40, -20});
  screen.Frames(1);
  const auto corners = corner.WorldCorners();
  EXPECT_EQ(corners[0], Vec3(420, 900, 0));  // lower left, at half the reference size
  EXPECT_EQ(corners[2], Vec3(520, 950, 0));
}

TEST(Rectangle, TellsItsNewSizeInTheCallThatChangesItsParent) {
  TestScreen screen;
  RectTransform& panel = screen.Box({400, 300});
  RectTransform& filling = screen.Create("Filling", &panel.Owner()).Add<RectTransform>();
  // The margins are left, top, right and bottom. With the panel at 600 by 500 this leaves 600 - 10
  // - 30 = 560 and 500 - 20 - 40 = 440, and no frame has to pass first.
  filling.SetMargins({10, 20, 30, 40});
  panel.SetSize({600, 500});
  EXPECT_EQ(filling.Size(), Vec2(560, 440));
  EXPECT_EQ(filling.WorldCorners()[0], Vec3(540 - 300 + 10, 960 - 250 + 40, 0));
}

TEST(Rectangle, StaysWhereTheGamePutItsObjectAndSoDoesACopy) {
  TestScreen screen;
  RectTransform& coin = screen.Box({50, 50});
  screen.Frames(1);
  coin.Owner().SetPosition({100, 200, 0});
  screen.Frames(2);
  EXPECT_EQ(coin.WorldCentre(), Vec3(100, 200, 0));
  EXPECT_EQ(coin.AnchoredPosition(), Vec2(100 - 540, 200 - 960));
  // The copy must take over the place that the game has set, not the one from the anchors at the
  // start.
  SceneObject& copy = Instantiate(coin.Owner(), &screen.Sheet);
  screen.Frames(2);
  EXPECT_EQ(copy.Position(), Vec3(100, 200, 0));
}

TEST(Layout, SharesOutARowWithoutGapsForHiddenParts) {
  TestScreen screen;
  RectTransform& row = screen.Box({1000, 100});
  row.Owner().Add<HorizontalLayout>([](HorizontalLayout& line) {
    line.SetPadding({20, 0, 20, 0});
    line.SetSpacing(10);
  });
  RectTransform& first = screen.Box({200, 60}, Anchors::Centre, &row.Owner());
  RectTransform& hidden = screen.Box({200, 60}, Anchors::Centre, &row.Owner());
  RectTransform& rest = screen.Box({0, 0}, Anchors::Centre, &row.Owner());
  rest.Owner().Add<LayoutElement>().SetGrow(1);
  hidden.Owner().SetActive(false);
  screen.Frames(1);
  // Inside the padding 960 are left. The first part and one gap take 210, so 750 remain; a hidden
  // part costs neither width nor gap. Once it is shown, 960 - 400 - 20 = 540.
  EXPECT_EQ(rest.Width(), 750);
  EXPECT_EQ(first.WorldCorners()[0], Vec3(40 + 20, 960 - 30, 0));
  hidden.Owner().SetActive(true);
  screen.Frames(1);
  EXPECT_EQ(rest.Width(), 540);
  // Now 460 lie inside the padding and 440 without the gaps. The last part keeps its least width
  // of 300, and the other two share 140.
  row.SetSize({500, 100});
  rest.Owner().Find<LayoutElement>()->SetMin(0, 300);
  first.Owner().Add<LayoutElement>().SetMin(0, 50);
  hidden.Owner().Add<LayoutElement>().SetMin(0, 50);
  screen.Frames(2);
  EXPECT_EQ(rest.Width(), 300);
  EXPECT_EQ(first.Width(), 70) << "the others make room for the least that it needs";
}

TEST(Layout, SettlesInTheThirdFrameAlsoWhilePaused) {
  TestScreen screen;
  Time::SetScale(0);
  RectTransform& list = screen.Box({600, 0});
  list.Owner().Add<VerticalLayout>().SetSpacing(8);
  list.SetFit(Fit::Height);
  for (int i = 0; i < 5; ++i) screen.Box({0, 40}, Anchors::Stretch, &list.Owner());
  screen.Frames(3);
  EXPECT_EQ(list.Height(), 5 * 40 + 4 * 8);
  // The list is 232 high, so its top is 116 above the middle. The centre of the fifth row is 4 *
  // 48 + 20 = 212 below that.
  EXPECT_EQ(list.Owner().Child(4)->Position().y, 960 - 96);
}

// Counts the horizontal passes and lays nothing out itself.
struct Observed : LayoutGroup {
  void CalculateLayoutInputVertical() override {}
  void SetLayoutHorizontal() override { ++Times; }
  void SetLayoutVertical() override {}
  int Times = 0;
};

TEST(Layout, RestsWhileNothingChangesSize) {
  TestScreen screen;
  Register<Observed>("Observed");
  RectTransform& box = screen.Box({100, 100});
  auto& observed = box.Owner().Add<Observed>();
  Image& image = screen.Create("Image", &box.Owner()).Add<Image>();
  screen.Frames(2);
  const int before = observed.Times;
  for (int i = 0; i < 10; ++i) {  // moving, fading and filling cause no new layout
    box.SetAnchoredPosition({float(i), 0});
    image.SetAlpha(0.1f * float(i));
    image.SetFillAmount(0.1f * float(i));
    screen.Frames(1);
  }
  EXPECT_EQ(observed.Times, before);
  box.SetSize({200, 100});
  screen.Frames(1);
  EXPECT_EQ(observed.Times, before + 1);
}

TEST(Layout, MakesRoomForTextThatComesLaterAndTakesASecondLine) {
  TestScreen screen;
  RectTransform& panel = screen.Box({300, 0});
  panel.Owner().Add<VerticalLayout>();
  panel.SetFit(Fit::Height);
  auto& label = screen.Create("Text", &panel.Owner()).Add<Label>();
  label.SetStyle(assets->Find<TextStyle>("ui/text/reading"));
  screen.Frames(1);
  EXPECT_EQ(panel.Height(), 0);
  label.SetText("Short");
  screen.Frames(1);
  EXPECT_EQ(panel.Height(), 44);
  label.SetText("Somewhat too long for it");
  screen.Frames(1);
  EXPECT_EQ(panel.Height(), 88);
  // Emptying the label first makes sure that the height checked at the end comes from the text of
  // the key.
  label.SetText("");
  screen.Frames(1);
  label.SetKey("Popup_Ok");
  screen.Frames(1);
  EXPECT_EQ(panel.Height(), 44);
}

TEST(Canvas, ShowsTheReferenceSizeOnEveryScreen) {
  // The scale is the smaller of width / 1080 and height / 1920, so the canvas is never smaller
  // than the reference and grows along one side only. For 720 by 960 it is 0.5, which gives 1440
  // by 1920.
  for (const auto& [width, height, canvas] :
       {std::tuple(540, 960, Vec2(1080, 1920)), std::tuple(1080, 2520, Vec2(1080, 2520)),
        std::tuple(1440, 1920, Vec2(1440, 1920)), std::tuple(720, 960, Vec2(1440, 1920))}) {
    TestScreen screen(width, height);
    screen.Frames(1);
    EXPECT_EQ(screen.Sheet.Find<RectTransform>()->Size(), canvas);
  }
}

}  // namespace
}  // namespace engine
