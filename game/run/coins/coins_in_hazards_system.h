#pragma once

namespace Vantor {

// Coins that lie in a hazard are like all others so far. Tick is the place for what should happen to them.
struct CoinsInHazardsSystem {
  void Tick() {}
};

}  // namespace Vantor
