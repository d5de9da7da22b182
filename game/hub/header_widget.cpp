#include "game/hub/header_widget.h"

#include "framework/objects/service_locator.h"
#include "game/account/account_level_service.h"
#include "game/ui/framework/ui_manager.h"

namespace Vantor::Hub {

using AccountLevel::AccountLevelService;

void HeaderWidget::Describe(TypeBuilder<HeaderWidget>& type) {
  type.Field("AccountLevelButton", &HeaderWidget::AccountLevelButton_)
      .Field("Level", &HeaderWidget::Level_)
      .Field("Progress", &HeaderWidget::Progress_);
}

static AccountLevelService& Levels() { return ServiceLocator::Current().Resolve<AccountLevelService>(); }

void HeaderWidget::OnCreate() { AccountLevelButton_->Clicked.Add(this, &HeaderWidget::OnAccountLevelClicked); }

void HeaderWidget::OnEnable() {
  Levels().OnXpUpdated.Add(this, [this](int) { ShowLevel(); });
  ShowLevel();
}
void HeaderWidget::OnDisable() {
  if (ServiceLocator::Exists()) Levels().OnXpUpdated.RemoveOwner(this);
}

void HeaderWidget::ShowLevel() {
  const int level = Levels().ForecastedPlayerLevel();
  AccountLevelButton_->Owner().SetActive(level > 1);
  Level_->SetText(std::to_string(level));
  const auto [has, needs] = Levels().ProgressToNextLevel();
  Progress_->SetFillAmount(needs > 0 ? static_cast<float>(has) / static_cast<float>(needs) : 1);
}

void HeaderWidget::OnAccountLevelClicked() {
  ServiceLocator::Current().Resolve<UI::UIManager>().LoadView(UI::ViewId::AccountLevel);
}

}  // namespace Vantor::Hub
