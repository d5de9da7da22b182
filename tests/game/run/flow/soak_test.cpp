#include <cstdlib>

#include "engine/objects/world.h"
#include "framework/boot/scene_loader.h"
#include "game/account/level/account_level_views.h"
#include "game/account/wallet.h"
#include "game/perks/choice/perk_option_widget.h"
#include "run/flow/whole_run.h"
#include "said.h"
#include "track/player/road_player.h"

// scripts/soak RUNS SEED plays it: whole runs one after the other, by somebody who is called away again and again.
namespace Vantor {
namespace {

int FromEnvironment(const char* name, int otherwise) {
  const char* const value = std::getenv(name);
  return value ? std::atoi(value) : otherwise;
}

struct Soak : WholeRun {
  InputScript back_;
  engine::Random Chance{FromEnvironment("SEED", 1)};

  // All but the scene of the run, whose road is another one each time.
  static std::size_t Things() {
    std::size_t count = 0;
    for (Scene* const scene : scenes->Loaded()) {
      if (scene->Name() == "Runner") continue;
      for (SceneObject* const root : scene->Roots()) count += root->FindAllInChildren<Component>(Which::All).size();
    }
    return count;
  }

  void Disturb() {
    back_.Play(*input, *touchscreen, Time::Real());
    if (Chance.Unit() > 0.002) return;
    switch (Chance.Below(3)) {
      case 0: return world->TellFocus(false);
      case 1: return world->TellFocus(true);
      default: back_ = InputScript::Read("0 key escape");
    }
  }
  void TakeGiftsOfNewLevels() {
    if (const auto* const news = View<AccountLevel::UI_LevelUp_View>()) Press(*news, "ContinueButton");
    if (!Comes([] { return View<AccountLevel::UI_ViewAccountLevel>() != nullptr; }, 1)) return;
    Game.Run(3);
    Press(*View<AccountLevel::UI_ViewAccountLevel>(), "Page/Back");
    Game.Run(1);
  }
  void Answer() {
    if (auto* const menu = View<UI::PauseMenu>(); menu && menu->HasFocus() && Chance.Unit() < 0.05) {
      Press(*menu, Chance.Unit() < 0.9 ? "PausePanel/ResumeButton" : "ComfirmExitPopup/Buttons/Confirm");
    }
    if (auto* const offer = View<UI::SaveMePopup>(); offer && offer->HasFocus() && Chance.Unit() < 0.01) {
      Press(*offer, Chance.Unit() < 0.7 ? "PopupRoot/ReviveButton" : "PopupRoot/Others/EndRunButton");
    }
    if (Chance.Unit() > 0.05) return;
    if (const auto* const card = scenes->FindAny<PerkChoice::PerkOptionWidget>()) {
      card->Owner().FindInChildren<Button>()->Click();
    }
  }
};

TEST_F(Soak, DISABLED_PlaysRunAfterRun) {
  const auto log = LogWatch::Start();
  std::size_t things = 0;
  for (int run = 0, runs = FromEnvironment("RUNS", 3); run < runs; ++run) {
    const int seed = Chance.Below(1'000'000);
    SCOPED_TRACE(testing::Message() << "run " << run << " on the road of seed " << seed);
    BlackBoard::ExplorationRunnerDebugArguments->OverrideTrackSystemSeed = seed;
    ASSERT_TRUE(HubComes());
    Game.Run(1);
    TakeGiftsOfNewLevels();
    if (run < 10) things = Things();  // pools and caches fill once
    EXPECT_EQ(Things(), things);
    const int coins = Service<IWallet>().GetCurrencyAmount("coins");

    ASSERT_TRUE(RunComes());
    std::optional<RoadPlayer> player(std::in_place, Runner(), static_cast<float>(Chance.Unit()) * 0.3f, seed);
    while (!View<UI::EndGameView>()) {
      if (IRunnerGameLifetime::ActiveInstance() && Runner().TrackLaneFollower() && Time::Scale() > 0) player->Think();
      Disturb();
      Answer();
      Game.Step(1 / 60.0);
    }
    player.reset();
    world->TellFocus(true);
    ASSERT_TRUE(ResultComes());
    const int earned = GameState::Instance()->CurrentRunCollectedCoins();
    Press(*View<UI::EndGameView>(), "MenuButton");
    ASSERT_TRUE(Comes([] { return View<UI::EndGameView>() == nullptr; }));
    EXPECT_EQ(Service<IWallet>().GetCurrencyAmount("coins"), coins + earned);
    EXPECT_THAT(std::exchange(log->Lines, {}), testing::IsEmpty());
    std::printf("run %d: %d coins\n", run, earned);
    std::fflush(stdout);
  }
  engine::SetLogHandler(nullptr);
}

}  // namespace
}  // namespace Vantor
