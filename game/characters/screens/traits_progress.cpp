/*
 * Builds the scrollable list of the current runner's levels and their rewards. Each time the view
 * is shown, TraitsProgressScrollUI discards the old rows and creates one per level, fills it from
 * GainsOf, gives it a state and starts its entry animation. A row creates a small preview for each
 * reward and passes its state on to them, so Setup has to come before SetState. The state is
 * Claimed below the runner's level, Unlocked at it and Locked above it.
 */
#include "game/characters/screens/traits_progress.h"

#include <algorithm>

#include "engine/text/text.h"
#include "engine/tweens/tween.h"
#include "engine/ui/scroll_view.h"
#include "engine/ui/text/texts.h"
#include "framework/objects/part_of.h"
#include "game/account/player/vnt_player_data.h"
#include "game/perks/perk_ui_cache.h"

namespace Vantor::Characters {

using enum UI::RewardsProgressBarElementState;

// ---- TraitsUpgradePreviewWidget ----

void TraitsUpgradePreviewWidget::Describe(TypeBuilder<TraitsUpgradePreviewWidget>& type) {
  type.Field("Icon", &TraitsUpgradePreviewWidget::Icon_)
      .Field("Button", &TraitsUpgradePreviewWidget::Button_)
      .Field("LockedBackground", &TraitsUpgradePreviewWidget::LockedBackground_)
      .Field("UnLockedBackground", &TraitsUpgradePreviewWidget::UnLockedBackground_)
      .Field("CurrentBackground", &TraitsUpgradePreviewWidget::CurrentBackground_);
}
// The three backgrounds exclude each other because each is compared with a different state.
void TraitsUpgradePreviewWidget::SetState(UI::RewardsProgressBarElementState state) {
  LockedBackground_->SetActive(state == Locked);
  UnLockedBackground_->SetActive(state == Claimed);
  CurrentBackground_->SetActive(state == Unlocked);
}
void TraitsUpgradePreviewWidget::Setup(const LevelGain& gain, UI::UI_Tooltip& tooltip) {
  Perks::PerkUICache::Instance().ShowOn(*Icon_, gain.Icon);
  // The closure holds its own copy of the gain, because the list it came from is gone when the
  // player taps. The position is computed at the tap, since scrolling moves the icon.
  Button_->Clicked.Add(&tooltip, [&tooltip, gain, icon = Icon_] {
    tooltip.Show(Vec2(PartOf<RectTransform>(icon->Owner()).WorldCentre()), gain.Title, gain.Description);
  });
}

// ---- TraitsProgressBarElement ----

void TraitsProgressBarElement::Describe(TypeBuilder<TraitsProgressBarElement>& type) {
  type.Field("UpgradePreviewContainer", &TraitsProgressBarElement::UpgradePreviewContainer_)
      .Field("PreviewTemplate", &TraitsProgressBarElement::PreviewTemplate_)
      .Field("Title", &TraitsProgressBarElement::Title_)
      .Field("Description", &TraitsProgressBarElement::Description_)
      .Field("BackgroundImage", &TraitsProgressBarElement::BackgroundImage_)
      .Field("LockedBackgroundSprite", &TraitsProgressBarElement::LockedBackgroundSprite_)
      .Field("UnlockedBackgroundSprite", &TraitsProgressBarElement::UnlockedBackgroundSprite_)
      .Field("CurrentBackgroundSprite", &TraitsProgressBarElement::CurrentBackgroundSprite_)
      .Field("LayoutElement", &TraitsProgressBarElement::LayoutElement_)
      .Field("Rewards", &TraitsProgressBarElement::Rewards_)
      .Field("Check", &TraitsProgressBarElement::Check_)
      .Field("Lock", &TraitsProgressBarElement::Lock_);
}

void TraitsProgressBarElement::Setup(const std::vector<LevelGain>& gains, UI::UI_Tooltip& tooltip) {
  constexpr std::size_t Most = 3;
  // Removes the previews of an earlier setup, which would otherwise stay beside the new ones.
  UpgradePreviewContainer_->DestroyChildren();
  std::vector<std::string> titles;
  for (const LevelGain& gain : gains) {
    // Of four gains only the first three get a preview and a place in the title, such as "A, B,
    // C". The description is that of the first gain alone.
    if (titles.size() == Most) break;
    titles.push_back(gain.Title);
    PartOf<TraitsUpgradePreviewWidget>(Instantiate(*PreviewTemplate_, UpgradePreviewContainer_.Get()))
        .Setup(gain, tooltip);
  }
  Title_->SetText(Join(titles, ", "));
  Description_->SetText(gains.empty() ? "" : gains.front().Description);
}

void TraitsProgressBarElement::SetState(UI::RewardsProgressBarElementState state) {
  BackgroundImage_->SetSprite(state == Locked    ? LockedBackgroundSprite_
                              : state == Claimed ? UnlockedBackgroundSprite_
                                                 : CurrentBackgroundSprite_);
  Lock_->Owner().SetActive(state == Locked);
  Check_->Owner().SetActive(state != Locked);
  // Only the row of the current level gets these minimum sizes; the other states leave the layout
  // as the template has it.
  if (state == Unlocked) {
    LayoutElement_->SetMin(0, 865);
    LayoutElement_->SetMin(1, 345);
  }
  // Reaches only previews that already exist, which is why Setup runs first.
  for (auto* const gain : UpgradePreviewContainer_->FindAllInChildren<TraitsUpgradePreviewWidget>())
    gain->SetState(state);
}

void TraitsProgressBarElement::EnterAnimation(float delay) {
  constexpr float Step = 0.1f;  // seconds
  // The start values are set at once and not after the delay, so the row stays hidden until its
  // turn. With a delay of 0.2 the background grows from 0.2 to 0.3 seconds, the rewards fade in
  // from 0.3 and the check and lock from 0.4.
  BackgroundImage_->Owner().SetLocalScale({0, 1, 1});
  ScaleTo(BackgroundImage_->Owner(), 1, Step).SetEase(Ease::OutCirc).SetDelay(delay);
  const auto fadeIn = [](CanvasGroup& group, float start) {
    group.SetAlpha(0);
    FadeTo(group, 1, Step).SetEase(Ease::OutCirc).SetDelay(start);
  };
  fadeIn(*Rewards_, delay + Step);
  fadeIn(*Check_, delay + 2 * Step);
  // Check and lock share one start time because SetState has activated just one of them.
  fadeIn(*Lock_, delay + 2 * Step);
}

// ---- CharacterTraitsProgressScrollLevel ----

void CharacterTraitsProgressScrollLevel::Describe(TypeBuilder<CharacterTraitsProgressScrollLevel>& type) {
  using Mark = CharacterTraitsProgressScrollLevel;
  type.Base<ProgressScrollLevel>()
      .Field("Background", &Mark::Background_)
      .Field("BackgroundLocked", &Mark::BackgroundLocked_)
      .Field("BackgroundUnlocked", &Mark::BackgroundUnlocked_)
      .Field("LockedTextColor", &Mark::LockedTextColor_)
      .Field("UnlockedTextColor", &Mark::UnlockedTextColor_)
      .Field("LockedFontMaterial", &Mark::LockedFontMaterial_)
      .Field("UnlockedFontMaterial", &Mark::UnlockedFontMaterial_)
      .Field("CanvasGroup", &Mark::CanvasGroup_);
}

// Claimed and Unlocked look the same here; only Locked differs. LevelText_ belongs to the base
// class, and the particle system is not used.
void CharacterTraitsProgressScrollLevel::SetState(UI::RewardsProgressBarElementState state, ParticleSystem*) {
  const bool isLocked = state == Locked;
  Background_->SetSprite(isLocked ? BackgroundLocked_ : BackgroundUnlocked_);
  LevelText_->SetColour(isLocked ? LockedTextColor_ : UnlockedTextColor_);
  LevelText_->SetStyle(isLocked ? LockedFontMaterial_ : UnlockedFontMaterial_);
  EntryAnimation();
}

// Starts 325 units to the left and transparent. The slide ends after 0.8 seconds, the fade after
// 1.
void CharacterTraitsProgressScrollLevel::EntryAnimation() {
  RectTransform& background = Background_->Rectangle();
  background.SetAnchoredPosition({-325, 0});
  MoveTo(background, Vec2(0), 0.8f).SetEase(Ease::OutCirc);
  CanvasGroup_->SetAlpha(0);
  FadeTo(*CanvasGroup_, 1, 1).SetEase(Ease::OutCirc);
}

// ---- TraitsProgressScrollUI ----

void TraitsProgressScrollUI::Describe(TypeBuilder<TraitsProgressScrollUI>& type) {
  type.Base<UIView>()
      .Field("Title", &TraitsProgressScrollUI::Title_)
      .Field("Tooltip", &TraitsProgressScrollUI::Tooltip_)
      .Field("ProgressScroll", &TraitsProgressScrollUI::ProgressScroll_)
      .Field("ElementTemplate", &TraitsProgressScrollUI::ElementTemplate_);
}

void TraitsProgressScrollUI::HandleShowStarted() {
  UIView::HandleShowStarted();
  // Rebuilt at each showing, so that a level or runner changed in the meantime is reflected.
  FullResetScrollContent();
}

// The lowest level is at the bottom.
void TraitsProgressScrollUI::FullResetScrollContent() {
  const auto runner = VNTPlayerData::Instance()->GetCurrentRunnerInfo();
  // Without a current runner the previous content is left untouched.
  if (!runner) return;
  Title_->SetText(texts->Find(runner->Config().LocalizedNameKey.value_or("")));
  SceneObject& rows = ProgressScroll_->ClearRows();
  for (int level = 1; level <= runner->MaxLevel(); ++level) {
    SceneObject& row = Instantiate(*ElementTemplate_, &rows);
    // Levels are created in ascending order and each goes to the front, so levels 1, 2, 3 end up
    // as 3, 2, 1 from the top.
    row.MoveToFirst();
    auto& element = PartOf<TraitsProgressBarElement>(row);
    element.Setup(GainsOf(runner->Config(), level), *Tooltip_);
    // For a runner at level 4, levels 1 to 3 are Claimed, 4 is Unlocked and the rest are Locked.
    element.SetState(level < runner->Level() ? Claimed : level == runner->Level() ? Unlocked : Locked);
    if (level == runner->Level()) ProgressScroll_->SetTallRow(level - 1, PartOf<engine::RectTransform>(row));
    // Rows start 0.05 seconds apart, from the lowest level up: level 1 at once, level 5 after 0.2
    // seconds.
    element.EnterAnimation(0.05f * static_cast<float>(level - 1));
  }
  // The scroll counts from zero, so level 4 is index 3. The lower bound keeps level 0 from
  // becoming -1.
  const int now = std::max(0, runner->Level() - 1);
  ProgressScroll_->Initialize(runner->MaxLevel(), 0, now);
  ProgressScroll_->ShowAt(now);
}

}  // namespace Vantor::Characters
