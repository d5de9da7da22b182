/*
 * Decides how many coins lie at a spawn point and in which pattern of gold, red and blue, and lays
 * them anew when either changes. GetCurrentCoinDensity picks an index from several sources,
 * PatternOf turns it into coin templates, and ReissueAllCoins passes both results to the base
 * class and remembers what it used. OnUpdate compares that with the current values. Initialize has
 * to come first, as it sets the variable from which the density is read.
 */
#include "game/run/coins/vnt_track_coin_manager.h"

#include <algorithm>

#include "engine/text/numbers.h"
#include "game/runner/run/i_runner_game_lifetime.h"
#include "game/track/planning/track_system.h"

namespace Vantor {

void VNTTrackCoinManager::Describe(TypeBuilder<VNTTrackCoinManager>& type) {
  type.Base<CoinGroups>()
      .Field("GoldCoin", &VNTTrackCoinManager::GoldCoin_)
      .Field("RedCoin", &VNTTrackCoinManager::RedCoin_)
      .Field("BlueCoin", &VNTTrackCoinManager::BlueCoin_)
      .Field("BaseCoinDensitySettings", &VNTTrackCoinManager::BaseCoinDensitySettings_)
      .Field("UseDebugCoinDensityEscalation", &VNTTrackCoinManager::UseDebugCoinDensityEscalation_)
      .Field("DistanceBetweenDensityEscalations", &VNTTrackCoinManager::DistanceBetweenDensityEscalations_);
}

void VNTTrackCoinManager::Initialize(const TrackCoinManagerSettings& settings, IRunnerPawn* pawn) {
  pawn_ = pawn;
  coinDensityIndex_ = &GlobalGameValues::Get<float>("CoinDensityIndex");
  CoinGroups::Initialize(settings, {&GoldCoin_, &RedCoin_, &BlueCoin_});
  ReissueAllCoins();
}

// Rounding down also means that a change from 2.2 to 2.8 does not lay the coins anew.
int VNTTrackCoinManager::CoinsPerSpawnPoint() const { return FloorToInt(CoinsPerSpot()); }

static const ICoinDensityOverride* DensityOfTheRoad() {
  const auto* run = IRunnerGameLifetime::ActiveInstance();
  const Ref<TrackOrchestratorConfiguration> road = run ? run->NembraConfigurationAsset() : nullptr;
  return road ? road->TryGetExtension<CoinDensityOrchestratorExtension>() : nullptr;
}

static const ICoinDensityOverride* DensityOfTheExperience() {
  const auto* run = IRunnerGameLifetime::ActiveInstance();
  const TrackSystem* track = run ? run->ExposeTrackSystem() : nullptr;
  const IExperience* experience = track ? track->CurrentExperience() : nullptr;
  return experience ? experience->TryGetExtension<CoinDensityExperienceExtension>() : nullptr;
}

int VNTTrackCoinManager::GetCurrentCoinDensity() const {
  if (!IRunnerGameLifetime::ActiveInstance()) return 0;
  // Later sources replace earlier ones: the variable's base value, the road, the experience, then
  // the debug distance. With the debug option on, 2500 m at 1000 m per rise give 2, whatever the
  // road says.
  int index = FloorToInt(coinDensityIndex_->GetBaseValue());
  if (const auto* road = DensityOfTheRoad()) index = road->DensityIndex();
  if (const auto* experience = DensityOfTheExperience()) index = experience->DensityIndex();
  if (UseDebugCoinDensityEscalation_) {
    index = pawn_ ? FloorToInt(pawn_->TotalDistanceRan() / DistanceBetweenDensityEscalations_) : 0;
  }
  // Modifiers come last, so they act on the index from whichever source won.
  return FloorToInt(coinDensityIndex_->ModifyValue(static_cast<float>(index)));
}

std::vector<Ref<CoinPickup>> VNTTrackCoinManager::PatternOf(int density) const {
  Ref<CoinDensitySettings> settings = BaseCoinDensitySettings_;
  // The experience comes after the road and so wins, but an override without settings leaves the
  // earlier choice in place.
  for (const ICoinDensityOverride* const own : {DensityOfTheRoad(), DensityOfTheExperience()})
    if (own && own->DensitySettings()) settings = own->DensitySettings();
  std::vector<CoinTemplate> pattern;
  if (settings && !settings->CoinDensityPatterns().empty()) {
    const auto& patterns = settings->CoinDensityPatterns();
    // An index past the end takes the last pattern: with 4 patterns, 7 becomes 3. The list must
    // not be empty here, as the upper limit would be -1.
    for (const char letter : patterns[std::clamp(density, 0, static_cast<int>(patterns.size()) - 1)]) {
      // A pattern "YYR" gives gold, gold, red; other characters add nothing.
      if (letter == 'Y') pattern.push_back(GoldCoin_);
      if (letter == 'R') pattern.push_back(RedCoin_);
      if (letter == 'B') pattern.push_back(BlueCoin_);
    }
  }
  if (pattern.empty()) pattern.push_back(GoldCoin_);
  return pattern;
}

void VNTTrackCoinManager::ReissueAllCoins() {
  laidPerSpawnPoint_ = CoinsPerSpawnPoint();
  laidDensity_ = GetCurrentCoinDensity();
  Reissue(laidPerSpawnPoint_, PatternOf(laidDensity_));
}

void VNTTrackCoinManager::OnUpdate() {
  // Without a run the density reads as 0, which could differ from the laid one and bring collected
  // coins back.
  if (!coinDensityIndex_ || !IRunnerGameLifetime::ActiveInstance()) return;
  if (CoinsPerSpawnPoint() != laidPerSpawnPoint_ || GetCurrentCoinDensity() != laidDensity_) ReissueAllCoins();
  SpinCoins();
}

}  // namespace Vantor
