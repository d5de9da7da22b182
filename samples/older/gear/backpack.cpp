/*
 * Keeps the list of older gear pieces on this device and builds pieces from the gear table. Saved
 * states and the settings for new players both pass through PieceOf, which looks up the kind and
 * adds its gear type. The pieces lie by value in one vector, so adding or removing one can
 * invalidate pointers and references to the others. Of the changes made here, only SetCurrentGear
 * raises OnCurrentGearChange.
 */
#include "samples/older/gear/backpack.h"

#include <algorithm>
#include <iterator>

#include "engine/text/format.h"

namespace Vantor::GearSystem {

void InitialCustomGear::Describe(TypeBuilder<InitialCustomGear>& type) {
  type.Field("GearTable", &InitialCustomGear::GearTable)
      .Field("GearID", &InitialCustomGear::GearID)
      .Field("GearRarity", &InitialCustomGear::GearRarity)
      .Field("GearLevel", &InitialCustomGear::GearLevel)
      .Field("IsEquipped", &InitialCustomGear::IsEquipped);
}

std::vector<std::pair<std::string, int>> InitialCustomGear::GetGearsOptionsList() const {
  std::vector<std::pair<std::string, int>> options;
  // An option reads like "12_Boots", paired with 12. GearTable must be set first, as
  // CreateNewGearsCustom does for new entries.
  for (const LegacyGearConfig& kind : GearTable->GetAllGears())
    options.emplace_back(Format("{0}_{1}", kind.ID, kind.Name), kind.ID);
  return options;
}

void Backpack::Describe(TypeBuilder<Backpack>& type) {
  type.Field("GearTable", &Backpack::GearTable_)
      .Field("Inventory", &Backpack::CurrentGear_)
      .Field("InitialGearsCustomSettings", &Backpack::InitialGearsCustomSettings_)
      .Field("bRestartLevelWhenMergingRarityUp", &Backpack::RestartLevelWhenMergingRarityUp_);
}

void Backpack::SetCurrentGear(std::vector<Gear> gear) {
  CurrentGear_ = std::move(gear);
  OnCurrentGearChange();
}

const Gear* Backpack::GetEquippedGearByType(GearTypes type) const {
  const auto isWorn = [=](const Gear& gear) { return gear.IsEquipped && gear.GearType == type; };
  const auto found = std::ranges::find_if(CurrentGear_, isWorn);
  // Points into CurrentGear_, so use it before the list changes. If several pieces of the type are
  // worn, the first one counts.
  return found == CurrentGear_.end() ? nullptr : &*found;
}

void Backpack::RemoveGear(const Gear& gear) {
  const auto found = std::ranges::find(CurrentGear_, gear);
  if (found != CurrentGear_.end()) CurrentGear_.erase(found);
}

void Backpack::ChangeEquippedGear(Gear& newGear, Gear& oldGear) {
  // The old piece goes first, so that a call with the same piece twice leaves it equipped.
  EquipGear(oldGear, false);
  EquipGear(newGear, true);
}

// ---- the first pieces ----

void Backpack::CreateNewGearsCustom() { InitialGearsCustomSettings_.push_back({.GearTable = GearTable_}); }

// Throws if the table has no such kind.
static Gear PieceOf(const GearTable& table, GearState state) {
  const LegacyGearConfig* const kind = table.GetGearById(state.ID);
  if (!kind) throw NotFound(Format("There is no older gear {0}", state.ID));
  // A piece that is not acquired yet takes the table's starting values. Its saved rarity and level
  // are dropped, and fields that are not listed here fall back to their defaults.
  if (!state.IsAcquired) {
    state = {.ID = kind->ID, .Rarity = kind->InitialRarity, .Level = kind->InitialLevel, .IsEnabled = kind->IsEnabled};
  }
  return {state, kind->GearType};
}

void Backpack::AddCustomInitialGears() {
  for (const InitialCustomGear& first : InitialGearsCustomSettings_) {
    // The kind may be null here. It is checked below, so that an unknown id reaches PieceOf and
    // ends in its NotFound.
    const LegacyGearConfig* const kind = GearTable_->GetGearById(first.GearID);
    AddGearToInventory(PieceOf(*GearTable_, {.ID = first.GearID,
                                             .Rarity = first.GearRarity,
                                             .Level = first.GearLevel,
                                             .IsEquipped = first.IsEquipped,
                                             .IsEnabled = kind && kind->IsEnabled,
                                             .IsAcquired = true}));
  }
}

void Backpack::LoadGearsData(const std::vector<GearState>& states) {
  if (CurrentGear_.empty() || states.empty()) AddCustomInitialGears();
  // Appends behind the pieces that are already there. An unknown id throws midway and leaves the
  // pieces before it in the list.
  std::ranges::transform(states, std::back_inserter(CurrentGear_),
                         [this](const GearState& state) { return PieceOf(*GearTable_, state); });
}

}  // namespace Vantor::GearSystem
