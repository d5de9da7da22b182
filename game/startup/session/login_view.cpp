#include "game/startup/session/login_view.h"

namespace Vantor::UI {

void UI_LoginView::Describe(TypeBuilder<UI_LoginView>& type) {
  type.Base<UIView>()
      .Field("GuestButton", &UI_LoginView::GuestButton_)
      .Field("GoogleButton", &UI_LoginView::GoogleButton_)
      .Field("GameCenterButton", &UI_LoginView::GameCenterButton_);
}

void UI_LoginView::OnStart() {
  UIView::OnStart();
  GuestButton_->Clicked.Add(this, [this] { SelectedAuthProvider(AuthProviderType::Device); });
  GoogleButton_->Clicked.Add(this, [this] { SelectedAuthProvider(AuthProviderType::GooglePlayGames); });
  GameCenterButton_->Clicked.Add(this, [this] { SelectedAuthProvider(AuthProviderType::GameCenter); });
  GameCenterButton_->Owner().SetActive(false);  // on other devices
}

}  // namespace Vantor::UI
