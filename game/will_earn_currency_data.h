#pragma once
#include <string>

#include "engine/objects/scene_object.h"
#include "framework/events/game_event_data.h"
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

  int EventID() const override { return MetaGameEvents::WillEarnCurrency; }
  float ValueChange() const override { return static_cast<float>(Amount); }
  float Total() const override { return static_cast<float>(Amount); }
};

}  // namespace Vantor
