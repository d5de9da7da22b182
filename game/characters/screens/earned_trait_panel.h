#pragma once
#include "engine/animation/animator.h"
#include "engine/routines/task.h"
#include "engine/ui/button.h"
#include "engine/ui/canvas_group.h"
#include "engine/ui/image.h"
#include "engine/ui/label.h"
#include "game/characters/screens/runner_facts.h"
#include "game/perks/choice/perk_option_widget.h"

namespace Vantor::Characters {

// Presents what a runner has gained with a new level: a perk by its card, a trait by its name.
class EarnedTraitPanel final : public Component {
 public:
  static void Describe(TypeBuilder<EarnedTraitPanel>& type);
  void OnCreate() override;

  Task<> Show(LevelGain gain);  // completes when the player closes the panel
  void Close();
  const Image& EarnedTraitImage() const { return *EarnedTraitImage_; }

 private:
  Ref<Image> EarnedTraitImage_;
  Ref<PerkChoice::PerkOptionWidget> PerkOptionWidget_;
  Ref<Label> TitleText_, TraitDescription_;
  std::string GainedPerkLoc_, GainedTraitLoc_;  // keys of the title
  Ref<Animator> Animator_;  // has a state for a new perk and one for a new trait
  Ref<Button> CloseButton_;
  Ref<engine::CanvasGroup> CanvasGroup_;
  Event<> OnUpgradeCompleted_;  // called shortly after the panel has opened, even if it is closed by then
  TaskSource<> finished_;
};

}  // namespace Vantor::Characters
