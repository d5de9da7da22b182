#pragma once
#include "engine/routines/task.h"
#include "engine/ui/button.h"
#include "engine/ui/canvas_group.h"
#include "engine/ui/image.h"
#include "engine/ui/label.h"
#include "game/characters/character_instance.h"
#include "game/characters/screens/runner_facts.h"

namespace Vantor::Characters {

// Presents a new level and its rewards.
class EarnedTraitPanel final : public Component {
 public:
  static void Describe(TypeBuilder<EarnedTraitPanel>& type);
  void OnCreate() override;

  // Completes when the player closes the panel. `change` describes changed numbers and may be empty.
  Task<> Show(CharacterInstance runner, std::vector<LevelGain> gains, std::string change);
  void Close() { finished_.Set(); }
  Task<> FlyTo(Ref<SceneObject> target);  // moves the icon from the panel to the target

 private:
  Ref<Label> WhoText_, LevelText_, TitleText_, TraitDescription_, ChangeText_;
  Ref<Image> EarnedTraitImage_;
  Ref<Button> CloseButton_;
  Ref<engine::CanvasGroup> CanvasGroup_;
  Event<> OnUpgradeCompleted_;  // called shortly after the panel has opened, even if it is closed by then
  TaskSource<> finished_;
};

}  // namespace Vantor::Characters
