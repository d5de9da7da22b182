#pragma once
#include <string>
#include <vector>

#include "engine/objects/component.h"
#include "framework/effects/fx.h"
#include "game/coins/coin_meter_controller.h"

namespace Vantor::PerkChoice {
class PerkChoiceMomentConductor;
}

namespace Vantor::Perks {

// How often a run lets the player choose, as live data says.
struct PerkMeterConfig {
  std::vector<int> CoinsRequired;  // for the first choice, the second …; the last number repeats
  bool LimitedOccurence = false;
  int OccurenceCount = 0;  // with a limit, choices after the first
  std::vector<std::string> Powers;  // names of powers that each choice brings along

  static void Describe(TypeBuilder<PerkMeterConfig>& type);
};

// Decides when a run offers perks: coins fill a meter, and a full one sends the keystone. Lives with the run.
class CoinMeterPerkChoicePlanner final : public Component {
 public:
  static void Describe(TypeBuilder<CoinMeterPerkChoicePlanner>& type);
  void SetupConfig(PerkMeterConfig config);  // also while the run goes on

  void OnStart() override;
  void OnDestroy() override;

 private:
  Routine Initialize();
  int GetCoinsForNextPerkChoiceMoment() const;
  bool CanShowPerkChoiceMoment() const;
  void TryShowPerkChoiceMoment();
  void HandlePerkChoiceMomentCompleted();
  void HandlePawnLoseHeart();

  Ref<SceneObject> RelicEnemyPrefab_;  // the keystone that the runner has to catch; null: the choice comes at once
  Ref<PerkChoice::PerkChoiceMomentConductor> Conductor_;
  Ref<FX> SpilledCoinsFX_;  // a template; at the runner, when a lost heart empties the meter
  PerkMeterConfig Config_;  // until live data is there

  std::shared_ptr<CoinMeterController> coinMeter_;
  Ref<FX> spilledCoins_;
  bool perkChoiceMomentQueued_ = false;  // a keystone is on its way, or its choice is open
};

}  // namespace Vantor::Perks
