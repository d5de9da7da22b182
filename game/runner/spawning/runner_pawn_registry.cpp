/*
 * Gives each runner an id that is his index in the vector behind runnerPawns, so Get needs no
 * search. A removed runner leaves an empty slot and nothing here shrinks the vector, which keeps
 * the ids of the others valid. The pointer starts out null and must be set before the first call.
 */
#include "game/runner/spawning/runner_pawn_registry.h"

#include <algorithm>

#include "engine/log/log.h"
#include "engine/text/format.h"

namespace Ostrel::Nembra::RunnerMode {

int RunnerPawnRegistry::Add(IRunnerPawn& pawn) {
  std::vector<IRunnerPawn*>& pawns = *runnerPawns;
  if (pawns.empty()) pawns.push_back(nullptr);
  const auto known = std::ranges::find(pawns, &pawn);
  if (known != pawns.end()) return static_cast<int>(known - pawns.begin());
  // The size also counts slot 0 and the slots of removed runners: at 256 entries, at most 255
  // runners are registered.
  if (!RecycleIDs && pawns.size() >= SoftCapacity) {
    LogWarning(
        "RunnerPawn registry has exceeded the recommended capacity. Recycle mode has been activated automatically.");
    RecycleIDs = true;
  }
  if (RecycleIDs) {
    const auto free = std::find(pawns.begin() + 1, pawns.end(), nullptr);
    if (free != pawns.end()) {
      *free = &pawn;
      return static_cast<int>(free - pawns.begin());
    }
  }
  pawns.push_back(&pawn);
  return static_cast<int>(pawns.size()) - 1;
}

void RunnerPawnRegistry::Remove(int uniqueId) {
  if (uniqueId <= 0 || uniqueId >= static_cast<int>(runnerPawns->size())) {
    return LogWarning(Format("Failed to remove invalid pawn ID: {0}", uniqueId));
  }
  (*runnerPawns)[uniqueId] = nullptr;
}

void RunnerPawnRegistry::Remove(const IRunnerPawn* pawn) {
  if (!pawn) return LogWarning("Failed to remove invalid pawn!");
  const auto found = std::ranges::find(*runnerPawns, pawn);
  // A pawn that isn't registered becomes id 0, which the other overload refuses with a warning.
  Remove(found == runnerPawns->end() ? 0 : static_cast<int>(found - runnerPawns->begin()));
}

IRunnerPawn* RunnerPawnRegistry::Get(int uniqueId) {
  return uniqueId > 0 && uniqueId < static_cast<int>(runnerPawns->size()) ? (*runnerPawns)[uniqueId] : nullptr;
}

}  // namespace Ostrel::Nembra::RunnerMode
