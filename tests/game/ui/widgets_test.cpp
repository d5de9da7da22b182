/*
 * Checks in-game widgets by building small scenes from JSON templates, driving them with simulated
 * time, taps and keys, and reading back texts, positions and events. The fixture sets up a game, a
 * canvas and a text table; richer fixtures derive from it and add a page for the keyboard frame or
 * a gallery. Nothing moves by itself here: animations, layout, loading and input advance when a
 * test runs the game for some seconds or frames, so an assertion placed directly after a call
 * checks what that call does at once. Positions are worked out for the fixture's screen size.
 */
#include <gtest/gtest.h>

#include <map>

#include "engine/data/assets.h"
#include "engine/errors/errors.h"
#include "engine/input/input.h"
#include "engine/loop/test_game.h"
#include "engine/loop/time.h"
#include "engine/rendering/renderer.h"
#include "engine/ui/button.h"
#include "engine/ui/canvas.h"
#include "engine/ui/canvas_group.h"
#include "engine/ui/image.h"
#include "engine/ui/interface.h"
#include "engine/ui/label.h"
#include "engine/ui/layout_group.h"
#include "engine/ui/scroll_view.h"
#include "engine/ui/slider.h"
#include "framework/objects/part_of.h"
#include "game/characters/character_trait_data_raw.h"
#include "game/perks/perk_wrapper.h"
#include "game/perks/power_icon_with_tooltip.h"
#include "game/server_clock.h"
#include "game/ui/effects/number_counter_animation.h"
#include "game/ui/effects/sheen_animation.h"
#include "game/ui/effects/show_hide_off_screen_tween.h"
#include "game/ui/effects/ui_gem_controller.h"
#include "game/ui/widgets/big_number_abbreviator.h"
#include "game/ui/widgets/choosing_frame.h"
#include "game/ui/widgets/gallery_scroll_view.h"
#include "game/ui/widgets/hold_to_press_button.h"
#include "game/ui/widgets/localized_text_helper.h"
#include "game/ui/widgets/progress_scroll.h"
#include "game/ui/widgets/sprites_loading_extensions.h"
#include "game/ui/widgets/things_to_press.h"
#include "game/ui/widgets/timer_ui.h"
#include "game/ui/widgets/ui_tooltip.h"

namespace Vantor::UI {
namespace {

// The first value is the least number that gets shortened, so 9999 stays whole with a limit of
// 10000. Rounding happens after the unit is chosen: 999999 / 1000 = 999.999 becomes "1000K" and
// does not move up to "1M". 2147483647 is the largest int, and -5 lies below even a limit of 0.
TEST(BigNumbers, AreWrittenBriefly) {
  for (const auto& [least, number, text] :
       std::initializer_list<std::tuple<int, int, const char*>>{{1000, 999, "999"},
                                                                {1000, 1000, "1K"},
                                                                {1000, 1500, "1.5K"},
                                                                {1000, 1234567, "1.23M"},
                                                                {1000, 999999, "1000K"},
                                                                {1000, 2147483647, "2.15B"},
                                                                {10000, 9999, "9999"},
                                                                {10000, 10000, "10K"},
                                                                {0, -5, "-5"}}) {
    EXPECT_EQ(BigNumberAbbreviator(least).AbbreviateBigNumber(number), text);
  }
}

// The minus sign must not count as a digit: -123 has four characters but only three digits, so a
// comma after the sign would be wrong.
TEST(NumberCounter, SetsCommas) {
  for (const auto& [number, text] : std::initializer_list<std::pair<int, const char*>>{
           {0, "0"}, {999, "999"}, {1000, "1,000"}, {1234567, "1,234,567"}, {-123, "-123"}}) {
    EXPECT_EQ(NumberCounterAnimation::FormatNumberWithCommas(number), text);
  }
}

// Widgets made from their files, on a screen of 1080 x 1920.
struct Widgets : testing::Test {
  // The members are built before this body runs, so the game and the sheet exist by now.
  Widgets() {
    renderer->SetSize(1080, 1920);
    Sheet.Add<Canvas>();
    Sheet.Add<CanvasScaler>();
    assets->AddText("texts/widgets",
                    R"({"guid": "a", "type": "StringTable", "labels": ["texts"], "Texts": {"Misc_Days": "days"}})");
  }
  // Registers the JSON object in root as a new template and puts an instance of it on the sheet.
  // The counter gives each call its own address and guid (test1, test2 and so on), so a test or a
  // derived fixture can make several objects without one template taking the place of another.
  SceneObject& Make(const std::string& root) {
    const std::string address = "test" + std::to_string(++Made);
    assets->AddText(address, R"({"guid": ")" + address + R"(", "type": "Template", "root": )" + root + "}");
    return Instantiate(*assets->Find<SceneObject>(address), &Sheet);
  }

