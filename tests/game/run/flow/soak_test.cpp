#include <array>
#include <map>

#include "engine/objects/world.h"
#include "from_environment.h"
#include "game/account/wallet.h"
#include "game/runner/run/game_lifetime_analytics.h"
#include "run/player/run_player.h"
#include "said.h"

// scripts/soak RUNS SEED plays it: whole runs one after the other, by somebody who is called away again and again.
namespace Vantor {
namespace {

struct Soak : WholeRun {
  InputScript back_;
  engine::Random Chance{FromEnvironment("SEED", 1)};
  struct Earned {
    int Runs = 0, Coins = 0, Guards = 0;
    double Metres = 0, Minutes = 0;
    std::map<std::string, int> EndedBy;
    double PerMinute() const { return Coins / std::max(Minutes, 0.01); }
    double PerRun(double sum) const { return sum / std::max(Runs, 1); }
  };
  std::array<Earned, 3> BySkill;

  // All but the scene of the run, whose road is another one each time.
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
      case 0: return world->TellFocus(false);
      case 1: return world->TellFocus(true);
      case 2: return Leave();
      default: back_ = InputScript::Read("0 key escape");
    }
  }
  void Leave() {  // now and then
    auto* const menu = View<UI::PauseMenu>();
    if (menu && menu->HasFocus() && Chance.Unit() < 0.3) Press(*menu, "ComfirmExitPopup/Buttons/Confirm");
  }

  // Minutes count from the hub to the hub, without the pauses that the player is called away for.
  void PlayRun(int seed) {
    const auto skill = static_cast<RunPlayer::Skill>(Chance.Below(3));
    const int coins = Service<IWallet>().GetCurrencyAmount("coins");
    const double start = Time::UnscaledNow();
    double away = 0;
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
    world->TellFocus(true);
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

    Earned& sum = BySkill[skill];
    ++sum.Runs;
    sum.Coins += earned;
    sum.Guards += guards;
    sum.Metres += metres;
    sum.Minutes += minutes;
    ++sum.EndedBy[end];
    std::printf("%s: %d m, %d coins, %d guards, %.1f minutes, ended by %s\n", RunPlayer::Names[skill], metres, earned,
                guards, minutes, end.c_str());
    std::fflush(stdout);
  }
};

TEST_F(Soak, DISABLED_PlaysRunAfterRun) {
  const auto log = LogWatch::Start();
  std::map<std::string, std::size_t> things;
  for (int run = 0, runs = FromEnvironment("RUNS", 3); run < runs; ++run) {
    const int seed = Chance.Below(1'000'000);
    SCOPED_TRACE(testing::Message() << "run " << run << " on the road of seed " << seed);
    BlackBoard::ExplorationRunnerDebugArguments->OverrideTrackSystemSeed = seed;
    ASSERT_TRUE(HubComes());
    Game.Run(1);
    RunPlayer::LeaveForRun(*this);
    if (run < 10) things = Things();  // caches fill once
    constexpr std::size_t Busier = 5;  // than before: pools keep what the busiest moment took
    for (const auto& [name, count] : Things()) EXPECT_LE(count, things[name] + Busier) << name;
    PlayRun(seed);
    EXPECT_THAT(std::exchange(log->Lines, {}), testing::IsEmpty());
    if (HasFatalFailure()) break;
  }
  for (const int skill : {RunPlayer::Sleeps, RunPlayer::Plays, RunPlayer::IsCareful}) {
    const Earned& sum = BySkill[skill];
    std::printf("%s: %.0f coins a minute; a run %.0f m, %.0f coins, %.1f guards; ended by", RunPlayer::Names[skill],
                sum.PerMinute(), sum.PerRun(sum.Metres), sum.PerRun(sum.Coins), sum.PerRun(sum.Guards));
    for (const auto& [end, times] : sum.EndedBy) std::printf(" %s %d", end.c_str(), times);
    std::printf("\n");
  }
  constexpr int Enough = 15;  // runs of each: fewer tell more of luck than of skill
  if (BySkill[RunPlayer::Sleeps].Runs >= Enough && BySkill[RunPlayer::IsCareful].Runs >= Enough) {
    EXPECT_GE(BySkill[RunPlayer::IsCareful].PerMinute(), 3 * BySkill[RunPlayer::Sleeps].PerMinute());
  }
  engine::SetLogHandler(nullptr);
}

}  // namespace
}  // namespace Vantor
