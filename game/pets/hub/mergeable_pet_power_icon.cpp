/*
 * Shows a perk, a trait or an empty slot and remembers the power's name beside the picture.
 * Merging finds icons by this name, and an empty name marks a free slot. So whatever changes the
 * picture to another power must change the name with it, as the Initialize functions and Copy do.
 */
#include "game/pets/hub/mergeable_pet_power_icon.h"

#include "engine/text/format.h"
#include "engine/tweens/tween.h"
#include "engine/ui/text/texts.h"
#include "game/characters/character_trait_data_raw.h"
#include "game/perks/perk_wrapper.h"

namespace Vantor::UI {

void MergeablePetPowerIcon::Describe(TypeBuilder<MergeablePetPowerIcon>& type) {
  type.Field("Icon", &MergeablePetPowerIcon::Icon_)
      .Field("Shine", &MergeablePetPowerIcon::Shine_)
      .Field("Animation", &MergeablePetPowerIcon::Animation_)
      .Field("ShineLoopingPulseClip", &MergeablePetPowerIcon::ShineLoopingPulseClip_)
      .Field("OnMoveToRecipient", &MergeablePetPowerIcon::OnMoveToRecipient)
      .Field("OnRemoved", &MergeablePetPowerIcon::OnRemoved)
      .Field("OnGranted", &MergeablePetPowerIcon::OnGranted);
}

void MergeablePetPowerIcon::Initialize(const Perks::PerkWrapper& perk, UI_Tooltip* tooltip) {
  Icon_->Initialize(perk, tooltip);
  // DonorPetInfoCard::GetIconBy compares this id with the perk that a merge grants.
  PowerName_ = perk.Source.PerkDovuItemId();
}

void MergeablePetPowerIcon::Initialize(const Characters::CharacterTraitDataRaw& trait, UI_Tooltip* tooltip) {
  Icon_->Initialize(trait, tooltip);
  PowerName_ = trait.name;
}

void MergeablePetPowerIcon::InitializeEmpty(std::string powerDesc, UI_Tooltip* tooltip) {
  Icon_->InitializeEmpty(texts->Find("Pets_Empty"), std::move(powerDesc), tooltip);
  // From here on IsEmpty is true, and a merge can pick this icon as the place for the new perk.
  PowerName_.clear();
}

void MergeablePetPowerIcon::InitializeMissing(const std::string& missingPowerName, UI_Tooltip* tooltip) {
  Icon_->InitializeMissing(texts->Find("Pets_Missing"), Format(texts->Find("Pets_MissingText"), missingPowerName),
                           tooltip);
  // Keeps the name although the power is missing, so that IsEmpty stays false and the slot does
  // not pass for a free one.
  PowerName_ = missingPowerName;
}

void MergeablePetPowerIcon::Copy(const MergeablePetPowerIcon& other, bool playPerkChangeAnimation) {
  Icon_->Copy(*other.Icon_);
  PowerName_ = other.PowerName_;
  if (playPerkChangeAnimation) PlayAnimationOnSequenceComplete();
}

// Copy has already put the new power in place when this starts; OnGranted follows once the punch
// has ended.
void MergeablePetPowerIcon::PlayAnimationOnSequenceComplete() {
  PunchScale(Owner(), Vec3(1), 0.3f, 2).OnComplete([this] { OnGranted(); });
}

void MergeablePetPowerIcon::PlayGrantedPerk() { Animation_->Play("PowerIcon_Granted"); }

Routine MergeablePetPowerIcon::RemovePerk() {
  Animation_->Play("PowerIcon_Removed");
  // The old icon has to stay until its clip has ended, or the clip would play on a slot that is
  // already empty.
  co_await Until([this] { return !Animation_->Playing(); });
  InitializeEmpty(texts->Find("Pets_EmptyPerk"), nullptr);
}

void MergeablePetPowerIcon::PlayLoopingShinePulse() {
  Shine_->Owner().SetActive(true);
  Animation_->Play(ShineLoopingPulseClip_->Name());
}

void MergeablePetPowerIcon::StopLoopingShinePulse() {
  // Stops whatever the shared player is playing. During RemovePerk this also ends the wait there,
  // and the slot is emptied at once.
  Animation_->Stop();
  Shine_->Owner().SetActive(false);
}

}  // namespace Vantor::UI
