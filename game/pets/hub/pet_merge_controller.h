#pragma once
#include <string>
#include <vector>

#include "engine/ui/button.h"
#include "game/account/backpack/vnt_backpack.h"
#include "game/pets/hub/pet_info_card.h"
#include "game/pets/hub/pet_merge_fanfare.h"
#include "game/ui/widgets/hold_to_press_button.h"

namespace Vantor::UI {

// A pet that can teach the equipped pet a perk, and is given up for it.
class DonorPetInfoCard final : public Component {
 public:
  static void Describe(TypeBuilder<DonorPetInfoCard>& type);
  // `lesson`: name of the perk; empty if the pet has nothing to teach the recipient.
  void Show(const VNTBackpack::PetPtr& pet, const std::string& lesson, const Pets::Pet& recipient, UI_Tooltip* tooltip);
  void SetChosen(bool on) { Frame_->SetActive(on); }
  const VNTBackpack::PetPtr& Pet() const { return pet_; }
  Ref<SceneObject> GetIconBy(const std::string& perkName) const;  // throws NotFound if the pet has no such perk

  Ref<Button> SelectButton;
  Ref<UI::HoldToPressButton> HoldToPressButton;

 private:
  Ref<Image> PetIcon_;
  Ref<Label> NameText_, MergeCost_;
  Ref<SceneObject> PerkTray_, Frame_;
  VNTBackpack::PetPtr pet_;
};

// The page on which the equipped pet learns a perk from another one. Before the player confirms, a text says which pet
// stays, which one is given up and which perk is learnt. A pet without an empty slot learns nothing more.
class PetMergeController final : public Component {
 public:
  static void Describe(TypeBuilder<PetMergeController>& type);
  void PopulateView(UI_Tooltip* tooltip);
  Ref<Button> BackButton;
  std::vector<PetMergeResult> LatestMergeResults;  // merges since the page was opened
  bool ClosesFanfare() const;  // returns false if no fanfare is shown
  // Key of the text that says why no pet can teach this one. The key with "Text" behind it has the details, that with
  // "Button" the words for a button.
  static std::string WhyNothingNew(const Pets::Pet& recipient);

 private:
  void Choose(DonorPetInfoCard& donor);
  void ShowOutcome();
  Task<> MergeDonor(Ref<DonorPetInfoCard> donor);

  Ref<PetInfoCard> RecipientCard_;
  Ref<Label> Context_, Text_;
  Ref<SceneObject> Donors_;
  Ref<DonorPetInfoCard> DonorTemplate_;
  Ref<PetMergeFanfare> Fanfare_;

  Ref<UI_Tooltip> tooltip_;
  VNTBackpack::PetPtr recipient_;
  Ref<DonorPetInfoCard> chosen_;
};

}  // namespace Vantor::UI
