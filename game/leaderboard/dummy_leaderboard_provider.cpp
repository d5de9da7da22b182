/*
 * Stands in for a platform's ranking: it keeps the last score in memory, answers queries with that
 * score and a random rank, and logs both calls.
 */
#include "engine/text/format.h"
#include "framework/random/system_random.h"
#include "game/leaderboard/leaderboard_provider.h"

namespace Vantor::Leaderboard {

template <class T>
static Task<T> AtOnce(T answer) {
  co_return answer;
}

Task<bool> DummyLeaderboardProvider::ReportScore(std::string leaderboardId, std::int64_t score) {
  DummyScore_ = score;
  Log(Format("[Dummy] Score {0} submitted to leaderboard {1}", score, leaderboardId));
  return AtOnce(true);
}

Task<ILeaderboardProvider::Place> DummyLeaderboardProvider::GetPlayerScoreAndRank(std::string leaderboardId) {
  // The rank is drawn anew for each query, so it can change without a new score.
  const Place place{DummyScore_, SystemRandomRandomNumberGenerator::GlobalSharedInstance().ValueInRange(1, 1000)};
  Log(Format("[Dummy] Returning dummy score {0} and rank {1} for leaderboard {2}", place.Score, place.Rank,
             leaderboardId));
  return AtOnce(place);
}

}  // namespace Vantor::Leaderboard
