#include <benchmark/benchmark.h>

#include "guards/guard_world.h"
#include "runner/runner_world.cpp"  // benchmarks are built without the sources of the tests

namespace {

// A frame with twenty guards, some of whom throw things. At most 0.2 ms more than on an empty road.
void AFrame(benchmark::State& state) {
  Vantor::Enemies::GuardWorld road;
  if (state.range(0) > 0) PutTwentyGuards(road);
  road.Runner().Owner().SetActive(false);
  road.Step(3);
  for (auto _ : state) road.Frame();
}
BENCHMARK(AFrame)->ArgName("guards")->Arg(0)->Arg(20)->Unit(benchmark::kMicrosecond);

}  // namespace
