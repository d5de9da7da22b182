#pragma once
#include <vector>

#include "engine/data/event.h"
#include "engine/objects/component.h"
#include "framework/events/game_event_data.h"
#include "game/damage/damage.h"
#include "game/run/score/chain_score_multiplier_settings.h"

namespace Vantor {

// Counts the feats of a run that come quickly one after another. The score asks it for what they are worth.
class ChainScoreMultiplierUpdater final : public Component {
 public:
  void Setup(const ChainScoreMultiplierSettings& settings, Event<const Damage&>& damageTaken);
  float TotalChainMultiplier() const;  // on top of all others

  void OnUpdate() override;

 private:
  struct Feat {
    float Multiplier, TimeLeft;  // seconds
  };
  void HandleObstacleAvoided(const IGameEventData* data);
  void Add(const MultiplierChainSettings& link);

  Ref<const ChainScoreMultiplierSettings> settings_;
  std::vector<Feat> feats_;  // of a full chain only one, their sum
};

}  // namespace Vantor
