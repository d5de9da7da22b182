#pragma once
#include "game/pets/hub/pet_info_card.h"
#include "game/ui/widgets/hold_to_press_button.h"

namespace Vantor::UI {

// The card of a pet that can teach the equipped pet a perk, and is given up for it.
class DonorPetInfoCard final : public Component, public IPetInfoCard {
 public:
  static void Describe(TypeBuilder<DonorPetInfoCard>& type);
  PetInfoCard& Card() override { return *Card_; }
  const VNTBackpack::PetPtr& Pet() const { return Card_->Pet(); }
  UI::HoldToPressButton& HoldToPressButton() const { return *HoldToPressButton_; }

  void Select();  // the button can be held if the player has enough coins
  void Deselect();
  bool UpdateMergeCost();  // returns whether the player has enough coins
  void EnableInteraction();
  void DisableInteraction(bool showDisableOverlay);
  MergeablePetPowerIcon& GetIconBy(const std::string& perkName) const;  // throws NotFound if the pet has no such perk

  Event<> OnClicked;

  void OnCreate() override;

 private:
  void HandleHoldButtonStarted();
  void HandleHoldButtonFailed();
  void SetCanBeHeld(bool on);

  Ref<PetInfoCard> Card_;
  Ref<Label> MergeText_, MergeCost_;
  std::string MergeReadyText_, LowCurrencyText_;  // keys of what MergeText says
  Colour LowCurrencyTextColor_{1, 0, 0, 1};
  Ref<UI::HoldToPressButton> HoldToPressButton_;
  Ref<AnimationPlayer> CardAnimation_;
  std::string HideMergeFrameClip_, ShowMergeFrameClip_;  // played while the button is held, and when it is let go early
};

}  // namespace Vantor::UI
