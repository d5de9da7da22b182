#pragma once
#include <string>

#include "engine/routines/task.h"
#include "game/names.h"

namespace Vantor::Quests {

// The achievements of the phone's platform. A service; missing on platforms without achievements.
class IPlatformAchievements {
 public:
  virtual ~IPlatformAchievements() = default;
  virtual bool IsSignedIn() const = 0;
  // Returns false if the progress must be reported again later.
  virtual Task<bool> ReportProgress(std::string achievementId, float percent) = 0;
};

}  // namespace Vantor::Quests
