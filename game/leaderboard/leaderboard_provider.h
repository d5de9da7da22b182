#pragma once
#include <cstdint>
#include <string>

#include "engine/routines/task.h"
#include "game/names.h"

namespace Vantor::Leaderboard {

// Where players are ranked by what they have reached. A build for a phone registers its platform's as a service; on a
// desktop there is none.
class ILeaderboardProvider {
 public:
  virtual ~ILeaderboardProvider() = default;
  virtual bool IsSignedIn() const = 0;
  virtual void SetDefaultLeaderboard(std::string leaderboardId) = 0;  // which the platform's own screen shows
  virtual Task<bool> ReportScore(std::string leaderboardId, std::int64_t score) = 0;
  struct Place {
    std::int64_t Score = -1, Rank = -1;  // below 1: nobody knows
  };
  virtual Task<Place> GetPlayerScoreAndRank(std::string leaderboardId) = 0;
};

// For developers: takes every score and invents a rank.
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
