/*
 * Checks that a game which is killed leaves the same account as one that was closed, and that
 * runs, purchases, gifts and videos count once. The data folder is copied while the game plays;
 * After then starts a game from such a copy, lets it send what still waits, and gathers the
 * account in one map that tests compare. A run under way is kept in unfinished_run.json, while
 * requests to the server wait in the outbox, whose changes mark the moments worth copying. Each
 * restart must be followed by SetUp, and services have to be fetched anew after it.
 */
#include <nlohmann/json.hpp>
#include <thread>

#include "engine/storage/files.h"
#include "engine/text/format.h"
#include "engine/ui/label.h"
#include "engine/ui/text/texts.h"
#include "framework/events/game_event_system.h"
#include "game/account/purse/buy.h"
#include "game/game_events.h"
#include "game/hub/navigation_bar.h"
#include "game/map/journey.h"
#include "game/map/screens/exploration_scout_map_hud.h"
#include "game/pets/pet_egg_earned.h"
#include "game/quests/daily_quests_service.h"
#include "game/season/screens/battle_pass_hub_view.h"
#include "game/shop/shop_service.h"
#include "game/shop/shop_user_data_manager.h"
#include "game/track/runner/score_keeper.h"
#include "run/flow/recorded_analytics.h"
#include "run/flow/whole_run.h"
#include "services/backend/achievements_system.h"
#include "services/backend/outbox.h"
#include "services/backend/stats_system.h"
#include "services/backend/unlockables_system.h"
#include "services/local/local_service.h"
#include "storage/trouble.h"

namespace Vantor {
namespace {

using std::filesystem::path;
using testing::ContainerEq;
using UI::ExplorationScoutMapHUD;

// What a game that is killed leaves on the disk is copied while it runs, and another game starts with the copy.
struct KilledRun : WholeRun {
  ~KilledRun() override { std::filesystem::remove_all(copies_); }

  // Waits until the map is shown and has finished appearing before it presses the button. Returns
  // false if the map or the run does not come.
  bool BeginFromMap() {
    Service<UI::UIManager>().LoadView(UI::ViewId::ExplorationScoutMenu);
    const auto map = [] { return View<ExplorationScoutMapHUD>(); };
    if (!Comes([&] { return map() && map()->Shown() && !map()->IsShowing(); }, 60)) return false;
    Game.Run(1);
    Press(*map(), "HUDElements/Foot/RunButton");
    return Comes([] { return RunnerGameLifetime::Active() && RunnerGameLifetime::Active()->IsRunning(); });
  }
  // Lets some seconds pass, in which the runner finds an egg and jumps.
  void Earn() {
    PetEggEarned egg;
    egg.EggItemID = "egg_topaz";
    GameEventSystem::Report(GameEvents::PetEggCollected, egg);
    for (int jumps = 0; jumps < 3; ++jumps) Play("0.8 swipe up");
    Game.Run(1);
  }

  path CopyOfDisk() {
    // Each copy has a numbered folder of its own, so earlier moments stay as they were until the
    // fixture is destroyed.
    const path copy = copies_ / std::to_string(++count_);
    std::error_code error;
    do {  // again if a thread of the game has just replaced a file
      std::filesystem::remove_all(copy);
      std::filesystem::create_directories(copy);
      std::filesystem::copy(Game.DataFolder(), copy, std::filesystem::copy_options::recursive, error);
    } while (error);
    return copy;
  }
  // The file is written on a thread of its own.
  void WaitUntilKept() const {
    const bool isPaused = Time::Scale() == 0;  // the metres then stand still, too
    // Looks for the text as the file writes it, without spaces: with 12 coins it is "coins":12. A
    // change in how the file is written would make the wait below fail.
    const std::string coins = R"("coins":)" + std::to_string(RunnerGameLifetime::Active()->CoinsCollectedThisRun());
    const std::string metres = R"("MetresRun","value":)" + std::to_string(FloorToInt(Runner().TotalDistanceRan()));
    const auto isKept = [&] {
      const std::string text = engine::ReadFile(Game.DataFolder() / "unfinished_run.json").value_or("");
      return text.find(coins) != std::string::npos && (!isPaused || text.find(metres) != std::string::npos);
    };
    // Sleeps in real time and steps no frame, so the run does not move on from the numbers sought.
    // It gives up after 2000 tries of 5 milliseconds, about 10 seconds.
    for (int tries = 0; tries < 2000 && !isKept(); ++tries) std::this_thread::sleep_for(std::chrono::milliseconds(5));
    ASSERT_TRUE(isKept());
  }

