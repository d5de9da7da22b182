#pragma once
#include "engine/ui/button.h"
#include "engine/ui/image.h"
#include "game/account/session/auth_provider.h"

namespace Vantor {

// Shows whether the player's account is linked to the platform's, and links it when pressed.
class AuthProviderStatusButton final : public Component {
 public:
  static void Describe(TypeBuilder<AuthProviderStatusButton>& type);
  void Setup(IAuthProvider& authProvider);
  void UpdateAuthProviderStatus();
  const Ref<IAuthProvider>& AuthProvider() const { return AuthProvider_; }
  Event<>& Clicked() { return Button_->Clicked; }

 private:
  Ref<Button> Button_;
  Ref<Image> IconImage_;
  Ref<SceneObject> LinkedGO_, ErrorGO_;  // icons for the two states
  Ref<IAuthProvider> AuthProvider_;
};

}  // namespace Vantor
