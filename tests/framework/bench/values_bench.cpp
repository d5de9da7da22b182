/*
 * Times four separate operations: a pooled list, a modified variable, a prepared formula and a
 * weighted draw. Setup stays outside the timed loops, and DoNotOptimize keeps the compiler from
 * dropping results that nobody reads.
 */
#include <benchmark/benchmark.h>

#include "engine/loop/test_game.h"
#include "framework/collections/weighted_alias_table.h"
#include "framework/pools/collection_pools.h"
#include "framework/random/system_random.h"
#include "framework/values/keywords_equation.h"

using namespace Ostrel::Nembra::GameCore;
using namespace Ostrel::Nembra::Utilities;

namespace {

void TakeAndReturnAPooledList(benchmark::State& state) {
  for (auto _ : state) {
    // The handle leaves scope in each round, so giving the list back is timed as well.
    auto list = ListPool<int>::Get();
    list->push_back(1);
    benchmark::DoNotOptimize(list->data());
  }
}
BENCHMARK(TakeAndReturnAPooledList);

void ReadAVariableWithThreeModifiers(benchmark::State& state) {  // at most 50 ns
  GameVariable<float> jump("Jump", 2);
  for (int i = 0; i < 3; ++i) jump.AddModifier(std::make_shared<FloatAdditionModifier>(1.f));
  for (auto _ : state) benchmark::DoNotOptimize(jump.Value());
}
BENCHMARK(ReadAVariableWithThreeModifiers);

void EvaluateAPreparedFormula(benchmark::State& state) {  // at most 200 ns
  engine::TestGame game;
  GlobalGameValues::Create<float>("CoinValue", 2);
  KeywordsEquation equation("$CoinValue * 2 + ($input - 1) * $gearlevel / 3");
  equation.AddAdditionalKeywords(KeywordMapping::CreateMapping("gearlevel", 4.f));
  float input = 1;
  // The input grows so that no round repeats the last one. The first has input 2: 2 * 2 + (2 - 1)
  // * 4 / 3, about 5.33.
  for (auto _ : state) benchmark::DoNotOptimize(equation.Evaluate(input += 1));
}
BENCHMARK(EvaluateAPreparedFormula);

void DrawByWeight(benchmark::State& state) {  // takes the same time for any number of weights
  std::vector<int> weights(state.range(0));
  // The weights run from 0 to 96 and start over, so entries 0, 97, 194 and so on have weight 0.
  for (std::size_t i = 0; i < weights.size(); ++i) weights[i] = static_cast<int>(i % 97);
  const WeightedAliasTable table(weights);
  // A fixed seed makes the runs comparable.
  SystemRandomRandomNumberGenerator random(1);
  for (auto _ : state) benchmark::DoNotOptimize(table.NextValue(random));
}
BENCHMARK(DrawByWeight)->Arg(10)->Arg(1000)->Arg(10000);

}  // namespace
