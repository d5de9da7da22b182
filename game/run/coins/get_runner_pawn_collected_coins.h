#pragma once
#include "engine/objects/component.h"
#include "game/names.h"

namespace Vantor {

// Beside the runner: counts the coins of the run. Talents pay a bonus for each unbroken chain of coins.
class GetRunnerPawnCollectedCoins final : public Component {
 public:
  static void Describe(TypeBuilder<GetRunnerPawnCollectedCoins>& type);

  void AddToCollectedCoins(int coinValue);

  int CoinsIncreasePercentage = 0;  // of the coins in a chain, and at least 1; without talents there is no bonus

  void OnUpdate() override;
  void OnDisable() override { EndChain(); }

 private:
  void EndChain();

  float WindowOfOpportunity_ = 2;  // a chain ends half its square in seconds after its last coin: 2, and 4.5 for 3
  float meter_ = 0;  // above 0 while there is a chain
  int coinsInChain_ = 0;
};

}  // namespace Vantor
