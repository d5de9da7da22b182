#pragma once
#include <vector>

#include "framework/names.h"

namespace Ostrel::Nembra::RunnerMode {

class IRunnerPawn;

inline constinit std::vector<IRunnerPawn*>* runnerPawns = nullptr;  // by id; the first place stays empty

// Gives runners numbers, from 1 on. Whoever adds one removes it before it goes.
struct RunnerPawnRegistry {
  static constexpr std::size_t SoftCapacity = 256;  // numbers are given out again from there on

  static int Add(IRunnerPawn& pawn);  // one that is known keeps its number
  static void Remove(int uniqueId);
  static IRunnerPawn* Get(int uniqueId);  // null for a number that nobody has
};

}  // namespace Ostrel::Nembra::RunnerMode
