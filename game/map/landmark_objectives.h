#pragma once
#include <vector>

#include "engine/data/data_asset.h"
#include "game/names.h"

namespace Vantor {

// One objective of a cell. Its progress is stored in the save file.
struct LandmarkObjectives {
  enum class ObjectiveEnum { Meters, Coins, Enemies, FTUX, TotalAmountRuns };
  friend EnumNames<ObjectiveEnum> NamesOf(ObjectiveEnum);

  ObjectiveEnum ObjectiveEnums = ObjectiveEnum::Meters;
  int NeededPoints = 0;  // metres, coins, guards or runs
  bool CompleteInOneRun = false;  // false: the progress of several runs is added up

  static void Describe(TypeBuilder<LandmarkObjectives>& type);
};

class LandmarkObjectivesScriptable final : public DataAsset {
 public:
  static void Describe(TypeBuilder<LandmarkObjectivesScriptable>& type);

  std::vector<LandmarkObjectives> Objectives;  // at most one of each kind
  bool CanCompleteMultipleOjectives = false;  // true: all count at once; false: one after another, in this order
};

}  // namespace Vantor
