#pragma once
#include <string>
#include <string_view>

#include "framework/names.h"

namespace Ostrel::Nembra::GameCore {

// Whether a field names a scene that there is. The message tells its author what is wrong.
bool ValidateSceneName(std::string_view input, std::string& message);

}  // namespace Ostrel::Nembra::GameCore
