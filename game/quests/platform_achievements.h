#pragma once
#include <string>

#include "engine/routines/task.h"
#include "game/names.h"

namespace Vantor::Quests {

// The achievements that a phone's platform shows beside a player's name. A service; there is none on this device.
class IPlatformAchievements {
 public:
  virtual ~IPlatformAchievements() = default;
  virtual bool IsSignedIn() const = 0;
  virtual Task<bool> ReportProgress(std::string achievementId, float percent) = 0;  // false: tell it again later
};

}  // namespace Vantor::Quests
