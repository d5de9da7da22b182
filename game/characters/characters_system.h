#pragma once
#include <optional>
#include <set>
#include <string>
#include <vector>

#include "engine/routines/task.h"
#include "framework/collections/ordered_map.h"
#include "framework/objects/singleton.h"
#include "game/characters/character_instance.h"
#include "services/backend/inventory_system.h"

namespace Vantor::Characters {

// All runners of the game with their levels and traits, and those that the player owns.
class CharactersSystem final : public Object, public Singleton<CharactersSystem> {
 public:
  static constexpr std::string_view DefaultCharacterID = "character_veyla";

  // Reloads all data. Missing data is logged, and the previous data stays.
  Task<> RefreshCharacterDataAsync();
  Task<> GiveStartingCharacters();  // grants missing ones; throws if that fails

  // Returns the player's runner, or one with level 0 if the player does not own it. For an unknown id it logs this and
  // returns nothing.
  std::optional<CharacterInstance> TryGetCharacterInstance(const std::string& id) const;
  const OrderedMap<std::string, CharacterInstance>& OwnedRunners() const { return OwnedRunners_; }
  const OrderedMap<std::string, CharacterConfig>& CharactersCatalog() const { return CharactersCatalog_; }
  // Accepts the name of the trait or of its power.
  const CharacterTraitDataRaw* FindTrait(const std::string& name) const;
  bool HasCachedData() const { return HasCachedData_; }  // whether the player's runners have loaded
  void SetHasCachedData(bool has) { HasCachedData_ = has; }

  static InventorySystem* Inventory();  // the backend's inventory; null before it has loaded
  static bool IsUnlocked(const std::string& id);
  static int AvailableCharacterCount();
  static int UnlockedCharacterCount();

  const std::string& Name() const override;

 private:
  Task<> Refresh();
  void OnInventoryChanged(InventorySystem& inventory);
  void PopulateCatalog(const std::vector<ItemPtr>& items,
                       const std::optional<std::vector<CharacterLevelsInfoRaw>>& upgrades);
  CharacterLevel MakeLevel(const CharacterLevelInfoRaw& info) const;

  OrderedMap<std::string, CharacterInstance> OwnedRunners_;
  OrderedMap<std::string, CharacterConfig> CharactersCatalog_;
  OrderedMap<std::string, CharacterTraitDataRaw> TraitCatalog_;  // the first entry for a name stays
  bool HasCachedData_ = false;
  mutable std::set<std::string> missing_;  // runners whose lack was logged: screens may ask in each frame
  std::optional<Task<>> refresh_;
};

}  // namespace Vantor::Characters
