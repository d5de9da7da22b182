#pragma once
#include <vector>

#include "framework/names.h"

namespace Ostrel::Nembra::RunnerMode {

class IRunnerPawn;

inline constinit std::vector<IRunnerPawn*>* runnerPawns = nullptr;  // the index is the runner's id; index 0 stays empty

// Gives runners ids from 1 on. Remove a runner before it is destroyed.
struct RunnerPawnRegistry {
  static constexpr std::size_t SoftCapacity = 256;  // with more runners, RecycleIDs switches itself on
  inline static constinit bool RecycleIDs = false;  // gives the ids of removed runners to new ones

  static int Add(IRunnerPawn& pawn);  // returns the runner's id; a registered runner keeps his id
  static void Remove(int uniqueId);
  static void Remove(const IRunnerPawn* pawn);
  static IRunnerPawn* Get(int uniqueId);  // null if there is no runner with this id
};

}  // namespace Ostrel::Nembra::RunnerMode
