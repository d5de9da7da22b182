#pragma once
#include <algorithm>
#include <cstdint>
#include <string>
#include <vector>

#include "game/names.h"
#include "services/backend/entries.h"

namespace Vantor::Quests {

// One step of an achievement of the backend: a checkpoint, a tier, a level.
struct SubAchievement {
  std::string Id;
  std::int64_t Count = 0, MaxCount = 0;
  std::int64_t ClaimTime = 0;  // Unix seconds; 0: not claimed

  bool IsCompleted() const { return Count >= MaxCount; }
  bool IsClaimed() const { return ClaimTime > 0; }
  bool CanBeClaimed() const { return IsCompleted() && !IsClaimed(); }
};

// Progress that the backend keeps: of a quest, the season pass, the account's level.
struct Achievement : SubAchievement {
  std::vector<SubAchievement> SubAchievements;  // the first unfinished one fills first

  bool HasClaimableSubAchievements() const {
    return std::ranges::any_of(SubAchievements, &SubAchievement::CanBeClaimed);
  }
  float GetNormalizedProgress() const;  // 0 to 1
  // What each of them gets when so much is added, by id: first the steps, then the whole. Nothing grows beyond its end.
  Amounts CalculateSubAchievementUpdates(std::int64_t amount) const;
};

}  // namespace Vantor::Quests
