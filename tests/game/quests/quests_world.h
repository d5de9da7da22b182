/*
 * Fixture that puts a daily quest service on top of a player's world and lets tests move time,
 * report progress and play tracked runs. Open builds and registers the service, then gives the
 * game half a second; Restart repeats this around the base restart. Progress and claims are
 * awaited, so they have finished when the helpers return.
 */
#pragma once
#include "account/player_world.h"
#include "framework/events/game_event_system.h"
#include "game/criteria/criteria_system.h"
#include "game/game_events.h"
#include "game/quests/backend_daily_quests_service.h"
#include "game/quests/quest_properties.h"
#include "game/server_clock.h"
#include "services/local/database.h"

namespace Vantor::Quests {

// A player with quests, and a clock that the test turns.
struct QuestsWorld : PlayerWorld {
  QuestsWorld() { Open(); }
  void Open() {
    Quests = MakeOwned<BackendDailyQuestsService>();
    Services().Register<DailyQuestsService>(Quests.get());
    Quests->FollowTheDays();
    Game.Run(0.5);
  }
  void Restart() {
    // The service goes before the world beneath it restarts; Open then registers a new one.
    Quests.reset();
    PlayerWorld::Restart();
    Open();
  }
  void TakeFirstSteps() {
    for (const char* const id : {"first_RunCompleted", "first_ChoosePerk", "first_UpgradeRunner", "first_EquipPet"})
      Progress(id, Find(id).MaxCount);
    Await(Quests->Claim(""));
    Game.Run(6);
  }

  // Both clocks move by the same amount, so service and game keep agreeing on the time.
  void Turn(std::int64_t seconds) {  // turns the service's clock
    Service().ClockAhead += seconds;
    Progression::ServerClock::SetServerTimeOffset(Progression::ServerClock::ServerTimeOffset() + seconds);
  }
  void TurnTo(std::int64_t secondsBeforeMidnight) {
    // With a Day of 86400 and a clock 80000 seconds into it, TurnTo(60) turns by 6340. If midnight
    // is already nearer than asked, the turn is negative and time goes back.
    Turn(services::Day - Progression::ServerClock::CurrentTime() % services::Day - secondsBeforeMidnight);
  }

  void Progress(const std::string& id, std::int64_t amount) { Await(Goals().Update({{id, amount}})); }
  void Run(const std::vector<std::pair<int, float>>& happens, const std::function<void()>& meanwhile = {}) {
    Criteria::CriteriaSystem::StartTrackingRun();
    for (const auto& [event, change] : happens) GameEventSystem::Report(event, change, 0);
    // Closes the event frame while the run is still tracked; meanwhile also happens before
    // tracking stops.
    GameEventSystem::Inst().EndFrame();
    if (meanwhile) meanwhile();
    Criteria::CriteriaSystem::StopTrackingRun();
  }

  static AchievementsSystem& Goals() { return Services().Resolve<AchievementsSystem>(); }
  // The id must be among the goals, as the search result is dereferenced directly.
  const Achievement& Find(std::string_view id) const {
    return *std::ranges::find(Goals().All(), id, [](const Achievement& one) { return std::string_view(one.Id); });
  }
  CustomMetaData::DailyQuestsPersistentData& Record() const {
    return CustomMetaData::CustomMetaDataSystem::Instance()->DailyQuests();
  }

  engine::Owned<BackendDailyQuestsService> Quests;
};

}  // namespace Vantor::Quests
