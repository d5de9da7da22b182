/*
 * Holds the player's level, runner, talents and belongings, and ties them to the backend.
 * InitializeData comes first: it finds the level service, recalls earlier choices and prepares the
 * wallet and then the backpack. From then on, a changed runner or talent list is written to the
 * records, and new experience is passed to the statistics and the live service. Level-ups and
 * talents that cost coins travel as one change through the wallet, so the payment and its effect
 * stay together.
 */
#include "game/account/player/vnt_player_data.h"

#include <algorithm>

#include "engine/log/log.h"
#include "engine/text/names_in.h"
#include "engine/text/numbers.h"
#include "engine/text/text.h"
#include "framework/events/game_event_system.h"
#include "framework/objects/busy.h"
#include "framework/objects/service_locator.h"
#include "game/account/player/log_progression.h"
#include "game/account/records/custom_meta_data_system.h"
#include "game/characters/characters_system.h"
#include "game/game_events.h"
#include "game/gear/gear_helper.h"
#include "game/runner/run/i_runner_game_lifetime.h"
#include "services/backend/achievements_system.h"
#include "services/backend/stats_system.h"
#include "services/live/satori_system.h"

namespace Vantor {

using Characters::CharactersSystem;
using CustomMetaData::CustomMetaDataSystem;
using GearSystem::GearHelper;

void VNTPlayerData::Describe(TypeBuilder<VNTPlayerData>& type) {
  type.Base<PlayerData>()
      .Field("wallet", &VNTPlayerData::wallet_)
      .Field("backpack", &VNTPlayerData::backpack_)
      .Field("gearProcedureToDo", &VNTPlayerData::gearProcedureToDo_);
}

Task<> VNTPlayerData::InitializeData() {
  if (IRunnerGameLifetime::IsUsingTestScene()) co_return;
  // The flag is set before the first wait, so a second call returns at once, even while the first
  // is still loading.
  if (std::exchange(initialized_, true)) co_return;
  accountLevel_ = ServiceLocator::Find<AccountLevel::AccountLevelService>();
  if (accountLevel_) {
    // The number passed with the event is ignored; the handler reads the total from the service.
    accountLevel_->OnXpUpdated.Add(this, [this](int) { OnBackendXpUpdated(); });
    // Experience may have raised PlayerLevel further since the rewards were shown.
    accountLevel_->OnLevelUp.Add(this, [this](int level) { PlayerLevel = std::max(PlayerLevel, level); });
    PlayerExperience = accountLevel_->PlayerAccumulatedExperience();
    PlayerLevel = accountLevel_->ForecastedPlayerLevel();
  }
  // Comes before the two handlers below are added, so setting the recalled runner does not run
  // RememberRunner.
  Recall();
  OnRunnerIdChange.Add(this, [this](const std::string&) { RememberRunner(); });
  OnAcquiredTalentsIdsListChange.Add(this, [this](const std::vector<int>&) { RememberTalents(); });
  co_await wallet_->InitializeData();
  // The backpack gets its wallet before its own initialization starts.
  backpack_->SetWallet(wallet_);
  co_await backpack_->InitializeData();
}

void VNTPlayerData::BuyObject(int cost) const { wallet_->ReduceCurrency("", cost); }

// ---- what was chosen ----

static constexpr std::string_view RunnerKey = "SelectedRunner", TalentsKey = "AcquiredTalents";

void VNTPlayerData::Recall() {
  const auto* const records = CustomMetaDataSystem::Instance();  // null on the road of a sample
  if (!records) return;
  // The current runner is passed as the fallback, so a player without a record keeps the one he
  // has.
  SetCurrentRunnerId(records->GetString(RunnerKey, SelectedRunnerId()));
  Services().Resolve<InventorySystem>().Observe(this, &VNTPlayerData::RecallTalents);
}

// Another game of the player may have learnt one.
void VNTPlayerData::RecallTalents(InventorySystem&) {
  if (gearProcedureToDo_ != EReceiveItemProcedure::OnlyServer) LoadTalents();
  std::vector<int> talents;
  for (const std::string& id : NamesIn(CustomMetaDataSystem::Instance()->GetString(TalentsKey))) {
    // Entries that are not numbers are dropped instead of failing the whole list.
    if (const auto talent = ParseNumber<int>(id)) talents.push_back(*talent);
  }
  // The order counts in this comparison. An equal list is not set again, since this runs on
  // inventory changes that may have nothing to do with talents.
  if (talents != AcquiredTalentsIdsList()) SetAcquiredTalentsIdsList(std::move(talents));
}

// Writes only a value that differs from the record, so a choice that was just recalled from there
// is not sent back.
static void Keep(std::string_view key, const std::string& value) {
  auto* const records = CustomMetaDataSystem::Instance();  // null there, and while the game ends
  if (records && records->GetString(key) != value) records->SetString(key, value);
}
// Gives the form that RecallTalents reads back: 3 and 7 become "3,7", and no talents give an empty
// text.
static std::string Written(const std::vector<int>& talents) {
  std::vector<std::string> ids;
  for (const int id : talents) ids.push_back(std::to_string(id));
  return Join(ids, ",");
}
void VNTPlayerData::RememberRunner() { Keep(RunnerKey, SelectedRunnerId()); }
void VNTPlayerData::RememberTalents() { Keep(TalentsKey, Written(AcquiredTalentsIdsList())); }

void VNTPlayerData::ChooseRunner(const std::string& id) {
  const auto& runners = CharactersSystem::Instance();
  // The runner before must be looked up now, because SetCurrentRunnerId changes what
  // SelectedRunnerId returns. If the player goes quickly from a dressed A to B and on to C, B may
  // not count as dressed yet; lastDressed_ then still names A, and C is dressed like A.
  const auto before = runners.TryGetCharacterInstance(SelectedRunnerId());
  if (before && GearHelper::HasEverWornGear(*before)) lastDressed_ = before->ID();
  SetCurrentRunnerId(id);
  if (lastDressed_.empty()) return;
  const auto now = runners.TryGetCharacterInstance(id), model = runners.TryGetCharacterInstance(lastDressed_);
  if (now && model) GearHelper::EquipNewRunnerLike(*now, *model);
}

// ---- the account's level ----

Task<> VNTPlayerData::OnBackendXpUpdated() {
  PlayerExperience = accountLevel_->PlayerAccumulatedExperience();
  if (CanLevelUp()) OnLevelUpAvailable();
  // Made before the first wait, so both services get the same total even if more experience
  // arrives in between.
  const std::string xp = std::to_string(PlayerExperience);
  co_await Services().Resolve<StatsSystem>().Update({}, {{"xp", PlayerExperience}});
  co_await SatoriSystem::Current()->UpdateProperties({}, {{"xp", xp}});
}

void VNTPlayerData::PerformLevelUp() {
  if (!CanLevelUp()) return;
  // Goes straight to the forecast level, which may be several steps up: from 3 to 5 there is one
  // report, with 5.
  PlayerLevel = accountLevel_->ForecastedPlayerLevel();
  GameEventSystem::Report(MetaGameEvents::AccountLeveledUp, 1, static_cast<float>(PlayerLevel));
  Analytics::MetaPlayerProgressionEvent event;
  event.ProgressionType = "AccountLevel";
  event.Action = "LevelUp";
  const Achievement& levels = *Services().Resolve<AchievementsSystem>().FindByCategory("AccountLevel");
  // The list starts with level 1, so level 5 is found at index 4. The category must exist and have
  // an entry for each level that can be reached.
  event.AchievementId = levels.SubAchievements[PlayerLevel - 1].Id;
  event.NewValue = PlayerLevel;
  LogProgression(std::move(event));
}

Task<> VNTPlayerData::ResetUserStats() {
  // The local values fall at once, before the backend has answered.
  PlayerLevel = 1;
  PlayerExperience = 0;
  co_await Services().Resolve<StatsSystem>().Update({}, {{"xp", 0}});
}

// ---- what grows for coins ----

static Amounts Minus(Amounts price) {
  // A change adds its amounts to the purse, so a price of 50 coins goes in as -50. The price is a
  // copy, and the caller's stays as it is.
  for (auto& [currency, amount] : price) amount = -amount;
  return price;
}

Task<bool> VNTPlayerData::LevelUpCharacter(std::string characterID, std::string request) {
  const auto* const runner = CharactersSystem::Instance().OwnedRunners().Find(characterID);
  if (!runner) {
    LogError("[LevelUpCharacter] Error: Player does not own runner '" + characterID + "'");
    co_return false;
  }
  // Tested before the cost is asked for, so no price is needed beyond the highest level.
  if (runner->Level() >= runner->MaxLevel()) co_return false;
  Change change{.Currencies = Minus(runner->GetUpgradeCost()), .RequestId = std::move(request)};
  const std::string& item = runner->Item()->InstanceId();
  // Was names the level that the price was worked out for, and Updates the next one: at level 4
  // they hold 4 and 5. All that is needed of the runner is in the change before the wait, and the
  // pointer is not used after it.
  change.Was = {{item, {.Numbers = {{"level", runner->Level()}}}}};
  change.Updates = {{item, {.Numbers = {{"level", runner->Level() + 1.}}}}};
  if (!co_await wallet_->Pay(std::move(change))) co_return false;
  GameEventSystem::Report(MetaGameEvents::CharacterUpgraded, 1, 0);
  co_return true;
}

Task<> VNTPlayerData::GiveUserACharacterById(std::vector<std::string> ids) {
  Amounts runners;
  // Each entry asks for one runner, so an id that is listed twice is asked for twice.
  for (std::string& id : ids) runners.emplace_back(std::move(id), 1);
  co_await Services().Resolve<InventorySystem>().Grant(std::move(runners));
}

Task<> VNTPlayerData::UnlockCharacterById(std::string id) {
  Log("Trying to unlock character " + id);
  auto& inventory = Services().Resolve<InventorySystem>();
  // An empty inventory is taken as not loaded yet and is fetched once before the search.
  if (inventory.Items().empty()) co_await inventory.Refresh();
  const auto found = std::ranges::find_if(inventory.Items(), [&](const ItemPtr& item) { return item->Id() == id; });
  if (found == inventory.Items().end()) co_return LogError("The inventory holds no runner " + id + " to unlock");
  if ((*found)->Category() != "character") co_return;
  // The search goes by the item's id, but the update needs the id of the player's own instance.
  // Items of other categories have been left alone by now.
  co_await inventory.Update({{(*found)->InstanceId(), {.Numbers = {{"isUnlocked", 1.}}}}});
}

bool VNTPlayerData::CanAffordLevelOf(const Characters::CharacterInstance& runner) const {
  // MissingFor lists what the purse lacks, so an empty list means that the whole price can be
  // paid.
  return runner.Level() < runner.MaxLevel() && wallet_->MissingFor(runner.GetUpgradeCost()).empty();
}

bool VNTPlayerData::CanAffordLevelOfAnyBut(std::string_view runnerId) const {
  return std::ranges::any_of(CharactersSystem::Instance().OwnedRunners(), [&](const auto& owned) {
    const auto& [id, runner] = owned;
    return id != runnerId && CanAffordLevelOf(runner);
  });
}

const TalentUpgrades::TalentUpgrade* VNTPlayerData::FindTalentToLearn() const {
  // Goes by the order of the table, not by price. A closed tier is passed over, and the tiers
  // after it are still looked at.
  for (const auto& tier : TalentsTable().TalentTierList()) {
    if (!IsTierOpen(tier)) continue;
    for (const TalentUpgrades::TalentUpgrade& talent : tier.TalentUpgradesList)
      if (!HasTalent(talent.Id) && wallet_->HasCurrency(wallet_->CoinsCurrencyID, talent.CoinCost)) return &talent;
  }
  return nullptr;
}

// The record of the talents is part of the change that pays for them.
Task<bool> VNTPlayerData::LearnTalent(int id, std::string request) {
  const auto* const talent = TalentsTable().GetTalentById(id);
  // While one purchase is waiting, learns_ turns away a second one, even for another talent. Both
  // would start from the same list, and the later record would lose the earlier talent.
  if (!talent || learns_ || HasTalent(id) || !IsTierOpen(*TalentsTable().GetTierOf(id))) co_return false;
  const Amounts price = {{wallet_->CoinsCurrencyID, talent->CoinCost}};
  if (!wallet_->MissingFor(price).empty()) co_return false;

  const Busy busy(learns_);
  // Works on a copy, so a refused payment leaves the player's list untouched. With 3 and 7 known,
  // learning 9 records "3,7,9".
  std::vector<int> talents = AcquiredTalentsIdsList();
  talents.push_back(id);
  Change change{.Currencies = Minus(price), .RequestId = std::move(request)};
  CustomMetaDataSystem::Instance()->WriteWith(change, TalentsKey, Written(talents));
  if (!co_await wallet_->Pay(std::move(change))) co_return false;
  // RecallTalents may have run during the wait and set a list that already holds the talent. That
  // list is newer than this copy and must not be replaced by it.
  if (!HasTalent(id)) SetAcquiredTalentsIdsList(std::move(talents));
  co_return true;
}

}  // namespace Vantor
