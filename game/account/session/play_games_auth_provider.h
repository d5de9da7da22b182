#pragma once
#include "game/account/session/auth_provider_base.h"

namespace Vantor {

// The game services of the platform: a service where there are any, or where devices share an account. Else there is
// none.
class IPlatformGames {
 public:
  virtual ~IPlatformGames() = default;
  virtual bool IsSignedIn() const = 0;
  virtual Task<bool> SignIn() = 0;
  virtual std::string PlayerId() const = 0;
  virtual bool IsShared() const { return true; }  // whether the player has come with another device, too
  virtual Task<std::string> RequestServerSideAccess() = 0;  // a code that proves the player once; empty: none
  virtual void SetActiveSocial(bool active) = 0;  // whether achievements are reported to it
  virtual bool HasScreens() const { return true; }  // of its own, as these two
  virtual void ShowAchievements() = 0;
  virtual void ShowLeaderboard() = 0;

  // Before somebody links his account: where no platform knows who plays, the player is asked. False: he won't say.
  virtual Task<bool> AskWhoPlays();
  virtual void Settle(bool /*isPlayer*/) {}  // afterwards: whether he plays on as the one whom he has named
};

// The player's account at the platform.
class PlayGamesAuthProvider final : public AuthProviderBase {
 public:
  using AuthProviderBase::AuthProviderBase;

  AuthProviderType ProviderType() const override { return AuthProviderType::GooglePlayGames; }
  Vantor::SocialStatus SocialStatus() const override { return SocialStatus_; }
  std::string AccountId() const override { return PlayerAccountId_; }
  Task<AuthResult<Session>> Authenticate() override;
  Task<AuthResult<bool>> Link() override;
  Task<AuthResult<bool>> Unlink() override;
  Task<Vantor::SocialStatus> ActivateSocialIfValid(std::string accountId) override;

 private:
  Task<bool> SignInToPlatform();
  Task<AuthResult<std::string>> ServerAuthCode();  // a failure's Error is the key of its message
  Vantor::SocialStatus SetSocialStatus(Vantor::SocialStatus status);

  std::string PlayerAccountId_;  // that the player's account is linked to
  std::string ActiveAccountId_;  // that is signed in on this device
  Vantor::SocialStatus SocialStatus_ = Vantor::SocialStatus::None;
};

}  // namespace Vantor
