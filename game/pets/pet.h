#pragma once
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "game/gear/gear_types.h"
#include "game/pets/pets_system_settings.h"
#include "services/backend/inventory_system.h"

namespace Ostrel::Nembra::RunnerMode {
class IPowerUser;
struct PowersTableEntry;
}  // namespace Ostrel::Nembra::RunnerMode

namespace Vantor::Pets {

// A pet that the player owns. PetData describes its kind; the properties of its item hold what differs between two pets
// of a kind.
class Pet {
 public:
  // PerksInventoryKey and TraitsInventoryKey name properties with comma-separated lists.
  static constexpr std::string_view ActivePetCategoryName = "ActivePet", PerksInventoryKey = "Perks",
                                    TraitsInventoryKey = "Traits", EquippedInventoryKey = "isEquipped",
                                    DisplayNameInventoryKey = "PetDisplayName",
                                    DefaultPowerForPetWithMissingCorePower = "Trait_ObstacleShield";

  // The power of an active pet.
  class CorePetPower {
   public:
    explicit CorePetPower(std::string traitID);  // falls back to the default power if the id is not a trait
    const std::string& TraitID() const { return TraitID_; }
    const std::string& TraitNameKey() const { return TraitNameKey_; }
    const std::string& TraitDescKey() const { return TraitDescKey_; }
    const PowersTableEntry* GetPower() const;  // null if the powers table has no such power

   private:
    std::string TraitID_, TraitNameKey_ = "missing title", TraitDescKey_ = "missing desc";
  };

  Pet(ItemPtr item, const PetData& data);

  const PetData& Data() const { return *Data_; }
  const ItemPtr& Item() const { return Item_; }
  const CorePetPower& CorePower() const { return CorePower_; }

  bool HasName() const;  // false while the item has no valid name
  std::string DisplayName() const;  // falls back to the name of the kind
  std::string DescriptionOfHelp(float multiplier) const;  // of the core power; multiplier: of the seconds it lasts
  GearSystem::GearRarities Rarity() const;
  bool IsEquipped() const;
  bool IsActive() const { return ItemIsPet(*Item_); }
  Ref<PetController> ControllerTemplate() const { return Data_->ControllerTemplate; }
  int PerkSlots() const;  // these three throw FormatError if the item lacks the property
  int TraitSlots() const;
  int MergeCost() const;  // price in coins

  std::vector<std::string> GetPerkNames(bool localize) const;
  std::vector<std::string> GetTraitNames(bool localize) const;
  std::vector<const PowersTableEntry*> TraitPowers() const;
  int GetPetScoreMultiplier() const;  // sum of the multipliers from the pet's traits
  std::string ToString() const;  // for the log: the item's name, perks and traits, each on a line of its own
  void ApplyTraits(IPowerUser& runner) const;  // call at the start of a run

  static bool ItemIsPet(const IInventoryItem& item) { return item.Category() == ActivePetCategoryName; }
  static bool PetIsInitialized(const IInventoryItem& item);  // whether the item has its perks, traits and name
  static std::string GetPowersTableEntryNameFromTrait(const std::string& traitName);
  static std::string RemoveEmptyEntries(std::string_view names);

 private:
  int Number(std::string_view key) const;

  const PetData* Data_;  // owned by the settings asset
  ItemPtr Item_;
  CorePetPower CorePower_;
};

// One pet learns a perk from another one, which is given up for it.
struct PetMergeUtilities {
  static bool PetHasEmptyPerkSlots(const Pet& pet);
  // Any perk that the recipient lacks, or "".
  static std::string TryGetPerkToDonate(const Pet& donor, const Pet& recipient);
  // Returns the recipient's perks including the new one, or nothing if all slots are full.
  static std::optional<std::string> TryDonatePerkToEmptySlot(const std::string& perkName, const Pet& recipient);
};

}  // namespace Vantor::Pets
