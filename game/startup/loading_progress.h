#pragma once
#include <string>

#include "game/names.h"

namespace Vantor {

// Shows the player how far loading is. The loading view is one; whoever loads looks for it in the open scenes.
class ILoadingProgress {
 public:
  virtual ~ILoadingProgress() = default;
  virtual void SetLoadingPercent(float percent) = 0;  // 0 to 1
  virtual void SetLoadingStepName(const std::string& stepName) = 0;
};

}  // namespace Vantor
