/*
 * Times the frame loop, routines, the lookup of components and the moving of objects between
 * parents. The benchmarks of the engine build a TestGame and its objects before the measured loop,
 * so that only the repeated work counts. One benchmark makes the same addition through plain
 * virtual calls, as a measure for what the engine adds to 5000 updates.
 */
#include <benchmark/benchmark.h>

#include "engine/data/event.h"
#include "engine/loop/test_game.h"
#include "engine/routines/task.h"

namespace engine {
namespace {

struct Prop : Component {
  int Value = 0;
};
struct Counter : Component {
  float Sum = 0;
  void OnUpdate() override { Sum += 1; }
};
struct Sleeper : Component {
  Routine OneFrame() { co_await NextFrame(); }
  Routine Long() { co_await Seconds(1e9); }
};

// Runs while the static variables are set up, so the classes are registered before a benchmark
// adds them.
const bool registered = [] {
  Register<Prop>("BenchProp");
  Register<Counter>("BenchCounter");
  Register<Sleeper>("BenchSleeper");
  return true;
}();

void EmptyFrame(benchmark::State& state) {
  TestGame game;
  for (std::int64_t i = 0; i < state.range(0); ++i) game.Add<Prop>();
  // What new objects cost in their first frame is spent here, outside the measured loop.
  game.Step(0.001);
  for (auto _ : state) game.Step(0.001);
}
BENCHMARK(EmptyFrame)->ArgName("idle objects")->Arg(0)->Arg(20'000);

void FiveThousandUpdates(benchmark::State& state) {
  TestGame game;
  for (int i = 0; i < 5000; ++i) game.Add<Counter>();
  game.Step(0.001);
  for (auto _ : state) game.Step(0.001);
}
BENCHMARK(FiveThousandUpdates);

struct Plain {
  virtual ~Plain() = default;
  virtual void Tick() { Sum += 1; }
  float Sum = 0;
  // On a 64-bit platform the virtual table pointer and Sum take 12 bytes. With sizeof(Counter) -
  // 16 more, and padding to a multiple of 8, the whole is as large as a Counter.
  char As[sizeof(Counter) - 16];  // keeps the objects as far apart in memory as components are
};
void FiveThousandVirtualCalls(benchmark::State& state) {
  std::vector<std::unique_ptr<Plain>> all;
  for (int i = 0; i < 5000; ++i) all.push_back(std::make_unique<Plain>());
  for (auto _ : state) {
    for (auto& plain : all) plain->Tick();
  }
}
BENCHMARK(FiveThousandVirtualCalls);

void TakePlaceAndReturnALookOfThree(benchmark::State& state) {
  TestGame game;
  SceneObject &pool = game.Create("Pool"), &track = game.Create("Track");
  // The pool is inactive, so each pass also pays for switching a look on and off again.
  pool.SetActive(false);
  track.SetLocalPosition({1, 2, 3});
  std::vector<SceneObject*> looks;
  for (int i = 0; i < 500; ++i) {
    SceneObject& look = game.Create("Look", &pool);
    for (int k = 0; k < 2; ++k) game.Create("Child", &look).Add<Prop>();
    looks.push_back(&look);
  }
  std::size_t next = 0;
  for (auto _ : state) {
    // Goes round all 500 looks, so that successive passes don't find the same object still warm in
    // the cache.
    SceneObject& look = *looks[next++ % looks.size()];
    look.SetParent(&track, Keep::LocalPose);
    look.SetPose({4, 5, 6}, NoRotation);
    // Asks for the world matrix of each child, as the cost of a move may otherwise not show until
    // something reads it.
    look.EachChild([](SceneObject& child) { benchmark::DoNotOptimize(child.ToWorld()); });
    look.SetParent(&pool, Keep::LocalPose);
  }
}
BENCHMARK(TakePlaceAndReturnALookOfThree);

void RoutineOfOneFrame(benchmark::State& state) {
  TestGame game;
  Sleeper& sleeper = game.Add<Sleeper>();
  game.Step(0.001);
  for (auto _ : state) {
    for (int i = 0; i < 1000; ++i) sleeper.StartRoutine(sleeper.OneFrame());
    // Lets the 1000 routines run past their wait, so they don't pile up from pass to pass.
    game.Step(0.001);
  }
  state.SetItemsProcessed(state.iterations() * 1000);
}
BENCHMARK(RoutineOfOneFrame);

void ThousandSleepingRoutines(benchmark::State& state) {
  TestGame game;
  Sleeper& sleeper = game.Add<Sleeper>();
  // At 0.001 seconds a step, a wait of 1e9 seconds would take 1e12 steps, so none wakes up while
  // measured.
  for (int i = 0; i < 1000; ++i) sleeper.StartRoutine(sleeper.Long());
  for (auto _ : state) game.Step(0.001);
}
BENCHMARK(ThousandSleepingRoutines);

void FindFifthComponent(benchmark::State& state) {
  TestGame game;
  SceneObject& o = game.Create("O");
  for (int i = 0; i < 4; ++i) o.Add<Prop>();
  o.Add<Counter>();
  for (auto _ : state) benchmark::DoNotOptimize(o.Find<Counter>());
}
BENCHMARK(FindFifthComponent);

}  // namespace
}  // namespace engine
