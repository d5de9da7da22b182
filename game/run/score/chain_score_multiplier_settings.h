#pragma once
#include <vector>

#include "engine/data/data_asset.h"
#include "framework/tags/tag_bitfield.h"
#include "game/names.h"

namespace Vantor {

// What one feat adds to the score multiplier, and for how long.
struct MultiplierChainSettings {
  float Multiplier = 0;
  float Duration = 0;  // seconds

  static void Describe(TypeBuilder<MultiplierChainSettings>& type);
};

// A feat with obstacles of one kind.
struct ObstacleMultiplierChainSettings : MultiplierChainSettings {
  Ref<Tag> ObstacleType;

  static void Describe(TypeBuilder<ObstacleMultiplierChainSettings>& type);
};

enum class ChainExpirationBehaviour {
  Individually,  // each feat counts for its own time
  FullChain  // all count until the longest time left is over
};
EnumNames<ChainExpirationBehaviour> NamesOf(ChainExpirationBehaviour);

// Feats in a row are worth more.
class ChainScoreMultiplierSettings final : public DataAsset {
 public:
  static void Describe(TypeBuilder<ChainScoreMultiplierSettings>& type);
  const MultiplierChainSettings& GetChainSettings(const TagBitfield& obstacleTags) const;

  MultiplierChainSettings EnemyChainingSettings;  // a guard was beaten
  MultiplierChainSettings DefaultObstacleSettings;  // jumped over, or slid under
  std::vector<ObstacleMultiplierChainSettings> ObstacleSettingsPerTypes;  // the first that fits replaces that
  float MaxTotalMultiplier = 0;
  ChainExpirationBehaviour ExpirationBehaviour = ChainExpirationBehaviour::Individually;
};

}  // namespace Vantor
