#include "game/hub/header_widget.h"

#include "framework/objects/service_locator.h"
#include "game/account/account_level_service.h"
#include "game/account/player/vnt_player_data.h"
#include "game/ui/framework/ui_manager.h"
#include "game/ui/framework/view_id.h"

namespace Vantor::Hub {

using AccountLevel::AccountLevelService;

void HeaderWidget::Describe(TypeBuilder<HeaderWidget>& type) {
  type.Field("AccountLevelButton", &HeaderWidget::AccountLevelButton_)
      .Field("CallToAction", &HeaderWidget::CallToAction_);
}

// The player who has looked at his levels since a talent could be learnt. Kept from hub to hub, as for the tabs.
static Ref<const VNTPlayerData> SeenBy;

static AccountLevelService& Levels() { return Services().Resolve<AccountLevelService>(); }

void HeaderWidget::OnCreate() { AccountLevelButton_->Clicked.Add(this, &HeaderWidget::OnAccountLevelClicked); }

void HeaderWidget::OnEnable() {
  Levels().OnXpUpdated.Add(this, [this](int) { ShowLevel(); });
  ShowLevel();
}
void HeaderWidget::OnDisable() {
  if (ServiceLocator::Exists()) Levels().OnXpUpdated.RemoveOwner(this);
}

void HeaderWidget::ShowLevel() {
  AccountLevelButton_->Owner().SetActive(Levels().ForecastedPlayerLevel() > 1);
  const VNTPlayerData* const player = VNTPlayerData::Instance();
  const bool waits = player && player->CanLearnTalent();
  if (!waits) SeenBy = nullptr;  // the next talent that can be paid is news
  CallToAction_->SetActive(waits && SeenBy.Get() != player);
}

void HeaderWidget::OnAccountLevelClicked() {
  SeenBy = VNTPlayerData::Instance();
  Services().Resolve<UI::UIManager>().LoadView(UI::ViewId::AccountLevel);
}

}  // namespace Vantor::Hub
