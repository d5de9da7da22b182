/*
 * Presents one gain of a level and keeps the awaiting caller suspended until the player closes the
 * panel. OnCreate binds the close button, Show fills in the content, starts the animation and then
 * waits on finished_, and Close sets finished_. Whether the gain carries a perk item decides the
 * title, the card, the text and the animation together.
 */
#include "game/characters/screens/earned_trait_panel.h"

#include "engine/tweens/tween.h"
#include "engine/ui/text/texts.h"
#include "game/perks/perk_ui_cache.h"

namespace Vantor::Characters {

void EarnedTraitPanel::Describe(TypeBuilder<EarnedTraitPanel>& type) {
  type.Field("EarnedTraitImage", &EarnedTraitPanel::EarnedTraitImage_)
      .Field("PerkOptionWidget", &EarnedTraitPanel::PerkOptionWidget_)
      .Field("TitleText", &EarnedTraitPanel::TitleText_)
      .Field("TraitDescription", &EarnedTraitPanel::TraitDescription_)
      .Field("GainedPerkLoc", &EarnedTraitPanel::GainedPerkLoc_)
      .Field("GainedTraitLoc", &EarnedTraitPanel::GainedTraitLoc_)
      .Field("Animator", &EarnedTraitPanel::Animator_)
      .Field("CloseButton", &EarnedTraitPanel::CloseButton_)
      .Field("CanvasGroup", &EarnedTraitPanel::CanvasGroup_)
      .Field("OnUpgradeCompleted", &EarnedTraitPanel::OnUpgradeCompleted_);
}

void EarnedTraitPanel::OnCreate() { CloseButton_->Clicked.Add(this, &EarnedTraitPanel::Close); }

Task<> EarnedTraitPanel::Show(LevelGain gain) {
  // Each showing needs a fresh source, since the one set by an earlier Close would complete the
  // await below at once.
  finished_ = {};
  Perks::PerkUICache::Instance().ShowOn(*EarnedTraitImage_, gain.Icon);
  Owner().SetActive(true);
  // Close fades the alpha to 0, so a second showing would stay invisible without this.
  CanvasGroup_->SetAlpha(1);
  PerkOptionWidget_->Owner().SetActive(gain.Perk != nullptr);
  TitleText_->SetText(texts->Find(gain.Perk ? GainedPerkLoc_ : GainedTraitLoc_));
  TraitDescription_->SetText(gain.Perk ? "" : gain.Title);
  if (gain.Perk) {
    const Perks::PerkWrapper perk({.SourceType = Perks::PerkSourceType::Character, .InventoryItem = gain.Perk});
    PerkOptionWidget_->Initialize(std::make_shared<Perks::PerkDeckCard>(perk), {});
  }
  Animator_->Play(gain.Perk ? "UI_CharacterHub_LevelUp_NewPerk" : "UI_CharacterHub_LevelUp_NewTrait");
  StartSequence(this).AppendInterval(0.9f).AppendCall([this] { OnUpgradeCompleted_(); });
  co_await finished_.Get();
}

void EarnedTraitPanel::Close() {
  // Completed before the fade starts, so whoever awaits Show does not wait for its 0.15 seconds.
  finished_.Set();
  FadeTo(*CanvasGroup_, 0, 0.15f).OnComplete([this] { Owner().SetActive(false); });
}

}  // namespace Vantor::Characters
