/*
 * Plays whole runs up to a fall and checks the offer to get up that follows: when it comes, how
 * long it stays, which keys and buttons take it, what it costs, and what the track, guards and
 * camera look like afterwards. Tests reach the fall through fixture helpers, or enter the hub, set
 * TotalRuns to 2, begin the run and call Fall themselves. Time::Scale is 0 while the offer stands,
 * so many tests wait for a scale of 1 or a runner who is no longer dead. The purse and
 * TimesRevivedFree decide the price, so they are set before the popup appears.
 */
#include <set>

#include "ads/test_videos.h"
#include "engine/objects/world.h"
#include "engine/physics/colliders.h"
#include "engine/rendering/camera.h"
#include "engine/ui/label.h"
#include "framework/effects/fx.h"
#include "game/account/records/past_runs.h"
#include "game/guards/enemy_body.h"
#include "game/guards/enemy_director.h"
#include "game/run/flow/safe_ground_search_utility.h"
#include "game/run/hud/runner_pawn_hud.h"
#include "game/runner/revive/runner_pawn_invincibility_ability.h"
#include "game/track/lanes/track_lane_follower.h"
#include "game/track/parts/gap_part_template.h"
#include "game/ui/popups/placeholder_popup.h"
#include "game/ui/widgets/choosing_frame.h"
#include "game/ui/widgets/pressed_by_enter.h"
#include "game/ui/widgets/things_to_press.h"
#include "run/flow/whole_run.h"
#include "run/player/run_player.h"
#include "services/backend/answers.h"
#include "services/local/local_service.h"

