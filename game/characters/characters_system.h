#pragma once
#include <optional>
#include <string>
#include <vector>

#include "engine/routines/task.h"
#include "framework/collections/ordered_map.h"
#include "framework/objects/singleton.h"
#include "game/characters/character_instance.h"
#include "services/backend/inventory_system.h"

namespace Vantor::Characters {

// All runners: those that the game offers, with their levels and traits, and those that the player has.
class CharactersSystem final : public Object, public Singleton<CharactersSystem> {
 public:
  static constexpr std::string_view DefaultCharacterID = "character_veyla";

  // Reads everything anew. What cannot be had is logged and stays as it was.
  Task<> RefreshCharacterDataAsync();
  Task<> GiveStartingCharacters();  // those that are missing; fails when they cannot be given

  // One that the player has, or else could have; none for an id that nobody knows, which is logged.
  std::optional<CharacterInstance> TryGetCharacterInstance(const std::string& id) const;
  const OrderedMap<std::string, CharacterInstance>& OwnedRunners() const { return OwnedRunners_; }
  const OrderedMap<std::string, CharacterConfig>& CharactersCatalog() const { return CharactersCatalog_; }
  const CharacterTraitDataRaw* FindTrait(const std::string& name) const;  // or that of its power
  bool HasCachedData() const { return HasCachedData_; }  // the player's runners are known

  static InventorySystem* Inventory();  // the backend's; null before it is loaded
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
  OrderedMap<std::string, CharacterTraitDataRaw> TraitCatalog_;  // a trait stays as it first came
  bool HasCachedData_ = false;
  std::optional<Task<>> refresh_;
};

}  // namespace Vantor::Characters
