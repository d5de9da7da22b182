#pragma once
#include "engine/animation/animation_player.h"
#include "engine/data/event.h"
#include "engine/ui/image.h"
#include "game/perks/power_icon_with_tooltip.h"

namespace Vantor::UI {

// The icon of a pet's perk or trait, or of an empty slot. A merge copies it from one pet to the other.
class MergeablePetPowerIcon final : public Component {
 public:
  static void Describe(TypeBuilder<MergeablePetPowerIcon>& type);

  void Initialize(const Perks::PerkWrapper& perk, UI_Tooltip* tooltip);
  void Initialize(const Characters::CharacterTraitDataRaw& trait, UI_Tooltip* tooltip);
  void InitializeEmpty(std::string powerDesc, UI_Tooltip* tooltip);
  void InitializeMissing(const std::string& missingPowerName, UI_Tooltip* tooltip);
  void Copy(const MergeablePetPowerIcon& other, bool playPerkChangeAnimation);

  const std::string& PowerName() const { return PowerName_; }  // id of the perk or trait; empty for an empty slot
  bool IsEmpty() const { return PowerName_.empty(); }

  void PlayAnimationOnSequenceComplete();
  void PlayGrantedPerk();
  void PlayRemovePerk() { StartRoutine(RemovePerk()); }  // leaves an empty slot
  void HideImages() { Icon_->SetIconVisible(false); }
  void PlayLoopingShinePulse();
  void StopLoopingShinePulse();

  Event<> OnMoveToRecipient, OnRemoved, OnGranted;  // for animations that a file adds

 private:
  Routine RemovePerk();

  Ref<PowerIconWithTooltip> Icon_;
  Ref<Image> Shine_;
  Ref<AnimationPlayer> Animation_;
  Ref<engine::AnimationClip> ShineLoopingPulseClip_;
  std::string PowerName_;
};

}  // namespace Vantor::UI
