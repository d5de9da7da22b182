/*
 * Checks what passes from one run to the next and what must not: objects, powers, the land, the
 * day's streak and key presses. Most tests go round from the hub through a run to its result, and
 * some press the menu button to return. Game.Restart ends the game in the middle to show what was
 * kept on disk, and PassMidnight moves the clocks of the service and the game by a day. The last
 * tests follow the views that open in the hub after a new level.
 */
#include <nlohmann/json.hpp>

#include "engine/audio/sound_source.h"
#include "engine/rendering/camera.h"
#include "framework/files/player_prefs_plus.h"
#include "game/account/records/daily_login_streak.h"
#include "game/account/records/shared_records.h"
#include "game/account/session/new_account_util.h"
#include "game/enemies/enemy_gameplay_manager.h"
#include "game/powers/rows/power_stats_importer.h"
#include "game/server_clock.h"
#include "powers/values_of_powers.h"
#include "run/flow/whole_run.h"
#include "services/local/local_service.h"

namespace Vantor {
namespace {

TEST_F(WholeRun, LeadsBackToTheHubAndLeavesNothingBehind) {
  std::vector<std::size_t> things;
  for (int run = 0; run < 3; ++run) {
    ASSERT_TRUE(HubComes());
    Game.Run(1);
    const std::size_t sounds = scenes->FindAll<SoundSource>(Which::All).size();  // kept for the next busy moment
    // Sound sources are left out, as their number depends on how busy the run was.
    things.push_back(scenes->FindAll<Component>(Which::All).size() - sounds);
    ASSERT_TRUE(RunComes());
    EXPECT_FALSE(scenes->IsLoaded("ExplorationScoutMode"));
    // The second run ends by a fall and the others by whatever the road does to him, so both ways
    // are cleaned up after.
    if (run == 1) Fall();
    ASSERT_TRUE(ResultComes(60)) << "nobody steers";
    Game.Run(2);
    EXPECT_EQ(IRunnerGameLifetime::ActiveInstance(), nullptr);
    Press(*View<UI::EndGameView>(), "MenuButton");
  }
  ASSERT_TRUE(HubComes());
  // Compares the second visit with the third: what the first run adds may stay, but nothing more
  // may come with each further run.
  EXPECT_EQ(things[1], things[2]);
  EXPECT_THAT(Camera::Main()->LayerDistances, testing::Each(0)) << "the hub is drawn as far as before the first run";
  EXPECT_EQ(Time::Scale(), 1);
}

TEST_F(WholeRun, IsFollowedByTheNextOneWithinSixSeconds) {
  ASSERT_TRUE(HubComes());
  ASSERT_TRUE(RunComes());
  Game.Run(2);
  // Unscaled time also goes on while the game is slowed or stopped, so the whole wait of the
  // player is measured.
  const double hit = Time::UnscaledNow();
  Runner().TakeDamage(Damage(3));
  ASSERT_TRUE(ResultComes());
  const double result = Time::UnscaledNow();
  Press(*View<UI::EndGameView>(), "MenuButton");
  ASSERT_TRUE(HubComes());
  const double hub = Time::UnscaledNow();
  ASSERT_TRUE(RunComes());
  EXPECT_LT(Time::UnscaledNow() - hit, 6) << result - hit << " to the result, " << hub - result << " to the hub";
}

TEST_F(WholeRun, ShowsItsResultUntilTheHubLoads) {
  ASSERT_TRUE(HubComes());
  ASSERT_TRUE(RunComes());
  Game.Run(1);
  Fall();
  ASSERT_TRUE(ResultComes());
  Game.Run(2);
  Press(*View<UI::EndGameView>(), "MenuButton");
  // Looks at the result in each step until it has gone. It may not fade or shrink before, or the
  // player would see an empty screen while the hub loads.
  EXPECT_TRUE(Comes([] {
    const auto* const result = View<UI::EndGameView>();
    if (!result) return true;
    EXPECT_EQ(PartOf<CanvasGroup>(result->Owner()).Alpha(), 1);
    EXPECT_EQ(result->Owner().Child("Panel")->LocalScale(), Vec3(1));
    return false;
  }));
}

TEST_F(WholeRun, BeginsInTheSameLandAfterTheFirstOneWasCutOff) {
  ASSERT_TRUE(HubComes());
  ASSERT_TRUE(RunComes());
  Game.Run(3);
  const std::string land = RunnerGameLifetime::Active()->GetCurrentTrackLayoutNode()->SegmentThemeAddressableKey;
  // The run never comes to its end here, so the land must have been saved while it was going on.
  Game.Restart();
  EXPECT_EQ(PlayerPrefsPlus::GetString("LastDeathTheme"), land);
}

TEST_F(WholeRun, LeavesNothingToTheNextPlayerIfTheAccountIsDeletedInItsPause) {
  ASSERT_TRUE(HubComes());
  ASSERT_TRUE(RunComes());
  Game.Run(3);
  // The player leaves the game during the run, and the account goes while that run is still
  // unfinished. Neither its land nor its file may be left for the next account.
  world->RaiseFocus(false);
  const Task<> deleted = NewAccountUtil::RequestNewAccount(true);
  ASSERT_TRUE(Comes([&] { return deleted.Done(); }));
  Game.Restart();
  EXPECT_FALSE(PlayerPrefsPlus::HasKey("LastDeathTheme"));
  EXPECT_FALSE(std::filesystem::exists(Game.DataFolder() / "unfinished_run.json"));
}

TEST_F(WholeRun, BeginsWithoutThePowersOfTheLastOne) {
  std::string begins[2];
  for (std::string& state : begins) {
    ASSERT_TRUE(HubComes());
    ASSERT_TRUE(RunComes());
    std::vector<std::shared_ptr<Power>> powers;
    Runner().ActivePowers()->GetAllActivePowers(powers);
    // The state is noted before any power is added. The first round shows a fresh start, the
    // second a start after a run with all the powers in the table.
    state = ValuesOfPowers(Runner()) +
            Format(", hearts {0} of {1}, speed {2}, danger {3}, powers {4}", Runner().PawnHealth().HitPointsRemaining(),
                   Runner().PawnHealth().MaxHitPoints(), RoundToInt(Runner().Motor().GetNaturalRunnerSpeed()),
                   Enemies::EnemyGameplayManager::Instance()->DangerLevel(), powers.size());
    for (const auto& row : PowersTable::Current()->Entries()) {
      Runner().ActivePowers()->ActivatePower(Power::CreateFrom(*row));
    }
    // This one changes a stored value by itself: if it outlived the run, the count of extra jumps
    // would begin one higher.
    Runner().ActivePowers()->ActivatePower(Power::CreateFrom(*Powers::PowerStatsImporter::Deserialize(
        {.Name = "For the run", .ActivationType = "instant", .Stats = {{"$input + 1", "STORE_ExtraJumpCount"}}})));
    Game.Run(1);
    Fall();
    ASSERT_TRUE(ResultComes());
    Game.Run(2);
    Press(*View<UI::EndGameView>(), "MenuButton");
  }
  EXPECT_EQ(begins[0], begins[1]);
}

TEST_F(WholeRun, DoesNotBeginByTheEnterThatAnswersAMessage) {
  ASSERT_TRUE(HubComes());
  const auto choice = UI::ShowMessage({.Text = "Delete it?", .Ok = "Yes", .Cancel = "No"});
  ASSERT_TRUE(Comes([] { return View<UI::PlaceholderPopup>() != nullptr; }));
  Game.Run(0.5);
  // In the hub Enter also starts a run, so the press that answers the message must not reach the
  // button behind it.
  Play("0 key enter");
  EXPECT_TRUE(choice.Done());
  Game.Run(1);
  const auto notice = UI::ShowMessage({.Text = "Coming soon", .Ok = "All right"});
  Game.Run(1);
  Play("0 key enter");
  EXPECT_TRUE(notice.Done());
  Game.Run(3);
  EXPECT_FALSE(RunnerGameLifetime::Active()->IsRunning());
}

TEST_F(WholeRun, SaysThatTheRoadIsNotReadyAndTriesAgain) {
  // Replaces the run by a scene without a road, so that it can never become ready.
  assets->AddText("scenes/runner", R"({"type": "Scene", "roots": [{"name": "Run", "components": [
    {"type": "RunnerGameLifetime", "GameState": "session/game_state"}]}]})");
  const auto notice = [] { return View<UI::PlaceholderPopup>(); };
  ASSERT_TRUE(Comes(notice));
  Game.Run(0.5);
  notice()->ClosePopup(true);
  EXPECT_TRUE(Comes([&] { return !notice(); }));
  // The notice must come a second time after it was closed, which shows that the game tried again.
  EXPECT_TRUE(Comes(notice));
}

