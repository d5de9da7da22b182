/*
 * Sends fingers, mouse, wheel, keys and typed text through the input and checks how the controls
 * answer. A touch goes to the topmost thing that catches it; canvas order, groups and clip areas
 * decide what that is, and a drag that scrolls takes the click away from buttons. Most tests run a
 * frame after building the controls, and the finger helpers run one after each event. Places are
 * in units of the reference canvas, with y growing upwards.
 */
#include <SDL_events.h>
#include <gtest/gtest.h>

#include "engine/data/assets.h"
#include "engine/ui/button.h"
#include "engine/ui/canvas_group.h"
#include "engine/ui/clip_area.h"
#include "engine/ui/drop_down.h"
#include "engine/ui/entry.h"
#include "engine/ui/image.h"
#include "engine/ui/interface.h"
#include "engine/ui/label.h"
#include "engine/ui/layout_group.h"
#include "engine/ui/scroll_view.h"
#include "engine/ui/slider.h"
#include "engine/ui/text/text_style.h"
#include "engine/ui/text_selection.h"
#include "engine/ui/toggle.h"
#include "ui/screen.h"

namespace engine {
namespace {

struct Touching : testing::Test {
  Button& MakeButton(Vec2 size, Vec2 place = Vec2(0), SceneObject* parent = nullptr) {
    RectTransform& box = Screen.Box(size, Anchors::Centre, parent);
    box.SetAnchoredPosition(place);
    auto& button = box.Owner().Add<Button>();
    button.Clicked.Add([this] { ++Clicks; });
    return button;
  }
  // Returns the clicks since the last call and sets the count back to zero, so each check stands
  // for itself.
  int Taken() { return std::exchange(Clicks, 0); }