  // The order of these members matters: Sheet is created through Game, and both must exist before
  // a derived fixture calls Make in its own member initializers.
  TestGame Game;
  SceneObject& Sheet = Game.Create("Canvas");
  int Made = 0;
};

// Having no key at all is passed through as no text, which is different from a key that the table
// lacks.
TEST_F(Widgets, AMissingTextIsNoText) {
  EXPECT_TRUE(LocalizedTextHelper::Exists("Misc_Days"));
  EXPECT_FALSE(LocalizedTextHelper::Exists("Misc_Weeks"));
  EXPECT_EQ(LocalizedTextHelper::Localize(std::nullopt), std::nullopt);
}

// Above two days the time is rounded to whole days: 71 h is 2.96 days and reads 3, while 60 h is
// exactly 2.5 and reads 2. The limits belong to the finer form, so 48 h is still "2d 0h" and 24 h
// is still "24h 0m". 5.05 h is 5 h and 0.05 * 60 = 3 min.
TEST_F(Widgets, ACountdownSaysHowMuchIsLeft) {
  SceneObject& object = Make(R"({"components": [{"type": "Label"}, {"type": "TimerUI", "TimeLeft": "#"}]})");
  auto& timer = *object.Find<TimerUI>();
  for (const auto& [hours, text] : std::initializer_list<std::pair<double, const char*>>{{83, "3 days"},
                                                                                         {71, "3 days"},
                                                                                         {60, "2 days"},
                                                                                         {48, "2d 0h"},
                                                                                         {29, "1d 5h"},
                                                                                         {24, "24h 0m"},
                                                                                         {5.05, "5h 3m"},
                                                                                         {3599 / 3600., "59m 59s"}}) {
    // The same timer is started again for each row, and the label must be right without a frame in
    // between.
    timer.Init(TimeSpan::FromHours(hours), "Left: ");
    EXPECT_EQ(object.Find<Label>()->Text(), std::string("Left: ") + text);
  }
}

// A countdown that starts below zero shows zero and raises its event inside Init, then once more
// while the game runs. Listeners therefore have to bear a second call.
TEST_F(Widgets, ACountdownThatIsOverSaysSoAtOnceAndOnceMore) {
  SceneObject& object = Make(R"({"components": [{"type": "Label"}, {"type": "TimerUI", "TimeLeft": "#"}]})");
  int ended = 0;
  // The listener has to be added before Init, or it would miss the event that Init itself raises.
  object.Find<TimerUI>()->OnCountdownEnded.Add([&] { ++ended; });
  object.Find<TimerUI>()->Init(TimeSpan::FromSeconds(-5));
  EXPECT_EQ(ended, 1);
  EXPECT_EQ(object.Find<Label>()->Text(), "0m 0s");
  Game.Run(5);
  EXPECT_EQ(ended, 2);
}

// Init is called while the object is inactive. The server clock then moves 60 seconds on, past the
// 30 of the countdown, so 1.5 seconds after activation the end must have been noticed, and exactly
// once.
TEST_F(Widgets, ACountdownStartedBeforeItIsShownRunsOnceItIs) {
  SceneObject& object =
      Make(R"({"active": false, "components": [{"type": "Label"}, {"type": "TimerUI", "TimeLeft": "#"}]})");
  int ended = 0;
  object.Find<TimerUI>()->OnCountdownEnded.Add([&] { ++ended; });
  object.Find<TimerUI>()->Init(TimeSpan::FromSeconds(30));
  Progression::ServerClock::SetServerTimeOffset(60);
  object.SetActive(true);
  Game.Run(1.5);
  EXPECT_EQ(ended, 1);
}

TEST_F(Widgets, ACounterArrivesExactlyAndStartsFromItsFormerTarget) {
  SceneObject& object = Make(
      R"({"components": [{"type": "Label"}, {"type": "NumberCounterAnimation", "StartDelay": 1, "Duration": 1}]})");
  auto& counter = *object.Find<NumberCounterAnimation>();
  counter.SetTargetValue(2000000001);
  counter.StartAnimation();
  Game.Run(0.9);
  EXPECT_EQ(object.Find<Label>()->Text(), "");
  Game.Run(1.2);
  EXPECT_EQ(object.Find<Label>()->Text(), "2,000,000,001");
  // The former target, 100, becomes the start of the next count. Half of the duration later the
  // label is midway to 200, so this call does not wait for the start delay. The tolerance of 3
  // allows for the length of a frame.
  counter.SetTargetValue(100);
  counter.PlayAnimationToTargetValue(200);
  Game.Run(0.5);
  EXPECT_NEAR(std::stoi(object.Find<Label>()->Text()), 150, 3);
}

// Stopping in the middle of a pass must put the light back at its exact starting place, -620, and
// not leave it where it happened to be.
TEST_F(Widgets, AGleamThatStopsLeavesTheButton) {
  SceneObject& light = Make(
      R"({"components": [{"type": "RectTransform", "Anchors": "Centre", "Position": [-620, 0], "Size": [132, 280]},
    {"type": "SheenAnimation", "EndValue": 2400, "Duration": 2}]})");
  auto& gleam = *light.Find<SheenAnimation>();
  gleam.ShowAnimation();  // before the first layout
  Game.Run(3);
  EXPECT_GT(light.LocalPosition().x, -500) << "in its second pass";
  gleam.StopAnimation();
  Game.Run(0.1);
  EXPECT_EQ(light.LocalPosition().x, -620);
}

// 0.25 s of a 0.5 s hold fills half of the image. Letting go then counts as failed and empties the
// image without waiting for a frame, whereas letting go after the hold is complete must not add a
// "failed".
TEST_F(Widgets, AHeldButtonActsOnlyAfterItsTime) {
  SceneObject& object = Make(R"({"components": [{"type": "Image", "Fill": "Horizontal"},
    {"type": "HoldToPressButton", "HoldTime": 0.5, "ButtonFill": [{"ButtonFill": "#"}]}]})");
  auto& button = *object.Find<HoldToPressButton>();
  std::string heard;
  button.OnHoldStarted.Add([&] { heard += "started "; });
  button.OnHoldFailed.Add([&] { heard += "failed "; });
  button.OnHoldComplete.Add([&] { heard += "complete "; });
  button.OnPointerDown({});
  Game.Run(0.25);
  EXPECT_NEAR(object.Find<Image>()->FillAmount(), 0.5f, 0.05f);
  button.OnPointerUp({});
  EXPECT_EQ(object.Find<Image>()->FillAmount(), 0);
  button.OnPointerDown({});
  Game.Run(0.6);
  button.OnPointerUp({});
  EXPECT_EQ(heard, "started failed started complete ");

