/*
 * Plays the hub's nest from end to end: eggs are granted or picked up on a run, warmed, hastened
 * by a video or by gems, claimed and unwrapped. The tests act through buttons, taps and keys, and
 * read the result from the nest service, the purse and the widgets. Answers arrive while the game
 * runs, so a step is mostly followed by a wait with Comes before the next one relies on it. The
 * usual order is HubComes, Find, Open and then Press, because the nest button shows once an egg is
 * there and the slots belong to the opened page. Where a test needs trouble, it turns the local
 * service's clock, answers or connection.
 */
#include "engine/animation/animator.h"
#include "engine/input/input.h"
#include "engine/text/text.h"
#include "engine/ui/text/texts.h"
#include "framework/objects/part_of.h"
#include "game/analytics/analytics_service_manager.h"
#include "game/loot/loot_hub_main_hub_widget.h"
#include "game/loot/loot_hub_scene_manager.h"
#include "game/loot/loot_hub_view.h"
#include "game/loot/loot_queue.h"
#include "game/pets/active_pet_system.h"
#include "game/rewards/rewards_popup.h"
#include "game/track/gifts/power_pickup_spawner.h"
#include "game/ui/framework/view_id.h"
#include "game/ui/popups/placeholder_popup.h"
#include "game/ui/widgets/choosing_frame.h"
#include "game/ui/widgets/things_to_press.h"
#include "run/flow/recorded_analytics.h"
#include "run/flow/whole_run.h"
#include "services/backend/inventory_system.h"
#include "services/backend/unlockables_system.h"
#include "services/local/local_service.h"

