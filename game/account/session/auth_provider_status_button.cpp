/*
 * Shows the state of one way to sign in by switching two icons. Setup has to come first, because
 * UpdateAuthProviderStatus reads the provider that it stores; after a change of status, the update
 * has to be called again.
 */
#include "game/account/session/auth_provider_status_button.h"

#include "engine/objects/scene_object.h"
#include "framework/objects/service_locator.h"
#include "game/account/session/play_games_auth_provider.h"

namespace Vantor {

void AuthProviderStatusButton::Describe(TypeBuilder<AuthProviderStatusButton>& type) {
  type.Field("Button", &AuthProviderStatusButton::Button_)
      .Field("IconImage", &AuthProviderStatusButton::IconImage_)
      .Field("LinkedGO", &AuthProviderStatusButton::LinkedGO_)
      .Field("ErrorGO", &AuthProviderStatusButton::ErrorGO_);
}

void AuthProviderStatusButton::Setup(IAuthProvider& authProvider) {
  AuthProvider_ = &authProvider;
  IconImage_->SetSprite(authProvider.Settings().Icon);
  UpdateAuthProviderStatus();
}

void AuthProviderStatusButton::UpdateAuthProviderStatus() {
  const SocialStatus status = AuthProvider_->SocialStatus();
  // Being activated is not enough: the platform's service must also say that it is shared. It is
  // asked only if the status is Activated.
  LinkedGO_->SetActive(status == SocialStatus::Activated && Services().Resolve<IPlatformGames>().IsShared());
  // With None, neither icon shows; Conflict and Failed look the same here.
  ErrorGO_->SetActive(status == SocialStatus::Conflict || status == SocialStatus::Failed);
}

}  // namespace Vantor
