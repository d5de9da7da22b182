#pragma once
#include <string>

#include "engine/objects/scene_object.h"
#include "framework/events/game_event_data.h"
#include "framework/events/game_event_system.h"
#include "game/analytics/economy_transaction_source.h"
#include "game/game_events.h"

namespace Vantor {

// Something is about to land in the player's purse: screens let it fly there.
struct WillEarnCurrencyData final : IGameEventData, IGameEventData::IValueProvider {
  std::string CurrencyId;
  int Amount = 0;
  Ref<SceneObject> SourceTransform;  // where it flies from
  Analytics::EconomyTransactionSource TransactionSource = Analytics::EconomyTransactionSource::Unspecified;
  bool WalletAlreadyRefreshed = false;
  int InPurseAlready = 0;  // with an amount of 0: so much of the purse is still to fly there
  bool NothingComes = false;  // what the purses on the screen have waited for

  int EventID() const override { return MetaGameEvents::WillEarnCurrency; }
  float ValueChange() const override { return static_cast<float>(Amount); }
  float Total() const override { return static_cast<float>(Amount); }
};

// The same of an energy.
struct WillEarnEnergyData final : IGameEventData, IGameEventData::IValueProvider {
  std::string EnergyId;
  int Amount = 0;
  Ref<SceneObject> SourceTransform;

  int EventID() const override { return MetaGameEvents::WillEarnEnergy; }
  float ValueChange() const override { return static_cast<float>(Amount); }
  float Total() const override { return static_cast<float>(Amount); }
};

// More of it is coming: the purses on the screen show what was in them, until it flies there or is given up.
inline void HoldPurses(std::string currency, int inPurseAlready = 0) {
  WillEarnCurrencyData coming;
  coming.CurrencyId = std::move(currency);
  coming.InPurseAlready = inPurseAlready;
  GameEventSystem::Report(MetaGameEvents::WillEarnCurrency, std::move(coming));
}
inline void FreePurses(std::string currency) {
  WillEarnCurrencyData nothing;
  nothing.CurrencyId = std::move(currency);
  nothing.NothingComes = true;
  GameEventSystem::Report(MetaGameEvents::WillEarnCurrency, std::move(nothing));
}

// What the player has got already flies to the purses on the screen.
inline void LetEarningFly(std::string currency, int amount, SceneObject& from,
                          Analytics::EconomyTransactionSource source) {
  WillEarnCurrencyData earned;
  earned.CurrencyId = std::move(currency);
  earned.Amount = amount;
  earned.SourceTransform = &from;
  earned.TransactionSource = source;
  earned.WalletAlreadyRefreshed = true;
  GameEventSystem::Report(MetaGameEvents::WillEarnCurrency, std::move(earned));
}

}  // namespace Vantor
