#pragma once
#include <vector>

#include "engine/data/data_asset.h"
#include "game/names.h"
#include "game/run/score/chain_score_multiplier_settings.h"

namespace Vantor {

struct IMultiplierBrackets {
  virtual ~IMultiplierBrackets() = default;
  virtual float GetBracketMultiplier(float value) const = 0;
};

// Multipliers by ranges of a value, in rising order.
struct ScoreMultiplierBrackets final : IMultiplierBrackets {
  struct Bracket {
    float MultiplierValue = 0;
    float ThresholdToNextBracket = 0;

    static void Describe(TypeBuilder<Bracket>& type);
  };
  // A value equal to a threshold belongs to the bracket above it.
  float GetBracketMultiplier(float value) const override;

  std::vector<Bracket> MultiplierBrackets;

  static void Describe(TypeBuilder<ScoreMultiplierBrackets>& type);
};

// Multipliers by ranges of a share from 0 to 1.
struct ScoreMultiplierPercentBrackets final : IMultiplierBrackets {
  struct Bracket {
    float MultiplierValue = 0;
    float PercentThresholdToNextBracket = 0;

    static void Describe(TypeBuilder<Bracket>& type);
  };
  // A value equal to a threshold belongs to the bracket below it.
  float GetBracketMultiplier(float share) const override;

  std::vector<Bracket> MultiplierBrackets;

  static void Describe(TypeBuilder<ScoreMultiplierPercentBrackets>& type);
};

// Score multipliers for height, avoided obstacles, speed and feats.
class ScoreMultipliersSettings final : public DataAsset {
 public:
  static void Describe(TypeBuilder<ScoreMultipliersSettings>& type);

  ScoreMultiplierBrackets PositiveElevation, NegativeElevation;  // by metres above or below the start
  ScoreMultiplierBrackets SlideUnderObstacle, JumpOverObstacle;  // by number of avoided obstacles in this run
  ScoreMultiplierPercentBrackets Speed;  // by share of the highest possible speed
  Ref<ChainScoreMultiplierSettings> Chain;
};

}  // namespace Vantor
