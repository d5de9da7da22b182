#pragma once
#include <optional>

#include "engine/objects/component.h"
#include "game/names.h"
#include "game/powers/active_powers.h"

namespace Vantor {

// Settings of coins that the player gets in addition to those on the road.
class CollectCoinsSettings final : public ModifiableOperationsProvider {
 public:
  static void Describe(TypeBuilder<CollectCoinsSettings>& type);

  // The chain's meter starts at this value w and drains faster as it nears 0: the chain ends w² / 2 seconds after its
  // last coin.
  float WindowOfOpportunity = 2;
  ModifiableAttributeConfiguration TimeInterval;  // seconds between two payments; 0: none
  ModifiableAttributeConfiguration CoinAmount;  // coins in each payment
};

// Counts the coins of the run; a component of the runner. With talents, each unbroken chain of coins pays a bonus.
class GetRunnerPawnCollectedCoins final : public Component {
 public:
  static void Describe(TypeBuilder<GetRunnerPawnCollectedCoins>& type);

  // Lets the events for external modifiers change TimeInterval and CoinAmount.
  void SubscribeToPowerModifications(ActivePowers& powers);
  void AddToCollectedCoins(int coinValue);
  void EnemyKilled();

  // Effects of gear: pay coins at fixed intervals, and for a number of beaten guards.
  void AddCoinsPerTimeByGear(float timeInterval, float coinsAmount);
  void AddCoinsPerEnemyKilledByGear(int enemiesKilled, int coinsAmount);

  int CoinsIncreasePercentage = 0;  // bonus in percent of the chain's coins, at least 1 coin; 0: no bonus

  void OnCreate() override;
  void OnUpdate() override;
  void OnDisable() override;

 private:
  void CountChain();
  void CountTime();
  void EndChain();
  void Give(int coins);
  Routine PayOwedSoon();
  void PayOwed();
  void MovePet();

  Ref<CollectCoinsSettings> CoinsSettings_;  // may be null
  std::optional<ModifiableOperations> operations_;  // those of CoinsSettings_
  float window_ = 2;
  float meter_ = 0;  // time left for the chain; above 0 while a chain is running
  int coinsInChain_ = 0;

  float interval_ = 0, amount_ = 0, passed_ = 0;  // seconds between payments, coins in each, seconds since the last one
  bool petHasMoved_ = false;  // the pet has announced the next payment
  int owed_ = 0;  // coins from gear whose note the player still reads
  int enemiesInterval_ = 0, coinsForEnemies_ = 0, enemies_ = 0;
};

}  // namespace Vantor
