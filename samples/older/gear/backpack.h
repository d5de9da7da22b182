#pragma once
#include <string>
#include <string_view>
#include <utility>
#include <vector>

#include "engine/data/event.h"
#include "engine/routines/task.h"
#include "samples/older/gear/gear_table.h"
#include "services/backend/inventory_system.h"

namespace Vantor::GearSystem {

struct AllGearConfigurationResponse;

// A piece that is in a new player's backpack.
struct InitialCustomGear {
  static void Describe(TypeBuilder<InitialCustomGear>& type);
  std::vector<std::pair<std::string, int>> GetGearsOptionsList() const;  // names and ids, for choosing GearID

  Ref<GearSystem::GearTable> GearTable;
  int GearID = 0;
  GearRarities GearRarity = GearRarities::Common;
  int GearLevel = 0;
  bool IsEquipped = false;
};

class IBackpack {
 public:
  virtual ~IBackpack() = default;
  virtual void AddGear(Gear gear) = 0;
  virtual void RemoveGear(const Gear& gear) = 0;  // the first equal piece
};

// A player's older gear: a list of pieces on this device, and requests that change the backend's items behind them.
class Backpack : public DataAsset, public IBackpack {
 public:
  static void Describe(TypeBuilder<Backpack>& type);

  // ---- the pieces on this device ----
  const GearSystem::GearTable& GearTable() const { return *GearTable_; }
  std::vector<Gear>& CurrentGear() { return CurrentGear_; }
  void SetCurrentGear(std::vector<Gear> gear);
  Event<> OnCurrentGearChange;  // raised by SetCurrentGear
  std::string GetDisplayCurrentGears() const { return "CURRENT GEARS:  " + std::to_string(CurrentGear_.size()); }
  const Gear* GetEquippedGearByType(GearTypes type) const;  // null if there is none

  void AddGear(Gear gear) override { CurrentGear_.push_back(std::move(gear)); }
  void AddGearToInventory(Gear gear) { AddGear(std::move(gear)); }
  void RegisterGear(Gear gear) { AddGear(std::move(gear)); }
  void RemoveGear(const Gear& gear) override;
  void RemoveGearFromInventory(const Gear& gear) { RemoveGear(gear); }
  static void EquipGear(Gear& gear, bool isEquipped) { gear.IsEquipped = isEquipped; }
  static void EquipNewGear(Gear& gear, bool isEquipped) { EquipGear(gear, isEquipped); }
  static void ChangeEquippedGear(Gear& newGear, Gear& oldGear);

  void CreateNewGearsCustom();  // for editors: one more piece for new players
  void AddCustomInitialGears();
  // Adds a saved player's pieces. A backpack that is still empty gets those for new players first.
  void LoadGearsData(const std::vector<GearState>& states);

  // ---- the backend's items ----
  // Each task is one change, and throws the backend's errors.
  Task<> LevelUpItemAsync(ItemPtr item, int amount = 1) const;
  Task<> EditThisUserGearsLevel(ItemPtr item) const { return LevelUpItemAsync(std::move(item)); }
  Task<> RarityUpItem(std::vector<ItemPtr> items) const;  // to the next rarity in use
  Task<> ConsumeItemsAsync(std::vector<ItemPtr> items, bool consumeAll) const;  // false: one of each
  Task<> ConsumeAllOfAsync(std::vector<ItemPtr> items) const { return ConsumeItemsAsync(std::move(items), true); }
  Task<> ConsumeOneOfEachAsync(std::vector<ItemPtr> items) const { return ConsumeItemsAsync(std::move(items), false); }
  Task<> ConsumeThisUserAGear(ItemPtr item) const { return ConsumeOneOfEachAsync({std::move(item)}); }
  Task<> ConsumeAllGears() const;  // those of CurrentGear
  // What is worn stands in the player's item "user_equipment", beside what runners wear of today's gear.
  Task<> EquipItemAsync(ItemPtr item, GearTypes slot) const;
  Task<> UnequipItemAsync(ItemPtr item, GearTypes slot) const;
  Task<> ChangeItemAsync(ItemPtr itemToEquip, ItemPtr itemToUnequip, GearTypes slot) const;
  Task<> UnequipAllItemAsync() const;

  // ---- the same by the pieces that stand for items; a piece without an item changes nothing ----
  static constexpr int kMaxLevelUpItem = 10;
  Task<> LevelUpItem(Gear gear, int amount = 1) const;
  // Raise a piece's rarity and use up the others, for a price in coins. Return false if nothing could be merged or
  // paid.
  Task<bool> MakeSingleMerge(Gear levelUpItem, std::vector<Gear> consumableItem, int coins = 0) const;
  Task<bool> MakeMultiMerge(std::vector<std::vector<Gear>> autoFusionGearList, int coins = 0) const;  // first: raised
  Task<> EquipItem(Gear gear) const;
  Task<> UnequipItem(Gear gear) const;
  Task<> ChangeItem(Gear gearToEquip, Gear gearToUnequip) const;

  // ---- looking up ----
  const LegacyGearConfig* FromInstanceIdToGearConfig(std::string_view instanceId) const;  // null if unknown
  static std::vector<ItemPtr> TraitsInventoryItems();  // definitions of the catalogue
  // The backend lists no older gear.
  void RegisterAllGears(const std::vector<ItemPtr>&) {}
  void RegisterGearEquipment(const std::vector<ItemPtr>&) {}
  void UpdateGearTableData(const AllGearConfigurationResponse&) {}

 private:
  Task<bool> Merge(std::vector<std::vector<Gear>> groups, int coins, const char* message) const;
  const GearSettings& Rarities() const { return *GearTable_->Settings().Rarities(); }
  ItemProperties NextRarityOf(const IInventoryItem& item) const;

  Ref<GearSystem::GearTable> GearTable_;
  std::vector<Gear> CurrentGear_;
  std::vector<InitialCustomGear> InitialGearsCustomSettings_;
  bool RestartLevelWhenMergingRarityUp_ = false;  // true: a piece of the next rarity begins at level 1
};

}  // namespace Vantor::GearSystem
