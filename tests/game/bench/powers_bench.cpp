/*
 * Times three costs of powers: importing the game's table, activating and ending each of its rows,
 * and one tick with thirty powers active. The last two play in a RunWithPowers, and the last one
 * makes its own powers rather than taking them from the table.
 */
#include <benchmark/benchmark.h>

#include "engine/storage/files.h"
#include "engine/storage/paths.h"
#include "game/pets/pet_egg_drop_tables.h"
#include "powers/run_with_powers.h"

namespace Vantor::Powers {
namespace {

std::vector<PowerDataDeserialized> RowsOfTheGame() {
  return FetchPowersUtility::Parse(ReadFile(AssetsFolder() / "services/powers.json").value());
}

// Reads and parses the file in each iteration, so the result includes both.
void ImportTheWholeTable(benchmark::State& state) {
  const TestGame game;
  for (auto _ : state) PowerStatsImporter::Populate(RowsOfTheGame(), *Make<PowersTable>());
}
BENCHMARK(ImportTheWholeTable)->Unit(benchmark::kMillisecond);

// Activates and ends each row of the powers table.
void ActivateAndEnd(benchmark::State& state) {
  RunWithPowers run;
  *Pets::petEggDropTables = std::make_shared<const Pets::PetEggDropTableCollection>(
      std::vector<Pets::PetEggDropTableInfoRaw>{{.GroupID = "any", .Weight = 1, .EggTypes = {{"egg_topaz", 1}}}});
  PowerStatsImporter::Populate(RowsOfTheGame(), *PowersTable::Current());
  for (auto _ : state) {
    for (const auto& row : PowersTable::Current()->Entries()) {
      run.Get(*row);
      run.Lose();
    }
  }
  // Adds a rate per row, which stays comparable when the table grows.
  state.SetItemsProcessed(state.iterations() * std::ssize(PowersTable::Current()->Entries()));
}
BENCHMARK(ActivateAndEnd)->Unit(benchmark::kMicrosecond);

// Thirty powers that each change a value, and wait for forty events in all.
void AFrameOfThirtyPowers(benchmark::State& state) {
  RunWithPowers run;
  const StatConfig change{"$input * 1.1 + 1", "MOD_ExtraJumpCount"},
      onKill{"Trigger=EnemyKilled(c:1000000),Power=Sub", "ActivateSubPower"};
  // Ten of the thirty ids, 5001 to 5028, are divisible by 3 and get a second trigger: 20 + 2 * 10
  // = 40.
  for (int id = 5000; id < 5030; ++id) {
    run.Get(*PowerStatsImporter::Deserialize(
        {.ID = std::to_string(id),
         .ActivationType = "permanent",
         .Stats = id % 3 ? std::vector{change, onKill} : std::vector{change, onKill, onKill}}));
  }
  for (auto _ : state) run.Powers().Tick({1 / 60.0f, 0.2f});
}
BENCHMARK(AFrameOfThirtyPowers)->Unit(benchmark::kMicrosecond);

}  // namespace
}  // namespace Vantor::Powers
