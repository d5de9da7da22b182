#pragma once
#include "game/account/session/auth_provider_base.h"

namespace Vantor {

// A platform's game services. Registered as a service only where there are any, or where devices share an account.
class IPlatformGames {
 public:
  virtual ~IPlatformGames() = default;
  virtual bool IsSignedIn() const = 0;
  virtual Task<bool> SignIn() = 0;
  virtual std::string PlayerId() const = 0;
  virtual bool HasNoPlayer() const { return false; }  // true if SignIn can never succeed
  virtual bool IsShared() const { return true; }  // another device uses the same account
  virtual Task<std::string> RequestServerSideAccess() = 0;  // a one-time code that proves the player; or empty
  virtual void SetActiveSocial(bool active) = 0;  // whether achievements are reported to the platform
  virtual bool HasScreens() const { return true; }  // whether there are the two screens below
  virtual void ShowAchievements() = 0;
  virtual void ShowLeaderboard() = 0;

  // Called before an account is linked. Without a platform, the player links a device here. False if he cancels.
  virtual Task<bool> AskWhoPlays();
  // Tells afterwards whether the player continues with the account that he entered.
  virtual void Settle(bool /*isPlayer*/) {}
};

// Signs in with the player's account at the platform.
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
  Task<AuthResult<std::string>> ServerAuthCode();  // on failure, Error is the key of a message
  Task<AuthResult<bool>> Change(IdentityRequest request);  // links the account, or unlinks it
  Vantor::SocialStatus SetSocialStatus(Vantor::SocialStatus status);

  std::string PlayerAccountId_;  // platform's account that is linked to the player's account
  std::string ActiveAccountId_;  // platform's account that is signed in on this device
  Vantor::SocialStatus SocialStatus_ = Vantor::SocialStatus::None;
};

}  // namespace Vantor
