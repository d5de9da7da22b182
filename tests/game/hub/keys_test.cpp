#include <deque>

#include "engine/rendering/renderer.h"
#include "engine/ui/label.h"
#include "engine/ui/scroll_view.h"
#include "engine/ui/slider.h"
#include "game/gear/gear_helper.h"
#include "game/hub/navigation_bar.h"
#include "game/quests/screens/daily_quests_view.h"
#include "game/season/screens/battle_pass_hub_view.h"
#include "game/shop/gem_pass_widget.h"
#include "game/talents/screens/talent_tree.h"
#include "game/ui/widgets/choosing_frame.h"
#include "game/ui/widgets/marks_open_tab.h"
#include "game/ui/widgets/only_explains.h"
#include "game/ui/widgets/things_to_press.h"
#include "run/flow/whole_run.h"
#include "services/backend/nakama_system.h"
#include "services/local/local_service.h"

namespace Vantor {
namespace {

using UI::ChoosingFrame;
using UI::ViewId;

// A player without mouse and touchscreen, who has come some way.
struct Keys : WholeRun {
  using Ways = std::vector<Vec2>;

  void SetUp() override {
    WholeRun::SetUp();
    ASSERT_TRUE(HubComes());
    ASSERT_TRUE(
        GrowsBy({{"xp", 1200}, {"coins", 5000}, {"gems", 500}},
                {{"Gear_CoinBooster_Common", 1}, {"egg_emerald", 1}, {"pet_mossmoth", 1}, {"pet_cloudcalf", 1}}));
    Game.Run(1);
  }
  static ChoosingFrame& Frame() { return *Screen().Find<ChoosingFrame>(); }

  void Press(const char* path) {
    const engine::ControlPart part = engine::ControlsAt(path)[0];
    for (const bool down : {true, false}) {
      input->Send(part.Control, down ? (part.Side < 0 ? -1.f : 1.f) : 0.f, Time::Real());
      Game.Frames(2);
    }
  }