  // Losing interactability during a hold empties the image within a few frames, although the
  // pointer is still down. What this hold has reported is cleared before the next press, which
  // must report nothing.
  button.OnPointerDown({});
  Game.Run(0.25);
  button.SetInteractable(false);
  Game.Frames(3);
  EXPECT_EQ(object.Find<Image>()->FillAmount(), 0);
  button.OnPointerUp({});
  heard.clear();
  button.OnPointerDown({});
  button.OnPointerUp({});
  EXPECT_EQ(heard, "") << "it can't be pressed now";
}

// The content stays at least 15% of the width away from the sides: on 1080 that is 162 on the left
// and 918 on the right, so 54 and 1026 are moved there and 540 is kept. The height is never moved
// in these cases. The content is mirrored in x near the left edge and in y near the top instead.
TEST_F(Widgets, ATooltipKeepsAwayFromTheEdges) {
  SceneObject& object = Instantiate(*assets->Find<SceneObject>("ui/widgets/tooltip"), &Sheet);
  auto& tooltip = *object.Find<UI_Tooltip>();
  const SceneObject& content = *object.Child("Shown/Place");
  EXPECT_FALSE(object.Child("Shown")->ActiveInScene());
  Time::SetScale(0);  // tooltips have to open in a pause, too
  for (const auto& [x, y, at, mirrored] :
       {std::tuple(54.f, 900.f, 162.f, Vec3(-1, 1, 1)), std::tuple(540.f, 900.f, 540.f, Vec3(1, 1, 1)),
        std::tuple(1026.f, 1800.f, 918.f, Vec3(1, -1, 1))}) {
    tooltip.Show({x, y}, "", "What it does");
    Game.Run(0.4);
    EXPECT_NEAR(content.Position().x, at, 0.01f);
    EXPECT_NEAR(content.Position().y, y, 0.01f);
    EXPECT_EQ(content.LocalScale(), mirrored);
    // An empty title hides its object, so that it takes no room above the details.
    EXPECT_FALSE(content.Child("Bubble/Details/Texts/Title")->ActiveItself());
  }
  // The margin is measured on the tooltip's own rectangle, not on the screen. That now spans 540
  // to 1080, so 15% of 540 is 81, and 560 is moved to 621.
  object.Find<RectTransform>()->SetAnchorMin({0.5f, 0});  // a page beside the scene
  tooltip.Show({560, 900}, "", "What it does");
  Game.Run(0.4);
  EXPECT_NEAR(content.Position().x, 540 + 81, 0.01f);
  EXPECT_EQ(content.LocalScale(), Vec3(-1, 1, 1));
}

// The size is read directly after Show, so the layout has to be done within that call and not in
// the next frame.
TEST_F(Widgets, ATooltipIsAsLargeAsItsWords) {
  SceneObject& object = Instantiate(*assets->Find<SceneObject>("ui/widgets/tooltip"), &Sheet);
  const auto sizeFor = [&](const std::string& words) {
    object.Find<UI_Tooltip>()->Show({540, 900}, "", words);
    return object.Child("Shown/Place/Bubble")->Find<RectTransform>()->Size();
  };
  const std::string twice = "This one is so long that it needs another line.";
  // The long text is measured first, so the short one also proves that the bubble shrinks again.
  // 560 is the width at which the long text breaks into another line.
  const Vec2 large = sizeFor(twice), small = sizeFor("Soon");
  EXPECT_EQ(large.x, 560);
  EXPECT_LT(small.x, 200);
  EXPECT_LT(small.y, large.y);
  // Going back to the long text must give the same size as before, with nothing kept from the
  // short one.
  EXPECT_EQ(sizeFor(twice), large);
}

// Tapping the button that opened the tooltip closes it and must not open it again with the same
// tap. Tapping another button closes the tooltip and presses that button too, so one tap does
// both.
TEST_F(Widgets, TheTapThatClosesATooltipStillPressesAnotherButton) {
  SceneObject& object = Make(R"({"components": [{"type": "RectTransform"}], "children": [
    {"name": "Gift", "components": [{"type": "RectTransform", "Anchors": "BottomLeft", "Size": [200, 200]}, {"type": "Button"}]},
    {"name": "Take", "components": [{"type": "RectTransform", "Anchors": "TopRight", "Size": [200, 200]}, {"type": "Button"}]},
    {"extends": "ui/widgets/tooltip", "name": "Tooltip"}]})");
  input->SetScreen({1080, 1920}, 160);
  int taken = 0;
  object.Child("Gift")->Find<Button>()->Clicked.Add([&] {
    object.Child("Tooltip")->Find<UI_Tooltip>()->Show({100, 100}, "Coins", "To spend");
  });
  object.Child("Take")->Find<Button>()->Clicked.Add([&] { ++taken; });
  // These are the centres of the two buttons, which are 200 wide and high and lie in opposite
  // corners of the screen.
  const Vec2 onGift{100, 100}, onTake{980, 1820};
  for (const auto& [place, isShown, timesTaken] : {std::tuple(onGift, true, 0), std::tuple(onGift, false, 0),
                                                   std::tuple(onGift, true, 0), std::tuple(onTake, false, 1)}) {
    // The wait before each tap lets the opening or closing that the former tap began come to its
    // end.
    Game.Run(0.4);
    for (const TouchPhase phase : {TouchPhase::Began, TouchPhase::Ended}) {
      input->SendFinger(1, phase, place, Time::Real());
      Game.Frames(1);
    }
    EXPECT_EQ(object.Child("Tooltip/Shown")->ActiveInScene(), isShown);
    EXPECT_EQ(taken, timesTaken);
  }
}