  // Whether home, behind the player's new level, tells what a run has brought that was cut off.
  bool IsTold(std::int64_t coins) {
    if (!Comes([this] { return LooksAt(UI::ViewId::MainHub); }, 60)) return false;
    Game.Run(1);
    const SceneObject& home = ExplorationController::Instance()->HUD()->Owner();
    const auto& tabs = *home.FindInChildren<UI::UI_NavigationBarView>();
    const std::string shown = tabs.Owner().Child("Tabs/News/Text")->Find<Label>()->Text();
    return tabs.IsShowingNews() && shown == Format(texts->Find("Run_CutOff"), coins);
  }

  // Balances, items, statistics, progress of quests and of the map, after the next start.
  std::map<std::string, std::int64_t> After(const path* killed) {
    // Without a copy the game is closed and started again on its own folder; with one it starts as
    // if it had been killed at that moment.
    killed ? Game.RestartWith(*killed) : Game.Restart();
    SetUp();
    EXPECT_TRUE(HubComes());
    Game.Run(1);  // new eggs are laid into the nest
    // What the last game left unsent must arrive first, or the balances below would be read too
    // early.
    EXPECT_TRUE(Comes([] { return Service<NakamaSystem>().Outbox().IsEmpty(); }));
    std::map<std::string, std::int64_t> has;
    for (const auto& [code, amount] : Service<EconomySystem>().Wallet()) has[code] = amount;
    // All eggs are counted under one key, whether they lie in the inventory or, by the next loop,
    // in a nest. One in each gives 2, so it makes no difference how far the laying has got.
    for (const ItemPtr& item : Service<InventorySystem>().Items())
      has[item->Id().starts_with("egg") ? "eggs" : item->Id()] += item->Count();
    for (const auto& place : Service<UnlockablesSystem>().Slots()) has["eggs"] += !place.InstanceId.empty();
    for (const auto& [name, value] : Service<StatsSystem>().PublicStats()) has["statistic " + name] = value;
    for (const auto& one : Service<AchievementsSystem>().All()) {
      // The prefixes keep quests and statistics apart from currencies and items in the same map.
      has["quest " + one.Id] = one.Count;
      for (const auto& step : one.SubAchievements) has["quest " + step.Id] = step.Count;
    }
    ExplorationScoutMode::Journey journey(*assets->Find<ExplorationScoutMode::MapOfRegions>("map/map"));
    const auto& cells = std::as_const(journey.Board()).Grid;
    // The points of this one cell stand for the progress on the map. The cell must exist, as it is
    // used without a check.
    has["map"] = ToInt32(cells.Find({0, 0, 1})->Progress.TotalPointsAccrued);
    return has;
  }
  // Copies the disk at each request that `act` sends or gets booked, and expects that each copy leads to
  // the same account.
  std::size_t KilledWhile(const std::function<void()>& act) {
    std::vector<path> killed;
    auto& server = Service<NakamaSystem>();
    // Both moments matter: a request that waits must not be lost by the kill, and one that has
    // just been booked must not count a second time.
    server.Outbox().WaitingChanged.Add([&] { killed.push_back(CopyOfDisk()); });
    server.Booked.Add([&](const auto&) { killed.push_back(CopyOfDisk()); });
    act();
    const std::size_t requests = killed.size();  // the end of the game sends more
    // The game that was not killed sets the measure. It must be closed only after `act` has run
    // and the copies have been counted.
    const auto closed = After(nullptr);
    for (std::size_t i = 0; i < requests; ++i)
      EXPECT_THAT(After(&killed[i]), ContainerEq(closed)) << "killed at moment " << i + 1;
    return requests;
  }

