#pragma once

namespace engine {

// From now on Random::FreshSeed gives the same seeds in the same order at every start, for games played by script.
void RepeatFreshSeeds(bool on);

}  // namespace engine
