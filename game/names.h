#pragma once
#include "framework/names.h"

// Makes the layers below visible inside the game. Beside the framework's, the one header that says "using namespace".
namespace Ostrel::Nembra::Utilities::Extensions {}
namespace Vantor {
using namespace engine;
using namespace services;
using namespace Ostrel::Nembra::Utilities;
using namespace Ostrel::Nembra::Utilities::Extensions;
using namespace Ostrel::Nembra::GameCore;
using namespace Ostrel::Nembra::RunnerMode;
}  // namespace Vantor