// Right stands beside the golden button, and a slider lies below both.
struct Frames : Widgets {
  // Page and Pressed are both built before this body, so the listeners can refer to them. Each
  // press appends the button's name, which keeps the order and the number of presses.
  Frames() {
    for (const char* const name : {"Far", "Gold", "Right"})
      Page.Child(name)->Find<Button>()->Clicked.Add([this, name] { Pressed += name; });
    Game.Frames(1);
  }
  // A key goes down and up again, with two frames after each so that the page can react before the
  // test looks.
  void Press(Key key) {
    for (const bool down : {true, false}) {
      input->SendKey(key, down, Time::Real());
      Game.Frames(2);
    }
  }
  // Gives an empty string where nothing is framed, so that tests can compare names without
  // checking for null.
  std::string Framed() const {
    const SceneObject* const framed = PartOf<ChoosingFrame>(Page).Framed();
    return framed ? framed->Name() : "";
  }
  SceneObject& Page = Make(
      R"({"components": [{"type": "RectTransform"}, {"type": "ChoosingFrame"}], "children": [
    {"extends": "ui/kit/button", "name": "Far", "at": "Centre", "place": [0, 600]},
    {"extends": "ui/kit/gold_button", "name": "Gold", "at": "Centre", "place": [-200, 0]},
    {"extends": "ui/kit/button", "name": "Right", "at": "Centre", "place": [200, 0]},
    {"extends": "ui/kit/slider", "name": "Slider", "at": "Centre", "place": [200, -300], "min": 0, "max": 1, "value": 0.5}]})");
  std::string Pressed;
};

