#pragma once
#include <vector>

#include "engine/data/data_asset.h"
#include "framework/tags/tag_bitfield.h"
#include "game/names.h"

namespace Vantor {

// The amount that one feat adds to the score multiplier, and its duration.
struct MultiplierChainSettings {
  float Multiplier = 0;
  float Duration = 0;  // seconds

  static void Describe(TypeBuilder<MultiplierChainSettings>& type);
};

// Settings for feats with obstacles of one type.
struct ObstacleMultiplierChainSettings : MultiplierChainSettings {
  Ref<Tag> ObstacleType;

  static void Describe(TypeBuilder<ObstacleMultiplierChainSettings>& type);
};

enum class ChainExpirationBehaviour {
  Individually,  // each feat ends after its own duration
  FullChain  // all feats end together, when the longest remaining time is over
};
EnumNames<ChainExpirationBehaviour> NamesOf(ChainExpirationBehaviour);

// Settings of feats: beaten guards and avoided obstacles raise the score multiplier for a while, and feats in quick
// succession add up.
class ChainScoreMultiplierSettings final : public DataAsset {
 public:
  static void Describe(TypeBuilder<ChainScoreMultiplierSettings>& type);
  const MultiplierChainSettings& GetChainSettings(const TagBitfield& obstacleTags) const;

  MultiplierChainSettings EnemyChainingSettings;  // settings for a beaten guard
  // Settings for an obstacle that the runner jumped over or slid under.
  MultiplierChainSettings DefaultObstacleSettings;
  // Override DefaultObstacleSettings; the first match counts.
  std::vector<ObstacleMultiplierChainSettings> ObstacleSettingsPerTypes;
  float MaxTotalMultiplier = 0;
  ChainExpirationBehaviour ExpirationBehaviour = ChainExpirationBehaviour::Individually;
};

}  // namespace Vantor
