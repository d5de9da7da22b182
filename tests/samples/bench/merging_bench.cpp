#include <benchmark/benchmark.h>

#include <algorithm>
#include <numeric>

#include "engine/data/assets.h"
#include "engine/loop/test_game.h"
#include "engine/loop/time.h"
#include "engine/merging/merged_parts.h"
#include "engine/objects/scene_object.h"

namespace engine {
namespace {

// 96 m of road out of 99 parts, as slowly as it can be cut into slices.
void JoinAStretchOfRoad(benchmark::State& state) {
  TestGame game;
  const auto* const stretch = assets->Find<SceneObject>("samples/lands/mossvale");
  std::vector<double> slices;  // each at its best: what else the machine does would hide which one is long
  for (auto _ : state) {
    auto& merged = *Instantiate(*stretch).Find<MergedParts>();
    std::size_t slice = 0;
    for (bool done = false; !done; ++slice) {
      const double begin = Time::Wall();
      done = merged.Step(0);
      const double took = (Time::Wall() - begin) * 1000;
      if (slice == slices.size()) slices.push_back(took);
      slices[slice] = std::min(slices[slice], took);
    }
    state.PauseTiming();
    DestroyNow(&merged.Owner());
    state.ResumeTiming();
  }
  state.counters["ms for 24 m"] = std::accumulate(slices.begin(), slices.end(), 0.0) / 4;
  state.counters["ms in one go"] = *std::max_element(slices.begin(), slices.end());
}
BENCHMARK(JoinAStretchOfRoad);

}  // namespace
}  // namespace engine
