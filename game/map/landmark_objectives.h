#pragma once
#include <vector>

#include "engine/data/data_asset.h"
#include "game/names.h"

namespace Vantor {

// One thing that a place on the map asks of the player. How much of it is done, the save file knows.
struct LandmarkObjectives {
  enum class ObjectiveEnum { Meters, Coins, Enemies, FTUX, TotalAmountRuns };
  friend EnumNames<ObjectiveEnum> NamesOf(ObjectiveEnum);

  ObjectiveEnum ObjectiveEnums = ObjectiveEnum::Meters;
  int NeededPoints = 0;  // metres, coins, guards or runs
  bool CompleteInOneRun = false;  // else they add up

  static void Describe(TypeBuilder<LandmarkObjectives>& type);
};

class LandmarkObjectivesScriptable final : public DataAsset {
 public:
  static void Describe(TypeBuilder<LandmarkObjectivesScriptable>& type);

  std::vector<LandmarkObjectives> Objectives;  // each kind once
  bool CanCompleteMultipleOjectives = false;  // all at once; else one after the other, in their order
};

}  // namespace Vantor
