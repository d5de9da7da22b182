#pragma once

// Makes the layers below visible inside the framework, and its own lower parts inside the higher ones. No other header
// of the framework says "using namespace".
namespace engine {}
namespace services {}
namespace Ostrel::Nembra {
using namespace engine;
using namespace services;
namespace Utilities {}
namespace GameCore {
using namespace Utilities;
}
namespace RunnerMode {
using namespace Utilities;
using namespace GameCore;
}  // namespace RunnerMode
}  // namespace Ostrel::Nembra
