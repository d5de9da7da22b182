#pragma once
#include <vector>

#include "framework/names.h"

namespace Ostrel::Nembra::RunnerMode {

class IRunnerPawn;

inline constinit std::vector<IRunnerPawn*>* runnerPawns = nullptr;  // index = id; index 0 stays empty

// Gives runners ids from 1 on. Remove a runner before it is destroyed.
struct RunnerPawnRegistry {
  static constexpr std::size_t SoftCapacity = 256;  // above it the ids of removed runners are reused

  static int Add(IRunnerPawn& pawn);  // gives the id; a registered runner keeps his
  static void Remove(int uniqueId);
  static IRunnerPawn* Get(int uniqueId);  // null for an unknown id
};

}  // namespace Ostrel::Nembra::RunnerMode
