#pragma once
#include <string>

#include "engine/data/data_asset.h"
#include "engine/routines/task.h"
#include "engine/ui/sprite.h"
#include "game/names.h"
#include "services/backend/nakama_system.h"

namespace Vantor {

enum class AuthProviderType { None = 0, Device = 1, GooglePlayGames = 2, GameCenter = 3 };  // saved as numbers
EnumNames<AuthProviderType> NamesOf(AuthProviderType);

// Whether the platform's account on this device is the one that the player's account is linked to.
enum class SocialStatus { None, Activated, Conflict, Failed };

// Values of a result's StatusCode, besides -1 and the statuses of the game server.
struct AuthErrorCodes {
  static constexpr std::int64_t None = 0, AlreadyLinked = 409, Canceled = 900, Unavailable = 901;
};

template <class T>
struct AuthResult {
  bool Success = false;
  std::string Error;  // a message for the player; empty on success
  std::int64_t StatusCode = AuthErrorCodes::None;
  T Value{};

  static AuthResult Ok(T value) { return {.Success = true, .Value = std::move(value)}; }
  static AuthResult Fail(std::string error, std::int64_t statusCode) {
    return {.Error = std::move(error), .StatusCode = statusCode};
  }
};

// Name and icon of each way to sign in.
class AuthProviderSettings final : public DataAsset {
 public:
  static void Describe(TypeBuilder<AuthProviderSettings>& type);
  void CheckContent(const Reader& reader) const;
  struct Entry {
    AuthProviderType ProviderType = AuthProviderType::None;
    Ref<Sprite> Icon;
    std::string DisplayName;
    static void Describe(TypeBuilder<Entry>& type);
  };
  const Entry& Get(AuthProviderType type) const;  // empty if the type has no entry

 private:
  std::vector<Entry> Providers_;
};

// Text keys of the messages about signing in. "{Provider}" in a text is replaced by the provider's name.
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

// A way to sign in. Failures are returned as results, not thrown.
class IAuthProvider : public Object {
 public:
  virtual AuthProviderType ProviderType() const = 0;
  virtual const AuthProviderSettings::Entry& Settings() const = 0;
  virtual Vantor::SocialStatus SocialStatus() const { return SocialStatus::None; }
  virtual std::string AccountId() const = 0;  // shown to the player; not a secret

  virtual Task<AuthResult<Session>> Authenticate() = 0;  // creates an account if there is none
  virtual Task<AuthResult<bool>> Link() = 0;  // links this way to sign in to the signed-in account
  virtual Task<AuthResult<bool>> Unlink() = 0;
  // Compares the platform's account with the one that the player's account is linked to (empty: none).
  virtual Task<Vantor::SocialStatus> ActivateSocialIfValid(std::string accountId);
};

}  // namespace Vantor
