/*
 * Answers questions about quests from the virtual queries Groups, CumulativeQuest,
 * IsCategoryEnabled and TrackedByRun, so nothing is stored here and a change in their answers
 * shows at the next call. The questions without a category go through the table of NamesOf and
 * stop at the first category that says yes. CountLogin stands apart: it waits for the season's
 * quests, then for a refreshed inventory, and only then counts the login.
 */
#include "game/quests/daily_quests_service.h"

#include <algorithm>

#include "engine/log/log.h"
#include "engine/loop/engine.h"
#include "engine/text/format.h"
#include "engine/ui/text/texts.h"
#include "framework/objects/service_locator.h"
#include "game/account/records/daily_login_streak.h"
#include "game/server_clock.h"
#include "services/backend/inventory_system.h"

namespace Vantor::Quests {

// The argument only selects the overload; its value is not read. A category that is missing from
// this table would be skipped by the questions that go through all categories.
EnumNames<QuestCategory> NamesOf(QuestCategory) {
  static constexpr std::pair<std::string_view, QuestCategory> names[] = {
      {"FTUE", QuestCategory::FTUE},
      {"Daily", QuestCategory::Daily},
      {"Season", QuestCategory::Season},
      {"PlayerAchievement", QuestCategory::PlayerAchievement}};
  return names;
}

bool DailyQuestsService::ShouldShowCallToAction() const {
  return std::ranges::any_of(NamesOf(QuestCategory()),
                             [this](const auto& one) { return ShouldShowCallToAction(one.second); });
}

// HasCumulativeQuestRewards asks this first, so a disabled category has no rewards there even if
// its cumulative quest is ready.
bool DailyQuestsService::CallsThePlayer(QuestCategory category) const {
  return category != QuestCategory::PlayerAchievement && IsCategoryEnabled(category);
}

bool DailyQuestsService::HasCumulativeQuestRewards(QuestCategory category) const {
  const services::Achievement* const steps = CallsThePlayer(category) ? CumulativeQuest(category) : nullptr;
  return steps && (steps->CanBeClaimed() || steps->HasClaimableSubAchievements());
}
bool DailyQuestsService::HasCumulativeQuestRewards() const {
  return std::ranges::any_of(NamesOf(QuestCategory()),
                             [this](const auto& one) { return HasCumulativeQuestRewards(one.second); });
}

bool DailyQuestsService::ShouldAdvanceCumulativeQuest(QuestCategory category) const {
  const services::Achievement* const steps = CumulativeQuest(category);
  // A completed cumulative quest cannot move further, so the screen then plays no step forward on
  // the bar.
  return steps && !steps->IsCompleted();
}

std::vector<DailyQuestsService::RunProgress> DailyQuestsService::BroughtByRun() const {
  std::vector<RunProgress> brought = TrackedByRun();
  std::erase_if(brought, [](const RunProgress& one) { return one.Gained <= 0; });
  return brought;
}

DailyQuestsService::Taken DailyQuestsService::TakenOf(QuestCategory category) const {
  Taken taken;
  // Groups of 3 and 4 quests with 2 and 1 claimed give 3 of 7.
  for (const QuestsGroup& group : Groups(category)) {
    taken.Of += static_cast<int>(group.Quests.size());
    taken.Quests += static_cast<int>(std::ranges::count_if(group.Quests, &services::Achievement::IsClaimed));
  }
  return taken;
}

std::string DailyQuestsService::HowManyAreTaken(QuestCategory category, std::string_view text) const {
  const Taken taken = TakenOf(category);
  return Format(texts->Find(text), taken.Quests, taken.Of);
}

bool DailyQuestsService::KnowsSeason() const {
  const std::vector<QuestsGroup> groups = Groups(QuestCategory::Season);
  // An empty list counts as known, or CountLogin would wait without end when there is no season.
  // Otherwise the end of the first quest stands for the whole season.
  return groups[0].Quests.empty() || groups[0].Quests[0]->Ends > Progression::ServerClock::CurrentTime();
}

Routine CountLogin() {
  if (!ServiceLocator::Find<DailyQuestsService>()) co_return;  // on the road of a sample
  co_await Until([] { return Services().Resolve<DailyQuestsService>().KnowsSeason(); });
  // Another device of the player may have counted days since the last refresh. A game that ends gets no answer.
  if (!Progression::DailyLoginStreak::HasCountedToday() && !Engine::Quitting()) {
    // Kept in a local variable, because the error is read after the wait. A failed refresh is only
    // logged, and the login is counted all the same.
    const Task<> refreshed = Services().Resolve<InventorySystem>().Refresh();
    co_await Until([&refreshed] { return refreshed.Done(); });
    if (refreshed.Error()) Log("The days are counted without a refresh");
  }
  Progression::DailyLoginStreak::CheckLogin();
}

}  // namespace Vantor::Quests
