#pragma once
#include "engine/input/input.h"
#include "engine/ui/button.h"
#include "game/account/backpack/vnt_backpack.h"
#include "game/pets/hub/inventory_pet_popup.h"
#include "game/pets/hub/pet_hub_select_pet_view.h"
#include "game/pets/hub/pet_merge_controller.h"
#include "game/ui/framework/ui_view.h"

namespace Vantor::UI {

// The screen with a close view of the equipped pet. From here the player selects another pet, or lets this one learn
// from others.
class UI_PetHubView final : public UIView {
 public:
  static void Describe(TypeBuilder<UI_PetHubView>& type);
  void OnCreate() override;
  void OnUpdate() override;
  void HandleShowStarted() override;
  void HandleHideStarted() override;
  void HandleHideCompleted() override;
  void OnBackPressed() override;

 private:
  void SwitchTo(const SceneObject& page);
  void ShowActivePet();
  void ShowHowToCall(const Pets::Pet& pet);
  Task<> ShowMergeResult();  // shows the pet that has learnt, like a reward

  Ref<Button> BackButton_, InfoButton_, MergeButton_, OpenSelectViewButton_, SelectBackButton_;
  Ref<Button> ContinueButton_;  // shown while a pet comes along and no new one waits
  Ref<SceneObject> ActivePetView_;
  Ref<PetHub_SelectPetView> PetSelectionView_;
  Ref<PetMergeController> PetMerge_;
  Ref<UI_Tooltip> Tooltip_;

  Ref<Label> NameText_, RarityAndTypeText_;
  Ref<PetPowerRow> Call_, Core_;
  Ref<PetPowersTray> Perks_, Traits_;
  Ref<SceneObject> Powers_, CallToAction_;  // Powers_ holds Perks_ and Traits_
  Ref<Button> AboutButton_;
  Ref<InventoryPetPopup> Popup_;  // details of the equipped pet

  engine::InputDevice device_{};  // the one that the texts of the equipped pet speak of
};

}  // namespace Vantor::UI
