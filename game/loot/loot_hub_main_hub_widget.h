#pragma once
#include "engine/ui/button.h"
#include "engine/ui/image.h"
#include "engine/ui/label.h"
#include "game/loot/loot_service.h"
#include "game/ui/widgets/timer_ui.h"

namespace Vantor::LootHub {

// The hub's way to the nest. It shows the egg that hatches next, and comes with the player's first egg.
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
  Ref<SceneObject> CallToAction_;  // an egg waits for the player
};

}  // namespace Vantor::LootHub
