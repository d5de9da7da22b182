/*
 * Loads the catalogue of runners and keeps the set of those the player owns. A refresh fetches
 * traits and levels, joins them with the inventory's catalogue in PopulateCatalog, and then
 * subscribes OnInventoryChanged, which rebuilds the owned runners from the inventory's items. The
 * static queries read the results, so they report nothing owned until that handler has run.
 * TryGetCharacterInstance also falls back on the inventory's definitions for runners the player
 * lacks.
 */
#include "game/characters/characters_system.h"

#include <algorithm>

#include "engine/log/log.h"
#include "engine/text/names_in.h"
#include "engine/text/text.h"
#include "framework/events/game_event_system.h"
#include "framework/json/fetch_flag.h"
#include "framework/objects/service_locator.h"
#include "game/analytics/analytics_service_manager.h"
#include "game/game_events.h"

namespace Vantor::Characters {

using Analytics::AnalyticsServiceManager;

static constexpr std::string_view Category = "character";
static constexpr std::string_view StartingCharacters[] = {"character_veyla", "character_veylaBlue"};

const std::string& CharactersSystem::Name() const {
  static const std::string name = "CharactersSystem";
  return name;
}

InventorySystem* CharactersSystem::Inventory() {
  auto* const inventory = ServiceLocator::Find<InventorySystem>();
  return inventory && inventory->IsInitialized() ? inventory : nullptr;
}

bool CharactersSystem::IsUnlocked(const std::string& id) { return Instance().OwnedRunners_.Contains(id); }
int CharactersSystem::AvailableCharacterCount() { return Instance().CharactersCatalog_.Count(); }
int CharactersSystem::UnlockedCharacterCount() { return Instance().OwnedRunners_.Count(); }

// ---- loading ----

Task<> CharactersSystem::RefreshCharacterDataAsync() {
  // A caller who comes while a refresh is running gets that same task. A new one starts after the
  // former is done, so two loads do not fill the catalogues at once.
  if (!refresh_ || refresh_->Done()) refresh_ = Refresh();
  return *refresh_;
}

Task<> CharactersSystem::Refresh() {
  InventorySystem* const inventory = Inventory();
  if (!inventory) co_return;
  try {
    if (inventory->Catalog().empty()) co_await inventory->ReloadCatalog();
    // Traits first, because levels copy the data of their traits.
    const auto traits = co_await FetchFlag<std::vector<CharacterTraitDataRaw>>("RavAdod-Traits");
    const auto upgrades = co_await FetchFlag<std::vector<CharacterLevelsInfoRaw>>("RavAdod-CharacterUpgrades");
    if (traits) {
      // Add keeps an entry that is already there, so a later refresh brings new traits but does
      // not change known ones.
      for (const CharacterTraitDataRaw& trait : *traits) TraitCatalog_.Add(trait.name, trait);
    }
    PopulateCatalog(inventory->Catalog(), upgrades);
    if (inventory->Items().empty()) co_await inventory->Refresh();
    // Refresh can run repeatedly. Without dropping the former subscription first, one change of
    // the inventory could rebuild and report the runners twice.
    inventory->StopObserving(this, &CharactersSystem::OnInventoryChanged);
    inventory->Observe(this, &CharactersSystem::OnInventoryChanged);
  } catch (const Cancelled&) {
    throw;
  } catch (const std::exception& error) {
    // The error ends here, so awaiting callers see a normal end. If the inventory's own refresh
    // fails, the catalogue filled just before stays.
    LogError(
        std::string("Exceptions occurred loading characters, characters will be missing. See exception for details. ") +
        error.what());
  }
}

// Builds the new catalogue aside, because the former one is still read for its levels, and puts it
// in place at the end. Disabled items are left out, and so are not counted as available.
void CharactersSystem::PopulateCatalog(const std::vector<ItemPtr>& items,
                                       const std::optional<std::vector<CharacterLevelsInfoRaw>>& upgrades) {
  OrderedMap<std::string, CharacterConfig> catalog;
  for (const ItemPtr& item : items) {
    if (!EqualsIgnoringCase(item->Category(), Category)) continue;
    if (EqualsIgnoringCase(item->StringProperty("disabled").value_or(""), "true")) continue;
    CharacterConfig config{.ID = item->Id(),
                           .LocalizedNameKey = item->StringProperty("Title"),
                           .ShardCurrency = item->StringProperty("ShardType"),
                           .CoreTrait = item->StringProperty("Trait")};
    const CharacterConfig* const former = CharactersCatalog_.Find(item->Id());
    // Without a fetched list of upgrades, a known runner keeps his former levels. With a list that
    // has no row for him, he ends up with none.
    if (!upgrades && former) config.Levels = former->Levels;
    catalog.Add(item->Id(), std::move(config));
  }
  for (const CharacterLevelsInfoRaw& row : upgrades.value_or(std::vector<CharacterLevelsInfoRaw>())) {
    CharacterConfig* const config = catalog.Find(row.character_name);
    if (!config) continue;
    for (const CharacterLevelInfoRaw& level : row.levels) config->Levels.push_back(MakeLevel(level));
  }
  CharactersCatalog_ = std::move(catalog);
}

CharacterLevel CharactersSystem::MakeLevel(const CharacterLevelInfoRaw& info) const {
  CharacterLevel level{
      .ShardCost = info.UpgradeCostShards, .CoinCost = info.UpgradeCostCoins, .GearSlots = info.GearSlots};
  // One text may name several traits or perks. A trait that TraitCatalog_ lacks is added with a
  // null record.
  for (const std::string& trait : NamesIn(info.Trait)) level.Traits.emplace_back(trait, FindTrait(trait));
  for (const std::string& perk : NamesIn(info.Perk)) level.Perks.emplace_back(perk);
  return level;
}

const CharacterTraitDataRaw* CharactersSystem::FindTrait(const std::string& name) const {
  constexpr std::string_view Prefix = "Power_";
  // "Power_Dash" is looked up as "Dash", and "Dash" as it stands. The prefix must match in letter
  // case.
  return TraitCatalog_.Find(name.starts_with(Prefix) ? name.substr(Prefix.size()) : name);
}

// ---- owned runners ----

void CharactersSystem::OnInventoryChanged(InventorySystem& inventory) {
  OwnedRunners_.Clear();
  for (const ItemPtr& item : inventory.Items()) {
    if (item->Category() != Category) continue;
    CharacterInstance runner(item, true);
    CharacterInstance* const twin = OwnedRunners_.Find(item->Id());
    if (twin) LogError("The player has two items of the runner " + item->Id() + ". The higher level counts.");
    // Of two items with levels 3 and 5, the one with 5 stays, whichever comes first. With equal
    // levels the first stays.
    if (!twin) {
      OwnedRunners_.Add(item->Id(), std::move(runner));
    } else if (runner.Level() > twin->Level()) {
      *twin = std::move(runner);
    }
  }
  HasCachedData_ = true;
  GameEventSystem::Report(MetaGameEvents::CharactersUpdated, 0, static_cast<float>(OwnedRunners_.Count()));
  int highest = 0;
  for (const auto& [id, runner] : OwnedRunners_) highest = std::max(highest, runner.Level());
  AnalyticsServiceManager::SetUserProperty("characters_owned", std::to_string(OwnedRunners_.Count()));
  AnalyticsServiceManager::SetUserProperty("highest_level_character", std::to_string(highest));
}

std::optional<CharacterInstance> CharactersSystem::TryGetCharacterInstance(const std::string& id) const {
  if (const CharacterInstance* owned = OwnedRunners_.Find(id)) return *owned;
  const InventorySystem* const inventory = Inventory();
  if (const ItemPtr definition = inventory ? inventory->FindDefinition(id) : nullptr) {
    Log("[CharactersSystem] Runner '" + id + "' not owned, returning from codex.");
    return CharacterInstance(definition, false);
  }
  // insert reports true just the first time, so the log gets one line per id. The set does not
  // affect the result: a runner asked for before the inventory was ready can still be found later.
  if (missing_.insert(id).second) LogError("[CharactersSystem] Fallback '" + id + "' missing, will return null.");
  return std::nullopt;
}

static Amounts MissingStartingCharacters(const InventorySystem& inventory) {
  Amounts missing;
  for (const std::string_view id : StartingCharacters) {
    const auto has = [&](const ItemPtr& item) { return item->Id() == id; };
    if (std::ranges::none_of(inventory.Items(), has)) missing.emplace_back(id, 1);
  }
  return missing;
}

Task<> CharactersSystem::GiveStartingCharacters() {
  return Services().Resolve<InventorySystem>().GrantMissing(&MissingStartingCharacters);
}

}  // namespace Vantor::Characters