 private:
  // The process id keeps tests that run side by side out of each other's copies.
  const path copies_ = std::filesystem::temp_directory_path() / ("vantor-copies-" + std::to_string(::getpid()));
  int count_ = 0;
};

TEST_F(KilledRun, EndsAtTheNextStartLikeOneThatWasClosed) {
  // The second round goes on with the account of the first. That is why it expects two eggs, one
  // from each run, but still only one completed quest.
  for (const bool onMap : {false, true}) {
    ASSERT_TRUE(HubComes());
    ASSERT_TRUE(onMap ? BeginFromMap() : RunComes());
    Earn();
    // Pauses the run, so that the metres stand still and WaitUntilKept can compare them as well as
    // the coins.
    Play("0 key p");
    Game.Run(4);
    WaitUntilKept();
    const path killed = CopyOfDisk();
    const auto closed = After(nullptr);
    // The statistic adds up over all runs, so it equals the coins of the run only in the first
    // round, the one in which IsTold is asked.
    const std::int64_t coins = closed.at("statistic CoinsCollected");
    EXPECT_GT(coins, 0);
    EXPECT_TRUE(onMap || IsTold(coins));
    EXPECT_EQ(closed.at("statistic CompletedQuests"), 1) << "the first run";
    EXPECT_EQ(closed.at("eggs"), onMap ? 2 : 1);
    EXPECT_EQ(closed.at("map") > 0, onMap);
    EXPECT_THAT(After(&killed), ContainerEq(closed));
    EXPECT_TRUE(onMap || IsTold(coins));
    // One more start must change nothing and, by the next check, must not tell of the run again.
    EXPECT_THAT(After(nullptr), ContainerEq(closed)) << "the run was handed in twice";
    EXPECT_FALSE(!onMap && IsTold(coins));
  }
}

TEST_F(KilledRun, IsToldAtHomeAlsoIfAnotherGameEndsBefore) {
  ASSERT_TRUE(HubComes());
  ASSERT_TRUE(RunComes());
  Earn();
  const int coins = RunnerGameLifetime::Active()->CoinsCollectedThisRun();
  EXPECT_GT(coins, 0);
  // The first start finds the run that was cut off and ends before home is seen. What is to be
  // told must therefore outlive the second start as well.
  for (int games = 0; games < 2; ++games) {
    Game.Restart();
    SetUp();
  }
  ASSERT_TRUE(HubComes());
  EXPECT_TRUE(IsTold(coins));
  Game.Restart();
  SetUp();
  ASSERT_TRUE(HubComes());
  EXPECT_FALSE(IsTold(coins));
}

TEST_F(KilledRun, IsToldOnTheMapIfThatOpensBeforeHome) {
  ASSERT_TRUE(HubComes());
  ASSERT_TRUE(BeginFromMap());
  Earn();
  const int coins = RunnerGameLifetime::Active()->CoinsCollectedThisRun();
  EXPECT_GT(coins, 0);
  Game.Restart();
  SetUp();
  // The result of the run covers the map at first; the words below are read only after it has been
  // passed.
  ASSERT_TRUE(Comes([this] { return LooksAt(UI::ViewId::EndOfRunPopup); }, 60));
  Game.Run(1);
  GoOn();
  Game.Run(1);
  const auto& words = PartOf<Label>(*View<ExplorationScoutMapHUD>()->Owner().Child("NotificationCanvasGroup/Text"));
  EXPECT_THAT(words.Text(), testing::HasSubstr(Format(texts->Find("Map_CutOff"), coins)));
  Press(*View<ExplorationScoutMapHUD>(), "HUDElements/BackButton");
  EXPECT_FALSE(IsTold(coins)) << "twice";
}

TEST_F(KilledRun, ShowsItsScoreOnTheMapAndIsReported) {
  ASSERT_TRUE(HubComes());
  ASSERT_TRUE(BeginFromMap());
  Earn();
  Play("0 key p");
  Game.Run(4);
  WaitUntilKept();
  // Read before the restart, since the score and the summary belong to the game that is about to
  // end.
  const int score = Service<ScoreKeeper>().CurrentScore, metres = RunnerGameLifetime::Active()->Summary()->DistanceRan;
  Game.RestartWith(CopyOfDisk());
  const auto told = std::make_shared<RecordedAnalytics>();
  // Must come before SetUp: the run is reported during the start, and a recorder registered later
  // would miss it.
  Analytics::AnalyticsServiceManager::RegisterService(told);
  SetUp();
  ASSERT_TRUE(Comes([this] { return LooksAt(UI::ViewId::EndOfRunPopup); }, 60));
  const auto shown = [](std::string_view text) { return Screen().Child(text)->Find<Label>()->Text(); };
  EXPECT_EQ(shown("Popup/ScoreText"), Format(texts->Find("MapRun_Score"), score));
  EXPECT_EQ(shown("Popup/DistanceText"), Format(texts->Find("MapRun_Distance"), metres));
  // The recorded values are texts, so the numbers are turned into texts to be compared.
  auto& end = told->Events["end_run"];
  EXPECT_EQ(end["reason"], "Game went to background");
  EXPECT_EQ(end["score"], std::to_string(score));
  EXPECT_EQ(end["total_distance_ran"], std::to_string(metres));
}

TEST_F(KilledRun, IsToldAfterTheGiftsOfYesterdaysQuests) {
  ASSERT_TRUE(HubComes());
  const auto& quest = *Service<AchievementsSystem>().FindByCategory("Quests_Daily");
  const Task<> finished = Service<AchievementsSystem>().Update({{quest.Id, quest.MaxCount}});
  ASSERT_TRUE(Comes([&] { return finished.Done(); }));
  ASSERT_TRUE(RunComes());
  Earn();
  const int coins = RunnerGameLifetime::Active()->CoinsCollectedThisRun();
  // 86400 seconds are one day, so for the next start the quest finished above is one of yesterday.
  services::LocalService::Running()->ClockAhead += 86400;
  Game.Restart();
  SetUp();
  ASSERT_TRUE(HubComes());
  // Asks again and again, because the gifts come first and the news of the run only after them.
  EXPECT_TRUE(Comes([&] { return IsTold(coins); }, 10));
}

TEST_F(KilledRun, CountsOnceAtAnyMomentOfItsEnd) {
  ASSERT_TRUE(HubComes());
  ASSERT_TRUE(BeginFromMap());
  Earn();
  Game.Run(3);
  WaitUntilKept();
  // Keeps the state from before the end, to be put back into the copies below.
  const std::string kept = *engine::ReadFile(Game.DataFolder() / "unfinished_run.json");
  Game.Run(1);  // the run goes on to more than was kept
  RunnerGameLifetime::Active()->HandlePauseMenuExitButtonClicked();
  std::vector<path> killed;
  // The frames add up, so the copies are taken 1, 3 and 63 frames after the exit. Each gets the
  // old file back, and the run must still not count a second time.
  for (const int frames : {1, 2, 60}) {
    Game.Frames(frames);
    killed.push_back(CopyOfDisk());
    engine::WriteFile(killed.back() / "unfinished_run.json", kept);  // as if the disk had been slow to forget it
  }
  const auto closed = After(nullptr);
  for (const path& moment : killed) EXPECT_THAT(After(&moment), ContainerEq(closed)) << moment.filename();
}

TEST_F(KilledRun, FindsRoomForItsEndOnAFullDisk) {
  ASSERT_TRUE(HubComes());
  ASSERT_TRUE(RunComes());
  // A file that takes up room during the run, so that it can be given up when the end must be
  // written and the disk is full.
  const path reserve = Game.DataFolder() / "unfinished_run.reserve";
  ASSERT_TRUE(std::filesystem::exists(reserve));
  // Lives until the end of the test, so the exit and the frames after it meet the full disk.
  const FullDisk disk(4);
  RunnerGameLifetime::Active()->HandlePauseMenuExitButtonClicked();
  Game.Frames(2);
  EXPECT_FALSE(std::filesystem::exists(reserve));
}

TEST_F(KilledRun, BringsItsCoinsThoughTheRestIsDamaged) {
  ASSERT_TRUE(HubComes());
  ASSERT_TRUE(BeginFromMap());
  Earn();
  Game.Run(3);
  WaitUntilKept();
  // Three copies of the same moment: one stays whole to give the measure, the others are damaged
  // in different degrees.
  const path whole = CopyOfDisk(), damaged = CopyOfDisk(), nameless = CopyOfDisk();
  auto kept = nlohmann::ordered_json::parse(*engine::ReadFile(damaged / "unfinished_run.json"));
  kept["coins"] = nullptr;  // what the next start tells the player
  // The first of these requests lacks a user and a procedure and has a text for an amount. The
  // second names both but has nothing to change. Neither may stop the good requests before them.
  kept["requests"].push_back({{"arguments", {{"currencies", {{"coins", "x"}}}}}});
  kept["requests"].push_back(
      {{"user", kept["requests"][0]["user"]}, {"procedure", "change"}, {"arguments", {{"request", "empty"}}}});
  engine::WriteFile(damaged / "unfinished_run.json", kept.dump());
  // Erased only after the first damaged file was written, so the nameless copy has the same damage
  // and lacks the name as well.
  kept.erase("run");
  engine::WriteFile(nameless / "unfinished_run.json", kept.dump());
  auto expected = After(&whole);
  EXPECT_THAT(After(&damaged), ContainerEq(expected));
  expected["map"] = 0;  // it counts a run by its name
  EXPECT_THAT(After(&nameless), ContainerEq(expected));
}

TEST_F(KilledRun, LosesNothingBetweenTheRequestsOfItsEnd) {
  ASSERT_TRUE(HubComes());
  ASSERT_TRUE(BeginFromMap());
  Earn();
  // At least five copies must have been made, or the comparison inside KilledWhile would prove
  // little.
  EXPECT_GT(KilledWhile([] { RunnerGameLifetime::Active()->HandlePauseMenuExitButtonClicked(); }), 4u);
}

using KilledAtHome = KilledRun;
TEST_F(KilledAtHome, CountsTheQuestThatAPurchaseFinishes) {
  ASSERT_TRUE(HubComes());
  VNTPlayerData* const player = VNTPlayerData::Instance();
  const Amounts price = player->GetCurrentRunnerInfo()->GetUpgradeCost();
  // Gives exactly the price of the upgrade, so that the purchase cannot fail for want of money.
  ASSERT_TRUE(Get(price));
  const auto pay = [&](const std::string& request) {
    return player->LevelUpCharacter(player->CurrentRunnerId(), request);
  };
  EXPECT_GT(KilledWhile([&] {
              Buy(*ExplorationController::Instance()->HUD(), price, pay, {.Event = MetaGameEvents::CharacterUpgraded});
              Game.Run(1);
            }),
            2u);
  // KilledWhile ends in the game started from its last copy, so this reads the account after the
  // latest kill. The quest must be complete there, and only once.
  EXPECT_EQ(*Lookup(Service<StatsSystem>().PublicStats(), "CompletedQuests"), 1);
}
TEST_F(KilledAtHome, CountsAMergeOnceWhileItsPieceIsShown) {
  ASSERT_TRUE(HubComes());
  ASSERT_TRUE(Get({{"coins", 5000}}, {{"Gear_CoinBooster_Common", 3}}));
  Service<UI::UIManager>().LoadView(UI::ViewId::GearMenu);
  ASSERT_TRUE(Comes([] { return Top() == UI::ViewId::GearMenu; }));
  Game.Run(1);
  Screen().Child("Page/Sheet/Window/Content/GearCardsContainer")->Child(0)->Find<Button>()->Click();
  Screen().Child("GearInfoPanel/Buttons/FusionButton")->Find<Button>()->Click();
  Game.Run(1);
  // The rewards popup is still open when this ends. Even the game that is closed in the usual way
  // thus ends while the new piece is being shown.
  KilledWhile([&] {
    Screen().Child("MergePanel/Buttons/MergeButton")->Find<Button>()->Click();
    Game.Run(2);
    EXPECT_EQ(Top(), UI::ViewId::RewardsPopup);
  });
  EXPECT_EQ(*Lookup(Service<StatsSystem>().PublicStats(), "TotalGearUpgrades"), 1);
}
TEST_F(KilledAtHome, CountsAGiftThatWasTaken) {
  ASSERT_TRUE(HubComes());
  ASSERT_TRUE(GrowsBy({{"xp", 130}}));
  Service<AchievementsSystem>().Update({{"first_ChoosePerk", 2}});
  Game.Run(1);
  EXPECT_GT(KilledWhile([&] {
              Service<Quests::DailyQuestsService>().Claim("first_ChoosePerk");
              Game.Run(1);
            }),
            0u);
  // Equal accounts alone would also fit a gift that was never counted, so the number itself is
  // checked too.
  EXPECT_EQ(*Lookup(Service<StatsSystem>().PublicStats(), "QuestClaimed"), 1);
}

TEST_F(KilledAtHome, CountsAVideoTogetherWithTheTimeThatItSaves) {
  ASSERT_TRUE(HubComes());
  ASSERT_TRUE(Get({{"coins", 50}}, {{"egg_topaz", 1}}));
  // Waits until the egg lies in the first place, whose id is empty before; only then can its
  // hatching be started.
  ASSERT_TRUE(Comes([] { return !Service<UnlockablesSystem>().Slots()[0].Id.empty(); }));
  Service<UnlockablesSystem>().Start(Service<UnlockablesSystem>().Slots()[0].InstanceId);
  Service<UI::UIManager>().LoadView(UI::ViewId::LootHub);
  ASSERT_TRUE(Comes([] { return Top() == UI::ViewId::LootHub; }));
  Game.Run(1);
  std::vector<path> killed;
  Service<NakamaSystem>().Outbox().WaitingChanged.Add([&] { killed.push_back(CopyOfDisk()); });
  Screen().Child("Page/Sheet/Window/Content/WatchAd/WatchAdButton")->Find<Button>()->Click();
  ASSERT_TRUE(Comes([] { return Service<UnlockablesSystem>().VideosLeft() == 2; }));
  Game.Run(1);
  std::int64_t counted = 0;
  for (const path& moment : killed) {
    counted = After(&moment).at("statistic RVWatchCount");
    // Three videos are left at first. A copy has either neither part, 0 counted and 3 left, or
    // both, 1 counted and 2 left; a mixture would mean that a kill can part them.
    EXPECT_EQ(Service<UnlockablesSystem>().VideosLeft(), 3 - counted) << moment.filename();
  }
  // `counted` holds the value of the last copy. It must be 1, or all copies could have passed
  // without any video in them.
  EXPECT_EQ(counted, 1);
}

TEST_F(KilledAtHome, CountsAVideoTogetherWithItsPartOfAWare) {
  ASSERT_TRUE(HubComes());
  std::vector<path> killed;
  Service<NakamaSystem>().Outbox().WaitingChanged.Add([&] { killed.push_back(CopyOfDisk()); });
  const Task<bool> bought = Service<Shop::ShopService>().Purchaser().PurchaseItem({.WareId = "gold_video"});
  ASSERT_TRUE(Comes([&] { return bought.Done(); }));
  // One video is only half the price, so the purchase reports false although the view itself has
  // to be kept.
  EXPECT_FALSE(bought.Result()) << "it costs two videos";
  Game.Run(1);
  std::int64_t counted = 0;
  for (const path& moment : killed) {
    counted = After(&moment).at("statistic RVWatchCount");
    // The views of the ware and the statistic must rise together: both 0 or both 1 in each copy.
    EXPECT_EQ(Shop::ShopUserDataManager::GetAdViewCount("gold_video"), counted) << moment.filename();
  }
  EXPECT_EQ(counted, 1);
}

TEST_F(KilledAtHome, CountsAVideoTogetherWithTheSeasonsRewardThatNeedsIt) {
  ASSERT_TRUE(HubComes());
  ASSERT_TRUE(GrowsBy({{"xp", 330}})) << "its level opens the season";
  ASSERT_TRUE(Get({{"bxp", 12 * 120}}));
  Service<UI::UIManager>().LoadView(UI::ViewId::BattlePass);
  ASSERT_TRUE(Comes([] { return Top() == UI::ViewId::BattlePass; }));
  Game.Run(8);  // the page shows the new levels
  const auto gems = [] { return Service<EconomySystem>().Balance("gems"); };
  const std::int64_t before = gems();
  std::vector<path> killed;
  Service<NakamaSystem>().Outbox().WaitingChanged.Add([&] { killed.push_back(CopyOfDisk()); });
  // Claims by the reward's id, straight through its handler, so it does not matter where the page
  // has scrolled to.
  for (auto* const level : Screen().FindAllInChildren<BattlePass::BattlePassProgressBarElement>())
    if (auto& reward = level->FreeRewards(); reward.Id() == "BP_S01_13") reward.OnClaimClicked(reward.Id(), reward);
  ASSERT_TRUE(Comes([&] { return gems() == before + 10; }));
  Game.Run(1);
  std::int64_t counted = 0;
  for (const path& moment : killed) {
    const auto has = After(&moment);
    counted = has.at("statistic RVWatchCount");
    // Ten gems belong to one video: a copy has `before` with 0 videos or before + 10 with 1.
    EXPECT_EQ(has.at("gems"), before + counted * 10) << moment.filename();
  }
  EXPECT_EQ(counted, 1);
}

TEST_F(KilledRun, CountsAVideoTogetherWithTheCoinsThatItBrings) {
  ASSERT_TRUE(HubComes());
  ASSERT_TRUE(RunComes());
  // Gives the run some coins, so that the video has something to multiply.
  RunnerGameLifetime::Active()->AddCoins(40);
  RunnerGameLifetime::Active()->HandlePauseMenuExitButtonClicked();
  ASSERT_TRUE(ResultComes());
  Game.Run(3);
  const auto coins = [] { return VNTPlayerData::Instance()->Wallet().Coins(); };
  const int before = coins();
  std::vector<path> killed;
  Service<NakamaSystem>().Outbox().WaitingChanged.Add([&] { killed.push_back(CopyOfDisk()); });
  Press(*View<UI::EndGameView>(), "Panel/CoinsRow/CoinMultiplierButton");
  ASSERT_TRUE(Comes([&] { return coins() > before; }));
  Game.Run(1);
  // How much the video brings is measured, not fixed, so other multipliers do not break the test.
  const int more = coins() - before;
  std::int64_t counted = 0;
  for (const path& moment : killed) {
    const auto has = After(&moment);
    counted = has.at("statistic RVWatchCount");
    // With 0 videos counted the coins must still be at `before`, with 1 they must include all that
    // the video brought.
    EXPECT_EQ(has.at("coins"), before + counted * more) << moment.filename();
  }
  EXPECT_EQ(counted, 1);
}

TEST_F(KilledRun, LosesOnlyItsDamagedParts) {
  ASSERT_TRUE(HubComes());
  ASSERT_TRUE(RunComes());
  Earn();
  Play("0 key p");
  Game.Run(4);
  WaitUntilKept();
  const int coins = RunnerGameLifetime::Active()->CoinsCollectedThisRun();
  const path killed = CopyOfDisk(), file = killed / "unfinished_run.json";
  auto kept = nlohmann::ordered_json::parse(*engine::ReadFile(file));
  // A text where the map's own data should be, and another among the requests. The coins of the
  // run must arrive all the same.
  kept["map"] = "damaged";
  kept["requests"].push_back("damaged");
  engine::WriteFile(file, kept.dump());
  // 100 is what the purse holds without the run, as the next test shows too; the coins of the run
  // are added once.
  EXPECT_EQ(After(&killed).at("coins"), 100 + coins);
}

TEST_F(KilledRun, IsLeftAloneByAnotherGameWhileItIsUnderWay) {
  ASSERT_TRUE(HubComes());
  ASSERT_TRUE(RunComes());
  Earn();
  Game.Run(3);
  WaitUntilKept();
  const path killed = CopyOfDisk();
  Game.RestartWith(killed);
  // Holds the lock on the folder as another running game would. It must be taken before SetUp,
  // while the new game has not yet looked for an unfinished run.
  const engine::FolderLock other(Game.DataFolder(), engine::FolderLock::IfTaken::GiveUp);
  ASSERT_TRUE(other.IsHeld());
  SetUp();
  ASSERT_TRUE(HubComes());
  // Still the balance without the run: it belongs to the other game, so it must not be handed in
  // here.
  EXPECT_EQ(Service<EconomySystem>().Balance("coins"), 100);
  ASSERT_TRUE(RunComes());
  Game.Run(4);
  const path file = "unfinished_run.json";
  // The run of this second game must not be written over the file either, so after 4 seconds it
  // still has the same content as in the copy.
  EXPECT_EQ(engine::ReadFile(Game.DataFolder() / file), engine::ReadFile(killed / file));
}

}  // namespace
}  // namespace Vantor
