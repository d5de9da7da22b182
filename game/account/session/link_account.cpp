/*
 * Links the player's account to the platform account and turns the result into a LinkOutcome.
 * LinkAccount first lets the platform ask who plays, then LinkToPlayer checks the provider's
 * status, sends the link request and shows errors. If the platform account already belongs to
 * another player's account, it offers a switch, which is only prepared here. The platform hears at
 * the end, through Settle, whether its account will be used.
 */
#include "game/account/session/link_account.h"

#include "framework/objects/service_locator.h"
#include "framework/platform/localization_bridge.h"
#include "game/account/session/game_coordinator.h"
#include "game/account/session/play_games_auth_provider.h"
#include "game/ui/popups/placeholder_popup.h"

namespace Vantor {

static UI::Message About(std::string text) {
  return {.Text = std::move(text),
          .Title = LocalizationBridge::Localize(AuthErrorMessages::ErrorTitle),
          .TapToClose = true,
          .CallsToAction = true};
}

static Task<LinkOutcome> LinkToPlayer(Ref<IAuthProvider> provider) {
  auto& coordinator = Services().Resolve<GameCoordinator>();
  const std::string name = provider->Settings().DisplayName;
  const bool isSame = Services().Resolve<IPlatformGames>().PlayerId() == provider->AccountId();
  // The status alone is not enough: the platform's current player must also be the one the
  // provider knows. For any other player the link request is still sent.
  if (provider->SocialStatus() == SocialStatus::Activated && isSame) co_return LinkOutcome::Linked;
  if (provider->SocialStatus() == SocialStatus::Conflict) {
    co_await UI::ShowMessage(About(AuthErrorMessages::Format(AuthErrorMessages::AccountConflict, name)));
    co_return LinkOutcome::NotLinked;
  }

  const AuthResult<bool> linked = co_await provider->Link();
  if (linked.Success) {
    coordinator.SetCurrentAuthProviderType(provider->ProviderType());
    coordinator.NoticeDeletedAccount(*provider, coordinator.NakamaSystem().UserId());
    co_return LinkOutcome::Linked;
  }
  // Only AlreadyLinked leads on to the question below. Other errors are shown, and the link ends
  // there.
  if (linked.StatusCode != AuthErrorCodes::AlreadyLinked) {
    co_await UI::ShowMessage(About(linked.Error));
    co_return LinkOutcome::NotLinked;
  }
  UI::Message question = About(AuthErrorMessages::Format(AuthErrorMessages::AccountAlreadyLinked, name) + "<br>" +
                               AuthErrorMessages::Format(AuthErrorMessages::AccountSwitchConfirm, name));
  if (coordinator.CurrentAuthProviderType() == AuthProviderType::Device)
    question.Text += "<br>" + AuthErrorMessages::Format(AuthErrorMessages::AccountSwitchWarning, name);
  // The switch needs a clear answer, so a tap beside the message must not count as one.
  question.TapToClose = false;
  question.Ok = "Yes";
  question.Cancel = "No";
  if (!co_await UI::ShowMessage(question)) co_return LinkOutcome::NotLinked;
  // The running game keeps its account. Without a saved session the next start has to sign in, and
  // it does so with the provider set here.
  coordinator.ClearSession();
  coordinator.SetCurrentAuthProviderType(provider->ProviderType());
  co_return LinkOutcome::SwitchAtNextStart;
}

Task<LinkOutcome> LinkAccount(Ref<IAuthProvider> provider) {
  auto& platform = Services().Resolve<IPlatformGames>();  // the buttons that link an account exist only with one
  auto outcome = LinkOutcome::NotLinked;
  if (co_await platform.AskWhoPlays()) outcome = co_await LinkToPlayer(provider);
  // SwitchAtNextStart counts as settled too, since the platform account is then used from the next
  // start.
  platform.Settle(outcome != LinkOutcome::NotLinked);
  co_return outcome;
}

}  // namespace Vantor
