#pragma once
#include <vector>

#include "engine/data/data_asset.h"
#include "game/names.h"
#include "game/run/score/chain_score_multiplier_settings.h"

namespace Vantor {

// Brackets of a value, the lowest first.
struct ScoreMultiplierBrackets {
  struct Bracket {
    float MultiplierValue = 0;
    float ThresholdToNextBracket = 0;

    static void Describe(TypeBuilder<Bracket>& type);
  };
  float GetBracketMultiplier(float value) const;  // a threshold belongs to the bracket above it

  std::vector<Bracket> MultiplierBrackets;

  static void Describe(TypeBuilder<ScoreMultiplierBrackets>& type);
};

// Brackets of a share, 0 to 1.
struct ScoreMultiplierPercentBrackets {
  struct Bracket {
    float MultiplierValue = 0;
    float PercentThresholdToNextBracket = 0;

    static void Describe(TypeBuilder<Bracket>& type);
  };
  float GetBracketMultiplier(float share) const;  // a threshold belongs to the bracket below it

  std::vector<Bracket> MultiplierBrackets;

  static void Describe(TypeBuilder<ScoreMultiplierPercentBrackets>& type);
};

// What a run does well adds to the score multiplier.
class ScoreMultipliersSettings final : public DataAsset {
 public:
  static void Describe(TypeBuilder<ScoreMultipliersSettings>& type);

  ScoreMultiplierBrackets PositiveElevation, NegativeElevation;  // metres above or below the start
  ScoreMultiplierBrackets SlideUnderObstacle, JumpOverObstacle;  // times in this run
  ScoreMultiplierPercentBrackets Speed;  // of the highest speed there is
  Ref<ChainScoreMultiplierSettings> Chain;
};

}  // namespace Vantor
