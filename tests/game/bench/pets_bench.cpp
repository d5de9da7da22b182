#include <benchmark/benchmark.h>

#include "pets/pet_of.h"
#include "powers/run_with_powers.h"

// What an active pet adds to a frame, without drawing: compare the other lines with the first.

namespace Vantor {
namespace {

void FrameBesideAPet(benchmark::State& state, const char* kind) {
  RunWithPowers run;
  Pets::ActivePetSystem* const pet = *kind ? &PetOf(run.World.game, kind) : nullptr;
  run.World.Frames(2);
  if (pet) pet->InitializeActivePet();
  for (auto _ : state) {
    if (pet && !pet->IsActivated()) {
      pet->AddPetFood(100);
      pet->ActivatePet();
    }
    run.World.Frames(1);
  }
}
BENCHMARK_CAPTURE(FrameBesideAPet, nobody, "")->Unit(benchmark::kMicrosecond);
BENCHMARK_CAPTURE(FrameBesideAPet, mossmoth, "pet_mossmoth")->Unit(benchmark::kMicrosecond);
BENCHMARK_CAPTURE(FrameBesideAPet, sparkwren, "pet_sparkwren")->Unit(benchmark::kMicrosecond);
BENCHMARK_CAPTURE(FrameBesideAPet, dunehopper, "pet_dunehopper")->Unit(benchmark::kMicrosecond);

}  // namespace
}  // namespace Vantor
