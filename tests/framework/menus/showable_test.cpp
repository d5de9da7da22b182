/*
 * Drives menus through showing, hiding, focus and destruction, and compares the order of their
 * callbacks with the expected text. Panel and the Hidden listener report through Say, and Said
 * returns what has gathered since it was last asked, so each check covers the steps after the
 * previous one. Time passes through the test game alone, which lets a test stop in the middle of a
 * fade.
 */
#include <gtest/gtest.h>

#include "engine/data/assets.h"
#include "engine/input/input.h"
#include "engine/loop/test_game.h"
#include "engine/loop/time.h"
#include "framework/menus/menu.h"
#include "framework/menus/textbox_with_resizing_background.h"
#include "said.h"

using namespace engine;
using namespace Ostrel::Nembra::GameCore;

namespace {

struct Panel final : Menu {
  void HandleShowCompleted() override { Say("shown"); }
  void HandleHideCompleted() override { Say("hid"); }
  // With Leaves set, the base class handles the key as well, and the same press then reaches the
  // panel below.
  void OnBackPressed() override {
    Say("back " + Name());
    if (Leaves) Menu::OnBackPressed();
  }
  bool Leaves = false;
  void Focus(bool on) { SetHasFocus(on); }
  void Use(bool realtime) { UseRealtime_ = realtime; }
};

// The members are built in the order they are declared: the game first, then the object, its
// CanvasGroup and the panel. The constructor's body runs last and clears whatever was said while
// they were set up.
struct Panels : testing::Test {
  Panels() {
    said.clear();
    panel.Hidden.Add([] { Say("Hidden"); });
  }
  TestGame game;
  SceneObject& object = game.Create("Panel");
  CanvasGroup& group = object.Add<CanvasGroup>();
  // The comma makes sure that the type is registered before it is added.
  Panel& panel = (Register<Panel>("Panel"), object.Add<Panel>());
};

TEST_F(Panels, SwitchOffOnceTheyHaveFaded) {
  panel.Show();
  game.Run(0.3);
  EXPECT_EQ(Said(), "shown ");
  panel.Hide();
  // A second Hide during the fade must not report twice.
  panel.Hide();
  // Shown turns false as soon as hiding begins, but the object stays active until the fade is
  // over.
  EXPECT_TRUE(panel.IsHiding() && !panel.Shown() && object.ActiveItself());
  game.Run(0.3);
  EXPECT_EQ(Said(), "hid Hidden ");
  EXPECT_FALSE(object.ActiveItself());
  EXPECT_EQ(group.Alpha(), 0);
}

TEST_F(Panels, TurnRoundWhenShownWhileTheyHide) {
  panel.Show();
  game.Run(0.3);
  panel.Hide();
  game.Run(0.1);
  const float alpha = group.Alpha();
  EXPECT_LT(alpha, 1);
  panel.Show();
  // The step is tiny, so alpha must still be close to where hiding left it. A fade that started
  // again from 0 or 1 would show here.
  game.Step(0.001);
  EXPECT_NEAR(group.Alpha(), alpha, 0.05);
  game.Run(0.5);
  // The hiding that was broken off reports nothing, while each completed show reports once.
  EXPECT_EQ(Said(), "shown shown ");
  EXPECT_TRUE(object.ActiveItself() && panel.Shown());
}

TEST_F(Panels, StayWhenTheyAreShownAgainAsSoonAsTheyHaveHidden) {
  panel.Show();
  panel.Show();
  game.Run(0.3);
  EXPECT_EQ(Said(), "shown ");
  // Show is called from inside the event that ends the hiding. The object must not be switched off
  // after that, or the panel would count as shown but be inactive.
  panel.Hidden.Add([&] { panel.Show(); });
  panel.Hide();
  game.Run(1);
  EXPECT_EQ(Said(), "hid Hidden shown ");
  EXPECT_TRUE(panel.Shown() && object.ActiveItself());
}

TEST_F(Panels, FadeInAPauseWhenTheyUseRealTime) {
  panel.Use(true);
  // Scaled time stands still, so the fade can end only by real time.
  Time::SetScale(0);
  panel.Show();
  game.Run(0.3);
  EXPECT_EQ(Said(), "shown ");
}

TEST_F(Panels, TellThatTheyHidWhenTheyAreDestroyedMeanwhile) {
  panel.Show();
  // Destroyed while showing, a panel says nothing. Destroyed while hiding, as the second one
  // below, it still reports that it hid, though no frame has passed for the fade.
  Destroy(&object);
  game.Frames(2);
  EXPECT_EQ(Said(), "");
  SceneObject& other = game.Create("Other");
  other.Add<CanvasGroup>();
  auto& second = other.Add<Panel>();
  second.Show();
  second.Hide();
  Destroy(&other);
  game.Frames(2);
  EXPECT_EQ(Said(), "hid ");
}

TEST_F(Panels, HearTheBackKeyOnlyWithTheFocus) {
  // The key is also released, so that the next call counts as a new press.
  const auto press = [&] {
    input->SendKey(Key::Escape, true, Time::Real());
    game.Frames(3);
    input->SendKey(Key::Escape, false, Time::Real());
    game.Frames(2);
  };
  press();
  panel.Focus(true);
  press();
  EXPECT_EQ(Said(), "back Panel ");
  auto& above = game.Create("Above").Add<Panel>();
  // The panel that took the focus last hears the key, and the first one stays silent until the
  // upper one passes the press on.
  above.Focus(true);
  press();
  EXPECT_EQ(Said(), "back Above ");
  above.Leaves = true;
  press();
  EXPECT_EQ(Said(), "back Above back Panel ");
}

TEST_F(Panels, GrowWithTheirTextInTheSameFrame) {
  assets->AddText("bubble",
                  R"({"guid": "00000000-0000-0000-0000-000000000002", "type": "Template", "root": {"name": "Bubble",
    "components": [{"type": "Canvas"}, {"type": "TextboxWithResizingBackground", "Text": "#Back/Text", "Background": "#Back"}],
    "children": [{"name": "Back", "components": [{"type": "RectTransform", "Anchors": "Centre", "Fit": "Both"}, {"type": "HorizontalLayout"}],
      "children": [{"name": "Text", "components": [{"type": "Label", "Style": "ui/text/reading"}]}]}]}})");
  SceneObject& bubble = Instantiate(*assets->Find<SceneObject>("bubble"));
  auto& textbox = *bubble.Find<TextboxWithResizingBackground>();
  // The width is read straight after the text is set, with no frame in between, so the layout has
  // to be up to date by then.
  const auto widthWith = [&](const char* text) {
    textbox.SetText(text);
    return bubble.Child("Back")->Find<RectTransform>()->Width();
  };
  const float narrow = widthWith("Hi");
  EXPECT_GT(narrow, 0);
  EXPECT_GT(widthWith("Mind the gap"), 2 * narrow);
}