// The first arrow only brings the frame to the golden button and does not move it. From Far, the
// other two buttons lie equally far down, 600 below and 200 to either side, and the golden one is
// taken. Right is not reached from Far by the right arrow, as it lies far more below than beside
// it.
TEST_F(Frames, GoToTheNearestThingThatWayAndStayWhereNothingLies) {
  Game.Run(0.1);
  EXPECT_EQ(Framed(), "") << "before the first key";
  const std::pair<Key, const char*> steps[] = {
      {Key::DownArrow, "Gold"},   {Key::LeftArrow, "Gold"}, {Key::RightArrow, "Right"},
      {Key::RightArrow, "Right"}, {Key::UpArrow, "Far"},    {Key::UpArrow, "Far"},
      {Key::RightArrow, "Far"},   {Key::DownArrow, "Gold"}, {Key::DownArrow, "Slider"}};
  for (const auto& [key, expected] : steps) {
    Press(key);
    EXPECT_EQ(Framed(), expected);
  }
  const auto& slider = PartOf<engine::Slider>(*Page.Child("Slider"));
  // On a slider, left and right change the value instead of moving the frame. Enter has nothing to
  // press there, so it goes to the golden button, yet the frame stays on the slider.
  Press(Key::LeftArrow);
  EXPECT_LT(slider.Value(), 0.5f);
  Press(Key::Enter);
  EXPECT_EQ(Pressed, "Gold");
  EXPECT_EQ(Framed(), "Slider");
}

// Enter presses the golden button even before any frame is shown, and the frame is then there for
// the arrow to start from. Once the framed button is gone, the frame moves to what is nearest to
// it: the slider is 300 away from Right, Far about 632.
TEST_F(Frames, StayAfterAPressAndGoOnOnlyIfTheButtonIsGone) {
  Press(Key::Enter);
  EXPECT_EQ(Pressed, "Gold") << "at once";
  Press(Key::RightArrow);
  Press(Key::Enter);
  Press(Key::Enter);
  EXPECT_EQ(Pressed, "GoldRightRight");
  Page.Child("Gold")->SetActive(false);
  Page.Child("Right")->SetActive(false);
  Game.Frames(2);
  EXPECT_EQ(Framed(), "Slider");
}

// While the tooltip is open nothing is framed, and the Enter that closes it is used up by that.
// Otherwise Right would be recorded twice and the tooltip would open again.
TEST_F(Frames, ReturnToWhatHasOpenedATooltip) {
  auto& tooltip = *Instantiate(*assets->Find<SceneObject>("ui/widgets/tooltip"), &Page).Find<UI_Tooltip>();
  Page.Child("Right")->Find<Button>()->Clicked.Add([&] { tooltip.Show({100, 100}, "Coins", "To spend"); });
  Press(Key::DownArrow);
  Press(Key::RightArrow);
  for (const char* const expected : {"", "Right"}) {  // the second press closes the tooltip
    Press(Key::Enter);
    Game.Run(0.4);
    EXPECT_EQ(Framed(), expected);
  }
  EXPECT_EQ(Pressed, "Right");
}

// The touch at {1, 1} is in a corner where no button lies, so it hides the frame without pressing
// anything. With the golden button gone too, Enter may only bring the frame back, since the player
// can't see what it would press.
TEST_F(Frames, AreHiddenByATouchAndThenPressNothingUnseen) {
  Press(Key::DownArrow);
  Press(Key::RightArrow);
  for (const TouchPhase phase : {TouchPhase::Began, TouchPhase::Ended}) {
    input->SendFinger(1, phase, {1, 1}, Time::Real());
    Game.Frames(2);
  }
  EXPECT_EQ(Framed(), "");
  Page.Child("Gold")->SetActive(false);
  Press(Key::Enter);
  EXPECT_EQ(Pressed, "");
  EXPECT_NE(Framed(), "");
}

