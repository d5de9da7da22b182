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
void TraitsUpgradePreviewWidget::SetState(UI::RewardsProgressBarElementState state) {
  ShowPart(LockedBackground_, state == Locked);
  ShowPart(UnLockedBackground_, state == Claimed);
  ShowPart(CurrentBackground_, state == Unlocked);
}
void TraitsUpgradePreviewWidget::Setup(const LevelGain& gain, UI::UI_Tooltip& tooltip) {
  Perks::PerkUICache::Instance().ShowOn(*Icon_, gain.Icon);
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
      .Field("LockIcon", &TraitsProgressBarElement::LockIcon_)
      .Field("CheckIcon", &TraitsProgressBarElement::CheckIcon_)
      .Field("CurrentBackground", &TraitsProgressBarElement::CurrentBackground_);
}

void TraitsProgressBarElement::Setup(const std::vector<LevelGain>& gains, UI::UI_Tooltip& tooltip) {
  constexpr std::size_t Most = 3;
  UpgradePreviewContainer_->DestroyChildren();
  std::vector<std::string> titles;
  for (const LevelGain& gain : gains) {
    if (titles.size() == Most) break;
    titles.push_back(gain.Title);
    PartOf<TraitsUpgradePreviewWidget>(Instantiate(*PreviewTemplate_, UpgradePreviewContainer_.Get()))
        .Setup(gain, tooltip);
  }
  Title_->SetText(Join(titles, ", "));
  Description_->SetText(gains.empty() ? "" : gains.front().Description);
}

void TraitsProgressBarElement::SetState(UI::RewardsProgressBarElementState state) {
  LockIcon_->SetActive(state == Locked);
  CheckIcon_->SetActive(state != Locked);
  CurrentBackground_->SetActive(state == Unlocked);
  for (auto* const gain : UpgradePreviewContainer_->FindAllInChildren<TraitsUpgradePreviewWidget>())
    gain->SetState(state);
}

void TraitsProgressBarElement::EnterAnimation(float delay) {
  PartOf<RectTransform>(Owner()).SetPivot({0, 0.5f});
  Owner().SetLocalScale({0, 1, 1});
  ScaleTo(Owner(), 1, 0.2f).SetEase(Ease::OutCirc).SetDelay(delay).SetUnscaled();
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
  FullResetScrollContent();
}

// The lowest level is at the bottom.
void TraitsProgressScrollUI::FullResetScrollContent() {
  const auto runner = VNTPlayerData::Instance()->GetCurrentRunnerInfo();
  if (!runner) return;
  Title_->SetText(texts->Find(runner->Config().LocalizedNameKey.value_or("")));
  SceneObject& rows = ProgressScroll_->ClearRows();
  for (int level = 1; level <= runner->MaxLevel(); ++level) {
    SceneObject& row = Instantiate(*ElementTemplate_, &rows);
    row.MoveToFirst();
    auto& element = PartOf<TraitsProgressBarElement>(row);
    element.Setup(GainsOf(runner->Config(), level), *Tooltip_);
    element.SetState(level < runner->Level() ? Claimed : level == runner->Level() ? Unlocked : Locked);
    element.EnterAnimation(0.05f * static_cast<float>(level - 1));
  }
  const int now = std::max(0, runner->Level() - 1);
  ProgressScroll_->Initialize(runner->MaxLevel(), 0, now);
  ProgressScroll_->ShowAt(now);
}

}  // namespace Vantor::Characters
