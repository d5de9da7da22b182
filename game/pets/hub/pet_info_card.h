#pragma once
#include "engine/ui/label.h"
#include "game/gear/card.h"
#include "game/pets/pet.h"

namespace Vantor::UI {

class UI_Tooltip;

// A card with a pet's picture, name, perks and traits, for lists of pets.
class PetInfoCard final : public Component {
 public:
  static void Describe(TypeBuilder<PetInfoCard>& type);
  void Show(const Pets::Pet& pet, UI_Tooltip* tooltip);
  void SetChosen(bool on);
  void Mark(bool comesAlong, bool isNew);
  SceneObject& PerkTray() const { return *PerkTray_; }

 private:
  Ref<Card> Card_;
  Ref<Label> NameText_;
  Ref<SceneObject> PerkTray_;  // holds one PowerIconWithTooltip for each slot
  Ref<SceneObject> New_;
};

// Lessons know the card as "Button_" and the id of the pet's item, such as Button_pet_lanternfly.
void ShowToLessons(SceneObject& card, const Pets::Pet& pet);
// These fill the icons of a tray from the left, add icons if the pet has more places, and disable the remaining ones.
void ShowPerks(SceneObject& tray, const Pets::Pet& pet, UI_Tooltip* tooltip);
void ShowTraits(SceneObject& tray, const Pets::Pet& pet, UI_Tooltip* tooltip);
std::string RarityAndKind(const Pets::Pet& pet);  // "Common Lanternfly"
std::string TitleOfPerk(const std::string& perk);
std::string DescriptionOfPerk(const std::string& perk);  // empty if there is no such perk
void MarkIcon(SceneObject& tray, int place, bool on);  // highlights the icon

}  // namespace Vantor::UI
