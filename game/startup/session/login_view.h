#pragma once
#include "engine/ui/button.h"
#include "engine/ui/label.h"
#include "game/account/session/auth_provider.h"
#include "game/ui/framework/ui_view.h"

namespace Vantor::UI {

// Lets the player choose how to sign in. The caller closes the view.
class UI_LoginView final : public UIView {
 public:
  static void Describe(TypeBuilder<UI_LoginView>& type);
  void OnStart() override;

  Event<AuthProviderType> SelectedAuthProvider;

 private:
  Ref<Label> Text_;
  Ref<Button> GuestButton_, GoogleButton_, GameCenterButton_;
};

}  // namespace Vantor::UI