// Thirty rows of 200 are at least 6000 high, far more than the screen, so position 0.5 is in the
// middle of a list that really scrolls. The unchanged position shows that the first frame appears
// without scrolling the list away from there.
TEST_F(Frames, BeginInAListWhereThePlayerHasScrolledTo) {
  std::string rows;
  for (int row = 0; row < 30; ++row)
    rows += std::string(row ? "," : "") + R"({"extends": "ui/kit/button", "name": "Row", "size": [900, 200]})";
  SceneObject& page = Make(R"({"components": [{"type": "RectTransform"}, {"type": "ChoosingFrame"}], "children": [
      {"extends": "ui/kit/scroll", "name": "List", "children": [)" +
                           rows + "]}]}");
  // The page of the fixture has a frame of its own and must not answer the key as well.
  Page.SetActive(false);
  for (auto* const row : page.FindAllInChildren<Button>()) row->Clicked.Add([] {});
  Game.Frames(2);
  auto& list = PartOf<ScrollView>(*page.Child("List"));
  list.SetVerticalPosition(0.5f);
  Press(Key::DownArrow);
  EXPECT_TRUE(PartOf<ChoosingFrame>(page).Framed());
  EXPECT_FLOAT_EQ(list.VerticalPosition(), 0.5f);
}

// Touches the text at 5% and 95% of its diagonal, close to two opposite corners, and expects the
// hub button to be found from both, even where the text reaches beyond it.
TEST_F(Widgets, TheNameOfAButtonInTheHubBelongsToItAlsoWhereItIsWider) {
  SceneObject& object = *Make(R"({"components": [{"type": "RectTransform"}], "children": [
    {"extends": "ui/kit/hub_button", "name": "Season", "text": "Road of Lanterns", "place": [400, -400]}]})")
                             .Child("Season/Button");
  Game.Frames(3);
  const auto corners = object.Child("Text")->Find<RectTransform>()->WorldCorners();
  for (const float along : {0.05f, 0.95f}) {
    const SceneObject* const touched = ui->Touched(Vec2(Lerp(corners[0], corners[2], along)));
    ASSERT_TRUE(touched);
    EXPECT_EQ(touched->FindInParents<Button>(), object.Find<Button>());
  }
}

TEST_F(Widgets, APowerIconShowsTheLatestPower) {
  SceneObject& object = Make(R"({"components": [{"type": "Image"}, {"type": "Button"},
    {"type": "PowerIconWithTooltip", "Icon": "#", "Frame": "#", "Button": "#", "FallbackIcon": "icons/lock"}]})");
  auto& icon = *object.Find<PowerIconWithTooltip>();
  const auto shown = [&] {
    Game.Frames(4);
    return object.Find<Image>()->Sprite();
  };
  // An item without an icon gets the fallback. The frames in shown() give the picture time to
  // load.
  icon.Initialize(InventoryItem(ItemData{}), nullptr);
  EXPECT_EQ(shown(), assets->Find<Sprite>("icons/lock"));
  const auto gem = std::make_shared<InventoryItem>(ItemData{.Properties = {.Strings = {{"icon", "icons/gem"}}}});
  // The second call comes before the first picture can land. Whichever finishes loading later, the
  // heart has to stay.
  icon.Initialize(*gem, nullptr);
  icon.Initialize(Characters::CharacterTraitDataRaw{.icon = "icons/heart"}, nullptr);
  EXPECT_EQ(shown(), assets->Find<Sprite>("icons/heart"));
  icon.Initialize(Perks::PerkWrapper({.InventoryItem = gem}), nullptr);
  EXPECT_EQ(object.Find<Image>()->Sprite(), assets->Find<Sprite>("icons/gem")) << "known icons are there at once";
}

// Choosing A, then B, then A again shows that a button can be used again after another one was
// chosen. The half second covers the animation, after which the button must be interactable again.
TEST_F(Widgets, AChosenButtonIsClickedOnceItsAnimationIsOver) {
  SceneObject& group = Make(R"({"components": [{"type": "MultiSelectButtonGroup"}], "children": [
    {"name": "A", "components": [{"type": "Button"}]}, {"name": "B", "components": [{"type": "Button"}]}]})");
  int clicks = 0;
  Game.Frames(2);
  for (const char* name : {"A", "B", "A"}) {
    auto& button = *group.Child(name)->Find<Button>();
    // Removed at the end of the round, or A would have two test listeners in the third one and
    // count twice as much.
    const auto token = button.Clicked.Add([&] { ++clicks; });
    button.Click();
    Game.Run(0.5);
    EXPECT_EQ(std::exchange(clicks, 0), 2) << name;  // one listener of the test, one of the group
    EXPECT_TRUE(button.Interactable());
    button.Clicked.Remove(token);
  }
}

