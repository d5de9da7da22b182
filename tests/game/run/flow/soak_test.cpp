#include <unistd.h>

#include <map>

#include "criteria/counted_criteria.h"
#include "engine/objects/world.h"
#include "from_environment.h"
#include "game/account/wallet.h"
#include "game/runner/run/game_lifetime_analytics.h"
#include "run/player/run_player.h"
#include "said.h"

// Whole runs one after the other, with pauses, back keys and a lost window at random moments. scripts/soak starts it on
// all cores and sums up the lines that it prints.
namespace Vantor {
namespace {

struct Soak : WholeRun {
  InputScript back_;
  engine::Random Chance{FromEnvironment("SEED", 1)};

  // Counts components by the name of their object, without the scene of the run, whose road differs each time.
  static std::map<std::string, std::size_t> Things() {
    std::map<std::string, std::size_t> things;
    for (Scene* const scene : scenes->Loaded()) {
      if (scene->Name() == "Runner") continue;
      for (SceneObject* const root : scene->Roots()) {
        for (Component* const thing : root->FindAllInChildren<Component>(Which::All)) ++things[thing->Owner().Name()];
      }
    }
    return things;
  }

  void Disturb() {
    back_.Play(*input, *touchscreen, Time::Real());
    if (Chance.Unit() > 0.002) return;
    switch (Chance.Below(4)) {
      case 0: return world->RaiseFocus(false);
      case 1: return world->RaiseFocus(true);
      case 2: return Leave();
      default: back_ = InputScript::Read("0 key escape");
    }
  }
  void Leave() {  // leaves the run, in some of the pauses
    auto* const menu = View<UI::PauseMenu>();
    if (!menu || !menu->HasFocus() || Chance.Unit() > 0.3) return;
    Press(*menu, "PausePanel/Others/EndRunButton");  // opens the question: a hidden button takes no click
    Press(*menu, "ComfirmExitPopup/Buttons/Confirm");
  }

  // Minutes last from hub to hub, without the pauses.
  void PlayRun(int seed) {
    const auto skill = static_cast<RunPlayer::Skill>(Chance.Below(3));
    const int coins = Service<IWallet>().GetCurrencyAmount("coins");
    const double start = Time::UnscaledNow();
    double away = 0;
    Criteria::CountedCriteria counted;  // registers itself to be written to
    ASSERT_TRUE(RunComes());
    {
      RunPlayer player(skill, seed);
      while (!View<UI::EndGameView>()) {
        if (IRunnerGameLifetime::ActiveInstance()) player.Think();
        Disturb();
        Game.Step(1 / 60.0);
        if (View<UI::PauseMenu>()) away += 1 / 60.0;
        ASSERT_LT(Time::UnscaledNow() - start, 3600) << "no end";
      }
    }
    world->RaiseFocus(true);
    ASSERT_TRUE(ResultComes());
    const int earned = GameState::Instance()->CurrentRunCollectedCoins();
    const int metres = IRunnerGameLifetime::CurrentRunMeters();
    const int guards = IRunnerGameLifetime::ActiveInstance()->Analytics()->EnemiesKilled();
    const std::string end = GameState::Instance()->LastCauseOfDeath;
    Press(*View<UI::EndGameView>(), "MenuButton");
    ASSERT_TRUE(Comes([] { return View<UI::EndGameView>() == nullptr; }));
    EXPECT_EQ(Service<IWallet>().GetCurrencyAmount("coins"), coins + earned);
    ASSERT_TRUE(HubComes());
    const double minutes = (Time::UnscaledNow() - start - away) / 60;

    std::printf("%s, %d m, %d coins, %d guards, %.2f minutes, ended by %s\n", RunPlayer::Names[skill], metres, earned,
                guards, minutes, end.c_str());
    for (const auto& [criteria, value] : counted.All)
      if (value > 0) std::printf("%s, brought, %s, %f\n", RunPlayer::Names[skill], NameOfEnum(criteria).data(), value);
    std::fflush(stdout);
  }
};

TEST_F(Soak, DISABLED_PlaysRunAfterRun) {
  const auto log = LogWatch::Start();
  std::map<std::string, std::size_t> things;
  for (int run = 0, runs = FromEnvironment("RUNS", 3); run < runs; ++run) {
    const int seed = Chance.Below(1'000'000);
    SCOPED_TRACE(testing::Message() << "run " << run << " on the road of seed " << seed);
    std::printf("Road %d\n", seed);
    std::fflush(stdout);  // after a crash the last line names the road
    ::alarm(3600);  // seconds; ends the process if the run hangs
    BlackBoard::ExplorationRunnerDebugArguments->OverrideTrackSystemSeed = seed;
    ASSERT_TRUE(HubComes());
    Game.Run(1);
    RunPlayer::LeaveForRun(*this);
    Game.Run(1);  // until the last page is gone
    if (run < 10) things = Things();  // caches fill in the first runs
    // Pools keep as many objects as the busiest moment needed, and the page of levels shows up to eight named rewards
    // of the next level, of five objects each. What grows with each run exceeds this, too.
    constexpr std::size_t Busier = 40;
    for (const auto& [name, count] : Things()) EXPECT_LE(count, things[name] + Busier) << name;
    PlayRun(seed);
    EXPECT_THAT(std::exchange(log->Lines, {}), testing::IsEmpty());
    if (HasFatalFailure()) break;
  }
  engine::SetLogHandler(nullptr);
}

}  // namespace
}  // namespace Vantor
