#include "game/pets/hub/pet_merge_controller.h"

#include <algorithm>

#include "engine/errors/errors.h"
#include "engine/log/log.h"
#include "engine/scenes/scenes.h"
#include "engine/text/format.h"
#include "engine/tweens/tween.h"
#include "engine/ui/canvas_group.h"
#include "engine/ui/text/texts.h"
#include "framework/objects/service_locator.h"
#include "game/account/player/vnt_player_data.h"
#include "game/account/purse/buy.h"
#include "game/account/purse/price_on_button.h"
#include "game/game_events.h"
#include "game/pets/pet_controller.h"
#include "game/ui/widgets/fill_list.h"
#include "game/ui/widgets/ui_tooltip.h"
#include "services/backend/nakama_system.h"

namespace Vantor::UI {

using Pets::PetMergeUtilities;

void DonorPetInfoCard::Describe(TypeBuilder<DonorPetInfoCard>& type) {
  type.Field("SelectButton", &DonorPetInfoCard::SelectButton)
      .Field("HoldToPressButton", &DonorPetInfoCard::HoldToPressButton)
      .Field("PetIcon", &DonorPetInfoCard::PetIcon_)
      .Field("NameText", &DonorPetInfoCard::NameText_)
      .Field("MergeCost", &DonorPetInfoCard::MergeCost_)
      .Field("PerkTray", &DonorPetInfoCard::PerkTray_)
      .Field("Frame", &DonorPetInfoCard::Frame_);
}

void DonorPetInfoCard::Show(const VNTBackpack::PetPtr& pet, const std::string& lesson, const Pets::Pet& recipient,
                            UI_Tooltip* tooltip) {
  constexpr float Faded = 0.45f;
  const int cost = recipient.MergeCost();
  pet_ = pet;
  PetIcon_->SetSprite(pet->Data().Icon);
  NameText_->SetText(pet->DisplayName());
  SetPrice(*HoldToPressButton, {{"coins", cost}});
  MergeCost_->SetText(lesson.empty() ? texts->Find(PetMergeController::WhyNothingNew(recipient) + "Button")
                                     : Format(texts->Find("Pets_Hold"), cost));
  HoldToPressButton->Owner().Child("Icon")->SetActive(!lesson.empty());
  ShowPerks(*PerkTray_, *pet, tooltip);
  const std::vector<std::string> perks = pet->GetPerkNames(false);
  const auto taught = std::ranges::find(perks, lesson);
  if (taught != perks.end()) MarkIcon(*PerkTray_, static_cast<int>(taught - perks.begin()), true);
  ShowToLessons(SelectButton->Owner(), *pet);
  SelectButton->SetInteractable(!lesson.empty());
  HoldToPressButton->SetInteractable(!lesson.empty());
  PartOf<CanvasGroup>(Owner()).SetAlpha(lesson.empty() ? Faded : 1);
}

Ref<SceneObject> DonorPetInfoCard::GetIconBy(const std::string& perkName) const {
  const std::vector<std::string> perks = pet_->GetPerkNames(false);
  const auto found = std::ranges::find(perks, perkName);
  if (found == perks.end())
    throw NotFound("DonorPetInfoCard power " + perkName + " could not be found in " + Owner().Name());
  return PerkTray_->Child(static_cast<int>(found - perks.begin()));
}

void PetMergeController::Describe(TypeBuilder<PetMergeController>& type) {
  type.Field("RecipientCard", &PetMergeController::RecipientCard_)
      .Field("Context", &PetMergeController::Context_)
      .Field("Text", &PetMergeController::Text_)
      .Field("Donors", &PetMergeController::Donors_)
      .Field("BackButton", &PetMergeController::BackButton)
      .Field("Fanfare", &PetMergeController::Fanfare_)
      .Field("DonorTemplate", &PetMergeController::DonorTemplate_);
}

void PetMergeController::PopulateView(UI_Tooltip* tooltip) {
  const VNTBackpack& backpack = VNTPlayerData::Instance()->Backpack();
  tooltip_ = tooltip;
  recipient_ = backpack.GetEquippedPet();
  chosen_ = nullptr;
  if (!recipient_) return;
  RecipientCard_->Show(*recipient_, tooltip);
  std::vector<VNTBackpack::PetPtr> others = backpack.Pets();
  std::erase(others, recipient_);
  FillList<DonorPetInfoCard>(*Donors_, DonorTemplate_->Owner(), others,
                             [&](DonorPetInfoCard& card, const VNTBackpack::PetPtr& donor) {
                               const std::string lesson = PetMergeUtilities::TryGetPerkToDonate(*donor, *recipient_);
                               card.Show(donor, lesson, *recipient_, tooltip);
                               card.SelectButton->Clicked.Add(this, [this, &card] { Choose(card); });
                               card.HoldToPressButton->OnHoldStarted.Add(this, [this, &card] { Choose(card); });
                               card.HoldToPressButton->OnHoldComplete.Add(this, [this, &card] { MergeDonor(&card); });
                               if (!chosen_ && !lesson.empty()) Choose(card);
                             });
  ShowOutcome();
}

bool PetMergeController::ClosesFanfare() const {
  const bool isShown = Fanfare_->Owner().ActiveItself();
  if (isShown) Fanfare_->Close();
  return isShown;
}

void PetMergeController::Choose(DonorPetInfoCard& donor) {
  if (chosen_) chosen_->SetChosen(false);
  chosen_ = &donor;
  donor.SetChosen(true);
  ShowOutcome();
}

std::string PetMergeController::WhyNothingNew(const Pets::Pet& recipient) {
  return PetMergeUtilities::PetHasEmptyPerkSlots(recipient) ? "Pets_NobodyTeaches" : "Pets_Full";
}

void PetMergeController::ShowOutcome() {
  if (!chosen_) {
    const std::string why = WhyNothingNew(*recipient_);
    Context_->SetText(texts->Find(why));
    return Text_->SetText(texts->Find(why + "Text"));
  }
  const VNTBackpack::PetPtr& donor = chosen_->Pet();
  const std::string lesson = PetMergeUtilities::TryGetPerkToDonate(*donor, *recipient_);
  Context_->SetText(Format(texts->Find("Pets_Learns"), recipient_->DisplayName(), TitleOfPerk(lesson)));
  Text_->SetText(Format(texts->Find("Pets_MovesOut"), DescriptionOfPerk(lesson), donor->DisplayName()));
}

Task<> PetMergeController::MergeDonor(Ref<DonorPetInfoCard> card) {
  VNTBackpack& backpack = VNTPlayerData::Instance()->Backpack();
  const VNTBackpack::PetPtr donor = card->Pet(), recipient = recipient_;
  if (PetMergeUtilities::TryGetPerkToDonate(*donor, *recipient).empty())
    co_return Log("Pet Merge: donor does not have any perks the recipient does not already have");
  const PetMergeResult learnt = backpack.DonatePerk(*donor, recipient);
  const std::string& lesson = learnt.GrantedPerk;
  const int cost = recipient->MergeCost();
  const auto merge = [&](const std::string& request) {
    return backpack.MergePets(recipient, donor, learnt.RecipientPerks, cost, request);
  };
  const auto isDone = co_await Buy(*card->HoldToPressButton, {{"coins", cost}}, merge,
                                   {.Item = donor->Item()->Id(), .Event = MetaGameEvents::PetMerged});
  if (!isDone.value_or(false)) {
    if (!VNTPlayerData::Instance()->Wallet().MissingFor({{"coins", cost}}).empty()) co_return;
    co_await Services().Resolve<NakamaSystem>().LoadAnew();  // a merge may be booked though no answer came
    co_return PopulateView(tooltip_.Get());
  }
  LatestMergeResults.push_back(learnt);
  const Task<> fanfare = Fanfare_->Play(Format(texts->Find("PetHub_MergeFanfare_Title"), recipient->DisplayName()),
                                        lesson, card->GetIconBy(lesson));
  PopulateView(tooltip_.Get());
  const std::vector<std::string> now = recipient_->GetPerkNames(false);
  const Ref<SceneObject> icon =
      RecipientCard_->PerkTray().Child(static_cast<int>(std::ranges::find(now, lesson) - now.begin()));
  co_await fanfare;
  if (!icon) co_return;
  co_await Fanfare_->FlyTo(icon);
  PunchScale(*icon, Vec3(0.5f), 0.6f, 3);
  if (auto* const pet = scenes->FindAny<Pets::PetController>()) pet->DoALilCelebrate();
  co_await Seconds(0.5f);
  if (backpack.Pets().size() == 1 && Owner().ActiveInScene()) BackButton->Click();  // no pet is left to merge with
}

}  // namespace Vantor::UI
