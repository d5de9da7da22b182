#pragma once
#include "engine/ui/image.h"
#include "engine/ui/label.h"
#include "game/characters/character_instance.h"

namespace Vantor::Characters {

// Shows a runner's name, level, hearts, score multiplier and core trait.
class CharacterInfoWidget final : public Component {
 public:
  static void Describe(TypeBuilder<CharacterInfoWidget>& type);
  void Setup(const CharacterInstance& runner);
  void SetupLevelText(const CharacterInstance& runner);
  void SetupScoreMultiplier(const CharacterInstance& runner);
  void SetupRunnerHearts(const CharacterInstance& runner);

  SceneObject& Hearts() const { return *HeartsContainer_; }
  // The last heart that is filled at the runner's level.
  SceneObject& HighestHeart(const CharacterInstance& runner) const;
  SceneObject& ScoreMultiplier() const { return ScoreMultiplierText_->Owner(); }
  SceneObject& Level() const { return LevelText_->Owner(); }

 private:
  void SetupCoreTrait(const CharacterConfig& runner);

  Ref<Label> CharacterNameText_, LevelText_, ScoreMultiplierText_, TraitText_;
  Ref<Image> TraitIcon_;
  Ref<SceneObject> HeartsContainer_;  // its first child is the template of the hearts
  Ref<Sprite> FilledHeart_, EmptyHeart_;  // empty hearts come with later levels
};

}  // namespace Vantor::Characters
