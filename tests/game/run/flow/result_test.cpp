/*
 * Brings the started game through a run to its end and checks what follows: the result screen, the
 * view behind it, payment, records and the way back to the hub. The tests build on WholeRun, where
 * HubComes has to succeed before RunComes, which presses the explore button of that hub, and
 * ResultComes waits until the result view is shown. A run is ended by lethal damage, by the exit
 * of the pause menu or by HandleEndRun. Some tests break something first, by destroying an object
 * or adding a listener that throws, and expect the result or the way home all the same.
 */
#include "ads/test_videos.h"
#include "engine/physics/colliders.h"
#include "engine/rendering/camera.h"
#include "engine/rendering/mesh_renderer.h"
#include "engine/rendering/renderer.h"
#include "engine/text/numbers.h"
#include "engine/ui/text/texts.h"
#include "game/account/account_level_service.h"
#include "game/account/records/past_runs.h"
#include "game/analytics/analytics_service_manager.h"
#include "game/criteria/criteria_system.h"
#include "game/enemies/enemy_gameplay_manager.h"
#include "game/game_state.h"
#include "game/guards/chaser/chaser_gameplay_manager.h"
#include "game/guards/enemy_body.h"
#include "game/guards/enemy_brain.h"
#include "game/guards/enemy_director.h"
#include "game/level/level_progression_animation.h"
#include "game/powers/rows/power_stats_importer.h"
#include "game/run/coins/get_runner_pawn_collected_coins.h"
#include "game/run/flow/after_run_cameras.h"
#include "game/runner/body/runner_pawn_body_wrapper.h"
#include "game/runner/hearts/runner_health_display.h"
#include "game/track/obstacles/obstacle.h"
#include "game/track/runner/score_keeper.h"
#include "run/flow/recorded_analytics.h"
#include "run/flow/whole_run.h"
#include "run/player/run_player.h"

namespace Vantor {
namespace {

// Lays 31 pads along the road, from 30 metres behind the runner to 30 ahead, so that some lie near
// the camera wherever it stops for the result.
TEST_F(WholeRun, EndsWithNothingBeforeTheRunnersFace) {
  ASSERT_TRUE(HubComes());
  ASSERT_TRUE(RunComes());
  Game.Run(2);
  RunnerPawnExtension& runner = Runner();
  std::vector<Ref<SceneObject>> pads;
  for (int metres = -30; metres <= 30; metres += 2) {
    pads.emplace_back(&Instantiate(*assets->Find<SceneObject>("track/obstacles/jump_pad")));
    pads.back()->SetPosition(runner.Position() + runner.Owner().Forward() * static_cast<float>(metres));
  }
  Fall();
  ASSERT_TRUE(ResultComes());
  const Vec3 face = Camera::Main()->Owner().Position();
  for (const Ref<SceneObject>& pad : pads) {
    // Pads farther than 5 units from the camera may stay, so only the near ones are checked.
    if (Distance(pad->Position(), face) < 5) EXPECT_FALSE(pad->ActiveItself());
  }
  // At least one pad must have been switched off. Without this the loop above would also pass if
  // no pad had come near the camera.
  EXPECT_LT(std::ranges::count_if(pads, [](const auto& pad) { return pad->ActiveItself(); }), std::ssize(pads));
}

TEST_F(WholeRun, EndsWithNoObstacleAndNoCoinsBehindTheRunnersHead) {
  ASSERT_TRUE(HubComes());
  ASSERT_TRUE(RunComes());
  // The perk is still active when the run is left. Its end lays the coins anew, which could bring
  // some back behind the runner after the place had been cleared.
  Runner().ActivatePower(Power::CreateFrom(*PowersTable::Current()->GetEntryByName("Power_Perk_RedSeam")));
  Game.Run(2);
  std::vector<CoinInitData> spots;
  std::vector<Ref<SceneObject>> awnings;
  for (int metres = 0; metres <= 30; metres += 5) {
    awnings.emplace_back(&Instantiate(*assets->Find<SceneObject>("track/obstacles/awning")));
    awnings.back()->Add<Obstacle>();
    awnings.back()->Add<BoxCollider>();
    awnings.back()->SetPosition(Runner().Position() + Runner().Owner().Forward() * static_cast<float>(metres));
    spots.push_back({awnings.back()->Position()});
  }
  Services().Resolve<ITrackCoinManager>().CreateCoinGroup(spots);
  RunnerGameLifetime::Active()->HandlePauseMenuExitButtonClicked();
  ASSERT_TRUE(ResultComes());
  // Measures along the runner's forward direction and ignores the distance sideways. A thing 4
  // metres behind gives 4 and counts; one 3 metres ahead gives -3 and one 20 metres behind gives
  // 20, and neither counts. Runner() is asked anew in each call, so his place at the result
  // matters, not the one where the things were laid.
  const auto isBehindHim = [](Vec3 place) {
    const float behind = -Dot(place - Runner().Position(), Runner().Owner().Forward());
    return behind > 0 && behind < 15;
  };
  for (const Ref<SceneObject>& awning : awnings)
    EXPECT_FALSE(isBehindHim(awning->Position()) && awning->ActiveItself());
  for (const auto* const coin : scenes->FindAll<CoinPickup>())
    EXPECT_FALSE(isBehindHim(coin->Owner().Position())) << "all were laid anew as the perk for richer ones ended";
}

// Counts the points of a run as a quest does.
struct QuestForPoints final : Object, Criteria::ICriteriaClient {
  // Registers itself as it is built, so the test creates it before the run begins and no point is
  // scored unheard.
  QuestForPoints() { Criteria::CriteriaSystem::RegisterClient(*this); }
  const std::string& Name() const override { return name; }
  // Asks for a single tracker, of gained score. OnRunTrackersUpdated reads it at index 0, so the
  // two methods have to change together.
  RunTrackers GetRunValueTrackers() override {
    const auto points = std::make_shared<Criteria::CriteriaRunValueTracker>();
    points->Criteria = Criteria::CriteriaTrigger::GainScore;
    return {points};
  }
  // RunValue replaces the number kept so far and is not added to it, as it already stands for the
  // whole run.
  Task<> OnRunTrackersUpdated(RunTrackers trackers) override {
    Points = trackers[0]->RunValue;
    co_return;
  }
  StaticTrackers GetStaticTrackersForCriteria(Criteria::CriteriaTrigger) override { return {}; }
  Task<> OnStaticTrackersUpdate(StaticTrackers) override { co_return; }