// The items are 180 wide with 20 between them, so neighbours are 200 apart. The three frames let
// the layout place them before a test chooses one.
struct Gallery : Widgets {
  Gallery() { Game.Frames(3); }
  SceneObject& Object = Make(R"({"components": [{"type": "RectTransform", "Anchors": "Centre", "Size": [600, 300]},
      {"type": "ScrollView", "Content": "#Items", "Horizontal": true, "Vertical": false, "Bounded": false},
      {"type": "GalleryScrollView", "ScrollRect": "#", "Content": "#Items", "LayoutGroup": "#Items", "ListItem": "#Items/A", "SnappingForce": 600}],
    "children": [{"name": "Items", "components": [{"type": "RectTransform", "Anchors": "Centre", "Fit": "Width"}, {"type": "HorizontalLayout", "Spacing": 20}], "children": [
      {"name": "A", "components": [{"type": "RectTransform", "Size": [180, 200]}]}, {"name": "B", "components": [{"type": "RectTransform", "Size": [180, 200]}]},
      {"name": "C", "components": [{"type": "RectTransform", "Size": [180, 200]}]}]}]})");
  GalleryScrollView& View = *Object.Find<GalleryScrollView>();
};

// With true the choice is made within the call: the listener has been told and the content has
// moved by one step of 180 + 20, without a frame. An object from outside the gallery is refused
// with an exception, and the former selection stays.
TEST_F(Gallery, ChoosesOnlyItsOwnItems) {
  SceneObject* told = nullptr;
  View.OnSnapToItem.Add([&](SceneObject* item) { told = item; });
  View.SetSelection(*Object.Child("Items/B"), true);
  EXPECT_EQ(told, Object.Child("Items/B"));
  EXPECT_EQ(Object.Child("Items")->LocalPosition().x, -200);
  EXPECT_THROW(View.SetSelection(Sheet, true), InvalidArgument);
  EXPECT_EQ(View.CurrentSelection(), told);
}

// With false the gallery moves over time, so the selection is checked only after it has had three
// seconds to arrive.
TEST_F(Gallery, GlidesToAnItem) {
  View.SetSelection(*Object.Child("Items/C"), false);
  Game.Run(3);
  EXPECT_EQ(View.CurrentSelection(), Object.Child("Items/C"));
}

TEST_F(Widgets, ARewardTrackPlacesItsLevels) {
  SceneObject& object = Make(R"({"components": [{"type": "RectTransform", "Anchors": "Centre", "Size": [500, 400]},
      {"type": "ScrollView", "Content": "#Content"},
      {"type": "ProgressScroll", "ScrollRect": "#", "ContentVerticalLayoutGroup": "#Content", "ProgressionBarImage": "#Content/Bar"}],
    "children": [{"name": "Content", "components": [{"type": "RectTransform", "Anchors": "StretchTop", "Size": [0, 1000]}, {"type": "VerticalLayout"}],
      "children": [{"name": "Bar", "components": [{"type": "LayoutElement", "IgnoreLayout": true}, {"type": "Image"}]}]},
      {"name": "Tall", "components": [{"type": "RectTransform", "Anchors": "Centre", "Size": [100, 190]}]}]})");
  auto& track = *object.Find<ProgressScroll>();
  Game.Frames(3);
  // A single level leaves no distance between first and last, so progress must be 0 and not a
  // division by zero.
  track.SetLevelCount(1, 0);
  EXPECT_EQ(track.GetNormalizedProgress(0), 0);
  // Ten levels share a height of 1000, 100 each, and positions are the middles of rows counted
  // from the centre: -500 + 50 = -450 for the first, 450 for the last. The bar ends in the middle
  // of a row, so level 4 gives 4.5 * 100 = 450.
  track.SetLevelCount(10, 0);
  EXPECT_FLOAT_EQ(track.CalculateLevelPosition(0), -450);
  EXPECT_FLOAT_EQ(track.CalculateLevelPosition(9), 450);
  EXPECT_FLOAT_EQ(track.CalculateBarOffset(0), 950);
  track.SetProgressBarAndCursor(4);
  EXPECT_FLOAT_EQ(object.Child("Content/Bar")->Find<RectTransform>()->Height(), 450);
  bool done = false;
  // The target comes first and the start second. The callback is due only when the bar has
  // arrived, between 0.5 and 0.8 s, at 5.5 * 100 = 550.
  track.TweenProgressToFrom(5, 4, [&] { done = true; });
  Game.Run(0.5);
  EXPECT_FALSE(done);
  Game.Run(0.3);
  EXPECT_TRUE(done);
  EXPECT_NEAR(object.Child("Content/Bar")->Find<RectTransform>()->Height(), 550, 0.1f);

  track.SetTallRow(2, *object.Child("Tall")->Find<RectTransform>());  // 190, so that 90 are left for each other row
  // The other nine rows share 1000 - 190 = 810. Row 0 is centred at -500 + 45 = -455, the tall row
  // at -500 + 180 + 95 = -225, and row 3 at -500 + 180 + 190 + 45 = -85.
  const float places[] = {-455, -365, -225, -85};
  for (int level = 0; level < 4; ++level) EXPECT_FLOAT_EQ(track.CalculateLevelPosition(level), places[level]) << level;
  EXPECT_FLOAT_EQ(track.CalculateLevelPosition(9), 455);
}

