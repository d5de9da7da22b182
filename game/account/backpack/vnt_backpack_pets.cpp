// The pets and eggs in the backpack.
#include <algorithm>

#include "engine/data/json_text.h"
#include "engine/log/log.h"
#include "engine/text/numbers.h"
#include "framework/events/game_event_system.h"
#include "framework/json/fetch_flag.h"
#include "framework/objects/busy.h"
#include "framework/objects/service_locator.h"
#include "game/account/backpack/vnt_backpack.h"
#include "game/account/records/number_on_record.h"
#include "game/analytics/companion_events.h"
#include "game/game_events.h"
#include "game/pets/pet_egg_drop_tables.h"

namespace Vantor {

using Pets::Pet;

// The mark is a number, 1 for the pet that comes along and 0 for the others. InitializeNewPets
// replaces all of Numbers with this result, so it relies on Numbers holding nothing else.
static ItemProperties Equipped(bool isEquipped) {
  return {.Numbers = {{std::string(Pet::EquippedInventoryKey), isEquipped ? 1. : 0.}}};
}

// Each occurrence adds 1, so the ids a, b, a ask for two of a and one of b.
static Amounts Counted(const std::vector<std::string>& ids) {
  Amounts counts;
  for (const std::string& id : ids) Increase(counts, id, 1);
  return counts;
}

// Takes the first pet marked as equipped. The shared pointer outlives a rebuild of Pets_, but may
// then be out of date.
VNTBackpack::PetPtr VNTBackpack::GetEquippedPet() const {
  const auto found = std::ranges::find_if(Pets_, [](const PetPtr& pet) { return pet->IsEquipped(); });
  return found == Pets_.end() ? nullptr : *found;
}
VNTBackpack::PetPtr VNTBackpack::TryGetPetByInstanceID(std::string_view id) const {
  const auto found = std::ranges::find_if(Pets_, [=](const PetPtr& pet) { return pet->Item()->InstanceId() == id; });
  return found == Pets_.end() ? nullptr : *found;
}

Task<> VNTBackpack::InitializeDropTables() {
  using Tables = std::vector<Pets::PowerDropTableInfoRaw>;
  // A flag that gives no value leaves its table as it was, so calling this again does not empty
  // tables loaded earlier.
  if (const auto perks = co_await FetchFlag<Tables>("RavAdod-PerkDropTables")) PetPerksDropTable_.Populate(*perks);
  if (const auto traits = co_await FetchFlag<Tables>("RavAdod-TraitDropTables")) PetTraitsDropTable_.Populate(*traits);
  const auto names = co_await FetchFlag<std::vector<Pets::PetNameGroupRaw>>("RavAdod-PetNameGroups");
  if (names) petNames_.Populate(*names);
  PetPerksDropTable_.SetFallbackTable(PetsSystemSettings_->PerkDropTables());
  PetTraitsDropTable_.SetFallbackTable(PetsSystemSettings_->TraitDropTables());
}

// ---- new pets ----

// Rolls the perks, traits and name of a new pet. Properties that it already has stay.
ItemProperties VNTBackpack::InitializePet(const IInventoryItem& pet, std::vector<std::string>& names) const {
  const auto& catalog = inventory_->Catalog();
  // The pet's Id is matched with the Name of a catalogue entry, which tells the groups to roll
  // from.
  const auto kind = std::ranges::find(catalog, pet.Id(), [](const ItemPtr& entry) { return entry->Name(); });
  if (kind == catalog.end()) throw NotFound("The catalogue has no pet with the name " + pet.Id());
  // A missing property throws. InitializeNewPets catches that, gives up this pet and goes on with
  // the others.
  const auto property = [&](std::string_view key) {
    if (const auto value = (*kind)->StringProperty(key)) return *value;
    throw NotFound(pet.Id() + " has no " + std::string(key));
  };
  const auto rolls = ParseNumber<int>(property("TraitSlots"));
  if (!rolls) throw FormatError(pet.Id() + " has no number of traits: " + property("TraitSlots"));

  ItemProperties properties;
  // The maker runs only for a missing property, so an existing perk is not rolled again and a
  // group is demanded only when needed.
  const auto fill = [&](std::string_view key, auto make) {
    if (!pet.StringProperty(key)) Put(properties.Strings, key, make());
  };
  fill(Pet::PerksInventoryKey, [&] { return RollPowersOnTable(1, property("PerkGroup"), PetPerksDropTable_); });
  fill(Pet::TraitsInventoryKey, [&] { return RollPowersOnTable(*rolls, property("TraitGroup"), PetTraitsDropTable_); });
  if (!Pets::PetNameGenerator::IsName(pet.StringProperty(Pet::DisplayNameInventoryKey))) {
    // The new name joins the list at once, so that the next pet of the same pass is named with it
    // in view. InitializeNewPets also reads it back from the end of the list.
    names.push_back(petNames_.GetPetName(property("DisplayNameGroup"), names));
    Put(properties.Strings, Pet::DisplayNameInventoryKey, names.back());
  }
  if (!pet.NumericProperty(Pet::EquippedInventoryKey)) properties.Numbers = Equipped(false).Numbers;
  return properties;
}

// Works out the changes for one pass and sends nothing itself. A pet is taken up if it is not
// initialised or still lacks a name, and left out if its setup has failed before.
Entries<ItemProperties> VNTBackpack::InitializeNewPets(bool equipOldOne) {
  Entries<ItemProperties> updates;
  std::vector<std::string> names;
  for (const PetPtr& pet : Pets_) names.push_back(pet->DisplayName());
  bool nobodyHelps = !GetEquippedPet();
  for (const PetPtr& pet : Pets_) {
    const IInventoryItem& item = *pet->Item();
    const bool isNew = !Pet::PetIsInitialized(item);
    const bool waitsForName = !isNew && !pet->HasName();
    if (!(isNew || waitsForName) || std::ranges::find(brokenPets_, item.InstanceId()) != brokenPets_.end()) continue;
    try {
      ItemProperties properties = InitializePet(item, names);
      // Without this skip a pet that gets no name would be in every pass, the updates would never
      // be empty and SetUpNewPets would not end.
      if (waitsForName && !Pets::PetNameGenerator::IsName(names.back())) continue;  // there is still no name for it
      // The first new pet takes the free place, and the exchange keeps later ones from taking it
      // too. It comes after InitializePet, so a failing pet does not use it up: if A throws, B
      // comes along.
      if (isNew && std::exchange(nobodyHelps, false)) properties.Numbers = Equipped(true).Numbers;
      updates.emplace_back(item.InstanceId(), std::move(properties));
    } catch (const std::exception& error) {
      LogError("A new pet is left as it is. " + std::string(error.what()));
      // Remembered so that later passes skip the pet instead of failing and logging again at each
      // inventory change.
      brokenPets_.push_back(item.InstanceId());
    }
  }
  if (nobodyHelps && equipOldOne && !Pets_.empty()) {
    updates.emplace_back(Pets_.back()->Item()->InstanceId(), Equipped(true));
  }
  return updates;
}

// Runs passes until one finds nothing to change. A call made meanwhile returns at once; its pets
// are caught by the next pass, as inventory changes refresh Pets_ during the update.
Task<> VNTBackpack::SetUpNewPets() {
  if (settingUp_) co_return;  // the running setup continues until no new pet is left
  const Busy busy(settingUp_);
  for (;;) {
    // An equip in progress may not show in Pets_ yet, and a second pet could be marked. Holding
    // the flag through the update makes Choose wait in turn.
    co_await Until([this] { return !choosing_; });
    const Busy choosing(choosing_);
    const auto isNew = [](const PetPtr& pet) { return !Pet::PetIsInitialized(*pet->Item()); };
    const auto news = std::ranges::count_if(Pets_, isNew);
    // The wish to equip an older pet is used up here; one made during the update is left for the
    // next pass.
    Entries<ItemProperties> updates = InitializeNewPets(std::exchange(equipsOldOne_, false));
    if (updates.empty()) co_return;
    const bool nobodyHelped = !GetEquippedPet();
    co_await Cancellable(inventory_->Update(std::move(updates)), source_);
    // Counted last: after a failed update the same pets are still new.
    NewPets.Set(NewPets.Get() + static_cast<int>(news));
    if (nobodyHelped) ReportEquippedPet();
  }
}

Task<> VNTBackpack::OnItemsRewarded(std::vector<ItemPtr> items, Analytics::EconomyTransactionSource source) {
  equipsOldOne_ = true;
  SetUpNewPets();
  if (source == Analytics::EconomyTransactionSource::Unspecified) co_return;
  co_await Until([this] { return !settingUp_; });  // the perks and traits of the new pets are rolled then
  for (const ItemPtr& item : items) {
    // Looked up anew after the wait, as the setup's update rebuilds Pets_. Rewards that are not
    // pets give null and are passed over.
    const PetPtr pet = TryGetPetByInstanceID(item->InstanceId());
    if (!pet) continue;
    Analytics::PetEarnEvent event;
    event.PetId = pet->Item()->Id();
    event.Source = NameOfEnum(source);
    event.Rarity = NameOfEnum(pet->Rarity());
    event.Perk = pet->Item()->StringProperty(Pet::PerksInventoryKey).value_or("");
    event.Trait = pet->Item()->StringProperty(Pet::TraitsInventoryKey).value_or("");
    event.LogEvent();
  }
}

Change VNTBackpack::ChangeForEggs(const std::vector<std::string>& eggIds, std::string request) {
  return {.GrantItems = Counted(eggIds), .RequestId = std::move(request)};
}
Task<> VNTBackpack::GiveThisUserPetEggs(std::vector<std::string> eggIds, std::string request) {
  if (eggIds.empty()) co_return;
  const Change change = ChangeForEggs(eggIds, std::move(request));
  co_await Cancellable(Services().Resolve<NakamaSystem>().ApplySurely(change), source_);
}

Task<> VNTBackpack::GiveThisUserPets(std::vector<std::string> petIds) {
  if (petIds.empty()) co_return;
  co_await Cancellable(inventory_->Grant(Counted(petIds)), source_);  // triggers SetUpNewPets
  co_await Until([this] { return !settingUp_; });
}

Task<> VNTBackpack::GiveThisUserAPet(std::string petId, bool equip) {
  const ChangeResult given = co_await Cancellable(inventory_->Grant({{petId, 1}}), source_);
  co_await Until([this] { return !settingUp_; });
  // The answer names the new instance, which tells this pet from others of its kind that the
  // player already has.
  const PetPtr pet = given.GrantedInstances.empty() ? nullptr : TryGetPetByInstanceID(given.GrantedInstances.front());
  if (!pet) throw InvalidArgument("Failed to create pet with id " + petId);
  // The setup may have equipped the new pet already if none came along before.
  if (!equip || pet->IsEquipped()) co_return;
  co_await EquipPetAsync(pet);
  GameEventSystem::Report(MetaGameEvents::PetEquipped, 1, 0);
}

// Rolls one pet for each egg whose group has a table; other eggs are logged and kept. Of three
// eggs with one unknown group, two are used up for two pets. A refused payment also gives false.
Task<bool> VNTBackpack::HatchEggs(std::vector<ItemPtr> eggs) {
  const auto tables = co_await Pets::PetEggDropTableCollection::GetOrCreateCollection();
  SystemRandomRandomNumberGenerator random;
  std::vector<std::string> pets, used;
  for (const ItemPtr& egg : eggs) {
    const std::string group = egg->StringProperty("value").value_or("");
    if (const auto table = tables->GetTableByName(group)) {
      pets.push_back(table->GetRandomEggID(random));
      used.push_back(egg->InstanceId());
    } else {
      LogError("Failed to hatch egg. Could not find an egg group " + group);
    }
  }
  if (pets.empty()) co_return false;
  const Task<Payment> paid = wallet_->Pay({.GrantItems = Counted(pets), .ConsumeInstances = Counted(used)});
  if (!co_await Cancellable(paid, source_)) co_return false;
  co_await Until([this] { return !settingUp_; });
  GameEventSystem::Report(MetaGameEvents::EggHatched, static_cast<float>(used.size()), 0);
  co_return true;
}

// ---- who comes along ----

void VNTBackpack::ReportEquippedPet() const {
  if (const PetPtr pet = GetEquippedPet())
    GameEventSystem::Report(MetaGameEvents::PetEquipped, {1.f, 0.f, pet->Item()->InstanceId() + " comes along"});
}

Task<> VNTBackpack::EquipPetAsync(PetPtr pet) { return Choose(pet->Item()->InstanceId(), true); }
Task<> VNTBackpack::UnequipPetAsync(PetPtr pet) { return Choose(pet->Item()->InstanceId(), false); }

// Takes an id and not a pet, because an inventory change during the wait rebuilds Pets_ with new
// objects. If A is equipped and B is chosen, one update sets A to 0 and B to 1. Unequipping B
// leaves A alone.
Task<> VNTBackpack::Choose(std::string pet, bool comes) {
  co_await Until([this] { return !choosing_; });
  const Busy choosing(choosing_);
  Entries<ItemProperties> updates;
  for (const PetPtr& one : Pets_) {
    const std::string& id = one->Item()->InstanceId();
    const bool changes = id == pet ? one->IsEquipped() != comes : comes && one->IsEquipped();
    if (changes) updates.emplace_back(id, Equipped(id == pet && comes));
  }
  if (updates.empty()) co_return;
  try {
    co_await Cancellable(inventory_->Update(std::move(updates)), source_);
  } catch (...) {
    LogException(std::current_exception(), "Exception in EquipItemAsync UpdateItemsAsync");
    throw;
  }
}

// ---- one learns from another ----

PetMergeResult VNTBackpack::DonatePerk(const Pet& donor, const PetPtr& recipient) const {
  // Only works out the result; MergePets carries it out with the RecipientPerks returned here.
  // RemovedPerk stays empty, so PerkAddedToEmptySlot is true for each result.
  const std::string perk = Pets::PetMergeUtilities::TryGetPerkToDonate(donor, *recipient);
  const auto perks = Pets::PetMergeUtilities::TryDonatePerkToEmptySlot(perk, *recipient);
  if (perk.empty() || !perks) {
    throw InvalidOperation("Failed to donate a perk from " + donor.DisplayName() + " to " + recipient->DisplayName());
  }
  return {.GrantedPerk = perk, .MergedPet = recipient, .RecipientPerks = *perks};
}

Task<bool> VNTBackpack::MergePets(PetPtr recipient, PetPtr donor, std::string recipientPerks, int coins,
                                  std::string request) {
  // A pet merged with itself would be used up as its own donor, so this is refused before anything
  // is sent.
  if (recipient->Item()->InstanceId() == donor->Item()->InstanceId()) co_return false;
  Change change{.ConsumeInstances = {{donor->Item()->InstanceId(), 1}}, .RequestId = std::move(request)};
  const ItemPtr pet = recipient->Item();
  const std::string perks(Pet::PerksInventoryKey);
  // Was holds the perks read from the recipient, empty if it has none, and Updates the new ones
  // under the same instance and key.
  change.Was = {{pet->InstanceId(), {.Strings = {{perks, pet->StringProperty(perks).value_or("")}}}}};
  change.Updates = {{pet->InstanceId(), {.Strings = {{perks, recipientPerks}}}}};
  // The price is a negative amount, 50 coins as -50. A free merge has no currency entry.
  if (coins > 0) change.Currencies = {{wallet_->CoinsCurrencyID, -coins}};
  try {
    if (!co_await Cancellable(wallet_->Pay(std::move(change)), source_)) co_return false;
  } catch (...) {
    LogException(std::current_exception(), "Exception in MergePets");
    throw;
  }
  GameEventSystem::Report(MetaGameEvents::PetMerged, 1, 0);
  Analytics::PetMergeEvent event;
  event.Pet = recipient->DisplayName();
  event.Rarity = NameOfEnum(recipient->Rarity());
  event.Perk = recipientPerks;
  event.Trait = ToJson(recipient->GetTraitNames(false));
  event.LogEvent();
  co_return true;
}

}  // namespace Vantor
