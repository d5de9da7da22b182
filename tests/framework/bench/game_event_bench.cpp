/*
 * Measures how long GameEventSystem takes to deliver a full queue at the end of a frame.
 */
#include <benchmark/benchmark.h>

#include "engine/loop/test_game.h"
#include "framework/events/game_event_system.h"

using namespace Ostrel::Nembra::GameCore;

// Delivers 1,000 queued events to 100 listeners: either one of them listens to each event, or all do.
static void DeliverGameEvents(benchmark::State& state) {
  const bool heardByAll = state.range(0) != 0;
  engine::TestGame game;
  std::vector<int> ids;
  for (int i = 0; i < 100; ++i) ids.push_back(GameEventSystem::GetEventId("Bench" + std::to_string(i)));
  float total = 0;
  for (const int id : ids) {
    // Heard by all, every listener takes ids[0], and a round makes 1,000 x 100 = 100,000 calls;
    // otherwise each event has one listener, which makes 1,000.
    GameEventSystem::ListenFor(heardByAll ? ids[0] : id, [&total](const IGameEventData* data) {
      total += static_cast<const GenericGameEventData*>(data)->ValueChange();
    });
  }
  for (auto _ : state) {
    // Filling the queue is not timed, only the delivery in EndFrame.
    state.PauseTiming();
    for (int i = 0; i < 1000; ++i) GameEventSystem::Report(heardByAll ? ids[0] : ids[i % 100], 1, 0);
    state.ResumeTiming();
    GameEventSystem::Inst().EndFrame();
  }
  benchmark::DoNotOptimize(total);
}
BENCHMARK(DeliverGameEvents)->ArgName("heard by all")->Arg(0)->Arg(1)->Unit(benchmark::kMicrosecond);
