#pragma once
#include "engine/ui/image.h"
#include "engine/ui/label.h"
#include "game/pets/pet.h"

namespace Vantor::UI {

// A row with icon and text for one power of a pet.
class PetPowerRow final : public Component {
 public:
  static void Describe(TypeBuilder<PetPowerRow>& type) {
    type.Field("Icon", &PetPowerRow::Icon_).Field("Text", &PetPowerRow::Text_);
  }
  void Show(const std::string& title, const std::string& text, const std::string& icon);
  void ShowPerk(const std::string& perk);  // perk: name of its power
  void ShowTrait(const std::string& trait);  // trait: its id
  void ShowCorePower(const Pets::Pet& pet);  // the power that the pet has while it is active
  void ShowText(const std::string& text, const std::string& icon);

 private:
  Ref<Image> Icon_;
  Ref<Label> Text_;
};

}  // namespace Vantor::UI
