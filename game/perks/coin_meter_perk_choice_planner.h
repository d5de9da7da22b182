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

// Live data for how often a run offers a choice of perks.
struct PerkMeterConfig {
  std::vector<int> CoinsRequired;  // coins for the first choice, the second and so on; the last number repeats
  bool LimitedOccurence = false;
  int OccurenceCount = 0;  // if LimitedOccurence is set: number of choices after the first one
  std::vector<std::string> Powers;  // names of powers that are activated after each choice

  static void Describe(TypeBuilder<PerkMeterConfig>& type);
};

// Decides when a run offers perks: coins fill a meter, and the full meter spawns the keystone. There is one per run.
class CoinMeterPerkChoicePlanner final : public Component {
 public:
  static void Describe(TypeBuilder<CoinMeterPerkChoicePlanner>& type);
  // May be called during a run. Without CoinsRequired, the authored numbers count.
  void SetupConfig(PerkMeterConfig config);

  void OnStart() override;
  void OnDestroy() override;

 private:
  Routine Initialize();
  int GetCoinsForNextPerkChoiceMoment() const;
  bool CanShowPerkChoiceMoment() const;
  void TryShowPerkChoiceMoment();
  void HandlePerkChoiceMomentCompleted();
  Routine ActivatePowers();  // those that follow each perk choice
  void HandlePawnLoseHeart();

  Ref<SceneObject> RelicEnemyPrefab_;  // the keystone that the runner has to catch; if null, the choice opens at once
  Ref<PerkChoice::PerkChoiceMomentConductor> Conductor_;
  Ref<FX> SpilledCoinsFX_;  // prefab; plays at the runner when a lost heart empties the meter
  PerkMeterConfig Config_{.LimitedOccurence = true};  // used until live data has loaded

  PerkMeterConfig current_;  // Config_, or the latest live data
  std::shared_ptr<CoinMeterController> coinMeter_;
  Ref<FX> spilledCoins_;
  bool perkChoiceMomentQueued_ = false;  // the keystone is on its way, or the choice is open
};

}  // namespace Vantor::Perks
