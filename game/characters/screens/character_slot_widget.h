#pragma once
#include "engine/ui/button.h"
#include "engine/ui/image.h"
#include "engine/ui/label.h"
#include "game/characters/character_instance.h"
#include "game/characters/characters_assets.h"

namespace Vantor::Characters {

// One runner in the list: how far he is, or how the player comes by him.
class CharacterSlotWidget final : public Component {
 public:
  static void Describe(TypeBuilder<CharacterSlotWidget>& type);

  void Setup(const RunnerAssets& assets, const CharacterInstance& runner, bool isChosen);
  // For a runner that the game does not have yet.
  void SetupComingSoon(const CharacterPreviewData::CharacterPreview& preview);
  engine::Button& Button() const { return *Button_; }

 private:
  void ShowProgress(const CharacterInstance& runner);
  void ShowWay(const std::string& runnerId);

  Ref<engine::Button> Button_;
  Ref<Image> CharacterPortrait_;
  Ref<Label> CharacterName_;
  // Of who is the player's own. The others have another template.
  Ref<Label> LevelText_, MultiplierAmount_, ShardsAmount_;
  Ref<Image> ShardsYellowBar_;
  Ref<SceneObject> Ring_;  // around the chosen one
  Ref<SceneObject> Arrow_;  // the next level can be paid
  // And of who is not.
  Ref<Label> BlockedLabel_;
  Ref<Image> Currency_;  // of the price
};

}  // namespace Vantor::Characters
