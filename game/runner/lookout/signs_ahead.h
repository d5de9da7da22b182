#pragma once
#include <optional>

namespace Vantor {

// The runner's way to the signs of the next fork. Nothing without a run, or if no fork is near.
std::optional<float> MetresToNextSign();

// Whether the runner comes to the signs of a fork within so many metres. False without a run.
bool RunsToSignWithin(float metres);

}  // namespace Vantor
