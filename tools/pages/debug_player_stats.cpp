/*
 * Shows the player's public statistics as editable rows, and resets them or the achievements.
 * Single edits and the full reset both end in SetStatistics, which keeps the locally recorded high
 * score in step with what is sent. The page is offered only while the player is signed in.
 */
#include <algorithm>
#include <nlohmann/json.hpp>
#include <utility>
#include <vector>

#include "engine/log/log.h"
#include "engine/text/numbers.h"
#include "framework/objects/service_locator.h"
#include "game/account/records/past_runs.h"
#include "game/quests/daily_quests_service.h"
#include "game/statistics/player_stat_definition.h"
#include "services/backend/stats_system.h"
#include "tools/pages/debug_pages.h"
#include "tools/pages/forget_progress.h"

namespace Vantor::Tools {

static StatsSystem& Statistics() { return Services().Resolve<StatsSystem>(); }

// The game sends the recorded high score again when the backend holds a lower one, so the record changes first.
static Task<> SetStatistics(std::vector<StatUpdate> updates) {
  // Has to be looked up before the updates are moved away below. If the high score is not among
  // them, the record stays as it is.
  const auto highScore = std::ranges::find(updates, PlayerStatsLiterals::HighScoreStat, &StatUpdate::Name);
  if (highScore != updates.end()) HighScore.Set(ToInt32(static_cast<double>(highScore->Value)));
  return Statistics().Update(std::move(updates));
}

static Task<> ResetStats() {
  std::vector<StatUpdate> updates;
  // The ordered kind keeps the order of insertion, so the log lists the statistics as they were
  // read.
  nlohmann::ordered_json values;
  for (const auto& [name, value] : Statistics().PublicStats()) {
    // Only the name is set, so the reset relies on a default value of 0 in StatUpdate.
    updates.push_back({.Name = name});
    values[name] = 0;
  }
  Log("[PlayerStats] Resetting stats: " + values.dump());
  return SetStatistics(std::move(updates));
}

static Task<> ResetPlayerAchievements() {
  // Each step is awaited before the next, so the quests rotate only after the progress is
  // forgotten and the service, if there is one, has reset its achievements.
  co_await ForgetProgress();
  if (auto* const quests = ServiceLocator::Find<Quests::DailyQuestsService>()) quests->ResetFirstPartyAchievements();
  co_await ForceDailyQuestsRotation();
}

static void ShowStatistics(DebugRows& rows) {
  rows.Button("All statistics to 0", &ResetStats);
  rows.Button("Forget all achievements, levels and seasons", &ResetPlayerAchievements);
  rows.Section("Statistics");
  for (const auto& [name, value] : Statistics().PublicStats()) {
    rows.Entry(
        name, [value] { return std::to_string(value); },
        [name](const std::string& typed) {
          // Text that does not parse as a whole number changes nothing.
          if (const auto number = ParseNumber<std::int64_t>(typed)) SetStatistics({{name, *number}});
        });
  }
}

const DebugPage DebugPlayerStats{"Stats & Achievements", &ShowStatistics, &IsSignedIn};

}  // namespace Vantor::Tools
