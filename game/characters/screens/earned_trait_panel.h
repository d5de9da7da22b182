#pragma once
#include "engine/routines/task.h"
#include "engine/ui/button.h"
#include "engine/ui/canvas_group.h"
#include "engine/ui/image.h"
#include "engine/ui/label.h"
#include "game/characters/screens/runner_facts.h"

namespace Vantor::Characters {

// A new level, and what it has brought.
class EarnedTraitPanel final : public Component {
 public:
  static void Describe(TypeBuilder<EarnedTraitPanel>& type);
  void OnCreate() override;

  // Until the player closes it. `change` says what is different in numbers; may be empty.
  Task<> Show(int level, std::vector<LevelGain> gains, std::string change);
  void Close() { finished_.Set(); }
  Task<> FlyTo(Ref<SceneObject> target);  // its picture, from where the panel was

 private:
  Ref<Label> LevelText_, TitleText_, TraitDescription_, ChangeText_;
  Ref<Image> EarnedTraitImage_;
  Ref<Button> CloseButton_;
  Ref<engine::CanvasGroup> CanvasGroup_;
  TaskSource<> finished_;
};

}  // namespace Vantor::Characters
