/*
 * A fake ranking stands in for the provider, and a table of cases is played through the
 * leaderboard manager in order. Each case sets sign-in, acceptance and the rank to be answered,
 * submits a score and then compares the score and rank that the manager knows. The cases build on
 * each other, since manager and ranking keep their state between them.
 */
#include <gtest/gtest.h>

#include "engine/loop/test_game.h"
#include "framework/events/game_event_system.h"
#include "framework/objects/service_locator.h"
#include "game/game_events.h"
#include "game/leaderboard/leaderboard_manager.h"

namespace Vantor::Leaderboard {
namespace {

template <class T>
Task<T> Answer(T value) {
  co_return value;
}

struct Ranking final : ILeaderboardProvider {
  bool IsSignedIn() const override { return signedIn; }
  void SetDefaultLeaderboard(std::string) override {}
  Task<bool> ReportScore(std::string, std::int64_t score) override {
    // A refused score leaves the place as it was, so a later question still gets the last accepted
    // score.
    if (takes) place.Score = score;
    return Answer(takes);
  }
  Task<Place> GetPlayerScoreAndRank(std::string) override { return Answer(place); }

  bool signedIn = true, takes = true;
  Place place{.Score = 100, .Rank = 7};
};

TEST(Leaderboard, FollowsThePlayersRankWhereHeIsSignedIn) {
  TestGame game;
  ServiceLocator::Initialize();
  const auto ranking = std::make_shared<Ranking>();
  Services().Register<ILeaderboardProvider>(ranking);
  std::vector<float> ranks;
  GameEventSystem::ListenFor(MetaGameEvents::RankUpdated, [&](const IGameEventData* data) {
    ranks.push_back(dynamic_cast<const IGameEventData::IValueProvider&>(*data).Total());
  });
  const struct {
    const char* When;
    std::int64_t Score;
    bool SignedIn, Takes;
    std::int64_t RankAfter;
    // With rank -1 the last known rank stays, and the submitted score is taken even if refused:
    // 650, though the ranking still holds 600. With a known rank a refused 400 leaves 300.
    std::int64_t KnownScore, KnownRank;
  } cases[] = {{"signed out", 200, false, true, 5, 0, 0},
               {"the first rank", 300, true, true, 5, 300, 5},
               {"a refused score", 400, true, false, 5, 300, 5},
               {"the same rank", 500, true, true, 5, 500, 5},
               {"nobody knows the rank", 600, true, true, -1, 600, 5},
               {"a refused score, and nobody knows the rank", 650, true, false, -1, 650, 5},
               {"a better rank", 700, true, true, 2, 700, 2}};
  ranking->signedIn = false;
  for (const auto& one : cases) {
    LeaderboardManager::GetPlayerRank();  // created before the sign-in
    ranking->signedIn = one.SignedIn;
    ranking->takes = one.Takes;
    ranking->place.Rank = one.RankAfter;
    LeaderboardManager::SubmitScore(one.Score);
    game.Frames(2);
    GameEventSystem::Inst().EndFrame();
    EXPECT_EQ(LeaderboardManager::GetPlayerScore(), one.KnownScore) << one.When;
    EXPECT_EQ(LeaderboardManager::GetPlayerRank(), one.KnownRank) << one.When;
  }
  // Seven submissions tell of two ranks: the first 5 and the better 2. The repeated 5 and the
  // unknown -1 are not announced.
  EXPECT_EQ(ranks, (std::vector<float>{5, 2}));
}

}  // namespace
}  // namespace Vantor::Leaderboard
