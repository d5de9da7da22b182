/*
 * Lets a RoadPlayer play whole runs and measures their frames. PlayedRun sets up the game, steps
 * it at sixty frames a second and calls a function after each frame that was not paused. DrawRuns
 * uses this to count draw calls and triangles, DrawExtras to stop now and then and draw the same
 * moment with different things hidden, and PlayRuns to collect the time of each frame. The results
 * go into the benchmark's counters, since each benchmark runs a single iteration.
 */
#include <benchmark/benchmark.h>
#include <epoxy/gl.h>

#include <algorithm>
#include <ctime>
#include <numeric>

#include "engine/rendering/mesh_renderer.h"
#include "engine/rendering/particle_system.h"
#include "engine/rendering/renderer.h"
#include "engine/rendering/screen.h"
#include "engine/ui/canvas.h"
#include "game/coins/coin_pickup.h"
#include "game/guards/enemy_body.h"
#include "game/perks/choice/perk_option_widget.h"
#include "run/flow/whole_run.h"
#include "track/player/road_player.h"

// The costs of whole runs without a window, from the first step to the last heart.

namespace Vantor {
namespace {

double Milliseconds(clockid_t clock) {
  timespec time{};
  clock_gettime(clock, &time);
  return static_cast<double>(time.tv_sec) * 1e3 + static_cast<double>(time.tv_nsec) * 1e-6;
}
// Unlike real time, hardly disturbed by other programs.
double ThreadMilliseconds() { return Milliseconds(CLOCK_THREAD_CPUTIME_ID); }
double ProcessMilliseconds() { return Milliseconds(CLOCK_PROCESS_CPUTIME_ID); }  // drawing has its own threads
double Mean(const std::vector<double>& values) {
  return std::accumulate(values.begin(), values.end(), 0.0) / static_cast<double>(values.size());
}
// Share 0 gives the least value, 1 the greatest. Positions between them are rounded down: 0.9 of
// ten values is 0.9 * 9 = 8.1, so index 8. There must be at least one value, as size() - 1 would
// wrap around.
double Share(std::vector<double> values, double share) {
  std::ranges::sort(values);
  return values[static_cast<std::size_t>(share * static_cast<double>(values.size() - 1))];
}

struct PlayedRun : WholeRun {
  void TestBody() override {}
  PlayedRun() { SetUp(); }

