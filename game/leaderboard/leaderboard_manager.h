#pragma once
#include "framework/objects/singleton.h"
#include "game/leaderboard/leaderboard_provider.h"

namespace Vantor::Leaderboard {

// The platform's ranking of high scores. Does nothing without a platform, or without a player signed in there.
class LeaderboardManager final : public Object, public Singleton<LeaderboardManager> {
 public:
  static void SubmitScore(std::int64_t score) { Instance().SubmitLeaderboardScore(score); }
  static std::int64_t GetPlayerRank() { return Instance().CurrentRank_; }  // 0: unknown
  static std::int64_t GetPlayerScore() { return Instance().CurrentScore_; }  // last known or sent

  static void ResetInstance() { DropInstance(); }

  LeaderboardManager();
  const std::string& Name() const override;
  Task<> SubmitLeaderboardScore(std::int64_t score);
  Task<> UpdatePlayerRank();  // also for a platform whose player signs in later

 private:
  static ILeaderboardProvider* SignedIn();  // null if there is no platform, or no player signed in there

  std::int64_t CurrentRank_ = 0, CurrentScore_ = 0;
};

}  // namespace Vantor::Leaderboard
