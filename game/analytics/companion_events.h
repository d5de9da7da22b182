#pragma once
#include "game/analytics/analytics_event.h"

// Events about runners and pets. Field names are part of the sent data.
namespace Vantor::Analytics {

// The player has selected another runner.
struct CharacterSelectEvent final : AnalyticsEvent {
  std::string CharacterId, CharacterName;
  std::string PreviousCharacterId;  // the runner that the screen showed before
  std::string Source;
  int PlayerLevel = 0, CharacterLevel = 0;
  std::string EventName() const override { return "character_select"; }

 protected:
  void FillEventSpecificParams(Parameters& parameters) const override;
};

// The player got a new runner.
struct CharacterEarnEvent final : AnalyticsEvent {
  std::string Source, Name;
  std::string EventName() const override { return "character_earn"; }

 protected:
  void FillEventSpecificParams(Parameters& parameters) const override;
};

// A runner was levelled up for coins.
struct InventoryProgressionEvent final : AnalyticsEvent {
  std::string ItemId;
  int LevelBefore = 0, LevelAfter = 0, UpgradeCost = 0, PlayerLevel = 0;
  std::string EventName() const override { return "inventory_progression"; }

 protected:
  void FillEventSpecificParams(Parameters& parameters) const override;
};

struct PetEarnEvent final : AnalyticsEvent {
  std::string PetId, Source, Rarity, Perk, Trait;
  std::string EventName() const override { return "pet_earn"; }

 protected:
  void FillEventSpecificParams(Parameters& parameters) const override;
};

// A pet has learnt a perk from another one.
struct PetMergeEvent final : AnalyticsEvent {
  std::string Pet, Rarity;
  std::string Perk, Trait;  // all perks and traits of the pet after the merge
  std::string EventName() const override { return "pet_merge"; }

 protected:
  void FillEventSpecificParams(Parameters& parameters) const override;
};

}  // namespace Vantor::Analytics