TEST_F(Panels, OpenFromATemplateAndGoOnceTheyHaveHidden) {
  // Naming Menu as the base lets the template below set the inherited "StartShown".
  struct Closed final : Menu {
    static void Describe(TypeBuilder<Closed>& type) { type.Base<Menu>(); }
  };
  Register<Closed>("ClosedMenu");
  assets->AddText("popup",
                  R"({"guid": "00000000-0000-0000-0000-000000000001", "type": "Template", "root": {"name": "Popup",
    "components": [{"type": "CanvasGroup"}, {"type": "ClosedMenu", "StartShown": false}]}})");
  auto& opener = game.Add<MenuOpener>("Opener");
  // The Ref becomes empty once the menu is destroyed, which the last checks rely on.
  Ref<Menu> menu = &opener.OpenMenu(*assets->Find<SceneObject>("popup")->Find<Menu>());
  game.Run(0.5);
  EXPECT_TRUE(menu->Shown() && menu->Owner().ActiveInScene());  // although its template starts hidden
  opener.CloseMenu(*menu);
  // A tenth of a second is too short for the fade, so the menu must still exist. It goes after the
  // fade has ended.
  game.Step(0.1);
  EXPECT_TRUE(menu);
  game.Run(0.3);
  EXPECT_FALSE(menu);
}

}  // namespace
