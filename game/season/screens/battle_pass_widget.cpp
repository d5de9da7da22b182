/*
 * Shows the active season on a button with its level, progress and remaining time, and opens the
 * season when pressed. UpdateContent runs on enabling and on each update of the season service; it
 * decides whether the button is visible and fills it. Without pictures for the selected season it
 * may select the current one, which starts a nested update. A click leads to the announcement the
 * first time and to the season's page afterwards.
 */
#include "game/season/screens/battle_pass_widget.h"

#include <algorithm>
#include <utility>

#include "engine/log/log.h"
#include "engine/math/share.h"
#include "engine/text/format.h"
#include "engine/ui/text/texts.h"
#include "framework/objects/service_locator.h"
#include "game/season/backend_battle_pass_service.h"
#include "game/season/screens/battle_pass_popups.h"
#include "game/ui/framework/ui_manager.h"
#include "game/ui/framework/view_id.h"

namespace Vantor::BattlePass {

void BattlePassWidget::Describe(TypeBuilder<BattlePassWidget>& type) {
  type.Field("Button", &BattlePassWidget::Button_)
      .Field("CanvasGroup", &BattlePassWidget::CanvasGroup_)
      .Field("CallToAction", &BattlePassWidget::CallToAction_)
      .Field("ProgressFill", &BattlePassWidget::ProgressFill_)
      .Field("LevelText", &BattlePassWidget::LevelText_)
      .Field("NameText", &BattlePassWidget::NameText_)
      .Field("ProgressText", &BattlePassWidget::ProgressText_)
      .Field("RemainingTimeText", &BattlePassWidget::RemainingTimeText_)
      .Field("Background", &BattlePassWidget::Background_)
      .Field("FeaturedCharacter", &BattlePassWidget::FeaturedCharacter_)
      .Field("SeasonAssets", &BattlePassWidget::SeasonAssets_);
}

void BattlePassWidget::OnCreate() {
  // Matches the initial isHidden_ of true, so the first SetHidden(false) counts as a change and
  // fades the button in.
  CanvasGroup_->SetAlpha(0);
  CanvasGroup_->SetInteractable(false);
  Button_->Clicked.Add(this, [this] { OnButtonClicked(); });
  Services().Resolve<BattlePassService>().OnUpdated.Add(this, &BattlePassWidget::UpdateContent);
}

void BattlePassWidget::SetHidden(bool hidden) {
  // Updates call this often; returning when nothing changes keeps them from restarting the fade.
  if (std::exchange(isHidden_, hidden) == hidden) return;
  CanvasGroup_->SetInteractable(!hidden);
  // Stops a fade in the other direction, or two tweens would set the same alpha. Clicks are
  // switched on or off at once, without waiting for the fade.
  fading_.Kill();
  fading_ = FadeTo(*CanvasGroup_, hidden ? 0 : 1, 0.5f).SetUnscaled();
}

// Selects the current season if this version of the game has no pictures of the selected one.
static bool GoesBackToCurrent(BattlePassService& seasons, const Pass& active) {
  const auto& all = seasons.AllBattlePasses();
  const auto current = std::ranges::find(all, BattlePassState::Current, &Pass::State);
  // With the current season already active, or none to go to, there is nothing to switch. This
  // also ends the recursion: the nested update finds the current season active and gets false
  // here.
  if (active.State == BattlePassState::Current || current == all.end()) return false;
  Log("[BattlePass] Season resources not found for " + active.Id + ", back to current");
  seasons.SetActiveBattlePass(current->Id);  // calls this widget's update again
  return true;
}

// An older version of the game may have no pictures of a new season; the button is hidden then.
void BattlePassWidget::UpdateContent() {
  auto& seasons = Services().Resolve<BattlePassService>();
  const Pass* const pass = seasons.ActiveBattlePass();
  const BattlePassSeasonAssets* const look = pass ? SeasonAssets_->Find(pass->Id) : nullptr;
  SetHidden(!look);
  // After a switch the nested update has already filled the button, and `pass` is the former
  // season, so going on would overwrite the new content. If no switch happens, the texts are still
  // filled in while the button is hidden.
  if (!pass || (!look && GoesBackToCurrent(seasons, *pass))) return;
  if (look) {
    Background_->SetSprite(look->Background);
    FeaturedCharacter_->SetSprite(look->FeaturedCharacter);
  }
  CallToAction_->SetActive(pass->HasClaims());
  LevelText_->SetText(std::to_string(pass->Level));
  NameText_->SetText(texts->Find(pass->Name));
  const Pass::Progress progress = pass->ProgressToNextLevel();
  ProgressFill_->SetFillAmount(ShareOf(progress.Has, progress.Needs));
  ProgressText_->SetText(progress.Written());
  UpdateTimer(seasons, *pass);
}

// Former seasons show no remaining time.
void BattlePassWidget::UpdateTimer(const BattlePassService& seasons, const Pass& pass) {
  const std::int64_t left = pass.State == BattlePassState::Current ? seasons.SecondsLeft() : 0;
  RemainingTimeText_->Owner().Parent()->SetActive(left > 0);
  // Both divisions round down. 200000 seconds are 55 hours and give "2d", 100000 seconds are 27
  // hours and still give "27h", and 1800 seconds give "<1h".
  const std::int64_t hours = left / 3600, days = hours / 24;
  RemainingTimeText_->SetText(days >= 2 ? Format("{0}d", days) : hours > 0 ? Format("{0}h", hours) : "<1h");
}

Task<> BattlePassWidget::OnButtonClicked() {
  auto& seasons = Services().Resolve<BackendBattlePassService>();
  auto& views = Services().Resolve<UI::UIManager>();
  if (seasons.IsIntroPopupShown()) {
    co_await views.LoadView(UI::ViewId::BattlePass);
    co_return;
  }
  // Relies on the button accepting clicks only while UpdateContent has found both a pass and its
  // pictures; the lookup in the callback is dereferenced for the same reason.
  const Pass pass = *seasons.ActiveBattlePass();
  co_await views.Load<BattlePassIntroPopup>(UI::ViewId::BattlePassIntroPopup, [&](BattlePassIntroPopup& intro) {
    intro.Setup(pass, *SeasonAssets_->Find(pass.Id));
    // Set in the callback, so the announcement counts as shown once the popup has really been
    // loaded.
    seasons.SetIntroPopupShown();
    seasons.FinishedLevelUpAnimation();  // the first visit has no former level to begin with
  });
}

}  // namespace Vantor::BattlePass
