#include <benchmark/benchmark.h>

#include <algorithm>
#include <ctime>
#include <numeric>

#include "engine/log/log.h"
#include "game/perks/choice/perk_option_widget.h"
#include "run/flow/whole_run.h"
#include "track/player/road_player.h"

// What whole runs cost, from the first step to the last heart, without a window.

namespace Vantor {
namespace {

double ThreadMilliseconds() {  // what else the machine does counts for little
  timespec time{};
  clock_gettime(CLOCK_THREAD_CPUTIME_ID, &time);
  return static_cast<double>(time.tv_sec) * 1e3 + static_cast<double>(time.tv_nsec) * 1e-6;
}
double Share(std::vector<double> values, double share) {
  std::ranges::sort(values);
  return values[static_cast<std::size_t>(share * static_cast<double>(values.size() - 1))];
}

struct PlayedRun : WholeRun {
  void TestBody() override {}
  PlayedRun() { SetUp(); }

  // Each frame's milliseconds, outside of pauses.
  std::vector<double> Play(int seed) {
    std::vector<double> frames;
    BlackBoard::ExplorationRunnerDebugArguments->OverrideTrackSystemSeed = seed;
    HubComes();
    RunComes();
    RoadPlayer player(Runner(), 0.01f, seed);
    while (IRunnerGameLifetime::ActiveInstance() && !Runner().Health().IsDead()) {
      const bool isRunning = Time::Scale() > 0;
      if (isRunning) {
        player.Think();
      } else if (const auto* const card = scenes->FindAny<PerkChoice::PerkOptionWidget>()) {
        card->Owner().FindInChildren<Button>()->Click();
      }
      const double begin = ThreadMilliseconds();
      Game.Step(1 / 60.0);
      if (isRunning) frames.push_back(ThreadMilliseconds() - begin);
      if (isRunning && getenv("SLOW") && frames.back() > atof(getenv("SLOW"))) {
        timespec t{}; clock_gettime(CLOCK_MONOTONIC, &t);
        std::printf("SLOW %d %d %.2f %.6f %.0f m\n", seed, (int)frames.size(), frames.back(), t.tv_sec + t.tv_nsec * 1e-9, Runner().TotalDistanceRan());
      }
    }
    std::printf("seed %d: %zu frames, %.0f m\n", seed, frames.size(), Runner().TotalDistanceRan());
    std::fflush(stdout);
    return frames;
  }
};

void PlayRuns(benchmark::State& state) {
  engine::logsPlainMessages = false;
  for (auto _ : state) {
    std::vector<double> frames;
    for (int seed = getenv("ONE") ? atoi(getenv("ONE")) : 1; seed <= (getenv("ONE") ? atoi(getenv("ONE")) : state.range(0)); ++seed) {
      // What interrupts a frame interrupts another one next time.
      std::vector<double> least;
      for (int round = 0; round < (getenv("ONE") ? 1 : 3); ++round) {
        std::vector<double> now = PlayedRun().Play(seed);
        if (round == 0) least = now;
        for (std::size_t i = 0; i < std::min(now.size(), least.size()); ++i) least[i] = std::min(least[i], now[i]);
      }
      for (std::size_t i = 0; i < least.size(); ++i) if (least[i] > 1.5) std::printf("LEAST %d %zu %.2f\n", seed, i, least[i]);
      frames.insert(frames.end(), least.begin(), least.end());
    }
    const double sum = std::accumulate(frames.begin(), frames.end(), 0.0);
    state.counters["ms"] = sum / static_cast<double>(frames.size());
    state.counters["ms 99 of 100"] = Share(frames, 0.99);
    state.counters["ms worst"] = Share(frames, 1);
    state.counters["times real time"] = static_cast<double>(frames.size()) / 60 / (sum / 1000);
  }
}
BENCHMARK(PlayRuns)->Arg(6)->Iterations(1)->Unit(benchmark::kSecond);

}  // namespace
}  // namespace Vantor
