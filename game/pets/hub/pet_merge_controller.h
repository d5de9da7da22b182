#pragma once
#include <vector>

#include "game/pets/hub/donor_pet_info_card.h"
#include "game/pets/hub/pet_merge_fanfare.h"

namespace Vantor::UI {

// The page on which the equipped pet learns a perk from another one. Before the player confirms, a text says which perk
// is learnt and which pet is given up. A pet without an empty slot learns nothing more.
class PetMergeController final : public Component {
 public:
  static void Describe(TypeBuilder<PetMergeController>& type);
  void PopulateView(UI_Tooltip* tooltip);
  Ref<Button> BackButton;
  std::vector<PetMergeResult> LatestMergeResults;  // merges since the page was opened
  bool ClosesFanfare() const;  // returns false if no fanfare is shown

  void OnCreate() override;
  void OnDisable() override;

 private:
  void OnOutroAnimFinished() { Owner().SetActive(false); }
  void OnDonorButtonPressed(DonorPetInfoCard& donor);
  void UpdateInteractableDonors();
  void AutoSelectFirstDonor();  // tells why if no pet can teach anything
  std::string LessonOf(const DonorPetInfoCard& donor) const;  // id of a perk, or ""
  Task<> MergeDonor(Ref<DonorPetInfoCard> donor);

  Ref<PetInfoCard> RecipientCard_;
  Ref<Label> Context_, Text_;
  Ref<SceneObject> Donors_;
  Ref<DonorPetInfoCard> DonorTemplate_;
  Ref<PetMergeFanfare> Fanfare_;

  Ref<UI_Tooltip> tooltip_;
  std::vector<Ref<DonorPetInfoCard>> DonorButtons_;  // in the order on the screen
  Ref<DonorPetInfoCard> LastSelectedDisplay_;  // null during a merge, and if no pet can teach anything
  Sequence IntroSequence_;
};

}  // namespace Vantor::UI
