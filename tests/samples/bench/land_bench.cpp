/*
 * Measures single frames of a flight along the road while its theme changes. The game runs for a
 * few seconds first; then an iteration plays one frame, and at fixed intervals a change of theme
 * is started with the timer paused. The longest frame goes into a counter, because the average
 * that the benchmark reports would hide it.
 */
#include <benchmark/benchmark.h>

#include <algorithm>

#include "engine/data/assets.h"
#include "engine/loop/test_game.h"
#include "engine/loop/time.h"
#include "engine/objects/scene_object.h"
#include "engine/rendering/renderer.h"
#include "engine/rendering/screen.h"
#include "engine/scenes/scenes.h"
#include "game/track/themes/light/lighting_systems_manager.h"
#include "game/track/themes/segment_theme.h"

using namespace Ostrel::Nembra::RunnerMode;

// A flight along the road into another land. The longest frame counts: none may be missed. The new sky is painted
// ahead, as on a real road.
static void AFrameOfAChangeOfLand(benchmark::State& state) {
  const engine::Screen screen("Benchmark", 360, 640);
  engine::TestGame game({.FirstScene = "samples/road"});
  engine::renderer->SetSize(360, 640);
  game.Run(6);
  auto& lands = *engine::scenes->FindAny<AbstractLightingSystemsManager>();
  const auto land = [](const char* name) { return engine::assets->Find<SegmentTheme>(name); };
  double longest = 0;
  bool hot = false;
  int frame = 0;
  for (auto _ : state) {
    // True at frames 0, 300 and 600 of the 900, so there are three changes: to cindergorge, to
    // mossvale and to cindergorge again.
    if (frame++ % 300 == 0) {
      state.PauseTiming();
      SegmentTheme* const next = land((hot = !hot) ? "track/themes/cindergorge" : "track/themes/mossvale");
      engine::renderer->PrepareSky(next->Colours());
      game.Run(4);
      lands.OnThemeTransition(next);
      state.ResumeTiming();
    }
    const double begin = engine::Time::Wall();
    game.Frames(1);
    longest = std::max(longest, engine::Time::Wall() - begin);
  }
  state.counters["longest_ms"] = longest * 1000;
}
BENCHMARK(AFrameOfAChangeOfLand)->Unit(benchmark::kMillisecond)->Iterations(900);
