#pragma once
#include "engine/ui/button.h"
#include "engine/ui/image.h"
#include "engine/ui/label.h"
#include "engine/ui/layout_group.h"
#include "game/characters/character_instance.h"

namespace Vantor::Characters {

// One trait in a CharacterPreviewWidget.
class TraitPreviewSlot final : public Component {
 public:
  static void Describe(TypeBuilder<TraitPreviewSlot>& type);
  void SetToEmpty();
  void SetToOccupied(bool isStartingTrait, const std::string& icon);  // `icon` is the address of a sprite
  void SetCounter(bool isActive, const std::string& text);

 private:
  Ref<Image> SlotBackGround_, SlotTraitImage_;
  Ref<Label> CounterText_;
  Ref<engine::LayoutElement> LayoutElementControls_;
  float WidthWithoutCounter_ = 0, WidthWithCounter_ = 0;  // canvas units
  Ref<Sprite> EmptySprite_, StartingSprite_, FilledSprite_;  // backgrounds; a starting trait comes with level 1
};

// A runner at any of his levels: name, shards for the next level, and all traits up to then. Screens listen to the
// buttons and then show another runner.
class CharacterPreviewWidget final : public Component {
 public:
  static void Describe(TypeBuilder<CharacterPreviewWidget>& type);
  void SetCharacterPreview(const CharacterInstance& character, int level, bool setCallToAction);
  Button& PreviousCharacterButton() const { return *PreviousCharacterButton_; }
  Button& NextCharacterButton() const { return *NextCharacterButton_; }

 private:
  void SetTraits(const CharacterConfig& runner, int level);

  Ref<Label> CharacterLevelText_, CharacterNameText_, CharacterProgressionBarText_;
  Ref<Image> CharacterProgressionBarImage_;
  Ref<Button> PreviousCharacterButton_, NextCharacterButton_;
  Ref<SceneObject> TopTraits_, BottomTraits_;  // two rows of traits; the upper one holds three
  Ref<TraitPreviewSlot> TraitPreviewSlotTemplate_;
  Ref<SceneObject> CallToAction_;  // shown while another runner can be levelled up
};

}  // namespace Vantor::Characters
