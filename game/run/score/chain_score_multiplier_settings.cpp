/*
 * Describes the settings of feats to the type system and picks those that apply to an avoided
 * obstacle. The lookup returns a reference into this asset, not a copy, so it must not be kept
 * beyond a change to the list or the end of the asset.
 */
#include "game/run/score/chain_score_multiplier_settings.h"

namespace Vantor {

EnumNames<ChainExpirationBehaviour> NamesOf(ChainExpirationBehaviour) {
  static constexpr std::pair<std::string_view, ChainExpirationBehaviour> names[] = {
      {"Individually", ChainExpirationBehaviour::Individually}, {"FullChain", ChainExpirationBehaviour::FullChain}};
  return names;
}

void MultiplierChainSettings::Describe(TypeBuilder<MultiplierChainSettings>& type) {
  type.Field("Multiplier", &MultiplierChainSettings::Multiplier).Field("Duration", &MultiplierChainSettings::Duration);
}

void ObstacleMultiplierChainSettings::Describe(TypeBuilder<ObstacleMultiplierChainSettings>& type) {
  // The base brings in Multiplier and Duration, so an entry replaces both default values together;
  // one left at 0 is not filled in from the defaults.
  type.Base<MultiplierChainSettings>().Field("ObstacleType", &ObstacleMultiplierChainSettings::ObstacleType);
}

void ChainScoreMultiplierSettings::Describe(TypeBuilder<ChainScoreMultiplierSettings>& type) {
  type.Field("EnemyChainingSettings", &ChainScoreMultiplierSettings::EnemyChainingSettings)
      .Field("DefaultObstacleSettings", &ChainScoreMultiplierSettings::DefaultObstacleSettings)
      .Field("ObstacleSettingsPerTypes", &ChainScoreMultiplierSettings::ObstacleSettingsPerTypes)
      .Field("MaxTotalMultiplier", &ChainScoreMultiplierSettings::MaxTotalMultiplier)
      .Field("ExpirationBehaviour", &ChainScoreMultiplierSettings::ExpirationBehaviour);
}

const MultiplierChainSettings& ChainScoreMultiplierSettings::GetChainSettings(const TagBitfield& obstacleTags) const {
  for (const ObstacleMultiplierChainSettings& type : ObstacleSettingsPerTypes) {
    // Entries without a type are skipped. If an obstacle carries tags A and B and the list has B
    // before A, the settings of B are returned.
    if (type.ObstacleType && obstacleTags.GetBit(type.ObstacleType->SerialInteger())) return type;
  }
  return DefaultObstacleSettings;
}

}  // namespace Vantor
