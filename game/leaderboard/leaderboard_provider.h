#pragma once
#include <cstdint>
#include <string>

#include "engine/routines/task.h"
#include "game/names.h"

namespace Vantor::Leaderboard {

// A ranking of players. Builds for phones register their platform's; desktops have none.
class ILeaderboardProvider {
 public:
  virtual ~ILeaderboardProvider() = default;
  virtual bool IsSignedIn() const = 0;
  // Sets the ranking that the platform's own screen shows.
  virtual void SetDefaultLeaderboard(std::string leaderboardId) = 0;
  virtual Task<bool> ReportScore(std::string leaderboardId, std::int64_t score) = 0;
  struct Place {
    std::int64_t Score = -1, Rank = -1;  // below 1: unknown
  };
  virtual Task<Place> GetPlayerScoreAndRank(std::string leaderboardId) = 0;
};

// For developers: accepts every score and returns a made-up rank.
class DummyLeaderboardProvider final : public ILeaderboardProvider {
 public:
  bool IsSignedIn() const override { return true; }
  void SetDefaultLeaderboard(std::string) override {}
  Task<bool> ReportScore(std::string leaderboardId, std::int64_t score) override;
  Task<Place> GetPlayerScoreAndRank(std::string leaderboardId) override;

 private:
  std::int64_t DummyScore_ = 0;
};

}  // namespace Vantor::Leaderboard
