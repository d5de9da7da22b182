/*
 * Plays the hub and its pages by keys or gamepad and checks where the choosing frame goes, what
 * Enter sets off and where the way back ends. The tests stand on one fixture that gives the player
 * a level, money and items. Its breadth-first walk finds the presses that lead to each thing in
 * reach; one test compares this with the list of things to press, others replay the presses on a
 * device. Some tests repeat for each listed page or device.
 */
#include <deque>

#include "engine/ui/scroll_view.h"
#include "engine/ui/slider.h"
#include "game/gear/gear_helper.h"
#include "game/hub/navigation_bar.h"
#include "game/ui/widgets/choosing_frame.h"
#include "game/ui/widgets/things_to_press.h"
#include "run/flow/whole_run.h"
#include "services/backend/nakama_system.h"
#include "services/backend/unlockables_system.h"
#include "services/local/local_service.h"

namespace Vantor {
namespace {

using UI::ChoosingFrame;
using UI::ViewId;

// A player without mouse and touchscreen, who has come some way.
struct Keys : WholeRun {
  using Ways = std::vector<Vec2>;

  // Pages need something to press and buy, hence the goods. A failed assertion here keeps the test
  // body from running.
  void SetUp() override {
    WholeRun::SetUp();
    ASSERT_TRUE(HubComes());
    ASSERT_TRUE(GrowsBy({{"xp", 1200}, {"coins", 5000}, {"gems", 500}},
                        {{"Gear_CoinBooster_Common", 1}, {"pet_mossmoth", 1}, {"pet_cloudcalf", 1}}));
    Game.Run(1);
  }
  // Asks the screen on top at each call, as each screen may have a frame of its own; don't hold
  // the result across a change of page.
  static ChoosingFrame& Frame() { return *Screen().Find<ChoosingFrame>(); }

  // Sends the first control that the path names. A part on the negative side of its axis is pushed
  // to -1, others to 1, and 0 lets go. Two frames after each keep press and release apart.
  void Press(const char* path) {
    const engine::ControlPart part = engine::ControlsAt(path)[0];
    for (const bool down : {true, false}) {
      input->Send(part.Control, down ? (part.Side < 0 ? -1.f : 1.f) : 0.f, Time::Real());
      Game.Frames(2);
    }
  }