// Moves both clocks by 86400 s, one day, so that the service and the game agree on the new date
// without a new login.
static void PassMidnight() {
  LocalService::Running()->ClockAhead += 86400;
  Progression::ServerClock::SetServerTimeOffset(Progression::ServerClock::ServerTimeOffset() + 86400);
}

TEST_F(WholeRun, CountsTheDayAlsoWhenTheGameWasLeftOpenOverMidnight) {
  ASSERT_TRUE(HubComes());
  ASSERT_TRUE(RunComes());
  PassMidnight();
  Fall();
  ASSERT_TRUE(ResultComes());
  // The login counted the first day and the end of the run the second.
  EXPECT_EQ(Progression::DailyLoginStreak::CurrentStreak(), 2);
}

// The parameter names the moment in which the game is closed: in the hub, in the run or while its
// result is on the way.
struct ClosedAfterMidnight : WholeRun, testing::WithParamInterface<const char*> {};
TEST_P(ClosedAfterMidnight, CountsTheDay) {
  ASSERT_TRUE(HubComes());
  if (GetParam() != std::string("Hub")) ASSERT_TRUE(RunComes());
  PassMidnight();
  if (GetParam() == std::string("Result")) {
    // With this delay the game quits before the answer has come.
    LocalService::Running()->Delay = 5;  // seconds until the day's answer comes
    Fall();
    ASSERT_TRUE(Comes([] { return !RunnerGameLifetime::Active()->IsRunning(); }));
  }
  Engine::Quit();
  world->RaiseQuit();
  // After quitting no answer can be awaited, so the new streak has to be among the updates that
  // are kept to be booked later.
  EXPECT_TRUE(Contains(CustomMetaData::UnbookedUpdates().dump(), R"("currentstreak":"2")"));
}
INSTANTIATE_TEST_SUITE_P(, ClosedAfterMidnight, testing::Values("Hub", "Run", "Result"));

