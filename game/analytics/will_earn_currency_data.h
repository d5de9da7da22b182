#pragma once
#include <string>

#include "engine/objects/scene_object.h"
#include "framework/events/game_event_data.h"
#include "framework/events/game_event_system.h"
#include "game/analytics/economy_transaction_source.h"
#include "game/game_events.h"

namespace Vantor {

// A currency is about to reach the purse: screens show it flying there.
struct WillEarnCurrencyData final : IGameEventData, IGameEventData::IValueProvider {
  std::string CurrencyId;
  int Amount = 0;
  Ref<SceneObject> SourceTransform;  // start of the flight
  Analytics::EconomyTransactionSource TransactionSource = Analytics::EconomyTransactionSource::Unspecified;
  bool WalletAlreadyRefreshed = false;
  int InPurseAlready = 0;  // if Amount is 0: the part of the balance that is still to fly there
  bool NothingComes = false;  // cancels the wait of HoldPurses

  int EventID() const override { return MetaGameEvents::WillEarnCurrency; }
  float ValueChange() const override { return static_cast<float>(Amount); }
  float Total() const override { return static_cast<float>(Amount); }
};

// The same for energy.
struct WillEarnEnergyData final : IGameEventData, IGameEventData::IValueProvider {
  std::string EnergyId;
  int Amount = 0;
  Ref<SceneObject> SourceTransform;

  int EventID() const override { return MetaGameEvents::WillEarnEnergy; }
  float ValueChange() const override { return static_cast<float>(Amount); }
  float Total() const override { return static_cast<float>(Amount); }
};

// The purses on the screen keep showing the old balance until LetEarningFly or FreePurses is called. `inPurseAlready`:
// the part of the balance that is new.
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

// Lets an amount that is already in the purse fly to the purses on the screen.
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
