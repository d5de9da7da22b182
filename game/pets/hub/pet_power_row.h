#pragma once
#include "engine/ui/image.h"
#include "engine/ui/label.h"
#include "game/pets/pet.h"

namespace Vantor::UI {

struct PowerTexts {
  std::string Title, Description, Icon;  // Icon: the sprite's address
  std::string InOneLine() const;  // with the title in bold letters
};
PowerTexts TextsOfPerk(const std::string& perk);  // perk: name of its power
PowerTexts TextsOfCorePower(const Pets::Pet& pet);  // the power that the pet has while it is active

// A row with icon and text for one power of a pet.
class PetPowerRow final : public Component {
 public:
  static void Describe(TypeBuilder<PetPowerRow>& type) {
    type.Field("Icon", &PetPowerRow::Icon_).Field("Text", &PetPowerRow::Text_);
  }
  void Show(const PowerTexts& power) { ShowText(power.InOneLine(), power.Icon); }
  void ShowText(const std::string& text, const std::string& icon);

 private:
  Ref<Image> Icon_;
  Ref<Label> Text_;
};

}  // namespace Vantor::UI
