#pragma once
#include "game/criteria/criteria.h"
#include "services/backend/achievements_system.h"

// What the game knows of a quest beyond its count. The backend keeps all of it as texts; what cannot be read is as if
// it were missing.
namespace Vantor::Quests {

using services::Achievement;

inline Criteria::Criterion CriterionOf(const Achievement& quest) {
  return Criteria::Criterion::FromProperties(quest.Properties);
}
bool HasCriteria(const Achievement& quest);  // without: it counts the claimed quests of its category

double GetValueMultiplier(const Achievement& quest);  // so many of what is counted are shown as one
std::string GetLifetimeStatId(const Achievement& quest);  // the statistic that its count follows; empty for none
std::string GetFirstPartyAchievementId(const Achievement& quest);  // of the platform; empty for none
int GetGroupIndex(const Achievement& quest);  // in its season: one group opens after the other

bool IsDeed(const Achievement& quest);  // once in a life; the platform shows it, too

// In the player's language: "Run 2,000 m", "1,346/2,000".
std::string GetDescription(const Achievement& quest);
std::string GetProgressText(const Achievement& quest);

}  // namespace Vantor::Quests
