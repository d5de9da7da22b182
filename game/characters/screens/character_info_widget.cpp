/*
 * Fills a panel with the facts of one runner. Setup writes all of it, while the level, multiplier
 * and heart parts can also be called alone to renew one fact. Nothing about the runner is
 * remembered between calls: multiplier and hearts are worked out by RunnerFacts from the config
 * and a level. HighestHeart only looks up a heart, so SetupRunnerHearts has to run first for the
 * same runner.
 */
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
  CharacterNameText_->SetText(texts->Find(runner.Config().LocalizedNameKey.value_or("")));
  SetupCoreTrait(runner.Config());
  SetupLevelText(runner);
  SetupScoreMultiplier(runner);
  SetupRunnerHearts(runner);
}

void CharacterInfoWidget::SetupLevelText(const CharacterInstance& runner) {
  LevelText_->SetText(Format(texts->Find("Runner_Level"), runner.Level()));
}

void CharacterInfoWidget::SetupScoreMultiplier(const CharacterInstance& runner) {
  ScoreMultiplierText_->SetText(
      Format("<size=70%>x</size>{0}", RunnerFacts(runner.Config(), runner.Level()).ScoreMultiplier));
}

void CharacterInfoWidget::SetupRunnerHearts(const CharacterInstance& runner) {
  const int now = RunnerFacts(runner.Config(), runner.Level()).Hearts;
  // The top level decides how many hearts are visible, the present one how many are filled. With 3
  // now, 5 at most and 6 children left by another runner, hearts 0 to 2 are filled, 3 and 4 are
  // empty and 5 is hidden.
  const int most = RunnerFacts(runner.Config(), runner.MaxLevel()).Hearts;
  while (HeartsContainer_->ChildCount() < most) Instantiate(*HeartsContainer_->Child(0), HeartsContainer_.Get());
  for (int i = 0; i < HeartsContainer_->ChildCount(); ++i) {
    SceneObject& heart = *HeartsContainer_->Child(i);
    heart.SetActive(i < most);
    PartOf<Image>(heart).SetSprite(i < now ? FilledHeart_ : EmptyHeart_);
  }
}

SceneObject& CharacterInfoWidget::HighestHeart(const CharacterInstance& runner) const {
  // Children count from 0, so 3 hearts give child 2. The runner must have at least one heart.
  return *HeartsContainer_->Child(RunnerFacts(runner.Config(), runner.Level()).Hearts - 1);
}

void CharacterInfoWidget::SetupCoreTrait(const CharacterConfig& runner) {
  const CharacterTraitReference* const trait = runner.FirstTrait();
  // A runner without a trait gets no icon and an empty text, and the icon cache is not asked.
  TraitIcon_->Owner().SetActive(trait);
  TraitText_->SetText(trait ? trait->Text() : "");
  if (trait) Perks::PerkUICache::Instance().ShowOn(*TraitIcon_, trait->IconPath());
}

}  // namespace Vantor::Characters