TEST_F(WholeRun, TheBackKeyLeadsFromANewLevelToItsGiftsAndToTheHub) {
  ASSERT_TRUE(HubComes());
  Service<services::EconomySystem>().Grant({{"xp", 60}});
  const auto shows = [this](UI::ViewId id) {
    return Comes([id] { return Service<UI::UIManager>().GetViewIdWithFocus() == id; });
  };
  const auto goBack = [this] {
    // Gives the view time to open, so that the key is meant for it and not for the one before.
    Game.Run(2);
    Play("0 key escape");
  };
  ASSERT_TRUE(shows(UI::ViewId::LevelUp));
  goBack();
  ASSERT_TRUE(shows(UI::ViewId::AccountLevel));
  goBack();
  EXPECT_TRUE(shows(UI::ViewId::MainHub));
}

TEST_F(WholeRun, ShowsANewLevelOnceHoweverOftenEnterIsPressed) {
  ASSERT_TRUE(HubComes());
  Service<services::EconomySystem>().Grant({{"xp", 60}});
  ASSERT_TRUE(Comes([] { return VNTPlayerData::Instance()->CanLevelUp(); }));
  std::vector<UI::ViewId> seen;
  for (int frame = 0; frame < 400; ++frame) {
    // Pressed at frames 0, 10, 20 and released at 5, 15, 25, which makes six presses in a second,
    // faster than the views change.
    if (frame % 5 == 0) input->SendKey(Key::Enter, frame % 10 == 0, Time::Real());
    Game.Step(1 / 60.0);
    const UI::ViewId view = Service<UI::UIManager>().GetViewIdWithFocus();
    // Only changes are noted, so a view that came twice would be counted twice.
    if (seen.empty() || seen.back() != view) seen.push_back(view);
  }
  EXPECT_EQ(std::ranges::count(seen, UI::ViewId::LevelUp), 1);
  EXPECT_EQ(std::ranges::count(seen, UI::ViewId::AccountLevel), 1);
  // The presses go on after the gifts and finally start a run from the hub.
  EXPECT_EQ(seen.back(), UI::ViewId::RunnerHud);
}

}  // namespace
}  // namespace Vantor
