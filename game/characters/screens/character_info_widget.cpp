#include "game/characters/screens/character_info_widget.h"

#include "engine/text/format.h"
#include "engine/ui/text/texts.h"
#include "framework/objects/part_of.h"
#include "game/characters/screens/runner_facts.h"
#include "game/perks/perk_ui_cache.h"

namespace Vantor::Characters {

void CharacterInfoWidget::Describe(TypeBuilder<CharacterInfoWidget>& type) {
  type.Field("CharacterNameText", &CharacterInfoWidget::CharacterNameText_)
      .Field("LevelText", &CharacterInfoWidget::LevelText_)
      .Field("ScoreMultiplierText", &CharacterInfoWidget::ScoreMultiplierText_)
      .Field("TraitText", &CharacterInfoWidget::TraitText_)
      .Field("TraitIcon", &CharacterInfoWidget::TraitIcon_)
      .Field("HeartsContainer", &CharacterInfoWidget::HeartsContainer_)
      .Field("FilledHeart", &CharacterInfoWidget::FilledHeart_)
      .Field("EmptyHeart", &CharacterInfoWidget::EmptyHeart_);
}

void CharacterInfoWidget::Setup(const CharacterInstance& runner) {
  const CharacterConfig& config = runner.Config();
  CharacterNameText_->SetText(texts->Find(config.LocalizedNameKey.value_or("")));
  // Runners that the player does not own are shown at level 1.
  const int level = std::max(1, runner.Level());
  const RunnerFacts now(config, level), later(config, runner.MaxLevel());
  LevelText_->SetText(Format(texts->Find("Runner_Level"), level));
  ScoreMultiplierText_->SetText(Format("<size=70%>x</size>{0}", now.ScoreMultiplier));
  SetupRunnerHearts(now.Hearts, later.Hearts);
  SetupCoreTrait(config);
}

void CharacterInfoWidget::SetupRunnerHearts(int now, int most) {
  while (HeartsContainer_->ChildCount() < most) Instantiate(*HeartsContainer_->Child(0), HeartsContainer_.Get());
  for (int i = 0; i < HeartsContainer_->ChildCount(); ++i) {
    SceneObject& heart = *HeartsContainer_->Child(i);
    heart.SetActive(i < most);
    PartOf<Image>(heart).SetSprite(i < now ? FilledHeart_ : EmptyHeart_);
  }
}

void CharacterInfoWidget::SetupCoreTrait(const CharacterConfig& runner) {
  const CharacterTraitReference* const trait = runner.FirstTrait();
  TraitIcon_->Owner().SetActive(trait);
  TraitText_->SetText(trait ? trait->Text() : "");
  if (trait) Perks::PerkUICache::Instance().ShowOn(*TraitIcon_, trait->IconPath());
}

}  // namespace Vantor::Characters
