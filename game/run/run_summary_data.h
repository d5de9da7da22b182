#pragma once
#include <map>
#include <optional>
#include <string>
#include <vector>

#include "game/pets/pet_egg_earned.h"
#include "game/task_of_run.h"

namespace Vantor {

// Figures of one run, for its result and for statistics. Counts game events from SubscribeToEvents on.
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
  std::map<int, int> AmountPerPerk;  // by power id; nothing fills it yet
  int PetActivates = 0;  // number of times that the player has called the pet
  std::vector<std::string> PetEggs;  // item ids, in the order in which the eggs were found
  float HighestElevation = 0, LowestElevation = 0;  // metres
  float TotalElevationClimbed = 0, TotalElevationDescended = 0;  // metres; the second value is 0 or negative

  // The fields below are set when the run ends.
  std::string Title;  // title of the result; empty: the default one
  std::string Advice;  // how to avoid such a death; may be empty
  std::optional<TaskOfRun> OnMap;  // the rest of the current cell's task, if the run was on the map
  bool IsHighScoreRun = false;
  struct Earned {
    int Total = 0;
    float Multiplier = 1;  // the season's
  };
  int BaseExperience = 0;  // experience before the season's multiplier
  Earned Experience;  // experience for the account's level
  Earned ExperienceWithSeason;  // what the season's premium side makes of it
  int LevelBefore = 1, ExperienceBefore = 0;  // the account's; the experience is the total since level 1
  // Experience still missing after this run; 0: a new level is reached; nothing at the highest level.
  std::optional<int> ExperienceToNextLevel;

 private:
  void Listen(int eventId, int& total);
};

}  // namespace Vantor