// Showing a panel that is already in place leaves it there, and hiding it twice must not move it
// twice as far.
TEST_F(Widgets, APanelSlidesOutOnceAndComesBack) {
  SceneObject& object = Make(
      R"({"components": [{"type": "RectTransform", "Anchors": "Left", "Position": [100, 0], "Size": [300, 200]}]})");
  auto& panel = *object.Find<RectTransform>();
  auto slide = ShowHideOffScreenTween::CreateForLeftSideOfScreen(panel, 0.2f, 0.2f);
  slide.Show();
  Game.Run(0.1);
  EXPECT_EQ(panel.AnchoredPosition(), Vec2(100, 0));
  slide.Hide();
  slide.Hide();
  Game.Run(0.3);
  EXPECT_EQ(panel.AnchoredPosition(), Vec2(-100, 0));
  // Hide comes halfway through the 0.2 s of Show. The panel first jumps to its shown place, so the
  // way out starts from 100 and not from somewhere between.
  slide.Show();
  Game.Run(0.1);
  slide.Hide();
  EXPECT_EQ(panel.AnchoredPosition(), Vec2(100, 0)) << "the former movement is completed first";
  Game.Run(0.3);
  EXPECT_EQ(panel.AnchoredPosition(), Vec2(-100, 0));
}

// The start is 100 from the bottom left corner. The goal is measured from the top right one: 1080
// - 80 = 1000 and 1920 - 60 = 1860. A second flight must clear the gems of the first, so three are
// left and not six.
TEST_F(Widgets, GemsFlyFromPlaceToPlaceAndLeaveNothingBehind) {
  SceneObject& object = Make(R"({"children": [
    {"name": "From", "components": [{"type": "RectTransform", "Anchors": "BottomLeft", "Position": [100, 100]}]},
    {"name": "To", "components": [{"type": "RectTransform", "Anchors": "TopRight", "Position": [-80, -60]}]},
    {"name": "Gems", "components": [{"type": "UI_GemController", "GemPrefab": "ui/kit/icon"}]}]})");
  SceneObject& gems = *object.Child("Gems");
  const auto fly = [&] {
    gems.Find<UI_GemController>()->PlayAnimation(3, *object.Child("From")->Find<RectTransform>(),
                                                 *object.Child("To")->Find<RectTransform>());
  };
  Game.Frames(2);
  fly();
  EXPECT_EQ(gems.Child(0)->Position(), Vec3(100, 100, 0));
  Game.Run(2.4);
  EXPECT_NEAR(gems.Child(0)->Position().x, 1000, 1);
  EXPECT_NEAR(gems.Child(0)->Position().y, 1860, 1);
  fly();
  Game.Frames(1);
  EXPECT_EQ(gems.ChildCount(), 3);
}

// Both pictures are asked for in the same frame, and the earlier one must not replace the later.
// The image stays disabled until its picture is there, and by 0.3 s it is fully opaque.
TEST_F(Widgets, OnlyTheLatestPictureLands) {
  auto& image = Game.Create("Image", &Sheet).Add<Image>();
  SpritesLoadingExtensions::LoadAsSprite("icons/coin", image);
  SpritesLoadingExtensions::LoadAsSprite("icons/gem", image);
  EXPECT_FALSE(image.Enabled());
  Game.Run(0.3);
  EXPECT_TRUE(image.Enabled());
  EXPECT_EQ(image.Sprite(), assets->Find<Sprite>("icons/gem"));
  EXPECT_EQ(image.Alpha(), 1);
}

}  // namespace
}  // namespace Vantor::UI
