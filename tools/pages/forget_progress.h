#pragma once
#include <string>

#include "engine/routines/task.h"

namespace Vantor::Tools {

// Takes back how far the player is in achievements of a category, and what he has claimed; in all of them when it is
// empty. The backend does it for developers only.
engine::Task<> ForgetProgress(std::string category = {});

}  // namespace Vantor::Tools
