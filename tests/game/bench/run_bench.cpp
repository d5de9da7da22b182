#include <benchmark/benchmark.h>

#include <algorithm>
#include <ctime>
#include <numeric>

#include "engine/log/log.h"
#include "engine/rendering/renderer.h"
#include "engine/rendering/screen.h"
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
double Mean(const std::vector<double>& values) {
  return std::accumulate(values.begin(), values.end(), 0.0) / static_cast<double>(values.size());
}
double Share(std::vector<double> values, double share) {
  std::ranges::sort(values);
  return values[static_cast<std::size_t>(share * static_cast<double>(values.size() - 1))];
}

struct PlayedRun : WholeRun {
  void TestBody() override {}
  PlayedRun() { SetUp(); }

  // `frame` is told how many milliseconds each one took, outside of pauses.
  template <class F>
  void Play(int seed, F frame) {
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
      const double ms = ThreadMilliseconds() - begin;
      if (isRunning) frame(ms);
    }
  }
};

// Calls and triangles do not depend on the number of pixels: a small picture will do.
void DrawRuns(benchmark::State& state) {
  engine::logsPlainMessages = false;
  for (auto _ : state) {
    setenv("SDL_VIDEODRIVER", "offscreen", 0);
    const engine::Screen window("Benchmark", 72, 128);
    std::vector<double> calls, triangles;
    for (int seed = 1; seed <= state.range(0); ++seed) {
      PlayedRun run;
      renderer->SetSize(72, 128);
      run.Play(seed, [&](double) {
        calls.push_back(renderer->LastFrame().Calls);
        triangles.push_back(renderer->LastFrame().Triangles);
      });
    }
    state.counters["calls"] = Mean(calls);
    state.counters["calls 9 of 10"] = Share(calls, 0.9);
    state.counters["calls most"] = Share(calls, 1);
    state.counters["triangles"] = Mean(triangles);
    state.counters["triangles 9 of 10"] = Share(triangles, 0.9);
    state.counters["triangles most"] = Share(triangles, 1);
  }
}
BENCHMARK(DrawRuns)->Arg(3)->Iterations(1)->Unit(benchmark::kSecond);

void PlayRuns(benchmark::State& state) {
  engine::logsPlainMessages = false;
  for (auto _ : state) {
    std::vector<double> frames;
    for (int seed = 1; seed <= state.range(0); ++seed) {
      // What interrupts a frame interrupts another one next time.
      std::vector<double> least;
      for (int round = 0; round < 3; ++round) {
        std::vector<double> now;
        PlayedRun().Play(seed, [&](double milliseconds) { now.push_back(milliseconds); });
        if (round == 0) least = now;
        for (std::size_t i = 0; i < std::min(now.size(), least.size()); ++i) least[i] = std::min(least[i], now[i]);
      }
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
