#pragma once
#include <string>

#include "game/names.h"

namespace Vantor {

// Shows the progress of loading. Implemented by the loading view, which loading code finds in the open scenes.
class ILoadingProgress {
 public:
  virtual ~ILoadingProgress() = default;
  virtual void SetLoadingPercent(float percent) = 0;  // 0 to 1
  virtual void SetLoadingStepName(const std::string& stepName) = 0;
};

}  // namespace Vantor
