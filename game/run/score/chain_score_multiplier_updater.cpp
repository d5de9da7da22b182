/*
 * Keeps a list of recent feats, shortens their time on each update and sums them on request.
 * Beaten guards and avoided obstacles both end up in Add, while damage empties the list and so
 * ends the whole bonus at once. Setup has to come before the total is read, because the cap is
 * taken from the settings.
 */
#include "game/run/score/chain_score_multiplier_updater.h"

#include <algorithm>

#include "engine/loop/time.h"
#include "framework/events/game_event_system.h"
#include "game/game_events.h"
#include "game/runner/hurt/dodged_obstacle.h"

namespace Vantor {

void ChainScoreMultiplierUpdater::Setup(const ChainScoreMultiplierSettings& settings,
                                        Event<const Damage&>& damageTaken) {
  settings_ = &settings;
  using Self = ChainScoreMultiplierUpdater;
  GameEventSystem::ListenFor(GameEvents::SlideUnderObstacle, this, &Self::HandleObstacleAvoided);
  GameEventSystem::ListenFor(GameEvents::JumpOverObstacle, this, &Self::HandleObstacleAvoided);
  GameEventSystem::ListenFor(GameEvents::EnemyKilled, [this](const IGameEventData*) {
    Add(settings_->EnemyChainingSettings);
  }).SetOwner(this);
  damageTaken.Add(this, [this](const Damage&) { feats_.clear(); });
}

void ChainScoreMultiplierUpdater::HandleObstacleAvoided(const IGameEventData* data) {
  const auto* const avoided = dynamic_cast<const ObstacleAvoidedGameEventData*>(data);
  if (!avoided || !avoided->ObstaclePartTemplate) return;
  Add(settings_->GetChainSettings(avoided->ObstaclePartTemplate->TagCollection().TagBitfield()));
}

void ChainScoreMultiplierUpdater::Add(const MultiplierChainSettings& link) {
  // Settings left at their default of 0 add no feat.
  if (link.Multiplier <= 0 || link.Duration <= 0) return;
  // Take a feat of 0.5 with 2 s left and a new one of 0.25 for 5 s. FullChain merges them into
  // 0.75 for 5 s; Individually also gives 0.75, but falls back to 0.25 after 2 s.
  if (feats_.empty() || settings_->ExpirationBehaviour == ChainExpirationBehaviour::Individually) {
    feats_.push_back({link.Multiplier, link.Duration});
  } else {
    feats_[0].Multiplier += link.Multiplier;
    feats_[0].TimeLeft = std::max(feats_[0].TimeLeft, link.Duration);
  }
}

void ChainScoreMultiplierUpdater::OnUpdate() {
  for (Feat& feat : feats_) feat.TimeLeft -= Time::Delta();
  std::erase_if(feats_, [](const Feat& feat) { return feat.TimeLeft <= 0; });
}

float ChainScoreMultiplierUpdater::TotalChainMultiplier() const {
  float total = 0;
  for (const Feat& feat : feats_) total += feat.Multiplier;
  // Only the result is capped, not the entries: with a cap of 2, feats of 1.5 and 1 give 2, and
  // 1.5 once the second has ended.
  return std::min(total, settings_->MaxTotalMultiplier);
}

}  // namespace Vantor
