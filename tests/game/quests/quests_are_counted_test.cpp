#include <set>

#include "game/guards/enemy_events.h"
#include "game/quests/quest_trackers.h"
#include "game/runner/events/elevation_event_provider.h"
#include "quests/quests_world.h"

namespace Vantor::Quests {
namespace {

using Criteria::CriteriaSystem, Criteria::CriteriaTrigger;

// Remembers which criteria have been counted.
struct CountedCriteria final : engine::Object, Criteria::ICriteriaClient {
  CountedCriteria() { CriteriaSystem::RegisterClient(*this); }
  const std::string& Name() const override { return name; }

  RunTrackers GetRunValueTrackers() override {
    RunTrackers trackers;
    for (const auto& [word, criteria] : NamesOf(CriteriaTrigger())) {
      trackers.push_back(std::make_shared<Criteria::CriteriaRunValueTracker>());
      trackers.back()->Criteria = criteria;
    }
    return trackers;
  }
  Task<> OnRunTrackersUpdated(RunTrackers trackers) override {
    for (const auto& tracker : trackers)
      if (tracker->HasUpdates()) All.insert(tracker->Criteria);
    co_return;
  }
  StaticTrackers GetStaticTrackersForCriteria(CriteriaTrigger criteria) override {
    All.insert(criteria);
    return {};
  }
  Task<> OnStaticTrackersUpdate(StaticTrackers) override { co_return; }

  std::set<CriteriaTrigger> All;
  std::string name = "CountedCriteria";
};

using QuestsOfEachKind = QuestsWorld;

TEST_F(QuestsOfEachKind, AreBroughtOnBySomeEvent) {
  CountedCriteria counted;
  CriteriaSystem::StartTrackingRun();
  const int firstFree = GameEventSystem::GetEventId("an event that nothing reports");
  for (int id = 1; id < firstFree; ++id) GameEventSystem::Report(id, 1, 1);
  for (const bool byPet : {false, true}) {
    Damage hit(1);
    if (byPet) hit.AddTag(DamageTags::PetTag);
    GameEventSystem::Report(GameEvents::EnemyKilled,
                            Enemies::EnemyKilledEventData(GameEvents::EnemyKilled, nullptr, hit));
  }
  ElevationEventProvider heights;
  for (const float height : {12.f, -8.f}) heights.ElevationChanged(height);
  GameEventSystem::Inst().EndFrame();
  CriteriaSystem::StopTrackingRun();
  for (const Achievement& quest : Goals().All())
    if (HasCriteria(quest)) EXPECT_TRUE(counted.All.contains(CriterionOf(quest).Criteria)) << quest.Id;
}

TEST(AQuestOfSteps, CountsAWholeMetreForFiveStepsOf20Centimetres) {
  Achievement quest;
  quest.MaxCount = 2;
  QuestCriteriaRunValueTracker climbed(quest);
  for (int step = 0; step < 10; ++step) climbed.UpdateRunValue(0.2);
  EXPECT_LT(climbed.RunValue, 2) << "the fractions add up to too little";
  EXPECT_EQ(climbed.WholeRunValue(), 2);
  EXPECT_TRUE(climbed.IsCompleted);
}

}  // namespace
}  // namespace Vantor::Quests
