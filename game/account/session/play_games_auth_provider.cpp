/*
 * Signs the player in to the game server through the platform, and links or unlinks the platform
 * account. Each request to the server first gets a code from the platform, which signs the player
 * in there if needed. PlayerAccountId_ holds the platform account tied to the player's account,
 * and ActiveAccountId_ the one that last signed in on the platform; comparing them reveals a
 * conflict. Each change of the social status is also passed to the platform.
 */
#include "game/account/session/play_games_auth_provider.h"

#include "framework/objects/service_locator.h"

namespace Vantor {

static Task<bool> Always() { co_return true; }
Task<bool> IPlatformGames::AskWhoPlays() { return Always(); }

// Null where no platform is registered, so callers check it before they first use it.
static IPlatformGames* Platform() { return ServiceLocator::Find<IPlatformGames>(); }

Task<bool> PlayGamesAuthProvider::SignInToPlatform() {
  if (!Platform()) co_return false;
  if (!co_await Platform()->SignIn()) {
    LogWarning("The platform did not sign the player in");
    co_return false;
  }
  ActiveAccountId_ = Platform()->PlayerId();
  Log("Signed in to the platform as " + ActiveAccountId_);
  co_return true;
}

Task<AuthResult<std::string>> PlayGamesAuthProvider::ServerAuthCode() {
  using Code = AuthResult<std::string>;
  // Unavailable marks a missing platform, while a failed sign-in or an empty code gives -1.
  if (!Platform()) co_return Code::Fail(AuthErrorMessages::AuthFailed, AuthErrorCodes::Unavailable);
  if (!Platform()->IsSignedIn() && !co_await SignInToPlatform())
    co_return Code::Fail(AuthErrorMessages::AuthFailed, -1);
  std::string code = co_await Platform()->RequestServerSideAccess();
  if (code.empty()) co_return Code::Fail(AuthErrorMessages::TokenFailed, -1);
  co_return Code::Ok(std::move(code));
}

Task<AuthResult<Session>> PlayGamesAuthProvider::Authenticate() {
  const AuthResult<std::string> code = co_await ServerAuthCode();
  if (!code.Success) co_return Fail<Session>(code.Error, {}, code.StatusCode);
  AuthResult<Session> result =
      co_await Request(NakamaSystem_.Client().Authenticate(Identity::PlatformAccount, code.Value));
  // The new sign-in does not repeat the request: the caller still gets the 401.
  if (result.StatusCode == 401) co_await SignInToPlatform();  // updates HasNoPlayer
  if (result.Success) {
    PlayerAccountId_ = Platform()->PlayerId();
    SetSocialStatus(SocialStatus::Activated);
  }
  co_return result;
}

// Link and Unlink differ only in the client method passed as `request`; both have to prove the
// platform account with a code.
Task<AuthResult<bool>> PlayGamesAuthProvider::Change(IdentityRequest request) {
  const AuthResult<std::string> code = co_await ServerAuthCode();
  if (!code.Success) co_return Fail<bool>(code.Error, {}, code.StatusCode);
  co_return co_await Request(request, Identity::PlatformAccount, code.Value);
}

Task<AuthResult<bool>> PlayGamesAuthProvider::Link() {
  AuthResult<bool> result = co_await Change(&GameServerClient::Link);
  if (result.Success) {
    PlayerAccountId_ = Platform()->PlayerId();
    SetSocialStatus(SocialStatus::Activated);
  }
  co_return result;
}

Task<AuthResult<bool>> PlayGamesAuthProvider::Unlink() {
  AuthResult<bool> result = co_await Change(&GameServerClient::Unlink);
  if (result.Success) {
    // Cleared only after the server has agreed, so a failed unlink leaves account and status as
    // they were.
    PlayerAccountId_.clear();
    SetSocialStatus(SocialStatus::None);
  }
  co_return result;
}

// Compares the account linked to the player with the one active on the platform. Linked A and
// active A give Activated, linked A and active B give Conflict, and an empty id gives None without
// asking the platform.
Task<SocialStatus> PlayGamesAuthProvider::ActivateSocialIfValid(std::string accountId) {
  PlayerAccountId_ = accountId;
  if (accountId.empty()) co_return SetSocialStatus(SocialStatus::None);
  // An id from an earlier sign-in is enough, so the platform is not asked again.
  bool signedIn = !ActiveAccountId_.empty();
  try {
    if (!signedIn) signedIn = co_await SignInToPlatform();
  } catch (const Cancelled&) {
    // Must come before the general handler, which would turn a cancelled task into the status
    // Failed.
    throw;
  } catch (const std::exception& error) {
    // The error ends here: signedIn is still false, so the status becomes Failed.
    LogWarning(error.what());
  }
  if (!signedIn) co_return SetSocialStatus(SocialStatus::Failed);
  if (PlayerAccountId_ == ActiveAccountId_) co_return SetSocialStatus(SocialStatus::Activated);
  LogWarning("Social conflict: Linked=" + PlayerAccountId_ + ", Active=" + ActiveAccountId_);
  co_return SetSocialStatus(SocialStatus::Conflict);
}

SocialStatus PlayGamesAuthProvider::SetSocialStatus(Vantor::SocialStatus status) {
  SocialStatus_ = status;
  // The platform learns only yes or no: None, Failed and Conflict all count as inactive.
  if (IPlatformGames* const platform = Platform()) platform->SetActiveSocial(status == SocialStatus::Activated);
  return status;
}

}  // namespace Vantor