namespace Vantor::LootHub {
namespace {

// The static helpers look up services and views anew at each call, so they can still be used after
// a restart or after a view has been replaced.
struct NestInTheHub : WholeRun {
  static UnlockablesSystem& Nest() { return Service<UnlockablesSystem>(); }
  static VNTBackpack& Bag() { return VNTPlayerData::Instance()->Backpack(); }
  // Gives null for a button that is missing and also for one that is hidden, so a test can check
  // for absence with one call. The main hub view has to exist already, hence HubComes first.
  static SceneObject* Button(std::string_view path) {
    SceneObject* const button = View<Hub::MainHubUIView>()->Owner().Child(path);
    return button && button->ActiveInScene() ? button : nullptr;
  }
  // Waits for the grant and for an egg in slot 0. If slot 0 is already taken, the second half
  // holds at once, so tests that add further eggs wait for the other slot or the queue themselves.
  bool Find(Amounts eggs) {
    const auto granted = Service<InventorySystem>().Grant(std::move(eggs));
    return Comes([&] { return granted.Done() && !Nest().Slots()[0].Id.empty(); });
  }
  // The nest button is hidden until an egg is found and Button would give null, so Find has to
  // come first.
  bool Open() {
    Button("Nest/Button")->Find<engine::Button>()->Click();
    return Comes([] { return View<UIViewLootHub>() && View<UIViewLootHub>()->Shown(); });
  }
  // Counts the places on the page from zero: Slot(2) is the third one, which has to be bought.
  static SceneObject& Slot(int place) {
    return *View<UIViewLootHub>()->Owner().Child("Page/Sheet/Window/Content/SlotsContainer")->Child(place);
  }
  // Clicks the component itself, so the position on the screen plays no part, unlike in Touch.
  void Press(SceneObject& parent, std::string_view button) {
    ASSERT_TRUE(parent.Child(button)->ActiveInScene()) << button;
    Read(*parent.Child(button));
    parent.Child(button)->Find<engine::Button>()->Click();
  }
  // Leaves the egg in slot 0 with its time running, which a CompleteTime above zero shows. A
  // failed ASSERT returns from this helper only, so callers wrap it in ASSERT_NO_FATAL_FAILURE to
  // stop the test as well.
  void BeginWithWarmEgg(const char* egg) {
    ASSERT_TRUE(HubComes());
    ASSERT_TRUE(Find({{egg, 1}}));
    ASSERT_TRUE(Open());
    Press(Slot(0), "UnlockButton");
    ASSERT_TRUE(Comes([] { return Nest().Slots()[0].CompleteTime > 0; }));
  }
  // Touches a button at its place on the screen.
  void Touch(const SceneObject& parent, std::string_view button) {
    Game.Run(0.7);  // popups have arrived by then
    Tap(*parent.Child(button));
  }
  // Taps until the gift is unwrapped, and accepts it.
  bool Unwraps() {
    // Both lambdas search again at each use, because the popup disappears at the end and a kept
    // pointer would outlive it.
    const auto popup = [] { return View<Rewards::UI_ViewRewardsPopup>(); };
    const auto accept = [popup] { return popup() ? popup()->Owner().Child("AcceptButton") : nullptr; };
    if (!Comes([popup] { return popup() && popup()->Shown(); })) return false;
    Game.Run(0.5);
    // This is the button on the popup's root, which opens the gift. AcceptButton becomes active
    // only afterwards, so it gets a wait of its own.
    popup()->Owner().Find<engine::Button>()->Click();
    if (!Comes([accept] { return accept() && accept()->ActiveInScene(); }, 20)) return false;
    Game.Run(0.5);  // an earlier press was meant for the egg
    accept()->Find<engine::Button>()->Click();
    return Comes([popup] { return !popup(); });
  }
};

// Three eggs for two places leave one waiting. Claiming the emerald frees its place, the waiting
// topaz moves up, and after the restart slot 0 holds a topaz.
TEST_F(NestInTheHub, HatchesAnEggFromTheRoadAlsoAfterARestart) {
  ASSERT_TRUE(HubComes());
  EXPECT_FALSE(Button("Nest/Button")) << "nobody has found an egg yet";
  ASSERT_TRUE(Find({{"egg_emerald", 1}, {"egg_topaz", 2}}));
  ASSERT_TRUE(Comes([] { return Nest().Waiting().size() == 1; })) << "there are two places";
  EXPECT_TRUE(scenes->FindAny<LootHubSceneManager>()->Owner().Child("Egg 1")->FindInChildren<Animator>());
  ASSERT_TRUE(Button("Nest/Button"));
  ASSERT_TRUE(Open());

  Press(Slot(0), "UnlockButton");
  ASSERT_TRUE(Comes([] { return Nest().Slots()[0].CompleteTime > 0; }));
  Press(*View<UIViewLootHub>()->Owner().Child("Page/Sheet/Window/Content/WatchAd"), "WatchAdButton");
  ASSERT_TRUE(Comes([] { return Nest().Slots()[0].CanClaim; })) << "it needed ten minutes, a video is fifteen";
  Game.Run(0.5);  // the page is back after the video
  // Counted before the claim, so the check holds whatever pets the player begins with.
  const std::size_t pets = Bag().Pets().size();
  Press(Slot(0), "ClaimButton");
  ASSERT_TRUE(Unwraps());
  EXPECT_EQ(Bag().Pets().size(), pets + 1);
  ASSERT_TRUE(Comes([] { return Nest().Waiting().empty(); })) << "the next one takes its place";

  Game.Restart();
  // The test framework calls SetUp once per test, so the second start needs it by hand.
  SetUp();
  ASSERT_TRUE(HubComes());
  EXPECT_EQ(Bag().Pets().size(), pets + 1);
  EXPECT_EQ(Nest().Slots()[0].Id, "egg_topaz");
}

// Makes the page and the service disagree about the time: the page takes the egg for ready and
// offers the claim, while the service still counts it as unfinished and turns the claim down.
TEST_F(NestInTheHub, SaysThatAnEggNeedsLongerIfTheBackendDoesNotReleaseItYet) {
  constexpr int Day = 86400;
  ASSERT_NO_FATAL_FAILURE(BeginWithWarmEgg("egg_topaz"));
  LocalService::Running()->ClockAhead += Day;  // answers bring the time
  // Refreshing the purse is enough, since its answer carries the service's time too.
  const auto asked = Service<EconomySystem>().Refresh();
  ASSERT_TRUE(Comes([] { return Slot(0).Child("ClaimButton")->ActiveInScene(); }));
  // Only the service goes back. The page keeps the later time it was told, so ClaimButton is still
  // there to press.
  LocalService::Running()->ClockAhead -= Day;
  Press(Slot(0), "ClaimButton");
  ASSERT_TRUE(Comes([] { return View<UI::PlaceholderPopup>() && View<UI::PlaceholderPopup>()->Shown(); }));
  const auto labels = View<UI::PlaceholderPopup>()->Owner().FindAllInChildren<Label>();
  EXPECT_TRUE(std::ranges::any_of(
      labels, [](const Label* label) { return label->Text() == texts->Find("LootHub_LootNotReady"); }));
}

// The first purchase loses its answer and the second asks for the same place again. Together they
// may cost one price, 50 gems.
TEST_F(NestInTheHub, APlaceWithoutAnAnswerIsPaidOnceThoughThePlayerTriesAgain) {
  ASSERT_NO_FATAL_FAILURE(BeginWithWarmEgg("egg_topaz"));
  const auto gems = [] { return VNTPlayerData::Instance()->Wallet().Gems(); };
  // 200 gems cover the price several times, so a second payment would go through and show in the
  // balance instead of failing for lack of gems.
  VNTPlayerData::Instance()->Wallet().AddGems(200);
  Game.Run(3);
  const int before = gems();
  LocalService::Running()->LoseAnswers = 99;
  Press(Slot(2), "BuySlotButton");
  ASSERT_TRUE(Comes([] { return View<UI::PlaceholderPopup>() != nullptr; }, 60)) << "the player is told";
  View<UI::PlaceholderPopup>()->ClosePopup(true);
  LocalService::Running()->LoseAnswers = 0;
  Press(Slot(2), "BuySlotButton");  // the nest does not know yet that the place was booked
  // Gives a late second charge time to arrive before the balance is compared.
  Game.Run(20);
  EXPECT_EQ(gems(), before - 50);
}

// The first video, watched online, brings the count to 2. The press made offline must not use up
// another, not even when the connection is back and has had time to catch up.
TEST_F(NestInTheHub, ShowsNoVideoWithoutAConnection) {
  ASSERT_NO_FATAL_FAILURE(BeginWithWarmEgg("egg_topaz"));
  SceneObject& video = *View<UIViewLootHub>()->Owner().Child("Page/Sheet/Window/Content/WatchAd");
  Press(video, "WatchAdButton");
  ASSERT_TRUE(Comes([] { return Nest().VideosLeft() == 2; }));
  Game.Run(0.5);  // the page is back after the video
  LocalService::Running()->SetOnline(false);
  Press(video, "WatchAdButton");
  Game.Run(5);
  LocalService::Running()->SetOnline(true);
  Game.Run(5);
  EXPECT_EQ(Nest().VideosLeft(), 2);
}

TEST_F(NestInTheHub, CallsForEggsThatWereJustLaidAndForReadyOnes) {
  // Button gives null for a hidden object, so this tells whether the mark on the nest button is
  // visible in the hub. It therefore makes sense only after goHome or before Open.
  const auto calls = [] { return Button("Nest/Button/CallToAction") != nullptr; };
  const auto goHome = [this] {
    Game.Run(0.5);
    PressKey(Key::Escape);
    ASSERT_TRUE(Comes([this] { return LooksAt(UI::ViewId::MainHub); }));
    Game.Run(0.5);
  };
  ASSERT_TRUE(HubComes());
  ASSERT_TRUE(Find({{"egg_emerald", 1}}));
  EXPECT_TRUE(calls());
  ASSERT_TRUE(Open());
  goHome();
  EXPECT_FALSE(calls()) << "the player has seen the egg, cold or not";
  ASSERT_TRUE(Open());
  Press(Slot(0), "UnlockButton");
  ASSERT_TRUE(Comes([] { return Nest().Slots()[0].CompleteTime > 0; }));
  goHome();
  EXPECT_FALSE(calls());
  // The emerald egg needs ten minutes, which is 600 seconds, so 601 puts the service just past the
  // end. The refresh then brings that time to the hub.
  LocalService::Running()->ClockAhead += 601;
  const auto asked = Nest().Refresh();
  EXPECT_TRUE(Comes(calls));
}

TEST_F(NestInTheHub, TheQueueShowsTheNextItemOfTheBagAndThenPagesWithTheOthers) {
  ASSERT_TRUE(HubComes());
  ASSERT_TRUE(Find({{"egg_emerald", 1}}));
  ASSERT_TRUE(Open());
  auto& popup = *View<UIViewLootHub>()->Owner().Child("QueuePopup")->Find<LootQueuePopupController>();
  // The popup gets a list made here. The single emerald egg granted above is needed only to open
  // the page and does not enter the numbers.
  std::vector<std::string> eggs(3, "egg_topaz");
  eggs.insert(eggs.end(), 6, "egg_ruby");
  popup.Initialize(eggs, *View<UIViewLootHub>()->Owner().FindInChildren<UI::UI_Tooltip>());
  // A place counts as filled if its own Icon is switched on, whatever the state of its parents.
  const auto shown = [&popup] {
    const auto places = popup.Owner().Child("Popup/ItemSlots")->FindAllInChildren<Rewards::RewardPreviewElement>();
    return std::ranges::count_if(places,
                                 [](const auto* place) { return place->Owner().Child("Icon")->ActiveItself(); });
  };
  EXPECT_EQ(shown(), 5);
  EXPECT_EQ(PartOf<Label>(*popup.Owner().Child("Popup/Pages/PageCountLabel")).Text(), "1/2");
  Game.Run(0.5);
  Tap(*popup.Owner().Child("Popup/Pages/RightPageButton"));
  // Of the nine eggs handed in, the first page shows five icons and the second one.
  EXPECT_EQ(shown(), 1);
}

TEST_F(NestInTheHub, ASecondTapOnStartPaysNoGems) {
  ASSERT_TRUE(HubComes());
  ASSERT_TRUE(Find({{"egg_emerald", 1}}));
  ASSERT_TRUE(Open());
  const auto gems = [] { return VNTPlayerData::Instance()->Wallet().Gems(); };
  const int before = gems();
  for (int taps = 0; taps < 2; ++taps) {
    // Tap is used directly because Touch waits 0.7 before it taps, and the second tap would no
    // longer follow closely on the first.
    Tap(*Slot(0).Child("UnlockButton"));
    Game.Run(0.3);
  }
  Game.Run(2);
  EXPECT_EQ(gems(), before) << "the same button hatches the egg at once";
}

// The 500 coins matter: with an empty purse the balance would stay the same merely because nothing
// could be bought.
TEST_F(NestInTheHub, EnterPaysForNoEggWhereThePageBegins) {
  ASSERT_TRUE(HubComes());
  ASSERT_TRUE(Get({{"coins", 500}}));
  ASSERT_TRUE(Find({{"egg_topaz", 1}}));
  ASSERT_TRUE(Open());
  const int coins = VNTPlayerData::Instance()->Wallet().Coins();
  for (int presses = 0; presses < 3; ++presses) {
    Game.Run(1);
    PressKey(Key::Enter);
  }
  Game.Run(1);
  EXPECT_EQ(VNTPlayerData::Instance()->Wallet().Coins(), coins);
}

TEST_F(NestInTheHub, AnEggAloneLiesInTheMiddle) {
  ASSERT_TRUE(HubComes());
  ASSERT_TRUE(Find({{"egg_emerald", 1}}));
  const SceneObject& nest = scenes->FindAny<LootHubSceneManager>()->Owner();
  EXPECT_TRUE(Comes([&nest] {
    const Vec3 place = nest.Child("Egg 1")->LocalPosition();
    // Holds only if x and z are both close to zero. The height is left out on purpose.
    return std::abs(place.x) + std::abs(place.z) < 0.01f;
  }));
}

// The topaz is found first and takes slot 0 of the service, the emerald slot 1. SlotsInOrder puts
// the emerald first, and the scene must follow that order, so the model under its first place is
// the emerald.
TEST_F(NestInTheHub, TheEggsLieInTheOrderOfThePage) {
  ASSERT_TRUE(HubComes());
  ASSERT_TRUE(Find({{"egg_topaz", 1}}));
  ASSERT_TRUE(Find({{"egg_emerald", 1}}));
  ASSERT_TRUE(Comes([] { return Nest().Slots()[1].Id == "egg_emerald"; }));
  EXPECT_EQ(LootService::SlotsInOrder(Nest())[0].Id, "egg_emerald") << "it needs less time";
  const SceneObject* const first = scenes->FindAny<LootHubSceneManager>()->Owner().Child("Egg 1")->Child(0);
  EXPECT_EQ(first->Name(), "emerald(Clone)");
}

// Three topaz eggs fill two places and leave one waiting. The emerald makes two, which is the
// number the row on the page must show.
TEST_F(NestInTheHub, AFullNestCountsTheEggsThatComeLater) {
  ASSERT_TRUE(HubComes());
  ASSERT_TRUE(Find({{"egg_topaz", 3}}));
  ASSERT_TRUE(Comes([] { return Nest().Waiting().size() == 1; }));
  ASSERT_TRUE(Find({{"egg_emerald", 1}}));
  EXPECT_TRUE(Comes([] { return Nest().Waiting().size() == 2; }));

  ASSERT_TRUE(Open());
  SceneObject& row = *View<UIViewLootHub>()->Owner().Child("Page/Sheet/Window/Content/LootQueueWidget");
  // Being active is not enough, as the row could still be transparent, so the wait includes full
  // opacity.
  EXPECT_TRUE(Comes([&row] { return row.ActiveInScene() && PartOf<CanvasGroup>(row).Alpha() == 1; }));
  EXPECT_EQ(PartOf<Label>(*row.Child("amount")).Text(), "2");
  PartOf<LootQueueWidget>(row).SetQueue({});
  // Asks for the row's own switch, because ActiveInScene would also be false if just a parent were
  // hidden.
  EXPECT_TRUE(Comes([&row] { return !row.ActiveItself(); }));
}

TEST_F(NestInTheHub, AnEggFoundOnTheRoadBecomesTheNextCompanionByTouchesAlone) {
  constexpr int Egg = 105;  // ID of the power that the gift starts
  const auto runBegins = [this] {
    Touch(View<Hub::MainHubUIView>()->Owner(), "Run");
    return Comes([] { return RunnerGameLifetime::Active() && RunnerGameLifetime::Active()->IsRunning(); });
  };
  ASSERT_TRUE(HubComes());
  Game.Run(1);
  ASSERT_TRUE(runBegins());
  // Makes sure that the pet found in the second run comes from the egg and was not there from the
  // start.
  EXPECT_FALSE(RunnerGameLifetime::Active()->ActivePet());
  Game.Run(1);
  // Straight ahead of the runner, who then reaches the gift without having to steer.
  const Vec3 ahead = Runner().Owner().Forward() * 12.f;
  ASSERT_TRUE(Service<PowerPickupSpawner>().SpawnByID(Egg, Runner().Position() + ahead, Runner().Rotation()));
  ASSERT_TRUE(Comes([] { return RunnerGameLifetime::Active()->PetEggsCollectedThisRun() == 1; }));
  ASSERT_TRUE(ResultComes(200)) << "nobody dodges";
  Game.Run(3);
  Touch(View<UI::EndGameView>()->Owner(), "MenuButton");
  ASSERT_TRUE(HubComes());

  ASSERT_TRUE(Comes([] { return !Nest().Slots()[0].Id.empty() && Button("Nest/Button"); }));
  Game.Run(1);
  Touch(View<Hub::MainHubUIView>()->Owner(), "Nest/Button");
  ASSERT_TRUE(Comes([] { return View<UIViewLootHub>() && View<UIViewLootHub>()->Shown(); }));
  Touch(Slot(0), "UnlockButton");
  ASSERT_TRUE(Comes([] { return Nest().Slots()[0].CompleteTime > 0; }));
  Touch(View<UIViewLootHub>()->Owner(), "Page/Sheet/Window/Content/WatchAd/WatchAdButton");
  ASSERT_TRUE(Comes([] { return Nest().Slots()[0].CanClaim; }));
  Touch(Slot(0), "ClaimButton");
  ASSERT_TRUE(Comes([] { return View<Rewards::UI_ViewRewardsPopup>(); }));
  // One touch opens the egg and a later one accepts the gift, and the loop ends when the popup is
  // gone. The limit of 20 keeps a popup that will not close from hanging the test.
  for (int taps = 0; taps < 20 && View<Rewards::UI_ViewRewardsPopup>(); ++taps) {
    Touch(View<Rewards::UI_ViewRewardsPopup>()->Owner(), "AcceptButton");  // any place opens the egg
  }
  Touch(View<UIViewLootHub>()->Owner(), "Page/Back");
  ASSERT_TRUE(Comes([] { return Service<UI::UIManager>().GetViewIdWithFocus() == UI::ViewId::MainHub; }));
  ASSERT_TRUE(runBegins());
  ASSERT_TRUE(RunnerGameLifetime::Active()->ActivePet());
  // Nobody has chosen the pet, so hatching alone must have made it the companion.
  EXPECT_EQ(RunnerGameLifetime::Active()->ActivePet()->CurrentPet()->Item(), Bag().Pets()[0]->Item());
}

TEST_F(NestInTheHub, APriceIsDarkWhileThePurseHoldsTooLittle) {
  ASSERT_TRUE(HubComes());
  ASSERT_TRUE(Find({{"egg_emerald", 1}}));
  ASSERT_TRUE(Open());
  const auto looks = [] { return Slot(2).Child("BuySlotButton")->Find<Image>()->Sprite(); };
  const Ref<Sprite> dark = assets->Find<Sprite>("ui/slabs/switched_off");
  EXPECT_EQ(looks(), dark);
  Service<EconomySystem>().Grant({{"gems", 50}});
  EXPECT_TRUE(Comes([&] { return looks() != dark; }));
  // A negative grant takes the gems away again, so the button has to turn dark as well as bright.
  Service<EconomySystem>().Grant({{"gems", -50}});
  EXPECT_TRUE(Comes([&] { return looks() == dark; }));
  LocalService::Running()->SetOnline(false);
  // The connection is cut first, so the service cannot confirm these gems. A bright button then
  // proves that the price is compared with the purse on the device.
  VNTPlayerData::Instance()->Wallet().AddGems(50);
  EXPECT_TRUE(Comes([&] { return looks() != dark; })) << "the purse shows what is on its way";
}

TEST_F(NestInTheHub, HatchesAtOnceForGemsAndPaysOnce) {
  ASSERT_NO_FATAL_FAILURE(BeginWithWarmEgg("egg_emerald"));
  // Reads the economy service and not the wallet, because the wallet also counts gems that are
  // still on their way.
  const auto gems = [] { return Service<EconomySystem>().Balance("gems"); };
  const std::int64_t before = gems();
  ASSERT_GE(before, 4);
  Game.Run(1);  // the new offer comes in
  // Refuses the next request, so the first attempt must cost nothing and leave the egg in its
  // slot.
  LocalService::Running()->RefuseRequests = 1;
  Press(Slot(0), "UnlockButton");
  Game.Run(2);
  EXPECT_EQ(gems(), before) << "it was refused";
  EXPECT_EQ(Nest().Slots()[0].Id, "egg_emerald");
  ASSERT_TRUE(View<UI::PlaceholderPopup>()) << "the player is told";
  Service<UI::UIManager>().PopDownTo(UI::ViewId::Placeholder, true);
  Game.Run(1);

  const auto told = std::make_shared<RecordedAnalytics>();
  // Registered after the refused attempt, so the record holds the events of the successful
  // purchase.
  Analytics::AnalyticsServiceManager::RegisterService(told);
  Press(Slot(0), "UnlockButton");
  // The second press comes before the gift is unwrapped and must not be charged: 4 gems go in all,
  // not 8.
  Press(Slot(0), "UnlockButton");
  ASSERT_TRUE(Unwraps());
  EXPECT_EQ(gems(), before - 4);
  EXPECT_EQ(told->Events["currency_spend"]["item_purchased"], "Accelerate unlocking loot");
  EXPECT_EQ(told->Events["currency_spend"]["source"], "egg_emerald");
  EXPECT_EQ(Bag().Pets().size(), 1);
}

TEST_F(NestInTheHub, ThePurseCountsTheCoinsOfAChestEggOnce) {
  ASSERT_NO_FATAL_FAILURE(BeginWithWarmEgg("egg_chest"));
  Game.Run(1);
  const int before = VNTPlayerData::Instance()->Wallet().Coins();
  const Label& purse = *View<UIViewLootHub>()->Owner().Child("Purses/Coins/Amount")->Find<Label>();
  int most = 0;
  Press(Slot(0), "UnlockButton");
  // The condition gives false each time, so Comes runs to its limit of 12 and serves as a loop
  // that watches the purse and accepts the gift when its popup is on top.
  Comes(
      [&] {
        // The label groups its digits, and std::stoi stops at a comma: "1,250" would be read as 1,
        // so the commas go first. Keeping the maximum also catches coins that are counted twice
        // for a moment and then corrected.
        most = std::max(most, std::stoi(Replace(purse.Text(), ",", "")));
        if (Top() == UI::ViewId::RewardsPopup) GoOn();
        return false;
      },
      12);
  EXPECT_EQ(Nest().Slots()[0].Id, "");
  EXPECT_EQ(most, before + 100);
}

}  // namespace
}  // namespace Vantor::LootHub
