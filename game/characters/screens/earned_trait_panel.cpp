#include "game/characters/screens/earned_trait_panel.h"

#include "engine/text/format.h"
#include "engine/text/text.h"
#include "engine/tweens/tween.h"
#include "engine/ui/text/texts.h"
#include "game/perks/perk_ui_cache.h"
#include "game/rewards/rewards_catalog.h"

namespace Vantor::Characters {

void EarnedTraitPanel::Describe(TypeBuilder<EarnedTraitPanel>& type) {
  type.Field("WhoText", &EarnedTraitPanel::WhoText_)
      .Field("LevelText", &EarnedTraitPanel::LevelText_)
      .Field("TitleText", &EarnedTraitPanel::TitleText_)
      .Field("TraitDescription", &EarnedTraitPanel::TraitDescription_)
      .Field("ChangeText", &EarnedTraitPanel::ChangeText_)
      .Field("EarnedTraitImage", &EarnedTraitPanel::EarnedTraitImage_)
      .Field("CloseButton", &EarnedTraitPanel::CloseButton_)
      .Field("CanvasGroup", &EarnedTraitPanel::CanvasGroup_)
      .Field("OnUpgradeCompleted", &EarnedTraitPanel::OnUpgradeCompleted_);
}

void EarnedTraitPanel::OnCreate() { CloseButton_->Clicked.Add(this, &EarnedTraitPanel::Close); }

Task<> EarnedTraitPanel::Show(CharacterInstance runner, std::vector<LevelGain> gains, std::string change) {
  finished_ = {};
  const std::string name = Rewards::RewardsCatalog::Instance().Get(runner.ID()).Name;
  WhoText_->SetText(Format(texts->Find("Level_OfRunner"), name));
  LevelText_->SetText(std::to_string(runner.Level()));
  const bool hasGains = !gains.empty();
  TitleText_->SetText(hasGains ? gains.front().Title : "");
  std::vector<std::string> words;
  for (const LevelGain& gain : gains) words.push_back(gain.Description);
  TraitDescription_->SetText(Join(words, "<br>"));
  ChangeText_->SetText(change);
  ChangeText_->Owner().SetActive(!change.empty());
  EarnedTraitImage_->Owner().SetActive(hasGains);
  if (hasGains) Perks::PerkUICache::Instance().ShowOn(*EarnedTraitImage_, gains.front().Icon);
  CanvasGroup_->SetAlpha(0);
  Owner().SetActive(true);
  FadeTo(*CanvasGroup_, 1, 0.2f);
  PunchScale(LevelText_->Owner(), Vec3(0.6f), 0.5f, 3);
  StartSequence(this).AppendInterval(0.9f).AppendCall([this] { OnUpgradeCompleted_(); });
  co_await finished_.Get();
  co_await FadeTo(*CanvasGroup_, 0, 0.15f);
  Owner().SetActive(false);
}

Task<> EarnedTraitPanel::FlyTo(Ref<SceneObject> target) {
  SceneObject& picture = Instantiate(EarnedTraitImage_->Owner(), Owner().Parent());
  picture.SetPosition(EarnedTraitImage_->Owner().Position());
  ScaleTo(picture, 0.4f, 0.4f).SetEase(Ease::InCubic);
  co_await MoveTo(picture, target->Position(), 0.4f).SetEase(Ease::InCubic);
  Destroy(&picture);
}

}  // namespace Vantor::Characters
