#pragma once
#include "engine/data/describe.h"
#include "game/names.h"

namespace Vantor::Analytics {

// Why a balance of the player has changed.
enum class EconomyTransactionSource {
  Unspecified,
  RunEnd,
  AcquiredTalent,
  TalentPurchase,
  CharacterLevelUp,
  Shop,
  LootHub,
  AccountLevel,
  BattlePass,
  Quests,
  Map
};
EnumNames<EconomyTransactionSource> NamesOf(EconomyTransactionSource);

}  // namespace Vantor::Analytics
