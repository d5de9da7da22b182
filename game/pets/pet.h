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

// A pet that the player owns: an item, and what its kind says. The item's properties are what differs between two pets
// of a kind.
class Pet {
 public:
  // Names of perks and traits stand between commas in these two.
  static constexpr std::string_view ActivePetCategoryName = "ActivePet", PerksInventoryKey = "Perks",
                                    TraitsInventoryKey = "Traits", EquippedInventoryKey = "isEquipped",
                                    DisplayNameInventoryKey = "PetDisplayName",
                                    DefaultPowerForPetWithMissingCorePower = "Trait_ObstacleShield";

  // What the pet does when it helps.
  class CorePetPower {
   public:
    explicit CorePetPower(std::string traitID);  // what is no trait becomes the default one
    const std::string& TraitID() const { return TraitID_; }
    const std::string& TraitNameKey() const { return TraitNameKey_; }
    const std::string& TraitDescKey() const { return TraitDescKey_; }
    const PowersTableEntry* GetPower() const;  // null when the powers table has none

   private:
    std::string TraitID_, TraitNameKey_ = "missing title", TraitDescKey_ = "missing desc";
  };

  Pet(ItemPtr item, const PetData& data);

  const PetData& Data() const { return *Data_; }
  const ItemPtr& Item() const { return Item_; }
  const CorePetPower& CorePower() const { return CorePower_; }

  bool HasName() const;  // not while none could be read
  std::string DisplayName() const;  // without one, that of its kind
  GearSystem::GearRarities Rarity() const;
  bool IsEquipped() const;
  int PerkSlots() const;  // these three throw FormatError for an item without them
  int TraitSlots() const;
  int MergeCost() const;  // coins

  std::vector<std::string> GetPerkNames(bool localize) const;
  std::vector<std::string> GetTraitNames(bool localize) const;
  int GetPetScoreMultiplier() const;  // what its traits add
  void ApplyTraits(IPowerUser& runner) const;  // as a run starts

  static bool ItemIsPet(const IInventoryItem& item) { return item.Category() == ActivePetCategoryName; }
  static bool PetIsInitialized(const IInventoryItem& item);  // it has got its perks, its traits and its name
  static std::string GetPowersTableEntryNameFromTrait(const std::string& traitName);
  static std::string RemoveEmptyEntries(std::string_view names);

 private:
  int Number(std::string_view key) const;

  const PetData* Data_;  // lives as long as the settings
  ItemPtr Item_;
  CorePetPower CorePower_;
};

// Whether a pet can learn from another, which is given up for it.
struct PetMergeUtilities {
  static bool PetHasEmptyPerkSlots(const Pet& pet);
  static std::string TryGetPerkToDonate(const Pet& donor, const Pet& recipient);  // any that it lacks; "" for none
  // The recipient's perks with this one; none when it has no room.
  static std::optional<std::string> TryDonatePerkToEmptySlot(const std::string& perkName, const Pet& recipient);
};

}  // namespace Vantor::Pets