  double Points = 0;
  std::string name = "QuestForPoints";
};

TEST_F(WholeRun, BringsQuestsAsManyPointsAsItsResultShows) {
  ASSERT_TRUE(HubComes());
  const QuestForPoints quest;
  ASSERT_TRUE(RunComes());
  Time::SetScale(8);  // the runner scores in each frame
  Game.Run(0.5);
  RunnerGameLifetime::Active()->HandlePauseMenuExitButtonClicked();
  ASSERT_TRUE(ResultComes());
  // The label is compared as formatted text, while the runner's score below has to equal the
  // quest's number exactly.
  EXPECT_EQ(Screen().Child("Panel/ScoreText")->Find<Label>()->Text(), Format("{0:N0}", quest.Points));
  EXPECT_EQ(Runner().GetScore(), quest.Points) << "the run's display shows the same";
}

TEST_F(WholeRun, EndsWithNoGuardInTheSky) {
  using enum Enemies::EnemyBrain::MovementMode;
  ASSERT_TRUE(HubComes());
  ASSERT_TRUE(RunComes());
  // Nobody steers while the test waits up to 60 seconds for a guard to hide. The large reserve
  // keeps the runner alive for that long; the heal is needed to fill the raised maximum.
  Runner().PawnHealth().AddMaxHealth(1000);
  Runner().PawnHealth().FullHeal();
  const std::vector<Ref<Enemies::EnemyBody>>& guards = Enemies::EnemyDirector::Current()->ListAllEnemies();
  // The runner has to fall just while the last guard of the list is hiding. The list may be empty
  // at first, and back() must not be called on it then.
  ASSERT_TRUE(Comes([&] { return !guards.empty() && guards.back()->Brain().MoveMode() == Hiding; }, 60));
  const Ref<Enemies::EnemyBody> guard = guards.back();
  Fall();
  ASSERT_TRUE(ResultComes());
  // A guard may come out to threaten or leave the scene. One that is still visible in another
  // mode, such as hiding, fails the test.
  EXPECT_TRUE(guard->Brain().MoveMode() == Threatening || !guard->Owner().ActiveInScene());
}

TEST_F(WholeRun, EndsInTheMouthOfTheChaser) {
  // What fits into the picture from left to right depends on its shape, so the checks of the
  // viewport below need a fixed, upright one.
  engine::renderer->SetSize(540, 960);
  ASSERT_TRUE(HubComes());
  ASSERT_TRUE(RunComes());
  Enemies::EnemyGameplayManager::RaiseDangerLevel();
  Game.Run(1);
  const Ref<SceneObject> runner = &Runner().Owner();
  const Ref<SceneObject> gharrow = &RunnerGameLifetime::Active()->Chaser()->Chaser()->Owner();
  Fall();
  ASSERT_TRUE(ResultComes());
  EXPECT_LT(Distance(runner->Position(), gharrow->Position()), 1.3f);
  Game.Frames(2);
  const SceneObject* const collar = runner->FindInChildren<RunnerPawnBodyWrapper>()->Owner().Child("Collar");
  EXPECT_TRUE(collar->ActiveInScene());
  const SceneObject& jaw = *gharrow->FindInChildren<FigureRenderer>()->Joint("Jaw");
  // The grip is measured from a point 0.6 up in the collar's own space, not from its origin, so it
  // turns with the collar.
  EXPECT_LT(Distance(collar->WorldPoint(0.6f * Up), jaw.Position()), 0.3f) << "nothing holds the runner";
  // Checks both ends of the pair: the runner, and a point 1.2 units behind the centre of the
  // beast. Both are raised by one unit, so that the height of the bodies counts and not the
  // ground. The limits leave a tenth of the width free on either side.
  for (const Vec3 end : {runner->Position(), gharrow->Position() - gharrow->Forward() * 1.2f}) {
    const float x = Camera::Main()->View().ViewportPoint(end + Up).x;
    EXPECT_GT(x, 0.1f) << "the beast is cut off";
    EXPECT_LT(x, 0.9f);
  }
}

TEST_F(WholeRun, StaysInTheMouthOfTheChaserUntilItsResultHasOpened) {
  ASSERT_TRUE(HubComes());
  ASSERT_TRUE(RunComes());
  Enemies::EnemyGameplayManager::RaiseDangerLevel();
  Game.Run(1);
  const SceneObject& gharrow = RunnerGameLifetime::Active()->Chaser()->Chaser()->Owner();
  Fall();
  Game.Run(0.5);
  // The cameras are switched by hand, half a second after the fall, instead of waiting for the
  // result to do it.
  scenes->FindAny<AfterRunCameras>()->Show(Runner());
  const Vec3 place = gharrow.Position();
  Game.Run(0.3);  // another view may still be fading out
  // The places are compared exactly, so even a slow drift of the beast fails.
  EXPECT_EQ(gharrow.Position(), place) << "it hides the runner from the camera";
}

TEST_F(WholeRun, SaysThatAHoleTakesAllHearts) {
  const auto says = [](std::string_view text) { return Screen().Child(text)->Find<Label>()->Text(); };
  const std::string advice = texts->Find("SaveMe_Hole");
  ASSERT_TRUE(HubComes());
  ASSERT_TRUE(RunComes());
  // Differs from Fall() only in the last argument, the cause. The advice on the result is chosen
  // by it.
  Runner().TakeDamage(Damage(1, {DamageTags::LethalTag}, "Gap"));
  ASSERT_TRUE(ResultComes());
  EXPECT_EQ(says("Panel/AdviceText"), advice);
}

TEST_F(WholeRun, SaysHowIceBreaksToWhomItCarriedIntoAHole) {
  ASSERT_TRUE(HubComes());
  ASSERT_TRUE(RunComes());
  // The damage is the same as in the test for holes. Only the active ice makes the advice another
  // one, so ice goes before the hole.
  Runner().ActivateIceHazardEffects();
  Runner().TakeDamage(Damage(1, {DamageTags::LethalTag}, "Gap"));
  ASSERT_TRUE(ResultComes());
  EXPECT_EQ(Screen().Child("Panel/AdviceText")->Find<Label>()->Text(), texts->Find("SaveMe_Ice"));
}

TEST_F(WholeRun, ShowsItsResultEvenWhenTheCameraForItIsMissing) {
  ASSERT_TRUE(HubComes());
  ASSERT_TRUE(RunComes());
  // Only the child is destroyed. AfterRunCameras itself stays and finds its camera gone when the
  // result wants it.
  Destroy(scenes->FindAny<AfterRunCameras>()->Owner().Child("ResultCamera"));
  Fall();
  EXPECT_TRUE(ResultComes());
}

// Fails in both ways open to it: it makes no feature, and asking for its template throws.
struct AbilityWithoutPrefab final : Enemies::IEnemyFeatureConfig {
  std::unique_ptr<Enemies::IEnemyFeature> MakeFeature() const override { return nullptr; }
  SceneObject* ThrownTemplate(const Enemies::EnemyBody&) const override { throw std::runtime_error("Test"); }
};

TEST_F(WholeRun, BeginsWithoutGuardsWhenTheirDataFail) {
  // The feature has to be in the config before the run prepares its guards from it.
  assets->Find<Enemies::EnemyConfig>("guards/stander")->Features.push_back(std::make_unique<AbilityWithoutPrefab>());
  ASSERT_TRUE(HubComes());
  ASSERT_TRUE(RunComes());
  // One failing config costs the run all its guards: there is no director at all, rather than one
  // with the guards that are left.
  EXPECT_FALSE(Enemies::EnemyDirector::Current());
  // These seconds show that the run also goes on from frame to frame without a director.
  Game.Run(5);
  Fall();
  EXPECT_TRUE(ResultComes());
}

TEST_F(WholeRun, LeadsHomeFromItsResultEvenWhenALineOfThatFails) {
  ASSERT_TRUE(HubComes());
  ASSERT_TRUE(RunComes());
  Fall();
  ASSERT_TRUE(ResultComes());
  // SummaryPanel is one of the rows that the result shows one by one. The menu button has to lead
  // home although this row can no longer be shown.
  Destroy(Screen().Child("Panel/SummaryPanel"));
  Tap(*Screen().Child("MenuButton"));
  EXPECT_TRUE(HubComes());
}

TEST_F(WholeRun, CanBeLeftEvenWhenAnEffectOfTheRunnerFails) {
  ASSERT_TRUE(HubComes());
  ASSERT_TRUE(RunComes());
  Runner().ActivateIceHazardEffects();
  // Throws when the ice ends, which the exit brings about. The ice has to be active before, or
  // there would be nothing to end and the listener would stay silent.
  Runner().OnIceHazardEfectDisable.Add([] { throw std::runtime_error("Test"); });
  // The exception must neither leave this call nor keep the result from coming.
  EXPECT_NO_THROW(RunnerGameLifetime::Active()->HandlePauseMenuExitButtonClicked());
  EXPECT_TRUE(ResultComes());
}

TEST_F(WholeRun, ShowsItsResultAndPaysOnceEvenWhenAListenerOfThePurseFails) {
  ASSERT_TRUE(HubComes());
  ASSERT_TRUE(RunComes());
  RunnerGameLifetime::Active()->AddCoins(5);
  VNTWallet& purse = VNTPlayerData::Instance()->Wallet();
  // Read after AddCoins, yet without its 5 coins: these belong to the run until it ends and reach
  // the purse only with the payment.
  const int before = purse.Coins();
  purse.OnCoinsChange.Add([](int) { throw std::runtime_error("Test"); });
  purse.Changed.Add([] { throw std::runtime_error("Test"); });
  Fall();
  ASSERT_TRUE(ResultComes());
  const int won = RunnerGameLifetime::Active()->Summary()->Coins;
  EXPECT_GE(won, 5);
  EXPECT_EQ(purse.Coins(), before + won);
  Game.Run(3);
  // The economy has to agree with the purse some seconds later, too. With 100 coins before and 5
  // won it holds 105; a payment repeated after the failure would make it 110.
  EXPECT_EQ(Service<EconomySystem>().Balance("coins"), before + won);
}

TEST_F(WholeRun, ShowsTheRunnerBehindTheResultWithoutTheHeartsHeLost) {
  ASSERT_TRUE(HubComes());
  ASSERT_TRUE(RunComes());
  Game.Run(0.5);
  const auto& hearts = *Runner().Owner().FindInChildren<RunnerHealthDisplay>();
  Fall();
  // Waits for the single heart before waiting for the result, since this state passes. It also
  // proves that the display was at work, so that the zero below means hidden hearts.
  EXPECT_TRUE(Comes([&] { return hearts.HeartsVisible() == 1; }));
  ASSERT_TRUE(ResultComes());
  EXPECT_EQ(hearts.HeartsVisible(), 0);
}

TEST_F(WholeRun, OffersTheOtherSideOfTheSeasonInItsResultAndCountsItForThisRun) {
  // Registered before the hub comes, so that it hears of the whole run and of the purchase.
  const auto told = std::make_shared<RecordedAnalytics>();
  Analytics::AnalyticsServiceManager::RegisterService(told);
  ASSERT_TRUE(HubComes());
  ASSERT_TRUE(GrowsBy({{"xp", 330}, {"gems", 300}})) << "its level opens the season";
  ASSERT_TRUE(RunComes());
  RunPlayer player(RunPlayer::IsCareful, 1);
  Runner().SetPreventDeathFtueEnabled(true);  // a fall leads back to the start of the stretch
  // The comma lets the player think at each poll and then yields the comparison, so he steers for
  // as long as the test waits.
  ASSERT_TRUE(Comes([&] { return player.Think(), Runner().TotalDistanceRan() > 250; }, 60));
  // Has to be off again before Fall(), which would otherwise lead back to the start of the stretch
  // and bring no result.
  Runner().SetPreventDeathFtueEnabled(false);
  Fall();
  ASSERT_TRUE(ResultComes());
  Game.Run(3);
  const SceneObject& row = *Screen().Child("Panel/ExperienceRow");
  const auto& levels = Service<AccountLevel::AccountLevelService>();
  // Read after the run has been credited, so that only the extra experience of the season may come
  // on top.
  const int before = levels.PlayerAccumulatedExperience();
  const auto number = [&](std::string_view label) {
    return ParseNumber<int>(row.Child(label)->Find<Label>()->Text()).value_or(0);
  };
  // The total counts the season's other side, the plain value does not. With 120 against 100 the
  // purchase would have to bring 20 for this run.
  const int more = number("TotalContainer") - number("ValueText");
  EXPECT_GT(more, 0);
  const auto& bar = *Screen().Child("Panel/LevelProgression")->Find<AccountLevel::UI_LevelProgression_Animation>();
  EXPECT_EQ(bar.CurrentXP, 330) << "before the run";
  Tap(*row.Child("SeasonButton"));
  ASSERT_TRUE(Comes([] { return Top() == UI::ViewId::BattlePassPurchasePopup; }));
  Game.Run(1);
  PressKey(Key::Enter);
  ASSERT_TRUE(Comes([] { return Top() == UI::ViewId::RewardsPopup; }));
  // LooksAt taps away one view at a time and returns false until the result is in front, so it is
  // polled.
  ASSERT_TRUE(Comes([this] { return LooksAt(UI::ViewId::EndGame); }, 30));
  EXPECT_FALSE(row.Child("SeasonButton")->ActiveItself());
  EXPECT_TRUE(Comes([&] { return levels.PlayerAccumulatedExperience() == before + more; }));
  EXPECT_EQ(told->Events["endofrun_purchase"]["battle_pass_purchased"], "True");
  EXPECT_EQ(told->Events["endofrun_purchase"]["run_id"], told->Events["end_run"]["run_id"]);
  Game.Run(0.5);
  Tap(*Screen().Child("MenuButton"));
  EXPECT_TRUE(HubComes());
}

TEST_F(WholeRun, BringsMoreCoinsOnceForAVideoThatTheNetworkReportsLate) {
  ASSERT_TRUE(HubComes());
  ASSERT_TRUE(RunComes());
  TestVideos& videos = TestVideos::Provide(Game, {{"RV_EORCoinMultiplier", {{"limit", "9"}}}});
  RunnerGameLifetime::Active()->AddCoins(40);
  RunnerGameLifetime::Active()->HandlePauseMenuExitButtonClicked();
  ASSERT_TRUE(ResultComes());
  Game.Run(3);
  const SceneObject& row = *View<UI::EndGameView>()->Owner().Child("Panel/CoinsRow");
  Press(*View<UI::EndGameView>(), "Panel/CoinsRow/CoinMultiplierButton");
  ASSERT_TRUE(Comes([&] { return videos.Shown.Placement == "RV_EORCoinMultiplier"; }));
  // The video closes first and is reported as earned only later. In between the offer has to stay,
  // since nothing has been given for it yet.
  videos.Hidden(videos.Shown);
  Game.Run(2);
  EXPECT_TRUE(row.Child("CoinMultiplierButton")->ActiveInScene());
  videos.Earned(videos.Shown);
  Game.Run(1);
  EXPECT_FALSE(row.Child("CoinMultiplierButton")->ActiveInScene());
}

TEST_F(WholeRun, CompletesItsResultForAPlayerInHaste) {
  ASSERT_TRUE(HubComes());
  // No run is played here. The summary is made by hand and handed to the view as it loads, so its
  // numbers are known.
  const auto run = std::make_shared<RunSummaryData>();
  run->Coins = 27;
  run->BaseExperience = 20;
  run->Experience.Total = 30;
  run->PetEggs = {"egg_emerald", "egg_ruby"};
  Service<UI::UIManager>().Load<UI::EndGameView>(UI::ViewId::EndGame,
                                                 [run](UI::EndGameView& result) { result.Initialize(run); });
  ASSERT_TRUE(ResultComes());
  Game.Run(0.2);
  const SceneObject& panel = *Screen().Child("Panel");
  // Without this check the tap would prove nothing, as the rows might have come by themselves.
  ASSERT_FALSE(panel.Child("SummaryPanel")->ActiveItself());
  // While rows are still to come, this tap completes the screen instead of leaving it.
  Tap(*Screen().Child("MenuButton"));
  Game.Frames(2);
  for (const char* row : {"SummaryPanel", "RewardsGroup", "CoinsRow", "ExperienceRow"})
    EXPECT_TRUE(panel.Child(row)->ActiveItself()) << row;
  EXPECT_EQ(panel.Child("ExperienceRow/TotalContainer")->Find<Label>()->Text(), "30");
  // Eggs at full size have finished appearing.
  panel.Child("RewardsGroup/RewardsContainer")->EachChild([](const SceneObject& egg) {
    EXPECT_EQ(egg.LocalScale(), Vec3(1));
  });
}

TEST_F(WholeRun, LeavesItsResultAtOnceByTheBackKeyAndPaysOnce) {
  ASSERT_TRUE(HubComes());
  ASSERT_TRUE(RunComes());
  RunnerGameLifetime::Active()->AddCoins(40);
  Fall();
  ASSERT_TRUE(ResultComes());
  Game.Run(3);
  // The purse already holds the payment here, so leaving must not change it again.
  const int coins = VNTPlayerData::Instance()->Wallet().Coins();
  PressKey(Key::Escape);
  ASSERT_TRUE(Comes([] { return ExplorationController::Instance() != nullptr; }, 0.3)) << "the coins fly no more";
  ASSERT_TRUE(HubComes());
  Game.Run(1);
  EXPECT_EQ(Top(), UI::ViewId::MainHub);
  EXPECT_EQ(VNTPlayerData::Instance()->Wallet().Coins(), coins);
}

TEST_F(WholeRun, PaysForTheLastChainOfCoinsAndRecordsIt) {
  ASSERT_TRUE(HubComes());
  const int before = VNTPlayerData::Instance()->Wallet().GetCurrencyAmount("coins");
  ASSERT_TRUE(RunComes());
  auto& chain = *Runner().Owner().Find<GetRunnerPawnCollectedCoins>();
  // Ten single coins with 50 percent more make 15.
  chain.CoinsIncreasePercentage = 50;
  for (int i = 0; i < 10; ++i) chain.AddToCollectedCoins(1);
  // The chain is still open, so the exit has to close it and pay for it. What arrives after the
  // exit counts no more: 15 remain, not 16 or 515.
  RunnerGameLifetime::Active()->HandlePauseMenuExitButtonClicked();
  Runner().OnCoinPickUp(1);  // a coin that was still flying to the runner
  RunnerGameLifetime::Active()->AddCoins(500);  // as a power that pays late
  ASSERT_TRUE(ResultComes());
  Game.Run(1);
  EXPECT_EQ(GameState::Instance()->CurrentRunCollectedCoins(), 15) << "what the screen counts is what was paid";
  EXPECT_EQ(VNTPlayerData::Instance()->Wallet().GetCurrencyAmount("coins"), before + 15);
  EXPECT_EQ(*Lookup(Service<services::StatsSystem>().PublicStats(), "MostCoins"), 15);
}

TEST_F(WholeRun, PaysCoinsThatPowersOweOnce) {
  ASSERT_TRUE(HubComes());
  ASSERT_TRUE(RunComes());
  const int before = RunnerGameLifetime::Active()->CoinsCollectedThisRun();
  for (const char* effect : {"STORE_QueuedCoinsToGive", "MOD_QueuedCoinsToGive"}) {
    Runner().ActivePowers()->ActivatePower(Power::CreateFrom(*Powers::PowerStatsImporter::Deserialize(
        {.Name = effect, .ActivationType = "permanent", .Stats = {{"500", effect}}})));
    Game.Run(0.2);
  }
  // Two effects of 500 each make 1000, and 100 are left for coins that the runner picks up
  // himself. If either paid twice, there would be at least 1500.
  EXPECT_LT(RunnerGameLifetime::Active()->CoinsCollectedThisRun(), before + 1100);
}

TEST_F(WholeRun, KeepsCoinsAndScoreWhenTheWindowIsClosed) {
  ASSERT_TRUE(HubComes());
  const int before = VNTPlayerData::Instance()->Wallet().GetCurrencyAmount("coins");
  ASSERT_TRUE(RunComes());
  Game.Run(3);
  RunnerGameLifetime::Active()->AddCoins(40);
  // Coins and score are read right before the restart, with no frame between, so they are exactly
  // what has to be kept.
  const int coins = RunnerGameLifetime::Active()->CoinsCollectedThisRun();
  const int score = Service<ScoreKeeper>().CurrentScore;
  Game.Restart();
  ASSERT_TRUE(Comes([] { return scenes->Active().Name() == "Title" && !Service<ISceneLoader>().IsLoading(); }));
  Game.Run(1);
  EXPECT_GE(coins, 40);
  EXPECT_EQ(VNTPlayerData::Instance()->Wallet().GetCurrencyAmount("coins"), before + coins);
  EXPECT_EQ(HighScore.Get(), score);
}

TEST_F(WholeRun, IsPaidAsItEndsAndLeavesNothingBehindWhenAnotherSceneComes) {
  ASSERT_TRUE(HubComes());
  const int before = VNTPlayerData::Instance()->Wallet().GetCurrencyAmount("coins");
  const auto& levels = Service<AccountLevel::AccountLevelService>();
  ASSERT_TRUE(RunComes());
  Game.Run(8);
  auto& run = *RunnerGameLifetime::Active();
  run.AddCoins(40);
  const int coins = run.CoinsCollectedThisRun();
  run.HandleEndRun();
  // Checked without a frame in between: the coins are paid within HandleEndRun, not when the
  // result is shown.
  EXPECT_EQ(VNTPlayerData::Instance()->Wallet().GetCurrencyAmount("coins"), before + coins);
  Game.Run(0.5);
  EXPECT_GT(levels.PlayerAccumulatedExperience(), 0);

  // The result is loading.
  ASSERT_TRUE(Comes([] { return !scenes->FindAll<UI::EndGameView>().empty(); }));
  // The view is already in a scene, but the interface does not know it yet. Just in this gap the
  // other scene is asked for, and the half-loaded result must not outlive it.
  ASSERT_FALSE(View<UI::EndGameView>());
  Service<ISceneLoader>().LoadAndActivateScene("ExplorationScoutMode", true);
  EXPECT_TRUE(HubComes());
  EXPECT_TRUE(scenes->FindAll<UI::EndGameView>().empty());
}

}  // namespace
}  // namespace Vantor
