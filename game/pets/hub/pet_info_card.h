#pragma once
#include <span>

#include "engine/animation/animator.h"
#include "engine/tweens/tween.h"
#include "engine/ui/button.h"
#include "engine/ui/canvas_group.h"
#include "engine/ui/label.h"
#include "game/account/backpack/vnt_backpack.h"
#include "game/gear/card.h"
#include "game/pets/hub/pet_powers_tray.h"

namespace Vantor::UI {

class PetInfoCard;

struct IPetInfoCard {
  virtual ~IPetInfoCard() = default;
  virtual PetInfoCard& Card() = 0;
};

// A card with a pet's picture, name, rarity, kind and powers, for lists of pets.
class PetInfoCard final : public Component, public IPetInfoCard {
 public:
  static void Describe(TypeBuilder<PetInfoCard>& type);
  PetInfoCard& Card() override { return *this; }

  // Lessons then know the card as "Button_" and the id of the pet's item, such as Button_pet_lanternfly.
  void Show(const VNTBackpack::PetPtr& pet, UI_Tooltip* tooltip, bool showEmptySlots);
  void RefreshPetReference();  // takes the pet's present perks from the backpack, but shows no others
  void Select();
  void Deselect();
  void SetDisableOverlayVisible(bool visible);
  void RestartNamePlateAnimator();
  Task<> PlayHideAnimation();  // ends when the card is destroyed

  const VNTBackpack::PetPtr& Pet() const { return pet_; }
  PetPowersTray& PerkTray() const { return *PerkTray_; }
  engine::CanvasGroup& CanvasGroup() const { return *CanvasGroup_; }
  Button& SelectButton() const { return *SelectButton_; }
  float CascadingNamePlateAnimationsDelay() const { return CascadingNamePlateAnimationsDelay_; }

  void OnStart() override { RestartNamePlateAnimator(); }

 private:
  Ref<UI::Card> Card_;
  Ref<Label> NameText_;
  Ref<PetPowersTray> PerkTray_;
  Ref<PowerIconWithTooltip> CorePowerIcon_;
  Ref<engine::CanvasGroup> CanvasGroup_;
  Ref<Button> SelectButton_;
  Ref<SceneObject> DisabledOverlay_;  // may be null
  std::vector<Ref<SceneObject>> EnableOnSelect_;  // shown while the card is selected

  Ref<AnimationPlayer> Animation_;
  std::string IdleClipName_, SelectClipName_, HideClipName_;

  Ref<Animator> NamePlateAnimator_;  // may be null
  bool AnimateLeft_ = false;  // the animator's parameter "Left"
  float CascadingNamePlateAnimationsDelay_ = 0.3f;  // seconds from the card's entrance to that of its name plate

  VNTBackpack::PetPtr pet_;
};

struct PetHubUtils {
  // Lets cards slide in from the right, one after the other.
  static Sequence CreatePetCardsIntroSequence(std::span<IPetInfoCard* const> allCards);
};

std::string RarityAndKind(const Pets::Pet& pet);  // "Common Lanternfly"

}  // namespace Vantor::UI