  TestScreen Screen;
  int Clicks = 0;
  const Vec2 Middle{540, 960};
};

TEST_F(Touching, ClicksAButtonWhenTheFingerLiftsOnIt) {
  Button& button = MakeButton({300, 120});
  Screen.Frames(1);
  Screen.Finger(TouchPhase::Began, Middle);
  EXPECT_TRUE(button.Pressed());
  EXPECT_EQ(Taken(), 0);
  // The finger has moved by 100 but is still within the half width of 150, so lifting it counts as
  // a click. The drag below ends 400 away, far outside.
  Screen.Finger(TouchPhase::Ended, Middle + Vec2(100, 0));
  EXPECT_FALSE(button.Pressed());
  EXPECT_EQ(Taken(), 1);
  Screen.Drag(Middle, Middle + Vec2(0, 400));
  EXPECT_EQ(Taken(), 0);
  button.SetInteractable(false);
  Screen.Tap(Middle);
  button.Click();
  EXPECT_EQ(Taken(), 0);
}

TEST_F(Touching, ClicksAButtonOnceForTwoFingers) {
  MakeButton({300, 120});
  Screen.Frames(1);
  for (const TouchPhase phase : {TouchPhase::Began, TouchPhase::Ended}) {
    // Both fingers go down in one frame and up in another, and still the button may tell of one
    // click only.
    for (const int finger : {1, 2}) input->SendFinger(finger, phase, Middle, Time::Real());
    Screen.Frames(1);
  }
  EXPECT_EQ(Taken(), 1);
}

TEST_F(Touching, FindsSmallButtonsBesideTheirEdge) {
  MakeButton({40, 40});
  Screen.Frames(1);
  // The button ends 20 from its centre, yet a tap 55 away on both axes counts and one 65 away does
  // not. The touch area thus reaches past the edge, but only to a limit.
  Screen.Tap(Middle + Vec2(55, 55));
  EXPECT_EQ(Taken(), 1);
  Screen.Tap(Middle + Vec2(65, 0));
  EXPECT_EQ(Taken(), 0);
}

TEST_F(Touching, FindsAButtonOnItsLipAlsoWhereItLiesOnAnotherOne) {
  assets->AddText("with_lip", R"({"guid": "0f8b7f7e-52c4-4c0e-8a53-6a1f0c0b7d11", "type": "Slab", "LipHeight": 12})");
  bool isCardClicked = false;
  Button& card = MakeButton({800, 800});
  // The card must not add to the common count, which is left to the button on it.
  card.Clicked.RemoveAll();
  card.Clicked.Add([&] { isCardClicked = true; });
  MakeButton({600, 176}, {}, &card.Owner()).Owner().Add<Image>().SetSprite(assets->Find<Sprite>("with_lip"));
  Screen.Frames(1);
  // The button ends 88 below its centre and its lip 12 further down, at 100. A tap at 98 is on the
  // lip and belongs to the button, not to the card beneath. The taps at -102 and 92 are just
  // outside and must not count for it.
  Screen.Tap(Middle - Vec2(0, 98));
  EXPECT_EQ(Taken(), 1);
  EXPECT_FALSE(isCardClicked);
  for (const float beside : {-102.f, 92.f}) Screen.Tap(Middle + Vec2(0, beside));
  EXPECT_EQ(Taken(), 0);
}

TEST_F(Touching, FollowsTheOrderOfCanvases) {
  // While this canvas is off, the button belongs to the outer one, where the sheet made later lies
  // on top. Once on, with order 1, it comes before the sheet.
  MakeButton({300, 300}).Owner().Add<Canvas>([](Canvas& canvas) { canvas.SetEnabled(false); });
  Image& sheet = Screen.Create("Sheet", &Screen.Sheet).Add<Image>();
  Screen.Frames(1);
  Screen.Tap(Middle);
  EXPECT_EQ(Taken(), 1);
  sheet.SetCatchesTouches(true);
  Screen.Tap(Middle);
  EXPECT_EQ(Taken(), 0);
  auto* const canvas = Screen.Sheet.FindInChildren<Button>()->Owner().Find<Canvas>();
  canvas->SetOrder(1);
  canvas->SetEnabled(true);
  Screen.Frames(1);
  Screen.Tap(Middle);
  EXPECT_EQ(Taken(), 1);
}

TEST_F(Touching, StopsAtTheImageOnTop) {
  MakeButton({300, 300});
  Image& sheet = Screen.Create("Sheet", &Screen.Sheet).Add<Image>();
  Screen.Frames(1);
  Screen.Tap(Middle);
  EXPECT_EQ(Taken(), 1);
  sheet.SetCatchesTouches(true);
  Screen.Tap(Middle);
  EXPECT_EQ(Taken(), 0);
  auto& group = sheet.Owner().Add<CanvasGroup>();
  // The group overrules its image, so the sheet lets touches through although the image still
  // catches them.
  group.SetBlocksTouches(false);
  Screen.Tap(Middle);
  EXPECT_EQ(Taken(), 1);
}

TEST_F(Touching, AGroupSwitchesOffAllThatIsInIt) {
  SceneObject& panel = Screen.Create("Panel", &Screen.Sheet);
  auto& group = panel.Add<CanvasGroup>();
  MakeButton({300, 300}, Vec2(0), &panel);
  Screen.Frames(1);
  group.SetInteractable(false);
  Screen.Tap(Middle);
  EXPECT_EQ(Taken(), 0);
  group.SetInteractable(true);
  Screen.Tap(Middle);
  EXPECT_EQ(Taken(), 1);
}

TEST_F(Touching, ClicksAButtonEvenWhenAListenerOfTouchesFails) {
  MakeButton({300, 120});
  // The exception must neither leave the frame nor keep the click from the button.
  ui->Pressed.Add([](Vec2) { throw std::runtime_error("Test"); });
  Screen.Frames(1);
  EXPECT_NO_THROW(Screen.Tap(Middle));
  EXPECT_EQ(Taken(), 1);
}

TEST_F(Touching, ListenersMayRemoveEverybodyWhileTheyAreCalled) {
  Button& button = MakeButton({300, 300});
  // The counting listener from MakeButton runs first, then this one removes all, itself included,
  // while it is being called. The one added after it must no longer run, so the count is 1 and not
  // 2.
  button.Clicked.Add([&] { button.Clicked.RemoveAll(); });
  button.Clicked.Add([this] { ++Clicks; });
  button.Click();
  EXPECT_EQ(Taken(), 1);
  button.Click();
  EXPECT_EQ(Taken(), 0);
}

// A window 500 high over twenty rows of 100. The window is declared before the content because it
// is the parent of it, and both exist before the constructor body fills them. Clicked collects the
// numbers of the rows in the order of their clicks.
struct List : Touching {
  List() {
    Window.Owner().Add<ClipArea>();
    Content.SetFit(Fit::Height);
    Content.Owner().Add<VerticalLayout>();
    for (int i = 0; i < 20; ++i) {
      RectTransform& row = Screen.Box({0, 100}, Anchors::Stretch, &Content.Owner());
      row.Owner().Add<Button>().Clicked.Add([this, i] { Clicked.push_back(i); });
    }
    View = &Window.Owner().Add<ScrollView>([this](ScrollView& view) { view.SetContent(&Content); });
    Screen.Frames(2);
  }
  RectTransform& Window = Screen.Box({600, 500});
  RectTransform& Content = Screen.Box({0, 0}, Anchors::StretchTop, &Window.Owner());
  ScrollView* View;
  std::vector<int> Clicked;
};

TEST_F(List, AFingerThatMovesScrollsAndDoesNotClick) {
  // Position 1 is the top of the content and 0 its end.
  EXPECT_EQ(View->VerticalPosition(), 1);
  Screen.Drag(Middle, Middle + Vec2(0, 200));
  EXPECT_TRUE(Clicked.empty());
  EXPECT_LT(View->VerticalPosition(), 0.9f);
  EXPECT_GT(View->Velocity().y, 100);
  const float let = View->VerticalPosition();
  Screen.Frames(10);
  EXPECT_LT(View->VerticalPosition(), let);  // scrolls on after the finger is lifted
  View->StopMovement();
  View->SetVerticalPosition(0);
  Screen.Frames(1);
  // The window ends 250 below the middle, so this tap is just inside, on the last row.
  Screen.Tap({540, 960 - 249});
  EXPECT_EQ(Clicked, std::vector{19});
  Screen.Tap({540, 960 - 260});  // rows outside the visible window take no touches
  EXPECT_EQ(Clicked.size(), 1u);
}

TEST_F(Touching, ADragInAListDoesNotClickTheButtonAroundIt) {
  const Button& around = MakeButton({800, 800});
  RectTransform& window = Screen.Box({600, 500}, Anchors::Centre, &around.Owner());
  RectTransform& content = Screen.Box({600, 900}, Anchors::Centre, &window.Owner());
  window.Owner().Add<ScrollView>([&](ScrollView& view) { view.SetContent(&content); });
  Screen.Frames(2);
  // The drag ends well inside the large button, so without the list taking it over, lifting the
  // finger there would be a click.
  Screen.Drag(Middle, Middle + Vec2(0, 200));
  EXPECT_EQ(Taken(), 0);
}

TEST_F(List, StaysAtTheTopWhenItFits) {
  int rows = 0;
  // Only the first two rows stay, 200 in a window of 500. With nothing to scroll, both ends of the
  // range must mean the same place.
  Content.Owner().EachChild([&rows](SceneObject& row) { row.SetActive(++rows < 3); });
  Screen.Frames(60);
  const float top = Content.WorldCentre().y;
  for (const float position : {1.f, 0.f}) {
    View->SetVerticalPosition(position);
    EXPECT_NEAR(Content.WorldCentre().y, top, 0.01f);
  }
}

TEST_F(List, FollowsTheWheelOfAMouseThatIsOverIt) {
  // Moves the mouse to x at half height and then turns the wheel; negative notches scroll down.
  // The window spans 240 to 840, so 20 is beside it and 540 over it.
  const auto turn = [&](int x, int notches) {
    SDL_Event event{};
    event.type = SDL_MOUSEMOTION;
    event.motion.x = x;
    event.motion.y = 960;
    input->HandleEvent(event);
    event = {};
    event.type = SDL_MOUSEWHEEL;
    event.wheel.preciseY = static_cast<float>(notches);
    input->HandleEvent(event);
    Screen.Run(1);
  };
  turn(20, -2);
  EXPECT_EQ(View->VerticalPosition(), 1);
  turn(540, -2);
  EXPECT_LT(View->VerticalPosition(), 0.8f);
  // Four notches up are more than the two that went down, and the list must stop exactly at its
  // top.
  turn(540, 4);
  EXPECT_EQ(View->VerticalPosition(), 1);
}

TEST_F(List, GivesWayAtItsEndAndComesBackAlsoInAPause) {
  Time::SetScale(0);
  Screen.Finger(TouchPhase::Began, Middle);
  // The list is at its top already, so pulling down drags the content past its end and the
  // position rises above 1. It must come back although game time stands still.
  for (int i = 0; i < 10; ++i) Screen.Finger(TouchPhase::Moved, Middle - Vec2(0, 20 * i));
  EXPECT_GT(View->VerticalPosition(), 1.01f);
  Screen.Finger(TouchPhase::Ended, Middle - Vec2(0, 180));
  Screen.Run(1);
  EXPECT_EQ(View->VerticalPosition(), 1);
}

TEST_F(Touching, ASliderSnapsInsideItsOwnListener) {
  RectTransform& path = Screen.Box({400, 60});
  auto& slider = path.Owner().Add<Slider>([&](Slider& s) {
    s.SetKnob(&Screen.Box({60, 60}, Anchors::Centre, &path.Owner()));
  });
  std::vector<float> told;
  slider.Changed.Add([&](float value) {
    told.push_back(value);
    // The tap lies a little above the middle of the path, and rounding to quarters gives 0.5. This
    // calls the listener once more from within itself; there the value is already round, so
    // setting it again tells nobody and the calls end at two.
    slider.SetValue(std::round(value * 4) / 4);
  });
  Screen.Frames(1);
  Screen.Tap({540 - 200 + 230, 960});
  EXPECT_FLOAT_EQ(slider.Value(), 0.5f);
  ASSERT_EQ(told.size(), 2u);
  // The silent change makes 1 the current value, so the next line changes nothing and tells
  // nothing either.
  slider.SetWithoutEvent(1);
  slider.SetValue(1);
  EXPECT_EQ(told.size(), 2u);
}

TEST_F(Touching, ATypedNameKeepsToItsRules) {
  RectTransform& box = Screen.Box({400, 96});
  auto& shown = Screen.Create("Text", &box.Owner()).Add<Label>();
  auto& entry = box.Owner().Add<Entry>([&](Entry& e) { e.SetLabel(&shown); });
  entry.SetContent(EntryContent::Name);
  entry.SetCharacterLimit(5);
  Screen.Frames(1);
  // No entry is selected yet, so this text must not turn up later.
  input->SendText("nobody listens");
  Screen.Frames(1);
  Screen.Tap(Middle);
  EXPECT_TRUE(entry.Selected());
  // A name takes no angle bracket. The limit counts characters, not bytes: the letter of two bytes
  // counts once, and the sixth character is cut off.
  input->SendText("J<\xC3\xB6rgen");
  Screen.Frames(1);
  EXPECT_EQ(entry.Text(), "J\xC3\xB6rge");
  for (int i = 0; i < 4; ++i) {
    input->SendKey(Key::Backspace, true, Time::Real());
    Screen.Frames(1);
    input->SendKey(Key::Backspace, false, Time::Real());
    Screen.Frames(1);
  }
  EXPECT_EQ(shown.Text(), "J");
  Screen.Tap({100, 100});
  EXPECT_FALSE(entry.Selected());
}

TEST_F(Touching, MarksTheTextThatTheMouseIsDrawnOver) {
  RectTransform& box = Screen.Box({400, 200});
  auto& text = Screen.Create("Text", &box.Owner()).Add<Label>();
  text.SetStyle(assets->Find<TextStyle>("tools/console/text"));
  text.SetAlign(TextAlign::Left, TextAnchor::Top);
  text.SetText("one <color=#ff0000>two</color>\nthree");
  auto& selection = box.Owner().Add<TextSelection>([&](TextSelection& s) { s.SetLabel(&text); });
  Screen.Frames(1);
  const Vec2 corner = Middle + Vec2(-200, 100);
  // The drag begins behind the end of the second line and ends at glyph 4, the t of two, since
  // tags make no glyphs. The selection must come out in reading order and without markup.
  Screen.Drag(corner + Vec2(300, -54), corner + Vec2(text.Layout().Glyphs[4].Pen.x, -18));  // backwards
  EXPECT_EQ(selection.Text(), "two\nthree");
  Screen.Tap({100, 100});
  EXPECT_EQ(selection.Text(), "");
}

TEST_F(Touching, ADropDownTellsOnlyAnotherChoice) {
  SceneObject& object = Instantiate(*assets->Find<SceneObject>("ui/kit/drop_down"), &Screen.Sheet);
  auto& choice = *object.Find<DropDown>();
  choice.SetOptions({"Low", "Middle", "High"});
  std::vector<int> told;
  choice.Changed.Add([&](int index) { told.push_back(index); });
  Screen.Frames(2);
  // Both rounds open the list and choose the second row. The second time it is the current choice
  // already, so only one change is told.
  for (int i = 0; i < 2; ++i) {
    Screen.Tap(Middle);
    Screen.Frames(2);
    Screen.Tap(Middle - Vec2(0, 48 + 12 + 12 + 96 + 48));  // the second row
    Screen.Frames(2);
  }
  EXPECT_EQ(told, std::vector{1});
  EXPECT_EQ(object.FindInChildren<Label>()->Text(), "Middle");
}

}  // namespace
}  // namespace engine
