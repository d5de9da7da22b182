#pragma once
#include <memory>
#include <string>
#include <vector>

#include "engine/data/event.h"
#include "engine/routines/task.h"
#include "game/account/purse/vnt_wallet.h"
#include "game/analytics/economy_transaction_source.h"
#include "game/gear/gear_families.h"
#include "game/pets/pet.h"
#include "game/pets/pet_name_generator.h"
#include "services/backend/inventory_system.h"

namespace Vantor {

// What one pet has learnt from another.
struct PetMergeResult {
  std::string RemovedPerk, GrantedPerk;  // empty for none
  std::shared_ptr<const Pets::Pet> MergedPet;  // as it was
  std::string RecipientPerks;  // all that it has afterwards

  bool PerkWasRemoved() const { return !RemovedPerk.empty() && GrantedPerk.empty(); }
  bool PerkAddedToEmptySlot() const { return RemovedPerk.empty() && !GrantedPerk.empty(); }
};

// The player's pets and eggs: items of the backend, which these lists follow. Whatever takes several steps there is one
// change, so that nothing is paid or used up in vain. Gear is asked of GearHelper.
class VNTBackpack final : public DataAsset {
 public:
  using PetPtr = std::shared_ptr<const Pets::Pet>;

  static void Describe(TypeBuilder<VNTBackpack>& type);
  Task<> InitializeData(Ref<VNTWallet> wallet);  // once the player is signed in; a second time does nothing

  const GearSystem::GearFamilies& GearFamilies() const { return *GearFamilies_; }

  // ---- pets ----
  const std::vector<PetPtr>& Pets() const { return Pets_; }
  const std::vector<ItemPtr>& Eggs() const { return Eggs_; }
  PetPtr GetEquippedPet() const;  // null for none
  PetPtr TryGetPetByInstanceID(std::string_view id) const;  // null for none
  const Pets::PetsSystemSettings& PetsSystemSettings() const { return *PetsSystemSettings_; }
  const Pets::IPowerDropTableCollection& PerksDropTable() const { return PetPerksDropTable_; }

  Task<> InitializeDropTables();  // again when live data has changed
  Task<> GiveThisUserPetEggs(std::vector<std::string> eggIds);
  Task<> GiveThisUserPets(std::vector<std::string> petIds);
  Task<> GiveThisUserAPet(std::string petId, bool equip);
  // Counts those among new items. Nobody has to wait for it.
  Task<> TellOfNewPets(std::vector<ItemPtr> items, Analytics::EconomyTransactionSource source);
  Task<bool> HatchEggs(std::vector<ItemPtr> eggs);  // false when none could be
  Task<> EquipPetAsync(PetPtr pet);
  Task<> UnequipPetAsync(PetPtr pet);
  PetMergeResult DonatePerk(const Pets::Pet& donor, const PetPtr& recipient) const;  // throws when it cannot learn
  // With the perks that DonatePerk gave. The donor goes. False when there are too few coins.
  Task<bool> MergePets(PetPtr recipient, PetPtr donor, std::string recipientPerks, int coins);

 private:
  void OnInventorySystemChanged(InventorySystem& inventory);
  Task<> Choose(std::string pet, bool comes);  // by instance id
  Task<> SetUpNewPets(bool equipOldOne);  // when nobody comes along and there is no new one
  Entries<ItemProperties> InitializeNewPets(bool equipOldOne);
  ItemProperties InitializePet(const IInventoryItem& pet, std::vector<std::string>& names) const;

  Ref<GearSystem::GearFamilies> GearFamilies_;
  Ref<Pets::PetsSystemSettings> PetsSystemSettings_;

  Ref<InventorySystem> inventory_;
  Ref<VNTWallet> wallet_;
  std::vector<PetPtr> Pets_;
  std::vector<ItemPtr> Eggs_;
  Pets::NakamaPowerDropTableCollection PetPerksDropTable_, PetTraitsDropTable_;
  Pets::PetNameGenerator petNames_;
  bool settingUp_ = false;  // new pets
  bool choosing_ = false;  // who comes along: the next choice waits, and sees this one
  std::vector<std::string> brokenPets_;  // that cannot be set up
};

}  // namespace Vantor
