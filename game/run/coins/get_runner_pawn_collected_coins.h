#pragma once
#include "engine/objects/component.h"
#include "game/names.h"
#include "game/powers/modifiable_operations.h"

namespace Vantor {

// How coins come in beside those on the road.
class CollectCoinsSettings final : public ModifiableOperationsProvider {
 public:
  static void Describe(TypeBuilder<CollectCoinsSettings>& type);

  // A chain of 2 ends 2 seconds after its last coin, one of 3 after 4.5: half the square.
  float WindowOfOpportunity = 2;
  ModifiableAttributeConfiguration TimeInterval;  // seconds between two gifts; 0: there are none
  ModifiableAttributeConfiguration CoinAmount;  // of each
};

// Beside the runner: counts the coins of the run. Talents pay a bonus for each unbroken chain of coins.
class GetRunnerPawnCollectedCoins final : public Component {
 public:
  static void Describe(TypeBuilder<GetRunnerPawnCollectedCoins>& type);

  void AddToCollectedCoins(int coinValue);
  void EnemyKilled();

  // For gear: so many coins each so many seconds, and for each so many guards.
  void AddCoinsPerTimeByGear(float timeInterval, float coinsAmount);
  void AddCoinsPerEnemyKilledByGear(int enemiesKilled, int coinsAmount);

  int CoinsIncreasePercentage = 0;  // of the coins in a chain, and at least 1; without talents there is no bonus

  void OnCreate() override;
  void OnUpdate() override;
  void OnDisable() override { EndChain(); }

 private:
  void CountChain();
  void CountTime();
  void EndChain();
  void Give(int coins);
  void MovePet();

  Ref<CollectCoinsSettings> CoinsSettings_;  // may be null
  float window_ = 2;
  float meter_ = 0;  // above 0 while there is a chain
  int coinsInChain_ = 0;

  float interval_ = 0, amount_ = 0, passed_ = 0;  // seconds, coins, seconds since the last ones
  bool petHasMoved_ = false;  // it tells that they are coming
  int enemiesInterval_ = 0, coinsForEnemies_ = 0, enemies_ = 0;
};

}  // namespace Vantor
