#pragma once
#include "game/account/session/play_games_auth_provider.h"
#include "services/backend/credentials.h"

namespace Vantor {

// Stands in for a platform's game services. Links devices to one player: one device shows a code, the other enters it.
class SharedAccount final : public IPlatformGames, public engine::Object {
 public:
  SharedAccount(services::NakamaSystem& server, Credentials& credentials)
      : Server_(server), Credentials_(credentials) {}
  const std::string& Name() const override;

  bool IsSignedIn() const override { return !Player_.empty(); }
  Task<bool> SignIn() override;
  std::string PlayerId() const override { return Player_; }
  bool HasNoPlayer() const override { return HasNoPlayer_; }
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
  std::string Secret() const;  // proves this device to the backend; empty if it was never linked

  services::NakamaSystem& Server_;
  Credentials& Credentials_;
  std::string Player_;
  bool HasNoPlayer_ = false;  // as after the account was deleted, or on another backend
  bool IsShared_ = false;
  std::string OtherCode_;  // the code of another device that was entered last
  bool IsUndecided_ = false;  // that code was good, and the player has not decided yet
};

}  // namespace Vantor
