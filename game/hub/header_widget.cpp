#include "game/hub/header_widget.h"

#include "framework/objects/service_locator.h"
#include "game/account/account_level_service.h"
#include "game/account/player/vnt_player_data.h"
#include "game/account/records/past_runs.h"
#include "game/hub/seen_things.h"
#include "game/ui/framework/ui_manager.h"
#include "game/ui/framework/view_id.h"

namespace Vantor::Hub {

using AccountLevel::AccountLevelService;

void HeaderWidget::Describe(TypeBuilder<HeaderWidget>& type) {
  type.Field("AccountLevelButton", &HeaderWidget::AccountLevelButton_)
      .Field("CallToAction", &HeaderWidget::CallToAction_);
}

static constinit SeenThings seenTalents;  // kept from hub to hub, as for the tabs; each new level counts as news

static AccountLevelService& Levels() { return Services().Resolve<AccountLevelService>(); }

// The coins for a talent may come later than the experience.
void HeaderWidget::OnCreate() {
  AccountLevelButton_->Clicked.Add(this, &HeaderWidget::OnAccountLevelClicked);
  Levels().OnXpUpdated.Add(this, [this](int) { ShowLevel(); });
  VNTPlayerData::Instance()->Wallet().OnCoinsChange.Add(this, [this](int) { ShowLevel(); });
}

void HeaderWidget::ShowLevel() {
  const bool isNewcomer = FinishedRuns() < 2;  // the marks on the tabs are enough for him
  const bool waits = !isNewcomer && VNTPlayerData::Instance()->CanLearnTalent();
  CallToAction_->SetActive(seenTalents.AreNews(waits ? Levels().ForecastedPlayerLevel() : 0));
}

void HeaderWidget::OnAccountLevelClicked() {
  if (Levels().ForecastedPlayerLevel() <= 1) return;
  seenTalents.Visit(Levels().ForecastedPlayerLevel());
  Services().Resolve<UI::UIManager>().LoadView(UI::ViewId::AccountLevel);
}

}  // namespace Vantor::Hub
