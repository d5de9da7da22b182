/*
 * Puts a merge price and a hold button on a pet's card. Selecting the card compares the price with
 * the player's coins and unlocks the button if they suffice. Holding hides the frame and runs a
 * shine over the perks; letting go early undoes both. No merge happens here: the page that owns
 * the card listens to OnClicked and to the button's OnHoldComplete.
 */
#include "game/pets/hub/donor_pet_info_card.h"

#include "engine/errors/errors.h"
#include "engine/ui/text/texts.h"
#include "game/account/player/vnt_player_data.h"
#include "game/ui/widgets/look_ready.h"

namespace Vantor::UI {

void DonorPetInfoCard::Describe(TypeBuilder<DonorPetInfoCard>& type) {
  type.Field("Card", &DonorPetInfoCard::Card_)
      .Field("MergeText", &DonorPetInfoCard::MergeText_)
      .Field("MergeReadyText", &DonorPetInfoCard::MergeReadyText_)
      .Field("LowCurrencyText", &DonorPetInfoCard::LowCurrencyText_)
      .Field("MergeCost", &DonorPetInfoCard::MergeCost_)
      .Field("LowCurrencyTextColor", &DonorPetInfoCard::LowCurrencyTextColor_)
      .Field("HoldToPressButton", &DonorPetInfoCard::HoldToPressButton_)
      .Field("CardAnimation", &DonorPetInfoCard::CardAnimation_)
      .Field("HideMergeFrameClip", &DonorPetInfoCard::HideMergeFrameClip_)
      .Field("ShowMergeFrameClip", &DonorPetInfoCard::ShowMergeFrameClip_);
}

void DonorPetInfoCard::OnCreate() {
  Card_->SelectButton().Clicked.Add(this, [this] { OnClicked(); });
  HoldToPressButton_->OnHoldStarted.Add(this, &DonorPetInfoCard::HandleHoldButtonStarted);
  HoldToPressButton_->OnHoldFailed.Add(this, &DonorPetInfoCard::HandleHoldButtonFailed);
  // A completed hold stops the shine but leaves the frame hidden, because the clip that brings it
  // back belongs to a failed hold.
  HoldToPressButton_->OnHoldComplete.Add(this, [this] { Card_->PerkTray().StopCascadingShine(); });
  SetCanBeHeld(false);
}

// Works out the price anew on every call, so calling it on a card that is already selected
// refreshes the button after the player's coins have changed.
void DonorPetInfoCard::Select() {
  SetCanBeHeld(UpdateMergeCost());
  Card_->Select();
}

void DonorPetInfoCard::Deselect() {
  SetCanBeHeld(false);
  Card_->Deselect();
}

// The price comes from the equipped pet, not from the pet on this card, so all donors show the
// same one. Having exactly the price is enough: at a cost of 500, 500 coins suffice and 499 do
// not. Without an equipped pet the texts stay as they were and the result is false, which makes
// Select lock the button.
bool DonorPetInfoCard::UpdateMergeCost() {
  const VNTPlayerData& player = *VNTPlayerData::Instance();
  const auto equipped = player.Backpack().GetEquippedPet();
  if (!equipped) return false;  // it was sent home in a popup over this page
  const int cost = equipped->MergeCost();
  const bool suffices = player.Wallet().Coins() >= cost;
  MergeCost_->SetText(std::to_string(cost));
  MergeCost_->SetColour(suffices ? Colour() : LowCurrencyTextColor_);
  MergeText_->SetText(texts->Find(suffices ? MergeReadyText_ : LowCurrencyText_));
  return suffices;
}

// Leaves the hold button as it is; Select decides about that one, because it also depends on the
// coins.
void DonorPetInfoCard::EnableInteraction() {
  Card_->SelectButton().SetInteractable(true);
  Card_->SetDisableOverlayVisible(false);
}

// Locks the hold button too, since the card may be the selected one.
void DonorPetInfoCard::DisableInteraction(bool showDisableOverlay) {
  SetCanBeHeld(false);
  Card_->SelectButton().SetInteractable(false);
  Card_->SetDisableOverlayVisible(showDisableOverlay);
}

// The name must not be empty: an empty slot's icon has an empty PowerName and would match.
MergeablePetPowerIcon& DonorPetInfoCard::GetIconBy(const std::string& perkName) const {
  auto* const icon = Card_->PerkTray().FindIconWith([&](const auto& one) { return one.PowerName() == perkName; });
  if (icon) return *icon;
  throw NotFound("DonorPetInfoCard power " + perkName + " could not be found in " + Owner().Name());
}

void DonorPetInfoCard::HandleHoldButtonStarted() {
  CardAnimation_->Play(HideMergeFrameClip_);
  Card_->PerkTray().PlayCascadingShine();
}

void DonorPetInfoCard::HandleHoldButtonFailed() {
  CardAnimation_->Play(ShowMergeFrameClip_);
  Card_->PerkTray().StopCascadingShine();
}

void DonorPetInfoCard::SetCanBeHeld(bool on) {
  HoldToPressButton_->SetInteractable(on);
  LookReady(*HoldToPressButton_, on);
}

}  // namespace Vantor::UI
