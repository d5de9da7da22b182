#include "game/account/player/vnt_player_data.h"

#include "engine/log/log.h"
#include "engine/text/numbers.h"
#include "engine/text/text.h"
#include "framework/events/game_event_system.h"
#include "framework/objects/service_locator.h"
#include "game/account/records/custom_meta_data_system.h"
#include "game/characters/characters_system.h"
#include "game/game_events.h"
#include "services/backend/stats_system.h"
#include "services/live/satori_system.h"

namespace Vantor {

using Characters::CharactersSystem;
using CustomMetaData::CustomMetaDataSystem;

void VNTPlayerData::Describe(TypeBuilder<VNTPlayerData>& type) {
  type.Base<PlayerData>().Field("wallet", &VNTPlayerData::wallet_).Field("backpack", &VNTPlayerData::backpack_);
}

Task<> VNTPlayerData::InitializeData() {
  if (std::exchange(initialized_, true)) co_return;
  accountLevel_ = ServiceLocator::Find<AccountLevel::AccountLevelService>();
  if (accountLevel_) {
    accountLevel_->OnXpUpdated.Add(this, [this](int) { OnBackendXpUpdated(); });
    PlayerExperience = accountLevel_->PlayerAccumulatedExperience();
    PlayerLevel = accountLevel_->ForecastedPlayerLevel();
  }
  Recall();
  OnRunnerIdChange.Add(this, [this](const std::string&) { Remember(); });
  OnAcquiredTalentsIdsListChange.Add(this, [this](const std::vector<int>&) { Remember(); });
  wallet_->InitializeData();
  co_await backpack_->InitializeData(wallet_);
}

// ---- what was chosen ----

static constexpr std::string_view RunnerKey = "SelectedRunner", TalentsKey = "AcquiredTalents";

void VNTPlayerData::Recall() {
  const auto* const records = CustomMetaDataSystem::Instance();
  if (!records) return;
  SetCurrentRunnerId(records->GetString(RunnerKey, SelectedRunnerId()));
  std::vector<int> talents;
  for (const std::string& id : Split(records->GetString(TalentsKey), ",")) {
    if (const auto talent = ParseNumber<int>(id)) talents.push_back(*talent);
  }
  SetAcquiredTalentsIdsList(std::move(talents));
}

void VNTPlayerData::Remember() {
  auto* const records = CustomMetaDataSystem::Instance();
  if (!records) return;
  std::vector<std::string> talents;
  for (const int id : AcquiredTalentsIdsList()) talents.push_back(std::to_string(id));
  const std::pair<std::string_view, std::string> now[] = {{RunnerKey, SelectedRunnerId()},
                                                          {TalentsKey, Join(talents, ",")}};
  for (const auto& [key, value] : now) {
    if (records->GetString(key) != value) records->SetString(key, value);
  }
}

// ---- the account's level ----

Task<> VNTPlayerData::OnBackendXpUpdated() {
  PlayerExperience = accountLevel_->PlayerAccumulatedExperience();
  if (CanLevelUp()) OnLevelUpAvailable();
  const std::string xp = std::to_string(PlayerExperience);
  co_await ServiceLocator::Current().Resolve<StatsSystem>().Update({}, {{"xp", PlayerExperience}});
  if (SatoriSystem* const live = SatoriSystem::Current()) co_await live->UpdateProperties({}, {{"xp", xp}});
}

void VNTPlayerData::PerformLevelUp() {
  if (!CanLevelUp()) return;
  PlayerLevel = accountLevel_->ForecastedPlayerLevel();
  GameEventSystem::Report(MetaGameEvents::AccountLeveledUp, 1, static_cast<float>(PlayerLevel));
}

// ---- what grows for coins ----

Task<bool> VNTPlayerData::LevelUpCharacter(std::string characterID, int neededCoins, int neededShards) {
  const auto* const runner = CharactersSystem::Instance().OwnedRunners().Find(characterID);
  if (!runner) {
    LogError("[LevelUpCharacter] Error: Player does not own runner '" + characterID + "'");
    co_return false;
  }
  if (runner->Level() >= runner->MaxLevel()) co_return false;
  Change change;
  change.Updates = {{runner->Item()->InstanceId(), {.Numbers = {{"level", runner->Level() + 1.}}}}};
  if (neededCoins > 0) change.Currencies.emplace_back(wallet_->CoinsCurrencyID, -neededCoins);
  if (neededShards > 0) change.Currencies.emplace_back(runner->Config().ShardCurrency.value_or(""), -neededShards);
  co_return bool(co_await wallet_->Pay(std::move(change)));
}

}  // namespace Vantor
