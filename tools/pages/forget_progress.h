#pragma once
#include <string>

#include "engine/routines/task.h"

namespace Vantor::Tools {

// Resets progress and claimed rewards of the achievements in a category, or of all if it is empty. The backend allows
// it to developers only.
engine::Task<> ForgetProgress(std::string category = {});

}  // namespace Vantor::Tools