  // The directions that lead from the first thing that is framed to each other one.
  std::map<const SceneObject*, Ways> Explore() {
    // With no frame shown yet, one arrow key calls it up. If there is still none, the map stays
    // empty, which callers take as a failure.
    if (!Frame().Framed()) PressKey(Key::DownArrow);
    SceneObject* const first = Frame().Framed();
    if (!first) return {};
    std::map<const SceneObject*, Ways> ways{{first, {}}};
    // Breadth first, so the first way found to a thing has the fewest presses. If B lies right of
    // A and C below B, then C gets right, down. The front stays in the queue while its neighbours
    // are added and leaves it at the end of the round.
    for (std::deque<SceneObject*> open{first}; !open.empty(); open.pop_front()) {
      // The frame really moves there, and lists may scroll with it, so neighbours are sought from
      // where the thing then is.
      Frame().Frame(*open.front());
      Game.Frames(2);
      for (const Vec2 way : {Vec2(0, -1), Vec2(0, 1), Vec2(-1, 0), Vec2(1, 0)}) {
        // On a slider, left and right change its value and don't move the frame on.
        if (way.x != 0 && open.front()->Find<engine::Slider>()) continue;
        SceneObject* const next = UI::FindNext(Screen(), *open.front(), way);
        if (!next || ways.contains(next)) continue;
        ways[next] = ways[open.front()];
        ways[next].push_back(way);
        open.push_back(next);
      }
    }
    // The ways count from the first thing, so the frame must be back there before one is replayed.
    Frame().Frame(*first);
    Game.Run(0.5);
    return ways;
  }
};

struct EachPage : Keys, testing::WithParamInterface<ViewId> {
  // The arrow key comes before the page, which thus opens for a player who already uses keys.
  // MainHub is on top from the start and needs no loading.
  void Open() {
    PressKey(Key::DownArrow);
    if (GetParam() != ViewId::MainHub) Service<UI::UIManager>().LoadView(GetParam());
    ASSERT_TRUE(Comes([] { return Top() == GetParam(); }));
    Game.Run(2);
  }
};
using enum ViewId;
INSTANTIATE_TEST_SUITE_P(, EachPage,
                         testing::Values(MainHub, GearMenu, CharacterHub, CharacterSelection, Pets, ShopPopup,
                                         DailyQuests, LootHub, BattlePass, TalentTree, AccountLevel, PlayerStats,
                                         PerkCardManagement, Options, ExplorationScoutMenu),
                         [](const auto& page) { return std::string(NameOfEnum(page.param)); });

TEST_P(EachPage, LeadsTheFrameToAllThatCanBePressed) {
  ASSERT_TRUE(Get({}, {{"egg_emerald", 1}}));
  Open();
  EXPECT_TRUE(Frame().Framed());
  const auto ways = Explore();
  ASSERT_FALSE(ways.empty());
  // A thing that does not keep the frame when it is put there is passed over; one that does must
  // be among those the arrows reach.
  for (SceneObject* const thing : UI::FindThingsToPress(Screen())) {
    Frame().Frame(*thing);
    Game.Frames(2);
    if (Frame().Framed() == thing) EXPECT_TRUE(ways.contains(thing)) << thing->Path();
  }
}

// Only a golden button may cost something at once.
TEST_P(EachPage, EnterSpendsNothingWhereItBeginsOrAPopupHasClosed) {
  auto& nest = Service<services::UnlockablesSystem>();
  const std::string egg = nest.Slots()[0].InstanceId;
  // The capture calls Start once and keeps its task, while Comes may ask the lambda many times.
  // Finish must wait until Start is done.
  ASSERT_TRUE(Comes([started = nest.Start(egg)] { return started.Done(); }));
  ASSERT_TRUE(Comes([opened = nest.Finish(egg)] { return opened.Done(); }));
  Open();
  const VNTWallet& purse = VNTPlayerData::Instance()->Wallet();
  // A copy of the amounts, since purse is a reference and follows what is spent.
  const std::pair before(purse.Coins(), purse.Gems());
  const auto press = [this] {
    PressKey(Key::Enter);
    Game.Run(1);
  };
  // At most two presses, stopping ahead of a golden button, which may cost something.
  for (int presses = 0; presses < 2 && !(Frame().Framed() && UI::IsGolden(*Frame().Framed())); ++presses) press();
  for (SceneObject* const thing : UI::FindThingsToPress(Screen())) {
    if (!thing->Name().ends_with("InfoButton")) continue;
    Frame().Frame(*thing);
    for (int presses = 0; presses < 4; ++presses) press();  // its popup opens and closes twice
    // The frame has to return to the button that opened the popup, or the next Enter would press
    // something else.
    EXPECT_EQ(Frame().Framed(), thing);
  }
  EXPECT_EQ(std::pair(purse.Coins(), purse.Gems()), before);
}

TEST_F(Keys, EnterTriesARunAgainAfterTheMessageThatStoppedIt) {
  // One refusal makes the first Enter end in a message. The second closes it, and the third has to
  // begin the run.
  services::LocalService::Running()->RefuseRequests = 1;
  PressKey(Key::Enter);
  ASSERT_TRUE(Comes([] { return Top() == Placeholder; }));
  Game.Run(1);
  PressKey(Key::Enter);
  ASSERT_TRUE(Comes([] { return Top() == MainHub; }));
  Game.Run(1);
  PressKey(Key::Enter);
  EXPECT_TRUE(Comes([] { return RunnerGameLifetime::Active()->IsRunning(); }));
}

TEST_F(Keys, LeadHomeAfterTheChoiceOfARunner) {
  ASSERT_TRUE(Get({{"coins", -VNTPlayerData::Instance()->Wallet().Coins()}}));  // they would pay for a level
  PressKey(Key::DownArrow);
  Service<UI::UIManager>().LoadView(CharacterHub);
  // CharacterHub is loaded first so that it lies under the choice and is where the first Enter
  // leads back to.
  Game.Run(1);
  Service<UI::UIManager>().LoadView(CharacterSelection);
  ASSERT_TRUE(Comes([] { return Top() == CharacterSelection; }));
  for (const UI::ViewId next : {CharacterHub, MainHub}) {
    Game.Run(1);
    PressKey(Key::Enter);
    EXPECT_TRUE(Comes([next] { return Top() == next; }));
  }
}

TEST_F(Keys, LeaveAListWhereItWasOnceAPopupOfThePageHasClosed) {
  ASSERT_TRUE(Get({{"coins", -VNTPlayerData::Instance()->Wallet().Coins()}}));  // the frame begins at the upper edge
  PressKey(Key::DownArrow);
  Service<UI::UIManager>().LoadView(TalentTree);
  ASSERT_TRUE(Comes([] { return Top() == TalentTree; }));
  Game.Run(2);
  // Held by address, because the same talent must have the frame again later, not just one like
  // it.
  SceneObject& talent = *Frame().Framed();
  const auto& list = *talent.FindInParents<engine::ScrollView>();
  const float before = list.VerticalPosition();
  PressKey(Key::Enter);
  Game.Run(1);
  // Without this, the checks below would also pass if no popup had opened.
  ASSERT_NE(Frame().Framed(), &talent);
  PressKey(Key::Escape);
  Game.Run(1);
  EXPECT_EQ(Frame().Framed(), &talent);
  EXPECT_EQ(list.VerticalPosition(), before);
}

TEST_F(Keys, ScrollAPageOnWhichNothingIsPressed) {
  Service<UI::UIManager>().LoadView(CharacterHub);
  ASSERT_TRUE(Comes([] { return Top() == CharacterHub; }));
  Game.Run(1);
  PressKey(Key::UpArrow);
  ui->Click(*Screen().Child("Runner/PerkCardsButton/Button"));
  Game.Run(1);
  const auto& cards = *Screen().FindInChildren<engine::ScrollView>();
  const float before = cards.VerticalPosition();
  // Nothing here takes the frame, so the arrow moves the list; its position falls on the way down.
  PressKey(Key::DownArrow);
  Game.Run(0.5);
  EXPECT_LT(cards.VerticalPosition(), before);
}

// Paths of the controls for the six things a player does. The gamepad's mix the cross and the
// stick, so both are tried in one pass.
struct Device {
  const char *Left, *Right, *Up, *Down, *Press, *Back;
};
struct WithoutMouse : Keys, testing::WithParamInterface<Device> {
  // Each round explores anew from the thing that is framed and replays the way found, with
  // positive y as up. It ends early once the frame is on the thing, and fails after four rounds.
  void LeadTo(const SceneObject& thing) {
    // A second time from inside the list: exploring has scrolled it away from where it was.
    for (int times = 0; times < 4 && Frame().Framed() != &thing; ++times) {
      const auto ways = Explore();
      const auto found = ways.find(&thing);
      ASSERT_TRUE(found != ways.end()) << thing.Path();
      for (const Vec2 way : found->second)
        Press(way.x < 0 ? GetParam().Left : way.x > 0 ? GetParam().Right : way.y > 0 ? GetParam().Up : GetParam().Down);
    }
    ASSERT_EQ(Frame().Framed(), &thing);
  }
  void PressAt(const SceneObject& thing) {
    LeadTo(thing);
    Press(GetParam().Press);
    Game.Run(1);
  }
  void GoBack() {
    Press(GetParam().Back);
    Game.Run(1);
  }
};
INSTANTIATE_TEST_SUITE_P(, WithoutMouse,
                         testing::Values(Device{"<Keyboard>/leftArrow", "<Keyboard>/rightArrow", "<Keyboard>/upArrow",
                                                "<Keyboard>/downArrow", "<Keyboard>/enter", "<Keyboard>/escape"},
                                         Device{"<Gamepad>/dpad/left", "<Gamepad>/leftStick/right", "<Gamepad>/dpad/up",
                                                "<Gamepad>/leftStick/down", "<Gamepad>/buttonSouth",
                                                "<Gamepad>/buttonEast"}),
                         [](const auto& device) { return device.index == 0 ? "Keyboard" : "Gamepad"; });

TEST_P(WithoutMouse, OptionsAreSetAndLeft) {
  PressAt(*Screen().Child("Settings"));
  ASSERT_EQ(Top(), Options);
  const SceneObject& options = *Screen().Child("Page/Sheet/Window/Content");
  for (const char* const name : {"Music/MusicVolumeSlider", "Graphics/GraphicsTierSlider"}) {
    const auto& slider = *options.Child(name)->Find<engine::Slider>();
    LeadTo(slider.Owner());
    // Left goes first and so leaves room for right, even on a slider that begins at its upper end.
    // The comparison of key with Left is one of pointers, which works because key is a copy of
    // that very pointer.
    for (const char* const key : {GetParam().Left, GetParam().Right}) {
      const float before = slider.Value();
      Press(key);
      EXPECT_EQ(slider.Value() < before, key == GetParam().Left);
      EXPECT_NE(slider.Value(), before);
    }
  }
  GoBack();
  ASSERT_EQ(Top(), MainHub);
  // Closing the page gives the frame back to the button that opened it.
  EXPECT_EQ(Frame().Framed(), Screen().Child("Settings"));
}

TEST_P(WithoutMouse, GearIsBoughtAndWorn) {
  const auto coins = [] { return VNTPlayerData::Instance()->Wallet().GetCurrencyAmount("coins"); };
  const int before = coins();
  PressAt(*Screen().Child("Tabs/Tabs/Shop"));
  ASSERT_EQ(Top(), ShopPopup);
  const SceneObject& chest = *Screen().Child("Page/Sheet/Window/Content/Chests/Items")->Child(0);
  PressAt(*chest.Child("Price"));
  ASSERT_TRUE(Comes([] { return Top() == RewardsPopup; }));
  // Presses through the rewards until the shop is on top again, 30 times at most.
  for (int presses = 0; presses < 30 && Top() != ShopPopup; ++presses) {
    Press(GetParam().Press);
    Game.Run(1);
  }
  EXPECT_EQ(coins(), before - 250);
  EXPECT_EQ(Frame().Framed(), &chest) << "the next one is sold in two hours";
  // Goes down row by row until the framed thing lies inside the navigation bar, so the way out of
  // the page is shown to work by one key.
  for (int rows = 0; rows < 20 && !Frame().Framed()->FindInParents<UI::UI_NavigationBarView>(); ++rows) {
    Press(GetParam().Down);
    Game.Run(0.3);
  }
  PressAt(Screen().FindInChildren<UI::UI_NavigationBarView>()->TabFromEnum(UI::ENavigationTab::Gear).Owner());
  ASSERT_TRUE(Comes([] { return Top() == GearMenu; }));
  Game.Run(1);
  // Pressing the card is enough to wear the gear, as the last check shows.
  PressAt(*Screen().Child("Page/Sheet/Window/Content/GearCardsContainer")->Child(1));
  GoBack();
  EXPECT_EQ(Top(), MainHub);
  const auto runner = VNTPlayerData::Instance()->GetCurrentRunnerInfo().value();
  EXPECT_NE(GearSystem::GearHelper::GetAllEquippedGearIdsString(runner), "");
}

TEST_P(WithoutMouse, TheMapTellsOfACell) {
  PressAt(*Screen().Child("Map/Button"));
  ASSERT_EQ(Top(), ExplorationScoutMenu);
  const SceneObject& cells = *Screen().Child("Cells");
  PressAt(*cells.Child("(0, 0, 1)"));
  EXPECT_EQ(Top(), CellInfoPopup);
  GoBack();
  // Leaves by the button on the screen, where the popup above was left by the device's back
  // control.
  PressAt(*Screen().Child("HUDElements/BackButton"));
  EXPECT_EQ(Top(), MainHub);
}

}  // namespace
}  // namespace Vantor