namespace Vantor {
namespace {

TEST_F(WholeRun, GoesOnWhereTheRunnerGetsUpAgain) {
  ASSERT_TRUE(OfferToGetUpComes());
  const float fallenAt = Runner().Position().z;
  Game.Run(1);
  EXPECT_EQ(Time::Scale(), 0);

  Press(*View<UI::SaveMePopup>(), "PopupRoot/ReviveButton");
  ASSERT_TRUE(Comes([] { return Time::Scale() == 1; }));
  EXPECT_FALSE(Runner().Health().IsDead());
  // Strictly greater: the runner is put further along the track, not back on the spot where he
  // fell.
  EXPECT_GT(Runner().Position().z, fallenAt);
  EXPECT_EQ(View<UI::SaveMePopup>(), nullptr);
  Game.Run(1);
  EXPECT_TRUE(RunnerGameLifetime::Active()->IsRunning());

  Fall();  // the only free offer was used before
  EXPECT_TRUE(ResultComes());
}

TEST_F(WholeRun, EndsWhenTheOfferToGetUpRunsOut) {
  ASSERT_TRUE(FallsInRun());
  ASSERT_TRUE(Comes([] { return View<UI::SaveMePopup>() != nullptr; }));
  // The popup must still be there after 7.5 seconds, and the result must follow soon after. A
  // countdown that is made shorter than 7.5 seconds fails here at the next line.
  Game.Run(7.5);
  EXPECT_TRUE(View<UI::SaveMePopup>());
  EXPECT_TRUE(ResultComes(2));
}

TEST_F(WholeRun, OffersNobodyToGetUpWhoFellAtTheGoal) {
  ASSERT_TRUE(HubComes());
  // The account is prepared as in the tests where the offer does come, so its absence here is due
  // to the ended game.
  VNTPlayerData::Instance()->TotalRuns = 2;
  ASSERT_TRUE(RunComes());
  Fall();
  RunnerGameLifetime::Active()->EndGame();
  ASSERT_TRUE(ResultComes());
  // Waits on after the result, since an offer that came late would otherwise go unnoticed.
  Game.Run(3);
  EXPECT_FALSE(View<UI::SaveMePopup>());
}

TEST_F(WholeRun, OffersToGetUpUnderTheMultiplierThatTheRunHasShown) {
  ASSERT_TRUE(HubComes());
  VNTPlayerData::Instance()->TotalRuns = 2;
  ASSERT_TRUE(RunComes());
  // A multiplier with a fraction also shows whether both views round it alike, because the test
  // compares texts and not numbers.
  Runner().AddMiscScoreMultiplier(0.6f);
  Game.Run(1);
  // Cuts off leading markup by keeping what follows the last '>': "<b>x1.6" gives "x1.6". In a
  // text without '>', rfind returns npos, and npos + 1 wraps to 0, so the whole text is kept.
  const auto shown = [](const UI::UIView& view, std::string_view multiplier) {
    const std::string text = view.Owner().Child(multiplier)->FindInChildren<Label>()->Text();
    return text.substr(text.rfind('>') + 1);
  };
  const std::string before = shown(*View<UI::RunnerPawnHUD>(), "Meters/Distance/ScoreMultiplierText");
  Fall();
  ASSERT_TRUE(Comes(&AsksWhetherToGetUp));
  EXPECT_EQ(shown(*View<UI::SaveMePopup>(), "Multiplier/ScoreMultiplierText"), before);
}

TEST_F(WholeRun, AsksWhetherToGetUpUntilAPlayerWhoJumpsOnHasStopped) {
  ASSERT_TRUE(FallsInRun());
  // Twelve rounds of 0.4 seconds make 4.8 seconds of hasty keys. None of them may take the offer,
  // not even Space, which takes it below.
  for (int jumps = 0; jumps < 12; ++jumps) {
    PressKey(Key::Space);
    PressKey(Key::RightArrow);
    Game.Run(0.4);
  }
  EXPECT_TRUE(AsksWhetherToGetUp());
  // With the 0.4 seconds after the last round, 0.7 seconds have now passed without a key. From
  // then on Space counts as a choice.
  Game.Run(0.3);
  PressKey(Key::Space);
  EXPECT_TRUE(Comes([] { return !Runner().Health().IsDead(); })) << "the golden button is still framed";
}

TEST_F(WholeRun, CanBePausedRightAfterGettingUp) {
  ASSERT_TRUE(OfferToGetUpComes());
  PressKey(Key::Enter);
  Game.Run(1);
  // Losing the focus is what asks for the pause here. It comes a second after Enter, when the game
  // has only just gone on.
  world->RaiseFocus(false);
  EXPECT_TRUE(Comes([] { return View<UI::PauseMenu>() != nullptr; }, 2));
}

TEST_F(WholeRun, MovesNoButtonUnderTheFingerWhenALessonStopsTheCountdown) {
  ASSERT_TRUE(OfferToGetUpComes());
  // A reference to the popup's own button, so both centres are read from the same object. The
  // popup has to stay open until the last comparison.
  const RectTransform& button =
      *View<UI::SaveMePopup>()->Owner().Child("PopupRoot/ReviveButton")->Find<RectTransform>();
  const Vec3 before = button.WorldCentre();
  View<UI::SaveMePopup>()->StopTimer();
  Game.Run(0.5);
  EXPECT_EQ(button.WorldCentre(), before);
}

TEST_F(WholeRun, OffersAVideoToGetUpAlsoToTheArrowKeys) {
  ASSERT_TRUE(OfferToGetUpComes());
  PressKey(Key::Enter);  // chooses the free offer
  ASSERT_TRUE(Comes([] { return Time::Scale() == 1; }));
  Game.Run(3);
  // Adding the negative balance empties the purse: 3 coins and -3 leave 0. With the free offer
  // used above and no coin left, the video is what remains.
  ASSERT_TRUE(Get({{"reviveCoin", -Service<EconomySystem>().Balance("reviveCoin")}}));
  Fall();
  ASSERT_TRUE(Comes(&AsksWhetherToGetUp));
  const SceneObject& video = *View<UI::SaveMePopup>()->Owner().Child("PopupRoot/Others/AdButton");
  ASSERT_TRUE(video.ActiveInScene());
  PressKey(Key::DownArrow);
  PressKey(Key::RightArrow);
  // Compares addresses: exactly this button must be framed, not just one that looks like it.
  EXPECT_EQ(PartOf<UI::ChoosingFrame>(View<UI::SaveMePopup>()->Owner()).Framed(), &video);

  PressKey(Key::Enter);
  Game.Run(0.5);
  EXPECT_TRUE(Comes([] { return Time::Scale() == 1; }));
}

TEST_F(WholeRun, SpendsASecondChanceByEnterOnlyIfTheRunIsNotFarBelowTheBest) {
  const auto chances = [] { return Service<EconomySystem>().Balance("reviveCoin"); };
  ASSERT_TRUE(HubComes());
  VNTPlayerData::Instance()->TotalRuns = 2;
  ASSERT_TRUE(Get({{"reviveCoin", 2}}));
  const std::int64_t before = chances();
  ASSERT_TRUE(RunComes());
  Runner().TimesRevivedFree = 1;  // no free offer is left
  // Each pair holds a best score and the coins that Enter should cost. Against 100,000 this short
  // run is far behind, so Enter takes the video and spends 0; against 10 it spends 1. The order
  // matters, as `before` is read once: the first round must leave the purse untouched for the
  // second to end at before - 1.
  for (const auto& [best, spent] : {std::pair(100'000, 0), std::pair(10, 1)}) {
    HighScore.Set(best);
    Game.Run(2);
    Fall();
    ASSERT_TRUE(Comes(&AsksWhetherToGetUp));
    const auto& price = PartOf<Label>(*View<UI::SaveMePopup>()->Owner().Child("PopupRoot/DescriptionText"));
    EXPECT_EQ(price.Text().find("video") != std::string::npos, spent == 0) << "what Enter takes";
    Game.Run(2);
    PressKey(Key::Enter);
    ASSERT_TRUE(Comes([] { return !Runner().Health().IsDead() && Time::Scale() == 1; })) << best;
    EXPECT_EQ(chances(), before - spent) << best;
  }
}

TEST_F(WholeRun, AsksOnWhetherToGetUpAfterTheBackKey) {
  ASSERT_TRUE(OfferToGetUpComes());
  Game.Run(1.6);
  // The second press shows that the first has not left the popup in a state in which the key
  // closes it.
  for (int presses = 0; presses < 2; ++presses) {
    PressKey(Key::Escape);
    Game.Run(0.5);
  }
  EXPECT_TRUE(AsksWhetherToGetUp());
}

TEST_F(WholeRun, GetsUpForTheLastCoinThoughItWasPaidWithoutAnAnswer) {
  ASSERT_TRUE(HubComes());
  VNTPlayerData::Instance()->TotalRuns = 2;
  const auto& purse = Service<services::EconomySystem>();
  // Leaves exactly one coin, whatever the purse held: with 3 coins it adds -2, with none it adds
  // 1.
  ASSERT_TRUE(Get({{"reviveCoin", 1 - purse.Balance("reviveCoin")}}));
  ASSERT_TRUE(RunComes());
  Runner().TimesRevivedFree = 1;  // no free offer is left
  Game.Run(1);
  Fall();
  ASSERT_TRUE(Comes(&AsksWhetherToGetUp));
  Game.Run(1.5);
  // So many answers are lost that trying again does not help either, until the count is set back
  // to 0 below.
  services::LocalService::Running()->LoseAnswers = 99;
  Press(*View<UI::SaveMePopup>(), "PopupRoot/ReviveButton");
  ASSERT_TRUE(Comes([] { return View<UI::PlaceholderPopup>() != nullptr; }, 60)) << "the player is told";
  services::LocalService::Running()->LoseAnswers = 0;
  ASSERT_TRUE(Comes([&] { return purse.Balance("reviveCoin") == 0; }, 60));
  View<UI::PlaceholderPopup>()->ClosePopup(true);
  Game.Run(0.5);
  // The purse is empty and no free offer is left, so this press must succeed on the coin that was
  // already paid.
  Press(*View<UI::SaveMePopup>(), "PopupRoot/ReviveButton");
  EXPECT_TRUE(Comes([] { return !Runner().Health().IsDead(); }));
}

TEST_F(WholeRun, NobodyGetsUpForACoinThatAnotherDeviceHasSpent) {
  ASSERT_TRUE(FallsInRun());
  Runner().TimesRevivedFree = 1;  // no free offer is left
  auto& purse = Service<services::EconomySystem>();
  purse.Grant({{"reviveCoin", 2}});
  ASSERT_TRUE(Comes(&AsksWhetherToGetUp));
  const std::int64_t before = purse.Balance("reviveCoin");
  Press(*View<UI::SaveMePopup>(), "PopupRoot/ReviveButton");
  ASSERT_TRUE(Comes([] { return Time::Scale() == 1; }));
  EXPECT_FALSE(Runner().Health().IsDead());
  EXPECT_EQ(purse.Balance("reviveCoin"), before - 1);

  Game.Run(1);
  Fall();
  ASSERT_TRUE(Comes(&AsksWhetherToGetUp));
  // Takes all that is left after the first revival: if `before` was 2, one coin remains and the
  // change is -1. It goes straight to the server and past this game's purse, which therefore still
  // counts on that coin when the button is pressed.
  const services::Json spent =
      ToJson(services::Change{.Currencies = {{"reviveCoin", 1 - before}}, .RequestId = "of the other"});
  services::LocalService::Running()->Ask("change", spent, Service<services::NakamaSystem>().Session()->AuthToken);
  Game.Run(1);
  Press(*View<UI::SaveMePopup>(), "PopupRoot/ReviveButton");
  Game.Run(1);
  ASSERT_TRUE(View<UI::SaveMePopup>());
  EXPECT_TRUE(Runner().Health().IsDead());
  EXPECT_EQ(purse.Balance("reviveCoin"), 0);
}

TEST_F(WholeRun, ShowsNoPowersAroundAFallenRunner) {
  ASSERT_TRUE(HubComes());
  VNTPlayerData::Instance()->TotalRuns = 2;
  ASSERT_TRUE(RunComes());
  constexpr int magnet = 5, shield = 101;
  for (const int power : {magnet, shield}) Runner().ActivatePowerWithID(power);
  // Lets a second pass first, so that effects have time to start or end, then gathers the names of
  // those that play. Being a set, it counts an effect that plays twice once.
  const auto seen = [this] {
    Game.Run(1);
    std::set<std::string> names;
    for (const FX* effect : Runner().Owner().FindAllInChildren<FX>()) {
      if (effect->IsPlaying()) names.insert(effect->Name());
    }
    return names;
  };
  EXPECT_THAT(seen(), testing::IsSupersetOf({"magnet(Clone)", "Shielded"}));
  Fall();
  // A subset, so it also passes when nothing plays at all.
  EXPECT_THAT(seen(), testing::IsSubsetOf({"spilled(Clone)"})) << "those are his coins";
  ASSERT_TRUE(Comes(&AsksWhetherToGetUp));
  Press(*View<UI::SaveMePopup>(), "PopupRoot/ReviveButton");
  ASSERT_TRUE(Comes([] { return Time::Scale() == 1; }));
  EXPECT_THAT(seen(), testing::Contains("magnet(Clone)")) << "the fall has cost only the shield";
}

TEST_F(WholeRun, RemovesWhatWouldHideTheRunnerGettingUp) {
  ASSERT_TRUE(OfferToGetUpComes());
  Enemies::EnemyDirector& guards = *Enemies::EnemyDirector::Current();
  // Four units back along the track from the place where the runner is going to stand, so that
  // guard and awning are in the way of the view or the runner.
  const Vec3 place =
      SafeGroundSearchUtility::FindSafeReviveLocation(Runner().Position()) - Runner().TrackLaneFollower()->Tangent() * 4.f;
  // Borrows the segment of the first spawn point, so the track must already have one. The newest
  // guard is then taken from the end of the list.
  guards.RegisterNewSpawner(place, NoRotation, AssetLink<Enemies::EnemyConfig>("guards/stander"),
                            *guards.GetAllSpawnPoints().front()->Segment);
  const Ref<Enemies::EnemyBody> guard = guards.ListAllEnemies().back();
  ASSERT_TRUE(guard && guard->Owner().ActiveInScene());
  SceneObject& awning = Instantiate(*assets->Find<SceneObject>("track/obstacles/awning"));
  awning.Add<BounceableGapObstacle>();
  awning.Add<BoxCollider>();
  awning.SetPosition(place);

  Press(*View<UI::SaveMePopup>(), "PopupRoot/ReviveButton");
  ASSERT_TRUE(Comes([] { return !View<UI::SaveMePopup>() && !Runner().Health().IsDead(); }));
  // Both are switched off and not destroyed, which is why they can still be asked here.
  EXPECT_FALSE(guard->Owner().ActiveInScene());
  EXPECT_FALSE(awning.ActiveInScene());
}

TEST_F(WholeRun, FilmsARunnerAtOnceWhoGetsUpRoundACorner) {
  // Must be set before the run begins, because the track is laid out from it.
  BlackBoard::ExplorationRunnerDebugArguments->OverrideTrackSystemSeed = 3;  // its first corner is a bend to the left
  ASSERT_TRUE(HubComes());
  VNTPlayerData::Instance()->TotalRuns = 2;
  ASSERT_TRUE(RunComes());
  RunPlayer player(RunPlayer::IsCareful, 1);
  const auto comesToCorner = [&] {
    player.Think();
    // No left turn in sight yields no value and counts as 100, which is not below 6, so the player
    // runs on.
    return Runner().TrackLaneFollower()->GetDistanceToTurn(LaneChangeDirection::Left).value_or(100) < 6;
  };
  ASSERT_TRUE(Comes(comesToCorner, 120));
  Fall();
  ASSERT_TRUE(Comes(&AsksWhetherToGetUp));
  Press(*View<UI::SaveMePopup>(), "PopupRoot/ReviveButton");
  ASSERT_TRUE(Comes([] { return !Runner().Health().IsDead(); }));
  // The viewport is 1 wide with its middle at 0.5, so the runner may appear between 0.2 and 0.8.
  // It is checked as soon as he lives, which leaves the camera no time to swing round slowly.
  EXPECT_NEAR(Camera::Main()->View().ViewportPoint(Runner().Position()).x, 0.5f, 0.3f);
  EXPECT_LT(Angle(Camera::Main()->Owner().Forward(), Runner().Owner().Forward()), 30) << "he sees the road ahead";
}

TEST_F(WholeRun, ShowsTheResultOnlyAfterTheVideoWhenThePlayerGivesUp) {
  TestVideos::Provide(
      Game, {{"AdPlacement_AfterSaveMe", {{"category", "interstitial"}, {"adsPerSession", "1"}, {"enabled", "true"}}}});
  const auto* const ads = Ads::Find();
  ASSERT_TRUE(HubComes());
  VNTPlayerData::Instance()->TotalRuns = 2;
  ASSERT_TRUE(RunComes());
  Fall();
  ASSERT_TRUE(Comes(&AsksWhetherToGetUp));
  Game.Run(1);
  scenes->FindByName("EndRunButton")->Find<Button>()->Click();
  // The end of a video from another placement must not open the result; only the placement
  // configured above may do so.
  ads->OnInterstitialDismissed("that of another place");
  EXPECT_FALSE(ResultComes(2));
  ads->OnInterstitialDismissed("AdPlacement_AfterSaveMe");
  EXPECT_TRUE(ResultComes(0.5)) << "his fall has been seen";
}

TEST_F(WholeRun, AsksNothingWhenGearHelpsTheRunnerUp) {
  ASSERT_TRUE(HubComes());
  VNTPlayerData::Instance()->TotalRuns = 2;
  ASSERT_TRUE(RunComes());
  auto& gear = *Runner().Owner().Find<RunnerPawnInvincibilityAbility>();
  gear.SetupReviveAbility(RunnerPawnInvincibilityAbility::ReviveType::All, 1);
  gear.DecreaseReviveCount(Damage(1, {}, "Test"));
  Fall();
  ASSERT_TRUE(Comes([] { return !Runner().Health().IsDead(); }));
  EXPECT_FALSE(View<UI::SaveMePopup>());
  ASSERT_TRUE(Comes([] { return Time::Scale() == 1; }));
  // The gear was set up for a single revival, which the first fall has used, so this one has to
  // bring the popup.
  Fall();
  EXPECT_TRUE(Comes(&AsksWhetherToGetUp)) << "it helps once";
}

}  // namespace
}  // namespace Vantor
