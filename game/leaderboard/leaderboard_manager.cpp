/*
 * Passes scores to the platform's ranking and keeps the player's last known score and rank.
 * Submitting and refreshing both look up a signed-in provider first and end quietly without one. A
 * submission goes on to a refresh, which stores the answer and reports an event if the rank has
 * changed.
 */
#include "game/leaderboard/leaderboard_manager.h"

#include "framework/events/game_event_system.h"
#include "framework/objects/service_locator.h"
#include "game/game_events.h"
#include "game/platform/developer.h"

namespace Vantor::Leaderboard {

static constexpr const char* LeaderboardKey = "highscores_of_runs";

ILeaderboardProvider* LeaderboardManager::SignedIn() {
  auto* const provider = ServiceLocator::Find<ILeaderboardProvider>();
  return provider && provider->IsSignedIn() ? provider : nullptr;
}

LeaderboardManager::LeaderboardManager() {
  // Must come before the lookup below, so that the dummy, too, gets its default ranking and the
  // first refresh.
  if (IsDeveloper() && !ServiceLocator::Find<ILeaderboardProvider>())
    Services().Register<ILeaderboardProvider>(std::make_shared<DummyLeaderboardProvider>());
  if (auto* const provider = ServiceLocator::Find<ILeaderboardProvider>())
    provider->SetDefaultLeaderboard(LeaderboardKey);
  UpdatePlayerRank();
}
const std::string& LeaderboardManager::Name() const {
  static const std::string name = "Leaderboard";
  return name;
}

Task<> LeaderboardManager::SubmitLeaderboardScore(std::int64_t score) {
  auto* const provider = SignedIn();
  if (!provider) co_return;
  co_await provider->ReportScore(LeaderboardKey, score);
  CurrentScore_ = score;  // also if the platform refused it
  co_await UpdatePlayerRank();
}

Task<> LeaderboardManager::UpdatePlayerRank() {
  auto* const provider = SignedIn();
  if (!provider) co_return;
  const ILeaderboardProvider::Place place = co_await provider->GetPlayerScoreAndRank(LeaderboardKey);
  // An unknown place leaves the last known score and rank as they are.
  if (place.Rank < 1) co_return;
  CurrentScore_ = place.Score;
  if (std::exchange(CurrentRank_, place.Rank) == place.Rank) co_return;
  GameEventSystem::Report(MetaGameEvents::RankUpdated, 0, static_cast<float>(place.Rank));
}

}  // namespace Vantor::Leaderboard
