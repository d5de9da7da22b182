/*
 * Fills a card with a pet and animates its selection, entrance and departure. Show must come
 * first, since it stores the pet that RefreshPetReference looks up again. Selecting changes just
 * the card's looks; what a touch means is up to the list that owns the card. The entrance takes
 * cards through IPetInfoCard, so plain cards and donor cards can share it.
 */
#include "game/pets/hub/pet_info_card.h"

#include "engine/objects/world.h"
#include "engine/text/format.h"
#include "engine/ui/layout_group.h"
#include "engine/ui/text/texts.h"
#include "framework/objects/part_of.h"
#include "game/account/player/vnt_player_data.h"
#include "game/pets/hub/pet_power_row.h"
#include "game/tutorial/ftue_action_targets.h"
#include "game/ui/widgets/leave_layout.h"
#include "game/ui/widgets/localized_text_helper.h"

namespace Vantor::UI {

using engine::LayoutElement;
using engine::RectTransform;

void PetInfoCard::Describe(TypeBuilder<PetInfoCard>& type) {
  type.Field("Card", &PetInfoCard::Card_)
      .Field("NameText", &PetInfoCard::NameText_)
      .Field("PerkTray", &PetInfoCard::PerkTray_)
      .Field("CorePowerIcon", &PetInfoCard::CorePowerIcon_)
      .Field("CanvasGroup", &PetInfoCard::CanvasGroup_)
      .Field("SelectButton", &PetInfoCard::SelectButton_)
      .Field("DisabledOverlay", &PetInfoCard::DisabledOverlay_)
      .Field("EnableOnSelect", &PetInfoCard::EnableOnSelect_)
      .Field("Animation", &PetInfoCard::Animation_)
      .Field("IdleClipName", &PetInfoCard::IdleClipName_)
      .Field("SelectClipName", &PetInfoCard::SelectClipName_)
      .Field("HideClipName", &PetInfoCard::HideClipName_)
      .Field("NamePlateAnimator", &PetInfoCard::NamePlateAnimator_)
      .Field("AnimateLeft", &PetInfoCard::AnimateLeft_)
      .Field("CascadingNamePlateAnimationsDelay", &PetInfoCard::CascadingNamePlateAnimationsDelay_);
}

void PetInfoCard::Show(const VNTBackpack::PetPtr& pet, UI_Tooltip* tooltip, bool showEmptySlots) {
  pet_ = pet;
  NameText_->SetText(pet->DisplayName());
  Card_->Show(pet->Data().Icon, pet->Rarity(), RarityAndKind(*pet));
  PerkTray_->ShowPerks(*pet, tooltip, showEmptySlots);
  const PowerTexts core = TextsOfCorePower(*pet);
  CorePowerIcon_->Initialize(core.Title, core.Description, core.Icon, tooltip);
  // Show can be called again on the same card, so a target that is already there is set up anew
  // instead of adding a second one.
  auto* const known = Owner().Find<FTUE::FTUEDynamicButtonActionTarget>();
  auto& target = known ? *known : Owner().Add<FTUE::FTUEDynamicButtonActionTarget>();
  target.Setup("Button_" + pet->Item()->Id(), true);
  // Clears the darkening left from an earlier pet. A list that wants the card dark must therefore
  // disable it after Show.
  SetDisableOverlayVisible(false);
}

void PetInfoCard::RefreshPetReference() {
  // Looks the pet up by the id of its item. If the backpack no longer has it, the card keeps the
  // pet it knows, so pet_ does not become null here.
  const auto pet = VNTPlayerData::Instance()->Backpack().TryGetPetByInstanceID(pet_->Item()->InstanceId());
  if (pet) pet_ = pet;
}

void PetInfoCard::Select() {
  Animation_->Play(SelectClipName_);
  for (const auto& part : EnableOnSelect_) part->SetActive(true);
}

void PetInfoCard::Deselect() {
  Animation_->Play(IdleClipName_);
  for (const auto& part : EnableOnSelect_) part->SetActive(false);
}

void PetInfoCard::SetDisableOverlayVisible(bool visible) {
  if (DisabledOverlay_) DisabledOverlay_->SetActive(visible);
}

void PetInfoCard::RestartNamePlateAnimator() {
  if (NamePlateAnimator_) NamePlateAnimator_->SetBool("Left", AnimateLeft_);
}

// A placeholder keeps the card's place free, and then shrinks, so that the cards below move up.
Task<> PetInfoCard::PlayHideAnimation() {
  auto& place = PartOf<RectTransform>(Owner());
  // Measured while the card is still part of the layout, as the placeholder must begin at the same
  // height.
  const float height = place.Height();
  auto& placeholder = engine::world->Create("Placeholder", Owner().Parent()).Add<LayoutElement>();
  placeholder.Owner().Add<RectTransform>();
  placeholder.SetMin(1, height);
  // Takes the card's own index, so the gap opens where the card was and not at the end of the
  // list.
  placeholder.Owner().SetSiblingIndex(Owner().SiblingIndex());
  // Only now can the card leave the layout: the placeholder already holds its place, and the cards
  // below do not jump.
  LeaveLayout(place);
  // Goes from the full height to 0 in half a second after a delay of half a second, so the gap is
  // closed after about one second.
  Tween shrinks = ValueTo(
      placeholder, [height] { return height; }, [&placeholder](float now) { placeholder.SetMin(1, now); }, 0.f, 0.5f);
  shrinks.SetEase(Ease::InOutCubic).SetDelay(0.5f).OnComplete([&placeholder] { Destroy(&placeholder.Owner()); });
  Animation_->Play(HideClipName_);
  co_await shrinks;
  // The clip may last longer than the shrinking, and destroying the card would cut it off. Callers
  // must not use the card once this task has ended.
  co_await Until([this] { return !Animation_->Playing(); });
  Destroy(&Owner());
}

// The cards' margins move, because a layout would overwrite their positions.
Sequence PetHubUtils::CreatePetCardsIntroSequence(std::span<IPetInfoCard* const> allCards) {
  constexpr float Away = 300, Seconds = 0.5f;
  Sequence intro = StartSequence(nullptr);
  // Start time of the current card within the sequence. The third card starts at 0.1 and has
  // arrived at 0.6; with the default delay of 0.3 its name plate follows at 0.9. The delay of the
  // whole sequence, 0.3, comes on top of each of these.
  float at = 0;
  for (IPetInfoCard* const one : allCards) {
    PetInfoCard& card = one->Card();
    auto& place = PartOf<RectTransform>(card.Owner());
    // Done at once and not by the sequence, or the cards would be visible during the initial delay
    // and then vanish.
    card.CanvasGroup().SetAlpha(0);
    intro.Insert(at, FadeTo(card.CanvasGroup(), 1, Seconds).SetEase(Ease::OutCubic))
        .Insert(at, ValueTo(
                        place, [] { return Away; },
                        [&place](float x) {
                          // Opposite amounts on the two sides shift the card without changing its
                          // width: from 300 and -300 to 0 and 0.
                          place.SetMargins({x, 0, -x, 0});
                        },
                        0.f, Seconds)
                        .SetEase(Ease::OutExpo))
        .InsertCall(at + Seconds + card.CascadingNamePlateAnimationsDelay(), [card = Ref(&card)] {
          // The card may be gone by the time its name plate is due.
          if (card) card->RestartNamePlateAnimator();
        });
    at += 0.05f;
  }
  intro.SetDelay(0.3f);
  return intro;
}

std::string RarityAndKind(const Pets::Pet& pet) {
  return Format("{0} {1}", texts->Find("Rarity_" + std::string(NameOfEnum(pet.Rarity()))),
                LocalizedTextHelper::LocalizeDefault(pet.Data().Name));
}

}  // namespace Vantor::UI
