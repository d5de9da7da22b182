#pragma once
#include "framework/names.h"

namespace Ostrel::Nembra::Utilities::Extensions {}

// Makes the engine, the services and the framework visible inside the game. No other header of the game says "using
// namespace".
namespace Vantor {
using namespace engine;
using namespace services;
using namespace Ostrel::Nembra::Utilities;
using namespace Ostrel::Nembra::Utilities::Extensions;
using namespace Ostrel::Nembra::GameCore;
using namespace Ostrel::Nembra::RunnerMode;
}  // namespace Vantor
