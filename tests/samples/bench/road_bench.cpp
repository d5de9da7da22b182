/*
 * Measures the endless road in two ways: the processor time and memory of a long flight without a
 * window, and the draw calls and triangles of a shorter one with a small picture. Both benchmarks
 * collect one value per frame in vectors, and reduce them at the end with Mean and Share. Each
 * runs a single iteration, since the flight itself supplies thousands of samples.
 */
#include <benchmark/benchmark.h>
#include <malloc.h>

#include <algorithm>
#include <cstdlib>
#include <ctime>
#include <numeric>
#include <vector>

#include "engine/loop/test_game.h"
#include "engine/rendering/renderer.h"
#include "engine/rendering/screen.h"

// The costs of the endless road for a camera that flies along it at 25 m/s.

namespace engine {
namespace {

// 1000 m at 25 m/s take 40 s, which is 2400 frames at 60 a second.
constexpr int FramesPerKilometre = 2400;

double Mean(const std::vector<double>& values) {
  return std::accumulate(values.begin(), values.end(), 0.0) / static_cast<double>(values.size());
}
// Picks the value below which the given share of the sorted values lies, with the index rounded
// down: of 101 values, 0.99 takes index 99 and 1 the largest. The list is taken by value, so
// sorting leaves the caller's order alone. It must not be empty, as size() - 1 would wrap around.
double Share(std::vector<double> values, double share) {
  std::ranges::sort(values);
  return values[static_cast<std::size_t>(share * static_cast<double>(values.size() - 1))];
}

double ThreadMilliseconds() {  // unlike real time, not disturbed by other programs
  timespec time{};
  clock_gettime(CLOCK_THREAD_CPUTIME_ID, &time);
  return static_cast<double>(time.tv_sec) * 1e3 + static_cast<double>(time.tv_nsec) * 1e-6;
}

// Large allocations are mapped on their own and counted in hblkhd, not in uordblks, so the sum of
// both is needed.
double MegabytesInUse() {
  const auto info = mallinfo2();
  return static_cast<double>(info.uordblks + info.hblkhd) / (1 << 20);
}

void FlyAlongTheRoad(benchmark::State& state) {
  const auto kilometres = static_cast<int>(state.range(0));
  for (auto _ : state) {
    TestGame game({.FirstScene = "samples/road"});
    game.Run(3);
    std::vector<double> frames;
    double most = 0;  // all lands have come by kilometre 20
    for (int kilometre = 1; kilometre <= kilometres; ++kilometre) {
      for (int frame = 0; frame < FramesPerKilometre; ++frame) {
        const double begin = ThreadMilliseconds();
        game.Frames(1);
        frames.push_back(ThreadMilliseconds() - begin);
        // Every 240 frames are 100 m, which makes ten samples a kilometre. Memory is read after
        // the frame's time has been noted and so does not add to it.
        if (frame % 240 == 0) most = std::max(most, MegabytesInUse());
      }
      // The peak is never reset, so this counter and the one at the end are equal unless memory
      // grew beyond its peak after kilometre 20.
      if (kilometre == 20) state.counters["MB after 20 km"] = most;
    }
    state.counters["MB at the end"] = most;
    state.counters["ms"] = Mean(frames);
    state.counters["ms 99 of 100"] = Share(frames, 0.99);
    state.counters["ms worst"] = Share(frames, 1);
  }
}
BENCHMARK(FlyAlongTheRoad)->Arg(50)->Iterations(1)->Unit(benchmark::kSecond);

// A small picture is enough: draw calls and triangles do not depend on its size.
void DrawTheRoad(benchmark::State& state) {
  // The final 0 keeps a driver that the environment already names. The variable has to be set
  // before SDL starts its video.
  setenv("SDL_VIDEODRIVER", "offscreen", 0);
  for (auto _ : state) {
    const Screen window("Benchmark", 72, 128);
    TestGame game({.FirstScene = "samples/road"});
    renderer->SetSize(72, 128);
    game.Run(3);
    std::vector<double> calls, triangles;
    for (auto frame = state.range(0) * FramesPerKilometre; frame > 0; --frame) {
      game.Frames(1);
      calls.push_back(renderer->LastDrawn().Calls);
      triangles.push_back(renderer->LastDrawn().Triangles);
    }
    state.counters["calls"] = Mean(calls);
    state.counters["calls most"] = Share(calls, 1);
    state.counters["triangles"] = Mean(triangles);
    state.counters["triangles 9 of 10"] = Share(triangles, 0.9);
    state.counters["triangles most"] = Share(triangles, 1);
  }
}
BENCHMARK(DrawTheRoad)->Arg(20)->Iterations(1)->Unit(benchmark::kSecond);

}  // namespace
}  // namespace engine
