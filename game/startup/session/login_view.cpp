#include "game/startup/session/login_view.h"

#include "engine/ui/text/texts.h"
#include "framework/objects/service_locator.h"
#include "game/account/session/play_games_auth_provider.h"

namespace Vantor::UI {

void UI_LoginView::Describe(TypeBuilder<UI_LoginView>& type) {
  type.Base<UIView>()
      .Field("Text", &UI_LoginView::Text_)
      .Field("GuestButton", &UI_LoginView::GuestButton_)
      .Field("GoogleButton", &UI_LoginView::GoogleButton_)
      .Field("GameCenterButton", &UI_LoginView::GameCenterButton_);
}

void UI_LoginView::OnStart() {
  UIView::OnStart();
  GuestButton_->Clicked.Add(this, [this] { SelectedAuthProvider(AuthProviderType::Device); });
  GoogleButton_->Clicked.Add(this, [this] { SelectedAuthProvider(AuthProviderType::GooglePlayGames); });
  GameCenterButton_->Clicked.Add(this, [this] { SelectedAuthProvider(AuthProviderType::GameCenter); });
  GameCenterButton_->Owner().SetActive(false);  // only on that platform's devices
  if (ServiceLocator::Find<IPlatformGames>()) return;
  // The player may have linked his devices earlier, and have started this game without the shared backend.
  Text_->SetText(texts->Find("Login_OnlyGuest"));
  GoogleButton_->Owner().SetActive(false);
}

}  // namespace Vantor::UI
