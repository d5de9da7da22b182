#pragma once
#include "game/pets/hub/pet_info_card.h"

namespace Vantor::UI {

// The list of the player's pets, which begins with the one that comes along. A touch chooses another one.
class PetHub_SelectPetView final : public Component {
 public:
  static void Describe(TypeBuilder<PetHub_SelectPetView>& type);
  void Show(UI_Tooltip* tooltip);
  Event<const VNTBackpack::PetPtr&> PetSelected;

  void OnDisable() override { IntroSequence_.Kill(); }

 private:
  void OnOutroAnimFinished() { Owner().SetActive(false); }

  Ref<SceneObject> Cards_;
  Ref<PetInfoCard> PetTemplate_;
  Sequence IntroSequence_;
};

}  // namespace Vantor::UI
