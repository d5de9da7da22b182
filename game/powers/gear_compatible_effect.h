#pragma once
#include "framework/values/keywords_equation.h"

namespace Ostrel::Nembra::RunnerMode {

class Power;

// Lets the formulas of a power's effects read the level of the gear that gives it: "$gearlevel" or "$gear_level".
struct IGearCompatibleEffect {
  // In InstanceData of a power that a piece of gear gives.
  struct GearContext {
    int GearLevel = 0;
    bool StackPerLevels = false;
  };

  // Returns the parameters with the level added, or as they are if the power has no GearContext.
  static KeywordResolver WithGearLevel(const Power& power, KeywordResolver parameters);
  static bool TryDefineGearLevel(const Power& power, KeywordsEquation& formula);  // false without a GearContext
};

}  // namespace Ostrel::Nembra::RunnerMode