  // `frame` gets the milliseconds of each frame outside of pauses.
  template <class F>
  void Play(int seed, F frame, float metres = std::numeric_limits<float>::infinity()) {
    // Set before the run begins. The player gets the same seed, so that a run can be played again.
    BlackBoard::ExplorationRunnerDebugArguments->OverrideTrackSystemSeed = seed;
    HubComes();
    RunComes();
    RoadPlayer player(Runner(), 0.01f, seed);
    while (IRunnerGameLifetime::ActiveInstance() && !Runner().Health().IsDead() &&
           Runner().TotalDistanceRan() < metres) {
      // Read before the step, as the click below may end the pause during it. That frame is still
      // left out.
      const bool isRunning = Time::Scale() > 0;
      if (isRunning) {
        player.Think();
      } else if (const auto* const card = scenes->FindAny<PerkChoice::PerkOptionWidget>()) {
        // While time stands still, a perk may have to be chosen. Takes the first card found, so
        // that the run goes on.
        card->Owner().FindInChildren<Button>()->Click();
      }
      const double begin = ThreadMilliseconds();
      Game.Step(1 / 60.0);
      const double ms = ThreadMilliseconds() - begin;
      if (isRunning) frame(ms);
    }
  }
};

// Things drawn besides the road and the runner, which can be hidden one by one.
enum Extra { Guards, Coins, Effects, Display, Extras };
// In the order of Extra, whose values serve as indices here.
constexpr const char* Names[] = {"guards", "coins", "effects", "display"};
// Returns only components that are enabled now. Callers can thus switch them off and on again
// without showing what the game itself had hidden.
std::vector<Component*> ShownOf(int extra) {
  std::vector<Component*> all;
  const auto add = [&](const auto& components) {
    std::ranges::copy_if(components, std::back_inserter(all), &Component::Enabled);
  };
  if (extra == Effects) add(scenes->FindAll<ParticleSystem>());
  if (extra == Display) add(scenes->FindAll<Canvas>());
  if (extra == Guards) {
    for (const auto* const guard : scenes->FindAll<Enemies::EnemyBody>())
      add(guard->Owner().FindAllInChildren<MeshRenderer>());
  }
  if (extra == Coins) {
    for (const auto* const coin : scenes->FindAll<CoinPickup>()) add(coin->Owner().FindAllInChildren<MeshRenderer>());
  }
  return all;
}

// A small picture is enough: draw calls and triangles do not depend on its size.
void DrawRuns(benchmark::State& state) {
  for (auto _ : state) {
    setenv("SDL_VIDEODRIVER", "offscreen", 0);
    const engine::Screen window("Benchmark", 72, 128);
    std::vector<double> calls, triangles;
    for (int seed = 1; seed <= state.range(0); ++seed) {
      // A new game for each seed, so nothing is carried over from the run before.
      PlayedRun run;
      renderer->SetSize(72, 128);
      const auto count = [&](double) {
        calls.push_back(renderer->LastDrawn().Calls);
        triangles.push_back(renderer->LastDrawn().Triangles);
        // Runs after this frame's numbers have been stored, and again in each frame, because new
        // guards, coins and effects appear along the way.
        for (int extra = 0; extra < Extras && !state.range(1); ++extra)
          for (Component* const c : ShownOf(extra)) c->SetEnabled(false);
      };
      run.Play(seed, count, 1500);
    }
    state.counters["calls"] = Mean(calls);
    state.counters["calls 9 of 10"] = Share(calls, 0.9);
    state.counters["calls most"] = Share(calls, 1);
    state.counters["triangles"] = Mean(triangles);
    state.counters["triangles 9 of 10"] = Share(triangles, 0.9);
    state.counters["triangles most"] = Share(triangles, 1);
  }
}
BENCHMARK(DrawRuns)
    ->ArgNames({"runs", "extras"})
    ->Args({3, false})
    ->Args({3, true})
    ->Iterations(1)
    ->Unit(benchmark::kSecond);

// Processor time that each of the extras adds to a frame. Now and then the run stops, and the same moment is drawn with
// none of them, with one, and with all.
void DrawExtras(benchmark::State& state) {
  for (auto _ : state) {
    setenv("SDL_VIDEODRIVER", "offscreen", 0);
    engine::Screen window("Benchmark", 720, 1280);
    PlayedRun run;
    renderer->SetSize(72, 128);
    const auto draw = [&](int frames) {
      while (frames-- > 0) {
        // A step of no time: the picture is drawn again, but nothing moves between the cases that
        // are compared.
        run.Game.Step(0);
        window.Show();
      }
      glFinish();  // waits for the drawing threads
    };
    // Both follow the extras, so one array holds the results of the six cases: 0 to 3 for a single
    // extra, 4 for all and 5 for none.
    constexpr int All = Extras, None = Extras + 1;
    std::vector<double> milliseconds[None + 1];
    int passed = 0;
    const auto compare = [&](double) {
      // Compares once in 240 frames, which is every four seconds of running.
      if (++passed % 240 != 0) return;
      // Large only for the comparison; the frames in between are drawn small, as they are not
      // measured.
      renderer->SetSize(720, 1280);
      std::vector<Component*> shown[Extras];
      // Must be collected before anything is hidden, since ShownOf() passes over disabled
      // components.
      for (int extra = 0; extra < Extras; ++extra) shown[extra] = ShownOf(extra);
      std::vector<double> rounds[None + 1];
      for (int round = 0; round < 7; ++round) {
        // Going through the cases in turn spreads a disturbance over them instead of spoiling one.
        // All comes last, so that everything is visible again when the run goes on.
        for (const int which : {None, 0, 1, 2, 3, All}) {
          for (int extra = 0; extra < Extras; ++extra)
            for (Component* const c : shown[extra]) c->SetEnabled(which == extra || which == All);
          // One frame outside the measurement takes the cost of switching components.
          draw(1);
          const double begin = ProcessMilliseconds();
          draw(4);
          rounds[which].push_back((ProcessMilliseconds() - begin) / 4);
        }
      }
      // Keeps the shortest of the seven rounds, the one that other work disturbed least.
      for (int which = 0; which <= None; ++which) milliseconds[which].push_back(Share(rounds[which], 0));
      renderer->SetSize(72, 128);
    };
    run.Play(3, compare, 1500);
    const double bare = Mean(milliseconds[None]);
    // In percent of the bare frame: 6 ms against 5 ms gives 20.
    const auto more = [&](int which) { return (Mean(milliseconds[which]) / bare - 1) * 100; };
    state.counters["ms without"] = bare;
    state.counters["% more with all"] = more(All);
    for (int extra = 0; extra < Extras; ++extra) state.counters[std::string("% for ") + Names[extra]] = more(extra);
  }
}
BENCHMARK(DrawExtras)->Iterations(1)->Unit(benchmark::kSecond);

void PlayRuns(benchmark::State& state) {
  for (auto _ : state) {
    std::vector<double> frames;
    for (int seed = 1; seed <= state.range(0); ++seed) {
      // Repeats each frame and keeps its shortest time, since other programs disturb a different one each time.
      std::vector<double> least;
      for (int round = 0; round < 3; ++round) {
        std::vector<double> now;
        PlayedRun().Play(seed, [&](double milliseconds) { now.push_back(milliseconds); });
        if (round == 0) least = now;
        // Matches frames by their index, which makes sense only because the same seed plays the
        // same run. If a round has fewer frames, the rest keep their earlier times; frames beyond
        // the first round's are ignored.
        for (std::size_t i = 0; i < std::min(now.size(), least.size()); ++i) least[i] = std::min(least[i], now[i]);
      }
      frames.insert(frames.end(), least.begin(), least.end());
    }
    const double sum = std::accumulate(frames.begin(), frames.end(), 0.0);
    state.counters["ms"] = sum / static_cast<double>(frames.size());
    state.counters["ms 99 of 100"] = Share(frames, 0.99);
    state.counters["ms worst"] = Share(frames, 1);
    // Seconds played divided by seconds needed. 3,600 frames are 60 s of the game; if they took
    // 6,000 ms, the result is 10.
    state.counters["times real time"] = static_cast<double>(frames.size()) / 60 / (sum / 1000);
  }
}
BENCHMARK(PlayRuns)->Arg(6)->Iterations(1)->Unit(benchmark::kSecond);

}  // namespace
}  // namespace Vantor