  // The directions that lead from the first thing that is framed to each other one.
  std::map<const SceneObject*, Ways> Explore() {
    if (!Frame().Framed()) PressKey(Key::DownArrow);
    SceneObject* const first = Frame().Framed();
    if (!first) return {};
    std::map<const SceneObject*, Ways> ways{{first, {}}};
    for (std::deque<SceneObject*> open{first}; !open.empty(); open.pop_front()) {
      Frame().Frame(*open.front());
      Game.Frames(2);
      for (const Vec2 way : {Vec2(0, -1), Vec2(0, 1), Vec2(-1, 0), Vec2(1, 0)}) {
        if (way.x != 0 && open.front()->Find<engine::Slider>()) continue;
        SceneObject* const next = UI::FindNext(Screen(), *open.front(), way);
        if (!next || ways.contains(next)) continue;
        ways[next] = ways[open.front()];
        ways[next].push_back(way);
        open.push_back(next);
      }
    }
    Frame().Frame(*first);
    Game.Run(0.5);
    return ways;
  }
};

struct EachPage : Keys, testing::WithParamInterface<ViewId> {};
using enum ViewId;
INSTANTIATE_TEST_SUITE_P(, EachPage,
                         testing::Values(MainHub, GearMenu, CharacterHub, CharacterSelection, Pets, ShopPopup,
                                         DailyQuests, LootHub, BattlePass, TalentTree, AccountLevel, PlayerStats,
                                         PerkCardManagement, Options, ExplorationScoutMenu),
                         [](const auto& page) { return std::string(NameOfEnum(page.param)); });

TEST_P(EachPage, ShowsAFrameAtOnceAndAroundAllThatCanBePressed) {
  PressKey(Key::DownArrow);
  if (GetParam() != MainHub) Service<UI::UIManager>().LoadView(GetParam());
  ASSERT_TRUE(Comes([] { return Top() == GetParam(); }));
  Game.Run(2);
  EXPECT_TRUE(Frame().Framed());
  const auto ways = Explore();
  ASSERT_FALSE(ways.empty());
  for (SceneObject* const thing : UI::FindThingsToPress(Screen())) {
    Frame().Frame(*thing);
    Game.Frames(2);
    if (Frame().Framed() == thing) EXPECT_TRUE(ways.contains(thing)) << thing->Path();
  }
}

TEST_P(EachPage, IsNotLeftForTheRoadByPressingEnterAgainAndAgain) {
  if (GetParam() == MainHub) return;
  Frame().Frame(*Screen().Child("Tabs/Tabs/Runner"));  // where the player has opened it
  Service<UI::UIManager>().LoadView(GetParam());
  ASSERT_TRUE(Comes([] { return Top() == GetParam(); }));
  Game.Run(1);
  for (int presses = 0; presses < 12; ++presses) {
    PressKey(Key::Enter);
    Game.Run(0.4);
  }
  EXPECT_FALSE(ExplorationController::ReadyToStartRun);
}

TEST_F(Keys, ShowNoFrameBeforeTheFirstOfThem) {
  Frame().BeginAnew(Screen().Child("Run"));  // as a screen does after a purchase
  EXPECT_FALSE(Comes([] { return Frame().Framed(); }, 0.5));
}

TEST_F(Keys, BeginAtTheGoldenButtonWithoutADetour) {
  PressKey(Key::DownArrow);
  Frame().BeginAnew(Screen().Child("Tabs/Tabs/Runner"));
  Game.Frames(2);
  EXPECT_EQ(Frame().Framed(), Screen().Child("Run"));
}

TEST_F(Keys, EnterTriesARunAgainAfterTheMessageThatStoppedIt) {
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

TEST_F(Keys, LeadFromRunToWhatStandsBesideItAndNotToTheTabs) {
  const SceneObject& run = *Screen().Child("Run");
  const SceneObject* const left = UI::FindNext(Screen(), run, {-1, 0});
  ASSERT_TRUE(left);
  EXPECT_FALSE(left->FindInParents<UI::UI_NavigationBarView>()) << left->Path();
}

TEST_F(Keys, LeadToNothingAboveOrBelowByLeftAndRight) {
  Service<UI::UIManager>().LoadView(Options);
  ASSERT_TRUE(Comes([] { return Top() == Options; }));
  Game.Run(1);
  const SceneObject& row = *Screen().Child("Page/Sheet/Window/Content/Sharing");
  EXPECT_EQ(UI::FindNext(Screen(), *row.Child("Switch"), {-1, 0}), nullptr);
}

TEST_F(Keys, MoveNoOtherSliderFromTheEndOfOneAndReachAllOptions) {
  engine::renderer->SetSize(1280, 720);  // two columns
  Service<UI::UIManager>().LoadView(Options);
  ASSERT_TRUE(Comes([] { return Top() == Options; }));
  Game.Run(1);
  const SceneObject& options = *Screen().Child("Page/Sheet/Window/Content");
  for (const bool hasSharing : {true, false}) {
    options.Child("Sharing")->SetActive(hasSharing);
    Game.Run(0.5);
    const auto ways = Explore();
    for (const SceneObject* const thing : UI::FindThingsToPress(Screen()))
      EXPECT_TRUE(ways.contains(thing)) << thing->Path() << (hasSharing ? "" : " without the choice of sharing");
  }
  SceneObject& music = *options.Child("Music/MusicVolumeSlider");
  Frame().Frame(music);
  for (int presses = 0; presses < 15; ++presses) {
    PressKey(Key::RightArrow);
    Game.Run(0.6);
    ASSERT_EQ(Frame().Framed(), &music);
  }
}

TEST_F(Keys, LeadHomeAfterTheChoiceOfARunner) {
  ASSERT_TRUE(Get({{"coins", -VNTPlayerData::Instance()->Wallet().Coins()}}));  // they would pay for a level
  PressKey(Key::DownArrow);
  Service<UI::UIManager>().LoadView(CharacterHub);
  Game.Run(1);
  Service<UI::UIManager>().LoadView(CharacterSelection);
  ASSERT_TRUE(Comes([] { return Top() == CharacterSelection; }));
  for (const UI::ViewId next : {CharacterHub, MainHub}) {
    Game.Run(1);
    PressKey(Key::Enter);
    EXPECT_TRUE(Comes([next] { return Top() == next; }));
  }
}

TEST_F(Keys, LeadToTheWayToARunnerAndBackToHimInTheList) {
  PressKey(Key::DownArrow);
  Service<UI::UIManager>().LoadView(CharacterSelection);
  ASSERT_TRUE(Comes([] { return Top() == CharacterSelection; }));
  for (const auto& [runner, way] : {std::pair("character_first", "Buttons/InviteButton"),  // costs too much
                                    std::pair("character_hadra", "NextUpgradeButton")}) {  // comes with a later level
    Game.Run(1);
    Frame().Frame(scenes->FindByName(runner)->FindInChildren<Button>()->Owner());
    Game.Run(1);
    PressKey(Key::Enter);
    ASSERT_TRUE(Comes([] { return Top() == CharacterHub; }));
    Game.Run(1);
    EXPECT_EQ(Frame().Framed(), Screen().Child("Runner/Panel")->Child(way));
    PressKey(Key::Escape);
    ASSERT_TRUE(Comes([] { return Top() == CharacterSelection; }));
    Game.Run(1);
    ASSERT_TRUE(Frame().Framed());
    EXPECT_THAT(Frame().Framed()->Path(), testing::HasSubstr(runner));
  }
}

TEST_F(Keys, LeadBackToTheTabOfThePageThatIsLeft) {
  const SceneObject& tabs = *Screen().Child("Tabs/Tabs");
  PressKey(Key::DownArrow);
  Frame().Frame(*tabs.Child("Quests"));
  Game.Run(1);
  PressKey(Key::Enter);
  ASSERT_TRUE(Comes([] { return Top() == DailyQuests; }));
  Game.Run(1);
  Frame().Frame(*Screen().Child("NavigationBar/Tabs/Shop"));
  Game.Run(1);
  PressKey(Key::Enter);
  ASSERT_TRUE(Comes([] { return Top() == ShopPopup; }));
  Game.Run(1);
  PressKey(Key::Escape);
  ASSERT_TRUE(Comes([] { return Top() == MainHub; }));
  Game.Run(1);
  EXPECT_EQ(Frame().Framed(), tabs.Child("Shop"));
}

TEST_F(Keys, SkipNoButtonBetweenThePageAndTheTabs) {
  const SceneObject& run = *Screen().Child("Run");
  EXPECT_EQ(UI::FindNext(Screen(), *Screen().Child("Tabs/Tabs/Gear"), {0, 1}), &run);
  const SceneObject* const right = UI::FindNext(Screen(), run, {1, 0});
  ASSERT_TRUE(right);
  EXPECT_EQ(UI::FindNext(Screen(), *right, {0, -1}), &run) << right->Path();
}

TEST_F(Keys, GoOnBesideAWareThatIsSoldOut) {
  Service<UI::UIManager>().LoadView(ShopPopup);
  ASSERT_TRUE(Comes([] { return Top() == ShopPopup; }));
  Game.Run(1);
  const SceneObject& chests = *Screen().Child("Page/Sheet/Window/Content/Chests/Items");
  PressKey(Key::DownArrow);
  Frame().Frame(*chests.Child(0)->Child("Price"));
  Game.Frames(2);
  chests.Child(0)->SetActive(false);
  Game.Run(0.2);
  ASSERT_TRUE(Frame().Framed());
  EXPECT_TRUE(UI::CanBeUndone(*Frame().Framed())) << "Enter pressed again buys nothing else";
}

TEST_F(Keys, BuyNothingTwice) {
  Service<UI::UIManager>().LoadView(ShopPopup);
  ASSERT_TRUE(Comes([] { return Top() == ShopPopup; }));
  Game.Run(2);
  PressKey(Key::DownArrow);
  const auto gems = [] { return VNTPlayerData::Instance()->Wallet().Gems(); };
  const int before = gems();
  const SceneObject& ware = *Screen().Child("Page/Sheet/Window/Content/Gold/Items")->Child(1);
  Frame().Frame(*ware.Child("Price"));
  for (const Key way : {Key::DownArrow, Key::UpArrow, Key::DownArrow}) PressKey(way);  // by the card, from below
  for (const int pays : {10, 20}) {
    Game.Run(1);
    PressKey(Key::Enter);
    Game.Run(2);
    EXPECT_EQ(gems(), before - pays);
    EXPECT_EQ(Frame().Framed(), &ware) << "and not the gift that waits beside it";
    PressKey(Key::Enter);
    Game.Run(2);
    EXPECT_EQ(gems(), before - pays);
    PressKey(Key::DownArrow);
    EXPECT_EQ(Frame().Framed(), ware.Child("Price"));
  }
}

TEST_F(Keys, BeginOnTheFirstWareInTheShopAndSpendNothing) {
  const auto load = [this] {
    Service<UI::UIManager>().LoadView(ShopPopup);
    return Comes([] { return Top() == ShopPopup; });
  };
  ASSERT_TRUE(load());
  ui->Click(*Screen().Child("Page/Sheet/Window/Content/Gold/Items")->Child(0)->Child("Free"));
  Game.Run(3);
  PressKey(Key::Escape);
  ASSERT_TRUE(Comes([] { return Top() == MainHub; }));
  ASSERT_TRUE(load());
  Game.Run(2);
  PressKey(Key::DownArrow);
  Game.Run(1);
  const SceneObject& ware = *Screen().Child("Page/Sheet/Window/Content/Chests/Items")->Child(0);
  ASSERT_EQ(Frame().Framed(), &ware);
  const auto& purse = VNTPlayerData::Instance()->Wallet();
  const int coins = purse.Coins(), gems = purse.Gems();
  for (int presses = 0; presses < 6; ++presses) {  // each second one closes what the first has opened
    PressKey(Key::Enter);
    Game.Run(1);
  }
  EXPECT_EQ(std::pair(purse.Coins(), purse.Gems()), std::pair(coins, gems));
  EXPECT_EQ(Frame().Framed(), &ware);
  PressKey(Key::DownArrow);
  EXPECT_EQ(Frame().Framed(), ware.Child("Price"));
  PressKey(Key::UpArrow);
  EXPECT_EQ(Frame().Framed(), &ware);
}

TEST_F(Keys, StayOnTheCardOfAWareThatIsSoldOut) {
  ASSERT_TRUE(Get({{"coins", 5000}}));
  Service<UI::UIManager>().LoadView(ShopPopup);
  ASSERT_TRUE(Comes([] { return Top() == ShopPopup; }));
  Game.Run(2);
  PressKey(Key::DownArrow);
  SceneObject& pass = Screen().FindInChildren<Shop::GemPassWidget>()->Owner();
  Frame().Frame(*pass.Child("Ware/Price"));
  Game.Run(1);
  PressKey(Key::Enter);
  ASSERT_TRUE(Comes([] { return Top() == RewardsPopup; }));
  for (int presses = 0; presses < 30 && Top() != ShopPopup; ++presses) {
    Game.Run(1);
    PressKey(Key::Enter);
    Game.Run(1);
  }
  EXPECT_EQ(Frame().Framed(), &pass);
}

TEST_F(Keys, LeadToThePriceOfAWareOnlyFromTheWareItself) {
  Service<UI::UIManager>().LoadView(ShopPopup);
  ASSERT_TRUE(Comes([] { return Top() == ShopPopup; }));
  Game.Run(2);
  const SceneObject& chests = *Screen().Child("Page/Sheet/Window/Content/Chests/Items");
  const SceneObject &price = *chests.Child(0)->Child("Price"), &odds = *chests.Child(0)->Child("DropInfoButton");
  EXPECT_EQ(UI::FindNext(Screen(), price, {1, 0}), chests.Child(1));
  EXPECT_EQ(UI::FindNext(Screen(), price, {0, 1}), &odds);
  EXPECT_EQ(UI::FindNext(Screen(), odds, {1, 0}), chests.Child(1));
  PressKey(Key::DownArrow);
  for (const Key way : {Key::DownArrow, Key::UpArrow}) {
    for (int presses = 0; presses < 30; ++presses) {
      const SceneObject* const before = Frame().Framed();
      PressKey(way);
      Game.Run(0.3);
      const SceneObject& framed = *Frame().Framed();
      if (&framed == before || UI::CanBeUndone(framed)) continue;
      EXPECT_EQ(before, &framed.FindInParents<UI::OnlyExplains>()->Owner()) << framed.Path();
    }
  }
}

TEST_F(Keys, LeadDownToTheCardOfAWideWareAndFromThereToItsPrice) {
  Service<UI::UIManager>().LoadView(ShopPopup);
  ASSERT_TRUE(Comes([] { return Top() == ShopPopup; }));
  Game.Run(2);
  const SceneObject& wares = *Screen().Child("Page/Sheet/Window/Content");
  const SceneObject &chest = *wares.Child("Chests/Items")->Child(2), &offer = *wares.Child("Offers/Offer");
  EXPECT_EQ(UI::FindNext(Screen(), *chest.Child("Price"), {0, -1}), &offer);
  const SceneObject* const right = UI::FindNext(Screen(), offer, {1, 0});
  ASSERT_TRUE(right);
  EXPECT_FALSE(UI::CanBeUndone(*right)) << right->Path();
}

TEST_F(Keys, BeginAtTheNextTalentThoughItIsTooDear) {
  const int coins = VNTPlayerData::Instance()->Wallet().Coins();
  ASSERT_TRUE(Get({{"coins", -coins}}));
  PressKey(Key::DownArrow);
  Service<UI::UIManager>().LoadView(TalentTree);
  ASSERT_TRUE(Comes([] { return Top() == TalentTree; }));
  Game.Run(2);
  const auto tiers = Screen().FindAllInChildren<TalentUpgrades::TalentTierWidget>();  // the highest level comes first
  EXPECT_EQ(Frame().Framed(), &tiers.back()->TalentsContainer().FindInChildren<Button>()->Owner());
}

TEST_F(Keys, LearnOneTalentForEachVisitHoweverOftenEnterIsPressed) {
  ASSERT_TRUE(GrowsBy({{"xp", 400}, {"coins", 9000}}));
  Service<UI::UIManager>().LoadView(TalentTree);
  ASSERT_TRUE(Comes([] { return Top() == TalentTree; }));
  const auto learnt = [] { return VNTPlayerData::Instance()->AcquiredTalentsIdsList().size(); };
  const std::size_t before = learnt();
  for (int presses = 0; presses < 12; ++presses) {
    Game.Run(1.5);
    PressKey(Key::Enter);
  }
  EXPECT_EQ(learnt(), before + 1);
}

TEST_F(Keys, StayOnTheLastGiftOfTheSeasonThatIsTaken) {
  PressKey(Key::DownArrow);
  Service<UI::UIManager>().LoadView(BattlePass);
  ASSERT_TRUE(Comes([] { return Top() == BattlePass; }));
  Game.Run(2);
  const SceneObject* const gift = Frame().Framed();
  ASSERT_TRUE(gift && UI::IsGolden(*gift)) << "a gift waits";
  for (int presses = 0; presses < 5; ++presses) {
    PressKey(Key::Enter);
    Game.Run(2);
  }
  ASSERT_EQ(Top(), BattlePass);
  ASSERT_TRUE(Frame().Framed());
  EXPECT_EQ(Frame().Framed()->FindInParents<BattlePass::BattlePassProgressBarElement>(),
            gift->FindInParents<BattlePass::BattlePassProgressBarElement>())
      << Frame().Framed()->Path();
}

TEST_F(Keys, LeadUpToTheOpenTab) {
  Service<UI::UIManager>().LoadView(DailyQuests);
  ASSERT_TRUE(Comes([] { return Top() == DailyQuests; }));
  Game.Run(2);
  PressKey(Key::DownArrow);
  for (int presses = 0; presses < 9 && !Frame().Framed()->Find<Quests::QuestCategoryTab>(); ++presses)
    PressKey(Key::UpArrow);
  EXPECT_TRUE(Frame().Framed()->FindInChildren<UI::MarksOpenTab>()) << Frame().Framed()->Path();
}

TEST_F(Keys, LeadFromAnOpenTabToItsShelfButToNoPrice) {
  Service<UI::UIManager>().LoadView(ShopPopup);
  ASSERT_TRUE(Comes([] { return Top() == ShopPopup; }));
  Game.Run(1);
  for (const char* const name : {"Gems", "Special", "Chests"}) {
    Frame().Frame(*Screen().Child("Modules")->Child(name));
    for (int presses = 0; presses < 2; ++presses) {  // the first opens the tab
      Game.Run(1);
      PressKey(Key::Enter);
    }
    Game.Run(1);
    const SceneObject* const framed = Frame().Framed();
    ASSERT_TRUE(framed) << name;
    EXPECT_TRUE(framed->Path().find(std::string("/Content/") + name) != std::string::npos && UI::CanBeUndone(*framed))
        << framed->Path();
  }
}

TEST_F(Keys, LeadUpToAButtonInTheCorner) {
  Service<UI::UIManager>().LoadView(DailyQuests);
  ASSERT_TRUE(Comes([] { return Top() == DailyQuests; }));
  Game.Run(1);
  const SceneObject& lastTab = *Screen().Child("Page/Sheet/Body/Head/Tabs/PlayerAchievement");
  EXPECT_EQ(UI::FindNext(Screen(), lastTab, {0, 1}), Screen().Child("Page/Back"));
}

TEST_F(Keys, LeadDownAColumnThoughTheyHaveComeFromBesideIt) {
  engine::renderer->SetSize(1280, 720);
  Game.Run(0.5);
  SceneObject &nest = *Screen().Child("Nest/Button"), &map = *Screen().Child("Map/Button"),
              &run = *Screen().Child("Run");
  PressKey(Key::DownArrow);
  Frame().Frame(run);
  for (SceneObject* const thing : UI::FindThingsToPress(Screen())) thing->SetActive(thing == &nest || thing == &run);
  PressKey(Key::UpArrow);
  ASSERT_EQ(Frame().Framed(), &nest);
  map.SetActive(true);
  Game.Frames(2);
  PressKey(Key::DownArrow);
  EXPECT_EQ(Frame().Framed(), &map);
}

TEST_F(Keys, DoNotLeadUpAcrossTheWholeScreen) {
  EXPECT_EQ(UI::FindNext(Screen(), *Screen().Child("Level"), {0, 1}), nullptr) << "the options lie in the other corner";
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
  PressKey(Key::DownArrow);
  Game.Run(0.5);
  EXPECT_LT(cards.VerticalPosition(), before);
}

TEST_F(Keys, ScrollNoListSoThatItsUpperEdgeCutsThroughARow) {
  engine::renderer->SetSize(1280, 720);
  ASSERT_TRUE(Get({}, {{"Gear_OldTotem_Common", 24}}));
  for (const UI::ViewId page : {ShopPopup, GearMenu}) {
    Service<UI::UIManager>().LoadView(page);
    ASSERT_TRUE(Comes([=] { return Top() == page; }));
    Game.Run(2);
    const auto& list = *Screen().FindInChildren<engine::ScrollView>();
    for (int presses = 0; presses < 9; ++presses) {
      PressKey(Key::DownArrow);
      Game.Run(0.3);
      EXPECT_FALSE(UI::FindRowOnUpperEdge(list, *Frame().Framed()))
          << Screen().Name() << " after " << presses + 1 << " presses";
    }
    EXPECT_LT(list.VerticalPosition(), 0.5f);
  }
}

TEST_F(Keys, ScrollNothingOnTheWayToAWholeThingBesideTheFramedOne) {
  engine::renderer->SetSize(1280, 720);
  Service<UI::UIManager>().LoadView(ShopPopup);
  ASSERT_TRUE(Comes([] { return Top() == ShopPopup; }));
  Game.Run(2);
  const auto& list = *Screen().FindInChildren<engine::ScrollView>();
  int steps = 0;
  for (int rows = 0; rows < 12; ++rows) {
    PressKey(Key::DownArrow);
    Game.Run(0.3);
    for (const Key key : {Key::RightArrow, Key::RightArrow, Key::LeftArrow, Key::LeftArrow}) {
      const SceneObject* const next = UI::FindNext(Screen(), *Frame().Framed(), {key == Key::RightArrow ? 1 : -1, 0});
      if (!next || UI::IsCutOff(*next)) continue;
      const float before = list.VerticalPosition();
      PressKey(key);
      Game.Run(0.3);
      EXPECT_NEAR(list.VerticalPosition(), before, 0.001f) << Frame().Framed()->Path();
      ++steps;
    }
  }
  EXPECT_GT(steps, 10);
}

TEST_F(Keys, BeginWhereALessonPointsIfNothingIsGolden) {
  Service<UI::UIManager>().LoadView(ShopPopup);
  ASSERT_TRUE(Comes([] { return Top() == ShopPopup; }));
  Game.Run(1);
  SceneObject* price = nullptr;
  for (SceneObject* const thing : UI::FindThingsInSight(Screen())) {
    if (UI::IsGolden(*thing)) thing->SetActive(false);
    if (!UI::CanBeUndone(*thing)) price = thing;
  }
  Frame().PointOut(price);
  Frame().BeginAnew(nullptr);
  Game.Run(1);
  PressKey(Key::Enter);
  EXPECT_EQ(Frame().Framed(), UI::CardInPlaceOf(price));
}

TEST_F(Keys, LeadBackFromTheReachedLevelsToTheNext) {
  Service<UI::UIManager>().LoadView(AccountLevel);
  ASSERT_TRUE(Comes([] { return Top() == AccountLevel; }));
  Game.Run(1);
  const SceneObject& talents = *Screen().Child("Foot/Row/TalentsButton");
  for (int presses = 0; presses < 9; ++presses) {  // past the last gift
    PressKey(Key::DownArrow);
    Game.Run(0.3);
  }
  ASSERT_EQ(Frame().Framed(), &talents);
  EXPECT_NEAR(Screen().FindInChildren<engine::ScrollView>()->VerticalPosition(), 0, 0.02f) << "all can be read";
  for (int presses = 0; presses < 9 && Frame().Framed() == &talents; ++presses) {
    PressKey(Key::UpArrow);
    Game.Run(0.3);
  }
  EXPECT_TRUE(Frame().Framed()->FindInParents<engine::ScrollView>()) << Frame().Framed()->Path();
}

TEST_F(Keys, LeadFromAChosenPieceOfAFullBagToItsButtons) {
  ASSERT_TRUE(Get({}, {{"Gear_OldTotem_Common", 100}}));
  Service<UI::UIManager>().LoadView(GearMenu);
  ASSERT_TRUE(Comes([] { return Top() == GearMenu; }));
  Game.Run(1);
  PressKey(Key::UpArrow);
  SceneObject* const piece = Frame().Framed();
  ASSERT_TRUE(piece && piece->FindInParents<engine::ScrollView>());
  PressKey(Key::Enter);
  Game.Run(0.6);
  PressKey(Key::DownArrow);
  const SceneObject& panel = *Screen().Child("GearInfoPanel");
  ASSERT_TRUE(Frame().Framed());
  EXPECT_TRUE(UI::IsGolden(*Frame().Framed()) && Frame().Framed()->Parent()->Parent() == &panel)
      << Frame().Framed()->Path();
  PressKey(Key::UpArrow);
  EXPECT_EQ(Frame().Framed(), piece);
}

TEST_F(Keys, LeadFromTheRightEndOfTheBagUpToTheWornGear) {
  ASSERT_TRUE(Get({}, {{"Gear_OldTotem_Common", 4}}));
  Service<UI::UIManager>().LoadView(GearMenu);
  ASSERT_TRUE(Comes([] { return Top() == GearMenu; }));
  Game.Run(1);
  const SceneObject& page = *Screen().Child("Page/Sheet/Window/Content");
  const SceneObject* const above = UI::FindNext(Screen(), *page.Child("GearCardsContainer")->Child(4), {0, 1});
  ASSERT_TRUE(above);
  EXPECT_EQ(above->Parent(), page.Child("Slots")) << above->Path();
}

TEST_F(Keys, FrameTheButtonOfAPopupThatLiesOverAList) {
  Service<UI::UIManager>().LoadView(Options);
  ASSERT_TRUE(Comes([] { return Top() == Options; }));
  Game.Run(1);
  PressKey(Key::DownArrow);
  SceneObject& popup = *Screen().Child("CloseAppPrompt");
  popup.SetActive(true);
  Game.Run(1.5);
  EXPECT_EQ(Frame().Framed(), popup.Child("Buttons/Later"));
}

struct Device {
  const char *Left, *Right, *Up, *Down, *Press, *Back;
};
struct WithoutMouse : Keys, testing::WithParamInterface<Device> {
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
    Game.Run(0.5);  // long enough to read a price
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
    for (const char* const key : {GetParam().Left, GetParam().Right}) {
      const float before = slider.Value();
      Press(key);
      EXPECT_EQ(slider.Value() < before, key == GetParam().Left);
      EXPECT_NE(slider.Value(), before);
    }
  }
  GoBack();
  ASSERT_EQ(Top(), MainHub);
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
  for (int presses = 0; presses < 30 && Top() != ShopPopup; ++presses) {
    Press(GetParam().Press);
    Game.Run(1);
  }
  EXPECT_EQ(coins(), before - 250);
  EXPECT_EQ(Frame().Framed(), &chest);
  for (int rows = 0; rows < 20 && !Frame().Framed()->FindInParents<UI::UI_NavigationBarView>(); ++rows) {
    Press(GetParam().Down);
    Game.Run(0.3);
  }
  PressAt(Screen().FindInChildren<UI::UI_NavigationBarView>()->TabFromEnum(UI::ENavigationTab::Gear).Owner());
  ASSERT_TRUE(Comes([] { return Top() == GearMenu; }));
  Game.Run(1);
  PressAt(*Screen().Child("Page/Sheet/Window/Content/GearCardsContainer")->Child(1));
  Press(GetParam().Press);
  Game.Run(1);
  const auto runner = VNTPlayerData::Instance()->GetCurrentRunnerInfo().value();
  EXPECT_NE(GearSystem::GearHelper::GetAllEquippedGearIdsString(runner), "");
  GoBack();
  EXPECT_EQ(Top(), MainHub);
}

TEST_P(WithoutMouse, TheMapTellsOfEachCell) {
  PressAt(*Screen().Child("Map/Button"));
  ASSERT_EQ(Top(), ExplorationScoutMenu);
  const SceneObject& cells = *Screen().Child("Cells");
  const SceneObject& hint = *Screen().Child("Tooltip/Shown");
  PressAt(*cells.Child("(1, 0, 0)"));
  EXPECT_TRUE(hint.ActiveInScene()) << "the cell lies in the clouds";
  GoBack();
  ASSERT_EQ(Top(), ExplorationScoutMenu);
  EXPECT_FALSE(hint.ActiveInScene()) << "the back key first closes the hint";
  PressAt(*cells.Child("(0, 0, 1)"));
  EXPECT_FALSE(hint.ActiveInScene());
  EXPECT_EQ(Top(), CellInfoPopup);
  GoBack();
  GoBack();
  EXPECT_EQ(Top(), MainHub);
}

}  // namespace
}  // namespace Vantor
