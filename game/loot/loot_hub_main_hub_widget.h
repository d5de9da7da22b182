#pragma once
#include "engine/ui/button.h"
#include "engine/ui/image.h"
#include "engine/ui/label.h"
#include "game/loot/loot_service.h"
#include "game/ui/widgets/timer_ui.h"

namespace Vantor::LootHub {

// The hub's button that leads to the nest. It shows the egg that hatches next, and is hidden until the player gets his
// first egg.
class LootHubMainHubWidget final : public Component {
 public:
  static void Describe(TypeBuilder<LootHubMainHubWidget>& type);
  void OnCreate() override;
  void OnEnable() override;
  void OnDisable() override;

 private:
  bool ShouldShow(const UnlockablesSystem& nest) const;
  void SetState(UnlockablesSystem& nest);
  void ShowAgain();
  void OnButtonClicked();

  Ref<Button> ContainerButton_;
  Ref<Label> Status_;
  Ref<UI::TimerUI> RemainingTime_;
  Ref<Image> NextUnlockable_;
  Ref<Sprite> usual_;  // the picture of NextUnlockable_ while no egg is being warmed
  Ref<SceneObject> CallToAction_;  // shown while an egg is ready, or was just laid
};

}  // namespace Vantor::LootHub
