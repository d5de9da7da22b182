#pragma once
#include "engine/animation/animator.h"
#include "engine/routines/task.h"
#include "engine/tweens/tween.h"
#include "engine/ui/button.h"
#include "engine/ui/canvas_group.h"
#include "game/pets/hub/mergeable_pet_power_icon.h"
#include "game/pets/hub/pet_power_row.h"

namespace Vantor::UI {

// Presents the perk that a pet has just learnt. The perk's icon flies from the donor's card to the middle, and later to
// the recipient's empty slot.
class PetMergeFanfare final : public Component {
 public:
  static void Describe(TypeBuilder<PetMergeFanfare>& type);
  void OnCreate() override;

  // Completes when the icon has landed, after the player has closed the fanfare. The donated icon may be destroyed in
  // the meantime.
  Task<> Play(std::string recipient, Ref<MergeablePetPowerIcon> recipientPowerIcon,
              Ref<MergeablePetPowerIcon> donatedIcon);
  void Close() { readyToClose_.Set(); }

 private:
  Sequence CreateFlyInSequence(SceneObject& icon);
  Sequence CreateFlyOutSequence(SceneObject& icon, MergeablePetPowerIcon& destination);

  Ref<CanvasGroup> Backdrop_;
  Ref<SceneObject> FlyingIconLayer_;
  Ref<Button> TapToCloseButton_;
  Ref<Label> Title_;
  Ref<PetPowerRow> Lesson_;
  std::string TitleLocKey_ = "PetHub_MergeFanfare_Title";
  Ref<Animator> Animator_;  // gets the trigger "Show" when the icon begins to fly in; may be null
  float FadeDuration_ = 0.5f, FlyToCenterDuration_ = 0.5f;  // seconds
  TaskSource<> readyToClose_;
};

}  // namespace Vantor::UI
