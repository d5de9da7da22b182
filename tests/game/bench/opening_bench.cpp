/*
 * Measures how long ten screens take to open from the hub, and how long the end of a run takes to
 * be counted for quests. The first benchmark plays a new HubOfACollector in each iteration and
 * uses real time, drawing included; the second keeps one QuestsWorld and uses this thread's
 * processor time. Both report medians, on which a single disturbed sample has little effect.
 */
#include <benchmark/benchmark.h>
#include <epoxy/gl.h>

#include <algorithm>
#include <chrono>
#include <ctime>
#include <map>

#include "engine/rendering/renderer.h"
#include "engine/rendering/screen.h"
#include "game/characters/characters_system.h"
#include "game/ui/framework/view_id.h"
#include "quests/quests_world.h"
#include "run/flow/whole_run.h"

// Waiting times for an account with a long history.

namespace Vantor {
namespace {

using WallClock = std::chrono::steady_clock;
double MillisecondsSince(WallClock::time_point start) {
  return std::chrono::duration<double, std::milli>(WallClock::now() - start).count();
}
// Takes a copy because nth_element reorders the values. Of an even number it returns the upper of
// the two in the middle, such as index 2 of 4. There must be at least one value.
double Median(std::vector<double> values) {
  std::ranges::nth_element(values, values.begin() + std::ssize(values) / 2);
  return values[values.size() / 2];
}

// A test fixture used as a plain object: TestBody() is defined only so that it can be created, and
// the constructor calls SetUp() since no test runner does.
struct HubOfACollector : WholeRun {
  void TestBody() override {}
  HubOfACollector() {
    SetUp();
    HubComes();
    Amounts all;
    for (const ItemPtr& kind : Service<InventorySystem>().Catalog()) {
      if (kind->Category() == "gear") all.emplace_back(kind->Id(), 7);
      if (kind->Category() == "character" && !Characters::CharactersSystem::Instance().IsUnlocked(kind->Id()))
        all.emplace_back(kind->Id(), 1);
    }
    const auto given = Service<NakamaSystem>().Apply({.GrantItems = std::move(all)});
    Comes([&] { return given.Done(); });
    VNTPlayerData& player = *VNTPlayerData::Instance();
    std::vector<int> talents;
    for (const auto& tier : player.TalentsTable().TalentTierList())
      for (const auto& talent : tier.TalentUpgradesList) talents.push_back(talent.Id);
    player.SetAcquiredTalentsIdsList(std::move(talents));
    Game.Run(1);
  }
};

// From a button's call to the first picture with the whole screen, laid out but still fading in. Each screen opens in a
// new game, with nothing loaded. At most 200 ms each on an idle machine.
void OpenEachScreenFromTheHub(benchmark::State& state) {
  // The last argument, 0, leaves a driver alone that is already set in the environment.
  setenv("SDL_VIDEODRIVER", "offscreen", 0);
  using enum UI::ViewId;
  std::map<UI::ViewId, std::vector<double>> whole;
  for (auto _ : state) {
    engine::Screen window("Benchmark", 540, 960);
    HubOfACollector player;
    renderer->SetSize(540, 960);
    auto& views = player.Service<UI::UIManager>();
    const auto draw = [&] {
      player.Game.Step(1 / 60.0);
      window.Show();
      // Waits until the picture is finished; otherwise the time would cover little more than
      // handing over the commands.
      glFinish();
    };
    for (const UI::ViewId id : {GearMenu, CharacterHub, CharacterSelection, RunnerProgressionPopup, TalentTree,
                                AccountLevel, ShopPopup, Pets, DailyQuests, BattlePass}) {
      views.LoadView(MainHub);
      // Half a second of game time for the hub to settle, outside the measured frames.
      for (int frame = 0; frame < 30; ++frame) draw();
      std::vector<double> frames;
      std::vector<std::size_t> things;
      for (int frame = 0; frame < 20; ++frame) {
        const auto start = WallClock::now();
        // Called after the clock has started, so the first frame includes loading the view.
        if (frame == 0) views.LoadView(id);
        draw();
        frames.push_back(MillisecondsSince(start));
        const auto* const view = views.GetView(id);
        things.push_back(view ? view->Owner().FindAllInChildren<Component>().size() : 0);
      }
      // Without any component after twenty frames the screen has not opened. Its name is reported
      // as an error instead of a time that means nothing.
      if (things.back() == 0) {
        state.SkipWithError(std::string(NameOfEnum(id)).c_str());
        return;
      }
      // A screen counts as whole when it first has its final number of components. With 0, 3, 9, 9
      // and so on, that is index 2, so `last` is 3 and the times of frames 0 to 3 are added up.
      const auto last = std::ranges::find(things, things.back()) - things.begin() + 1;  // laid out a frame later
      double sum = 0;
      for (int frame = 0; frame <= last; ++frame) sum += frames[frame];
      whole[id].push_back(sum);
    }
  }
  for (const auto& [id, values] : whole) state.counters[std::string(NameOfEnum(id)) + " ms"] = Median(values);
}
BENCHMARK(OpenEachScreenFromTheHub)->Iterations(5)->Unit(benchmark::kSecond);

// The frame in which a run of 2,000 m reports its counts to new quests. At most 1 ms on this thread.
void HandOverQuests(benchmark::State& state) {
  struct Player : Quests::QuestsWorld {
    void TestBody() override {}
  } player;
  player.TakeFirstSteps();
  const auto worked = [] {
    timespec time{};
    clock_gettime(CLOCK_THREAD_CPUTIME_ID, &time);
    return static_cast<double>(time.tv_sec) + static_cast<double>(time.tv_nsec) * 1e-9;
  };
  std::vector<double> seconds;
  for (auto _ : state) {
    player.TurnTo(-1);
    player.Game.Run(6);
    Criteria::CriteriaSystem::StartTrackingRun();
    // Metre 0 counts as well, which makes 200 coins, 40 jumps and 20 slides.
    for (int metre = 0; metre < 2000; ++metre) {
      GameEventSystem::Report(GameEvents::RunDistanceChanged, 1, 0);
      if (metre % 10 == 0) GameEventSystem::Report(GameEvents::CollectCoins, 1, 0);
      if (metre % 50 == 0) GameEventSystem::Report(GameEvents::Jump, 1, 0);
      if (metre % 100 == 0) GameEventSystem::Report(GameEvents::Slide, 1, 0);
      GameEventSystem::Inst().EndFrame();
    }
    // Only StopTrackingRun() is timed. UseManualTime() makes the library take this value instead
    // of the duration of the whole loop.
    const double start = worked();
    Criteria::CriteriaSystem::StopTrackingRun();
    seconds.push_back(worked() - start);
    state.SetIterationTime(seconds.back());
  }
  state.counters["ms median"] = Median(seconds) * 1000;
}
BENCHMARK(HandOverQuests)->UseManualTime()->Iterations(101)->Unit(benchmark::kMicrosecond);

}  // namespace
}  // namespace Vantor
