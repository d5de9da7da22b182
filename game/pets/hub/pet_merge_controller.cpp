/*
 * Runs the page where the equipped pet learns a perk from another pet, which is given up for it.
 * PopulateView fills the cards and selects the first donor that has something to teach;
 * LastSelectedDisplay_ is the one donor that can be merged. A completed hold leads to MergeDonor,
 * which pays, plays the fanfare and judges the remaining donors anew. If the purchase fails, the
 * player's data is loaded again and the page is rebuilt. After the last donor the page leaves
 * through its own back button.
 */
#include "game/pets/hub/pet_merge_controller.h"

#include <algorithm>

#include "engine/log/log.h"
#include "engine/text/format.h"
#include "engine/ui/scroll_view.h"
#include "engine/ui/text/texts.h"
#include "framework/objects/service_locator.h"
#include "game/account/player/vnt_player_data.h"
#include "game/account/purse/buy.h"
#include "game/game_events.h"
#include "game/ui/widgets/choosing_frame.h"
#include "game/ui/widgets/fill_list.h"
#include "game/ui/widgets/ui_tooltip.h"
#include "services/backend/nakama_system.h"

namespace Vantor::UI {

using Pets::PetMergeUtilities;

void PetMergeController::Describe(TypeBuilder<PetMergeController>& type) {
  type.Field("RecipientCard", &PetMergeController::RecipientCard_)
      .Field("Context", &PetMergeController::Context_)
      .Field("Text", &PetMergeController::Text_)
      .Field("Donors", &PetMergeController::Donors_)
      .Field("BackButton", &PetMergeController::BackButton)
      .Field("Fanfare", &PetMergeController::Fanfare_)
      .Field("DonorTemplate", &PetMergeController::DonorTemplate_)
      .Operation("OnOutroAnimFinished", &PetMergeController::OnOutroAnimFinished);
}

void PetMergeController::OnCreate() {
  auto* const player = VNTPlayerData::Instance();
  if (!player) return;  // the stage of the tools has no player
  player->Wallet().Changed.Add(this, [this] {  // the player may have bought coins in the shop
    // Selecting the same card again works out its price anew and unlocks the hold button if the
    // coins now suffice.
    if (LastSelectedDisplay_) LastSelectedDisplay_->Select();
  });
}

void PetMergeController::OnDisable() {  // the pet that learns may be sent home before the page opens again
  IntroSequence_.Kill();
  // The wallet listener stays registered while the page is closed; without a selection it does
  // nothing.
  LastSelectedDisplay_ = nullptr;
  DonorButtons_.clear();
}

void PetMergeController::PopulateView(UI_Tooltip* tooltip) {
  const VNTBackpack& backpack = VNTPlayerData::Instance()->Backpack();
  const VNTBackpack::PetPtr recipient = backpack.GetEquippedPet();
  if (!recipient) return;
  tooltip_ = tooltip;
  RecipientCard_->Show(recipient, tooltip, true);
  Context_->SetText(Format(texts->Find("PetHub_MergeContext"), recipient->DisplayName()));
  // Must be reset before a donor is selected below, because OnDonorButtonPressed ignores the card
  // that is already selected.
  LastSelectedDisplay_ = nullptr;
  DonorButtons_.clear();
  std::vector<VNTBackpack::PetPtr> others = backpack.Pets();
  std::erase(others, recipient);
  std::vector<IPetInfoCard*> cards;
  FillList<DonorPetInfoCard>(*Donors_, DonorTemplate_->Owner(), others,
                             [&, this](DonorPetInfoCard& card, const VNTBackpack::PetPtr& donor) {
                               card.Card().Show(donor, tooltip, true);
                               card.OnClicked.Add(this, [this, &card] { OnDonorButtonPressed(card); });
                               card.HoldToPressButton().OnHoldComplete.Add(this, [this, &card] { MergeDonor(&card); });
                               DonorButtons_.emplace_back(&card);
                               cards.push_back(&card);
                             });
  Donors_->FindInParents<ScrollView>()->SetVerticalPosition(1);
  // Comes before the selection, since it refreshes the pets whose perks AutoSelectFirstDonor
  // compares.
  UpdateInteractableDonors();
  AutoSelectFirstDonor();
  IntroSequence_.Kill();
  IntroSequence_ = PetHubUtils::CreatePetCardsIntroSequence(cards);
}

bool PetMergeController::ClosesFanfare() const {
  // Read before closing, so the result tells whether there was a fanfare to close.
  const bool isShown = Fanfare_->Owner().ActiveItself();
  if (isShown) Fanfare_->Close();
  return isShown;
}

// An empty result means that the donor has nothing to teach. Darkening, selecting and merging all
// ask here, so they agree on who can be a donor.
std::string PetMergeController::LessonOf(const DonorPetInfoCard& donor) const {
  return PetMergeUtilities::TryGetPerkToDonate(*donor.Pet(), *RecipientCard_->Pet());
}

void PetMergeController::UpdateInteractableDonors() {
  // The recipient comes first, because each donor is compared with its present perks. If two
  // donors have just the same single perk, the second goes dark once the first has taught it.
  RecipientCard_->RefreshPetReference();
  for (const auto& donor : DonorButtons_) {
    donor->Card().RefreshPetReference();
    // Updates the shown price; the result is not needed, because Select checks the coins again
    // before it unlocks the button.
    donor->UpdateMergeCost();
    LessonOf(*donor).empty() ? donor->DisableInteraction(true) : donor->EnableInteraction();
  }
}

void PetMergeController::AutoSelectFirstDonor() {
  const auto first = std::ranges::find_if(DonorButtons_, [this](const auto& one) { return !LessonOf(*one).empty(); });
  if (first != DonorButtons_.end()) return OnDonorButtonPressed(**first);
  // No donor can teach anything, for one of two reasons: the recipient still has room but knows
  // what the others offer, or its slots are full. The text tells them apart.
  const bool hasRoom = PetMergeUtilities::PetHasEmptyPerkSlots(*RecipientCard_->Pet());
  Text_->SetText(texts->Find(hasRoom ? "Pets_NobodyTeaches" : "Pets_Full"));
  Owner().FindInParents<ChoosingFrame>()->BeginAnew();  // else it would go to the darkened cards
}

void PetMergeController::OnDonorButtonPressed(DonorPetInfoCard& donor) {
  if (LastSelectedDisplay_ == &donor) return;
  if (LastSelectedDisplay_) LastSelectedDisplay_->Deselect();
  LastSelectedDisplay_ = &donor;
  donor.Select();
  Text_->SetText(
      Format(texts->Find("Pets_MovesOut"), TextsOfPerk(LessonOf(donor)).InOneLine(), donor.Pet()->DisplayName()));
}

Task<> PetMergeController::MergeDonor(Ref<DonorPetInfoCard> card) {
  // A merge clears the selection when it starts, so a repeated hold on the same card ends here.
  if (card != LastSelectedDisplay_) co_return;
  VNTBackpack& backpack = VNTPlayerData::Instance()->Backpack();
  // Holds both pets for the whole merge, as the cards may get other pet references while the
  // purchase is awaited.
  const VNTBackpack::PetPtr donor = card->Pet(), recipient = RecipientCard_->Pet();
  if (LessonOf(*card).empty())
    co_return Log("Pet Merge: donor does not have any perks the recipient does not already have");
  // The outcome is settled before the payment: the same result names the icon for the fanfare and
  // gives MergePets the recipient's new perks.
  const PetMergeResult learnt = backpack.DonatePerk(*donor, recipient);
  const Ref<MergeablePetPowerIcon> donated = &card->GetIconBy(learnt.GrantedPerk);
  // Read once, so that the price charged and the price booked with the merge are the same.
  const int cost = recipient->MergeCost();
  // Captures by reference, which works because the purchase is awaited while these locals are
  // alive.
  const auto merge = [&](const std::string& request) {
    return backpack.MergePets(recipient, donor, learnt.RecipientPerks, cost, request);
  };
  // Has to be cleared before paying. The payment changes the wallet, and the listener from
  // OnCreate would otherwise select this card again and unlock its button.
  LastSelectedDisplay_ = nullptr;
  const auto isDone = co_await Buy(card->HoldToPressButton(), {{"coins", cost}}, merge,
                                   {.Item = donor->Item()->Id(), .Event = MetaGameEvents::PetMerged});
  // A missing answer counts as a failure, just like a refusal.
  if (!isDone.value_or(false)) {
    co_await Services().Resolve<NakamaSystem>().LoadAnew();  // a merge may be booked though no answer came
    co_return PopulateView(tooltip_.Get());
  }
  LatestMergeResults.push_back(learnt);
  // Without the overlay, so the card is not darkened while it leaves.
  card->DisableInteraction(false);
  // Taken out before the card is destroyed, or the next round would judge and perhaps select a
  // card that is gone.
  std::erase(DonorButtons_, card);
  // The recipient's icons still show the state before the merge, so the slot for the new perk is
  // found as an empty one.
  const Ref<MergeablePetPowerIcon> slot =
      RecipientCard_->PerkTray().FindIconWith([](const MergeablePetPowerIcon& icon) { return icon.IsEmpty(); });
  const Task<> fanfare = Fanfare_->Play(recipient->DisplayName(), slot, donated);
  co_await card->Card().PlayHideAnimation();
  // Judging the donors and selecting the next one wait until both the departure and the fanfare
  // have ended.
  co_await fanfare;
  if (!DonorButtons_.empty()) {
    UpdateInteractableDonors();
    co_return AutoSelectFirstDonor();
  }
  co_await Seconds(0.5f);
  // The player may have left the page during the waits; then there is nothing to go back from.
  if (Owner().ActiveInScene()) BackButton->Click();
}

}  // namespace Vantor::UI
