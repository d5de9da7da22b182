#pragma once
#include <optional>
#include <string>
#include <vector>

#include "game/pets/pet_egg_earned.h"
#include "game/task_of_run.h"

namespace Vantor {

// What one run has brought, for its last screen and for statistics. Listens from SubscribeToEvents on.
class RunSummaryData {
 public:
  RunSummaryData();
  ~RunSummaryData() { UnsubscribeToEvents(); }
  RunSummaryData(const RunSummaryData&) = delete;

  void SubscribeToEvents();
  void UnsubscribeToEvents();

  int DistanceRan = 0;  // metres
  int Score = 0;
  int AirTime = 0;  // seconds
  int PerkAmount = 0, Coins = 0, EnemiesKilled = 0;
  int PetActivates = 0;  // by the player
  std::vector<std::string> PetEggs;  // ids of items, in the order they were found
  float HighestElevation = 0, LowestElevation = 0;  // metres
  float TotalElevationClimbed = 0, TotalElevationDescended = 0;  // the latter is 0 or below

  // Whoever ends the run knows these.
  std::string Title;  // what it has reached; empty: the usual one
  std::optional<TaskOfRun> OnMap;  // what the place asks for where this run has ended
  bool IsHighScoreRun = false;
  int Experience = 0;  // for the account's level
  int OwnExperience = 0;  // of it, before the season multiplies it
  float ExperienceTimes = 1;  // by this
  int ExperienceWithSeason = 0;  // what it would be for who has both sides of the season
  float ExperienceTimesWithSeason = 1;
  std::optional<int> ExperienceToNextLevel;  // after this run; 0: one is reached; none at the highest

 private:
  void Listen(int eventId, int& total);
  bool listening_ = false;
};

}  // namespace Vantor
