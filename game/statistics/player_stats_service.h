#pragma once
#include "framework/collections/ordered_map.h"
#include "game/criteria/criteria_client.h"
#include "game/statistics/player_stat_definition.h"
#include "services/backend/stats_system.h"

namespace Vantor {

// The player's statistics. Live flags define them, runs and account events count them, and the backend stores them.
class PlayerStatsService final : public Object, public Criteria::ICriteriaClient {
 public:
  PlayerStatsService();  // registers itself with the criteria system
  const std::string& Name() const override;

  Task<> Initialize();  // call it again when the live flags have changed
  std::vector<PlayerStatDefinition> PlayerStatsDefinitions() const;
  // Null if the id is unknown.
  const PlayerStatDefinition* TryGetPlayerStatDefinition(const std::string& statId) const {
    return PlayerStatDefinitions_.Find(statId);
  }
  std::int64_t GetStatValue(const std::string& statId, std::int64_t defaultValue = 0) const;

  RunTrackers GetRunValueTrackers() override;
  Task<> OnRunTrackersUpdated(RunTrackers trackers) override;
  void PrepareRequests(const RunTrackers& trackers, nlohmann::ordered_json& requests) override;
  StaticTrackers GetStaticTrackersForCriteria(Criteria::CriteriaTrigger trigger) override;
  Task<> OnStaticTrackersUpdate(StaticTrackers trackers) override;
  void PrepareStaticRequests(const StaticTrackers& trackers, nlohmann::ordered_json& requests) override;

 private:
  void UpdateStatDefinitions();
  Task<> Submit(const char* kind, std::vector<StatUpdate> updates, std::string request = {});  // `kind`: for the log
  static Task<> SyncPropertiesToUpdatedStats(std::vector<std::string> statIds);

  OrderedMap<std::string, PlayerStatDefinition> PlayerStatDefinitions_;  // definitions by id
  std::string requestOfRun_;  // id under which the run's statistics are sent
  // Totals that were sent since the backend last changed the statistics, by id. They are sent once, even if refused.
  OrderedMap<std::string, std::int64_t> sentTotals_;
};

}  // namespace Vantor
