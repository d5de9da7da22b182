#pragma once
#include <algorithm>

#include "framework/objects/service_locator.h"
#include "game/account/player/vnt_player_data.h"
#include "game/account/records/number_on_record.h"
#include "services/backend/stats_system.h"

namespace Vantor {

// How many runs the player has finished on all devices. The backend counts a run some moments after its end, so this
// game's own count may be ahead.
inline int FinishedRuns() {
  const auto* const stats = ServiceLocator::Find<StatsSystem>();
  const std::int64_t counted = stats ? AmountOf(stats->PublicStats(), "NumberOfRuns") : 0;
  const VNTPlayerData* const player = VNTPlayerData::Instance();
  return std::max(static_cast<int>(counted), player ? player->TotalRuns : 0);
}

// True until the player has finished the lessons of the first run.
inline bool IsFirstRun() {
  const auto* const records = CustomMetaData::CustomMetaDataSystem::Instance();
  return records && records->GetInt("firstRunFTUE") < 1;
}

// How many runs the player has begun without knowing the lessons of the first run. More than one if he left it early.
inline constexpr NumberOnRecord FirstRunsBegun{"firstRunsBegun"};
inline constexpr NumberOnRecord RunsWithPet{"runsWithPet"};  // runs in which the player has called his pet
inline constexpr NumberOnRecord HighScore{NumberOnRecord::Records::HIGH_SCORE_KEY};

}  // namespace Vantor
