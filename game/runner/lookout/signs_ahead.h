#pragma once

namespace Vantor {

// Whether the runner comes to the signs of a fork within so many metres. False without a run.
bool RunsToSignWithin(float metres);

}  // namespace Vantor
