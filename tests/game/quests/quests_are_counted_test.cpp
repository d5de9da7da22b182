/*
 * Checks that the criteria of the quests can be met by reported events, and that small fractions
 * add up to whole counts. One test reports known events while CountedCriteria listens, the other
 * feeds a tracker directly.
 */
#include "criteria/counted_criteria.h"
#include "game/guards/enemy_events.h"
#include "game/quests/quest_trackers.h"
#include "game/runner/events/elevation_event_provider.h"
#include "quests/quests_world.h"

namespace Vantor::Quests {
namespace {

using Criteria::CriteriaSystem;

using QuestsOfEachKind = QuestsWorld;

TEST_F(QuestsOfEachKind, AreBroughtOnBySomeEvent) {
  Criteria::CountedCriteria counted;
  CriteriaSystem::StartTrackingRun();
  // The loop relies on rising ids: a name not used before gets one above all given out so far.
  const int firstFree = GameEventSystem::GetEventId("an event that nothing reports");
  for (int id = 1; id < firstFree; ++id) GameEventSystem::Report(id, 1, 1);
  for (const bool byPet : {false, true}) {
    Damage hit(1);
    if (byPet) hit.AddTag(DamageTags::PetTag);
    // The loop above reports bare numbers; kills also need their damage, with and without the
    // pet's tag.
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
  // Cutting off the fraction would give 1 and leave the quest open.
  EXPECT_LT(climbed.RunValue, 2) << "the fractions add up to too little";
  EXPECT_EQ(climbed.WholeRunValue(), 2);
  EXPECT_TRUE(climbed.IsCompleted);
}

}  // namespace
}  // namespace Vantor::Quests
