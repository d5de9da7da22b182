#pragma once
#include <memory>
#include <string>
#include <utility>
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

// The result when one pet learns a perk from another.
struct PetMergeResult {
  std::string RemovedPerk, GrantedPerk;  // empty if there was none
  std::shared_ptr<const Pets::Pet> MergedPet;  // the recipient before the merge
  std::string RecipientPerks;  // all perks of the recipient afterwards

  bool PerkWasRemoved() const { return !RemovedPerk.empty() && GrantedPerk.empty(); }
  bool PerkAddedToEmptySlot() const { return RemovedPerk.empty() && !GrantedPerk.empty(); }
};

// The player's pets and eggs. The lists follow the backend's items. Each action is one change there, so that nothing is
// paid or used up for a half-done action. Gear is in GearHelper.
class VNTBackpack final : public ScriptableObjectWithPersistentData, public iSaveable {
 public:
  using PetPtr = std::shared_ptr<const Pets::Pet>;

  static void Describe(TypeBuilder<VNTBackpack>& type);
  void SetWallet(Ref<VNTWallet> wallet) { wallet_ = wallet; }  // pays for merges
  Task<> InitializeData() override;
  void ClearData() override {}  // the backend keeps the items

  // Runners, season passes and the game's own records stay: an account does not work without them.
  Task<> ClearInventory();

  const GearSystem::GearFamilies& GearFamilies() const { return *GearFamilies_; }

  // ---- pets ----
  const std::vector<PetPtr>& Pets() const { return Pets_; }
  const std::vector<ItemPtr>& Eggs() const { return Eggs_; }
  PetPtr GetEquippedPet() const;  // null if no pet comes along
  PetPtr TryGetPetByInstanceID(std::string_view id) const;  // null if the player has no such pet
  const Pets::PetsSystemSettings& PetsSystemSettings() const { return *PetsSystemSettings_; }
  const Pets::IPowerDropTableCollection& PerksDropTable() const { return PetPerksDropTable_; }

  Task<> InitializeDropTables();  // call it again when the live flags have changed
  // The backend books a `request` id once; left empty, a random one is made.
  Task<> GiveThisUserPetEggs(std::vector<std::string> eggIds, std::string request = {});
  // The change that GiveThisUserPetEggs sends.
  static Change ChangeForEggs(const std::vector<std::string>& eggIds, std::string request);
  Task<> GiveThisUserPets(std::vector<std::string> petIds);
  Task<> GiveThisUserAPet(std::string petId, bool equip);
  // Call it when the player has been rewarded. If no pet comes along, the last one does so again; new pets are reported
  // to analytics. Callers need not wait.
  Task<> OnItemsRewarded(std::vector<ItemPtr> items, Analytics::EconomyTransactionSource source);
  Task<bool> HatchEggs(std::vector<ItemPtr> eggs);  // returns false if no egg could be hatched
  Task<> EquipPetAsync(PetPtr pet);
  Task<> UnequipPetAsync(PetPtr pet);
  void ReportEquippedPet() const;  // reporting the same pet again by this method counts nothing
  // Ends all waits of these requests with Cancelled. What the backend has booked arrives all the same.
  void CancelSource() { std::exchange(source_, {}).Cancel(); }
  // Throws if the recipient cannot learn a perk of the donor.
  PetMergeResult DonatePerk(const Pets::Pet& donor, const PetPtr& recipient) const;
  // `recipientPerks` come from DonatePerk. The donor is used up. Returns false if the player has too few coins.
  Task<bool> MergePets(PetPtr recipient, PetPtr donor, std::string recipientPerks, int coins, std::string request = {});

 private:
  void OnInventorySystemChanged(InventorySystem& inventory);
  Task<> Choose(std::string pet, bool comes);  // `pet`: an instance id; `comes`: whether the pet comes along
  Task<> SetUpNewPets();
  Entries<ItemProperties> InitializeNewPets(bool equipOldOne);
  ItemProperties InitializePet(const IInventoryItem& pet, std::vector<std::string>& names) const;

  Ref<GearSystem::GearFamilies> GearFamilies_;
  Ref<Pets::PetsSystemSettings> PetsSystemSettings_;
  EReceiveItemProcedure gearProcedureToDo_ = EReceiveItemProcedure::OnlyServer;  // OnlyLocal: the lists stay

  Ref<InventorySystem> inventory_;
  Ref<VNTWallet> wallet_;
  std::vector<PetPtr> Pets_;
  std::vector<ItemPtr> Eggs_;
  Pets::NakamaPowerDropTableCollection PetPerksDropTable_, PetTraitsDropTable_;
  Pets::PetNameGenerator petNames_;
  bool settingUp_ = false;  // true while SetUpNewPets is running
  bool equipsOldOne_ = false;  // whether it equips an older pet if none is equipped and no pet is new
  CancelToken source_;
  // True while another pet is being equipped; the next choice waits, so that it sees the result.
  bool choosing_ = false;
  std::vector<std::string> brokenPets_;  // instance ids of pets whose setup has failed
};

}  // namespace Vantor
