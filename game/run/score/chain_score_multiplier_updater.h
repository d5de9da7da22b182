#pragma once
#include <vector>

#include "engine/data/event.h"
#include "engine/objects/component.h"
#include "framework/events/game_event_data.h"
#include "game/damage/damage.h"
#include "game/run/score/chain_score_multiplier_settings.h"

namespace Vantor {

// Adds up the multipliers of recent feats. Read by the score keeper.
class ChainScoreMultiplierUpdater final : public Component {
 public:
  void Setup(const ChainScoreMultiplierSettings& settings, Event<const Damage&>& damageTaken);
  float TotalChainMultiplier() const;  // added to the other multipliers

  void OnUpdate() override;

 private:
  struct Feat {
    float Multiplier, TimeLeft;  // seconds left
  };
  void HandleObstacleAvoided(const IGameEventData* data);
  void Add(const MultiplierChainSettings& link);

  Ref<const ChainScoreMultiplierSettings> settings_;
  std::vector<Feat> feats_;  // recent feats; with FullChain a single entry that holds their sum
};

}  // namespace Vantor
