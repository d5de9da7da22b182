#pragma once
#include <string>

#include "engine/data/data_asset.h"
#include "engine/routines/task.h"
#include "engine/ui/sprite.h"
#include "game/names.h"
#include "services/backend/nakama_system.h"

namespace Vantor {

enum class AuthProviderType { None = 0, Device = 1, GooglePlayGames = 2, GameCenter = 3 };  // stored as numbers
EnumNames<AuthProviderType> NamesOf(AuthProviderType);

// The platform's account on this device, against the one that the player's account is linked to.
enum class SocialStatus { None, Activated, Conflict, Failed };

// What a result's StatusCode may be, besides the statuses of the game server and -1.
struct AuthErrorCodes {
  static constexpr std::int64_t None = 0, AlreadyLinked = 409, Canceled = 900, Unavailable = 901;
};

template <class T>
struct AuthResult {
  bool Success = false;
  std::string Error;  // for the player to read; empty on success
  std::int64_t StatusCode = AuthErrorCodes::None;
  T Value{};

  static AuthResult Ok(T value) { return {.Success = true, .Value = std::move(value)}; }
  static AuthResult Fail(std::string error, std::int64_t statusCode) {
    return {.Error = std::move(error), .StatusCode = statusCode};
  }
};

// How each way to sign in is shown.
class AuthProviderSettings final : public DataAsset {
 public:
  static void Describe(TypeBuilder<AuthProviderSettings>& type);
  struct Entry {
    AuthProviderType ProviderType = AuthProviderType::None;
    Ref<Sprite> Icon;
    std::string DisplayName;
    static void Describe(TypeBuilder<Entry>& type);
  };
  const Entry& Get(AuthProviderType type) const;  // an empty one when there is none

 private:
  std::vector<Entry> Providers_;
};

// Keys of the messages about signing in. "{Provider}" in a text stands for the provider's name.
struct AuthErrorMessages {
  static constexpr const char *ErrorTitle = "Auth_ErrorTitle", *InitFailed = "Auth_InitFailed",
                              *AuthFailed = "Auth_Failed", *AuthException = "Auth_Exception",
                              *AuthCanceled = "Auth_Canceled", *AuthConnect = "Auth_Connect",
                              *TokenFailed = "Auth_TokenFailed", *AuthOffline = "Auth_Offline",
                              *AccountConflict = "Auth_AccountConflict",
                              *AccountAlreadyLinked = "Auth_AccountAlreadyLinked",
                              *AccountSwitchConfirm = "Auth_AccountSwitchConfirm",
                              *AccountSwitchWarning = "Auth_AccountSwitchWarning", *LinkRequest = "Auth_LinkRequest",
                              *GameCenterUnavailable = "Auth_GameCenterUnavailable";

  static std::string Format(const std::string& key, const std::string& providerDisplayName);
};

// One way to prove who the player is. Failures are results, never exceptions.
class IAuthProvider : public Object {
 public:
  virtual AuthProviderType ProviderType() const = 0;
  virtual const AuthProviderSettings::Entry& Settings() const = 0;
  virtual Vantor::SocialStatus SocialStatus() const { return SocialStatus::None; }
  virtual std::string AccountId() const = 0;  // for the player to see: it proves nothing

  virtual Task<AuthResult<Session>> Authenticate() = 0;  // makes an account when there is none
  virtual Task<AuthResult<bool>> Link() = 0;  // to the account that is signed in
  virtual Task<AuthResult<bool>> Unlink() = 0;
  // Told which of the platform's accounts the player's account is linked to; empty: none.
  virtual Task<Vantor::SocialStatus> ActivateSocialIfValid(std::string accountId);
};

}  // namespace Vantor
