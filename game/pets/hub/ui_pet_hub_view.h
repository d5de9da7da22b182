#pragma once
#include "engine/input/input.h"
#include "engine/ui/button.h"
#include "game/account/backpack/vnt_backpack.h"
#include "game/pets/hub/inventory_pet_popup.h"
#include "game/pets/hub/pet_info_card.h"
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
  void SwitchTo(const Ref<SceneObject>& page);
  void ShowActivePet();
  void ShowHowToCall(const Pets::Pet& pet);
  void NoticeNewPets();
  void ShowWhatIsMissing(const Button& pressed);
  void ShowPetsToChoose();
  void ChoosePet(PetInfoCard& card, const VNTBackpack::PetPtr& pet);
  Task<> TakeAlong(bool comes);  // equips or unequips the chosen pet
  Task<> ShowMergeResult();  // shows the pet that has learnt, like a reward

  Ref<Button> BackButton_, InfoButton_, MergeButton_, OpenSelectViewButton_, SelectBackButton_, TakeButton_;
  Ref<Button> ContinueButton_;  // shown while a pet comes along and no new one waits
  Ref<SceneObject> ComesAlong_;  // text in place of the buttons that choose and learn, while there is only one pet
  Ref<SceneObject> ActivePetView_, PetSelectionView_;
  Ref<PetMergeController> PetMerge_;
  Ref<UI_Tooltip> Tooltip_;

  Ref<Label> NameText_, RarityAndTypeText_;
  Ref<PetPowerRow> Call_, Core_;
  Ref<SceneObject> Powers_, Perks_, Traits_, CallToAction_;  // Powers_ holds Perks_ and Traits_
  Ref<SceneObject> Cards_;
  Ref<PetInfoCard> PetTemplate_;
  Ref<InventoryPetPopup> Popup_;  // details of the chosen pet
  Ref<Button> AboutButton_;
  Ref<PetPowerRow> ChosenCore_;  // what the chosen pet does

  Ref<PetInfoCard> chosenCard_;
  VNTBackpack::PetPtr chosen_;
  engine::InputDevice device_{};  // the one that the texts of the equipped pet speak of
  std::vector<std::string> newPets_;  // instance ids of pets to be marked as new
  bool opensAtChoice_ = false;  // true until the page of the equipped pet is shown: back then leaves the screen
};

}  // namespace Vantor::UI
