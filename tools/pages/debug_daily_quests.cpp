/*
 * Builds a debug page that lists the daily quests by category, completes single ones and forces
 * new ones. A rotation is not carried out here: ForceRotation sets a time in the player's record
 * to 0, saves it and waits until the service has set a new one. Completing a quest goes through
 * the achievements instead.
 */
#include <algorithm>

#include "engine/routines/task.h"
#include "framework/objects/service_locator.h"
#include "game/account/records/custom_meta_data_system.h"
#include "game/quests/daily_quests_service.h"
#include "game/quests/quest_properties.h"
#include "services/backend/achievements_system.h"
#include "tools/pages/debug_pages.h"
#include "tools/pages/forget_progress.h"

namespace Vantor::Tools {

using CustomMetaData::CustomMetaDataSystem;
using Quests::DailyQuestsService, Quests::QuestCategory;

static DailyQuestsService& Quests() { return Services().Resolve<DailyQuestsService>(); }
static CustomMetaData::DailyQuestsPersistentData& QuestsRecord() {
  return CustomMetaDataSystem::Instance()->DailyQuests();
}

// The service picks the quests, or the steps that they fill, anew when their time is 0.
static Task<> ForceRotation(std::int64_t CustomMetaData::DailyQuestsPersistentData::*resetTime) {
  // The pointer to member picks the field, so the same steps serve the daily time and the
  // cumulative one.
  QuestsRecord().*resetTime = 0;
  CustomMetaDataSystem::Instance()->SaveDailyQuestsData();
  // A time other than 0 is the sign that the service has picked anew, and the task ends only then.
  // The record is fetched again for each check, not held across the wait.
  co_await Until([resetTime] { return QuestsRecord().*resetTime != 0; });
}

Task<> ForceDailyQuestsRotation() {
  return ForceRotation(&CustomMetaData::DailyQuestsPersistentData::NextDailyResetTime);
}
static Task<> ForceCumulativeQuestRotation() {
  return ForceRotation(&CustomMetaData::DailyQuestsPersistentData::NextCumulativeResetTime);
}

static Task<> AdvanceQuest(std::string id, std::int64_t missing) {
  // Sends what is missing, not the goal: with 7 of 10 done, the number is 3.
  return Services().Resolve<AchievementsSystem>().Update({{std::move(id), missing}});
}

static Task<> DeleteQuests() {
  co_await ForgetProgress();
  // Not saved here, because the rotation that follows saves the same record. It has to come before
  // the rotation, or it would wipe the newly picked quests.
  QuestsRecord().InitializeData();
  co_await ForceDailyQuestsRotation();
}

static void ShowQuests(DebugRows& rows) {
  rows.Button("New quests for today", &ForceDailyQuestsRotation);
  rows.Button("Another reward for today's quests", &ForceCumulativeQuestRotation);
  rows.Button("Forget all progress", &DeleteQuests);
  for (const auto& [name, category] : NamesOf(QuestCategory())) {
    if (!Quests().IsCategoryEnabled(category)) {
      rows.Fact(std::string(name), "not open");
      continue;
    }
    rows.Section(std::string(name));
    for (const auto& group : Quests().Groups(category)) {
      for (const Achievement* const quest : group.Quests) {
        const std::string text = std::string(name) + " - " + Quests::GetDescription(*quest);
        // A completed quest has nothing missing, so it gets a plain row instead of a button.
        if (quest->IsCompleted()) {
          rows.Fact(text, quest->IsClaimed() ? "(CLAIMED)" : "(COMPLETED)");
        } else {
          // The id and the number are copied, so the button does not hold the quest's pointer,
          // which a rotation could make stale.
          rows.Button(text,
                      [id = quest->Id, missing = quest->MaxCount - quest->Count] { return AdvanceQuest(id, missing); });
        }
      }
    }
  }
}

const DebugPage DebugDailyQuests{"Daily Quests", &ShowQuests,
                                 [] { return IsSignedIn() && ServiceLocator::Find<DailyQuestsService>(); }};

}  // namespace Vantor::Tools
