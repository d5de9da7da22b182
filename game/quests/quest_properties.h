#pragma once
#include "game/criteria/criteria.h"
#include "services/backend/achievements_system.h"

// Properties of a quest in addition to its count. The backend stores them as texts; invalid texts count as missing, and
// are logged once.
namespace Vantor::Quests {

using services::Achievement;

Criteria::Criterion CriterionOf(const Achievement& quest);
bool HasCriteria(const Achievement& quest);  // a quest without criteria counts the claimed quests of its category

double GetValueMultiplier(const Achievement& quest);  // amount that the player sees as 1, such as 1000 for kilometres
std::string GetLifetimeStatId(const Achievement& quest);  // id of the statistic that the count follows; empty for none
std::string GetFirstPartyAchievementId(const Achievement& quest);  // id of the platform's achievement; empty for none
int GetGroupIndex(const Achievement& quest);  // group within the season; groups open one after another
std::int64_t GetDuration(const Achievement& quest);  // seconds that the season lasts; 0: unknown

inline constexpr std::string_view DeedCategory = "Player_Achievement";
bool IsDeed(const Achievement& quest);  // true for a lifetime achievement, which the platform shows, too

// Both in the player's language: "Run 2000 m", with the number green and a little larger, and "1346/2000".
std::string GetDescription(const Achievement& quest);
std::string GetProgressText(const Achievement& quest);

}  // namespace Vantor::Quests
