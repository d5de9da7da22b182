#pragma once
#include "engine/ui/button.h"
#include "engine/ui/image.h"
#include "engine/ui/label.h"
#include "game/characters/character_instance.h"
#include "game/characters/characters_assets.h"

namespace engine {
class CanvasGroup;
}

namespace Vantor::Characters {

// One runner in the list, with his progress or with the way to get him.
class CharacterSlotWidget final : public Component {
 public:
  static void Describe(TypeBuilder<CharacterSlotWidget>& type);

  void Setup(const RunnerAssets& assets, const CharacterInstance& runner, bool isChosen);
  // For a runner that the game does not have yet.
  void SetupComingSoon(const CharacterPreviewData::CharacterPreview& preview);
  engine::Button& Button() const { return *Button_; }

 private:
  void ShowProgress(const CharacterInstance& runner);
  void SetCostCanvasVisible(engine::CanvasGroup& panel, bool isVisible);
  Routine SwitchCosts();
  void ShowWay(const std::string& runnerId);

  Ref<engine::Button> Button_;
  Ref<Image> CharacterPortrait_;
  Ref<Label> CharacterName_;
  // For owned runners. The other runners use another template.
  Ref<Label> LevelText_, MultiplierAmount_, ShardsAmount_, GoldCostText_;
  Ref<Image> ShardsYellowBar_;
  Ref<SceneObject> ShardsGreenBar_;  // covers the yellow one if the player has the shards for the next level
  Ref<SceneObject> Ring_;  // highlights the current runner
  Ref<SceneObject> Arrow_;  // shown with the green bar
  Ref<SceneObject> MaxLevelRibbon_;
  Ref<engine::CanvasGroup> GoldCostCanvas_, ShardsCostCanvas_;  // take turns if the next level takes shards
  Ref<engine::CanvasGroup> Shine_;  // flashes when they change
  // For runners that the player does not own.
  Ref<Label> BlockedLabel_;
  Ref<Image> Currency_;  // icon of the price's currency
};

}  // namespace Vantor::Characters
