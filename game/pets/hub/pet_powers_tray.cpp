/*
 * Fills a container with one icon for each perk or trait of a pet and lets the icons pulse one
 * after the other. Both Show methods first clean up, then add the powers and at last the empty
 * slots. Icons_ holds the icons in that order, and the shine walks through the same list.
 */
#include "game/pets/hub/pet_powers_tray.h"

#include <utility>

#include "engine/ui/text/texts.h"
#include "game/characters/dovu_perk_helper.h"
#include "game/perks/perks_meta_manager.h"

namespace Vantor::UI {

using Perks::DovuPerkHelper;

void PetPowersTray::Describe(TypeBuilder<PetPowersTray>& type) {
  type.Field("IconTemplate", &PetPowersTray::IconTemplate_)
      .Field("Container", &PetPowersTray::Container_)
      .Field("ShineCascadeDelay", &PetPowersTray::ShineCascadeDelay_)
      .Field("ShineOnEmptySlots", &PetPowersTray::ShineOnEmptySlots_);
}

void PetPowersTray::ShowPerks(const Pets::Pet& pet, UI_Tooltip* tooltip, bool showEmptySlots) {
  Cleanup();
  for (const Perks::PerkWrapper& perk : Perks::PerksMetaManager::GetPetPerks(pet.Item()))
    AddIcon().Initialize(perk, tooltip);
  // The first loop has no icon for names that the lookup doesn't know, so they are added here as
  // missing.
  for (const std::string& name : pet.GetPerkNames(false))
    if (!DovuPerkHelper::LookupPerkOfPower(name)) AddIcon().InitializeMissing(name, tooltip);
  if (showEmptySlots) AddEmptySlots(pet.PerkSlots(), "Pets_EmptyPerk", tooltip);
}

void PetPowersTray::ShowTraits(const Pets::Pet& pet, UI_Tooltip* tooltip, bool showEmptySlots) {
  Cleanup();
  for (const std::string& name : pet.GetTraitNames(false)) {
    const auto* const trait = DovuPerkHelper::LookupTrait(name);
    trait ? AddIcon().Initialize(*trait, tooltip) : AddIcon().InitializeMissing(name, tooltip);
  }
  if (showEmptySlots) AddEmptySlots(pet.TraitSlots(), "Pets_EmptyTrait", tooltip);
}

void PetPowersTray::Cleanup() {
  // Must come before the list is cleared: the routine may be suspended in the middle of its loop
  // over Icons_.
  StopCascadingShine();
  Icons_.clear();
  Container_->DestroyChildren();
}

MergeablePetPowerIcon& PetPowersTray::AddIcon() {
  return *Icons_.emplace_back(&Instantiate(*IconTemplate_, Container_.Get()));
}

void PetPowersTray::AddEmptySlots(int places, const char* text, UI_Tooltip* tooltip) {
  while (static_cast<int>(Icons_.size()) < places) AddIcon().InitializeEmpty(texts->Find(text), tooltip);
}

void PetPowersTray::PlayCascadingShine() {
  // A second call during the shine changes nothing, because the flag is already true.
  if (!std::exchange(CascadingShinePlaying_, true)) StartRoutine(cascade_, Shine());
}

Routine PetPowersTray::Shine() {
  for (const auto& icon : Icons_) {
    if (icon->IsEmpty() && !ShineOnEmptySlots_) continue;
    icon->PlayLoopingShinePulse();
    // Without a delay the icons start to pulse together.
    if (ShineCascadeDelay_ > 0) co_await RealSeconds(ShineCascadeDelay_);
  }
}

void PetPowersTray::StopCascadingShine() {
  if (!std::exchange(CascadingShinePlaying_, false)) return;
  cascade_.Stop();
  for (const auto& icon : Icons_) icon->StopLoopingShinePulse();
}

}  // namespace Vantor::UI
