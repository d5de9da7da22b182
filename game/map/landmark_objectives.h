#pragma once
#include <vector>

#include "engine/data/data_asset.h"
#include "game/names.h"

namespace Vantor {

// One thing that a place on the map asks of the player.
struct LandmarkObjectives {
  enum class ObjectiveEnum { Meters, Coins, Enemies, FTUX, TotalAmountRuns };
  friend EnumNames<ObjectiveEnum> NamesOf(ObjectiveEnum);

  ObjectiveEnum ObjectiveEnums = ObjectiveEnum::Meters;
  int NeededPoints = 0;  // metres, coins, guards or runs
  bool CompleteInOneRun = false;  // else they add up
  bool Completed = false;  // in this play session

  static void Describe(TypeBuilder<LandmarkObjectives>& type);
};

class LandmarkObjectivesScriptable final : public DataAsset {
 public:
  static void Describe(TypeBuilder<LandmarkObjectivesScriptable>& type);

  std::vector<LandmarkObjectives> Objectives;  // the first one says how far the place is
  bool CanCompleteMultipleOjectives = false;
  bool Completed = false;
};

}  // namespace Vantor
