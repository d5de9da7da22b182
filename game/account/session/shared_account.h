#pragma once
#include "game/account/session/play_games_auth_provider.h"
#include "services/backend/credentials.h"

namespace Vantor {

// Stands where a platform would know who plays. The player says so himself: by a code that one of his devices shows,
// and another one enters.
class SharedAccount final : public IPlatformGames, public engine::Object {
 public:
  SharedAccount(services::NakamaSystem& server, Credentials& credentials)
      : Server_(server), Credentials_(credentials) {}
  const std::string& Name() const override;

  bool IsSignedIn() const override { return !Player_.empty(); }
  Task<bool> SignIn() override;
  std::string PlayerId() const override { return Player_; }
  bool IsShared() const override { return IsShared_; }
  Task<std::string> RequestServerSideAccess() override;
  void SetActiveSocial(bool) override {}
  bool HasScreens() const override { return false; }
  void ShowAchievements() override {}
  void ShowLeaderboard() override {}
  Task<bool> AskWhoPlays() override;
  void Settle(bool isPlayer) override;

 private:
  Task<> ExchangeCodes();
  Task<std::string> NewCode();
  Task<bool> Enter(std::string code);
  Task<> GiveBack(std::string code, std::string secret);
  std::string Secret() const;  // by which the service knows whose device this is; empty: nobody's yet

  services::NakamaSystem& Server_;
  Credentials& Credentials_;
  std::string Player_;
  bool IsShared_ = false;
  std::string Other_, OtherCode_;  // a code that was entered, and the secret for it, until the player has decided
};

}  // namespace Vantor
