#pragma once
#include "game/analytics/analytics_event.h"

// What is counted of runners and pets. Field names are part of what is sent.
namespace Vantor::Analytics {

// Somebody else is to run.
struct CharacterSelectEvent final : AnalyticsEvent {
  std::string CharacterId, CharacterName;
  std::string PreviousCharacterId;  // who was seen on the screen until then
  std::string Source;
  int PlayerLevel = 0, CharacterLevel = 0;
  std::string EventName() const override { return "character_select"; }

 protected:
  void FillEventSpecificParams(Parameters& parameters) const override;
};

// A new runner.
struct CharacterEarnEvent final : AnalyticsEvent {
  std::string Source, Name;
  std::string EventName() const override { return "character_earn"; }

 protected:
  void FillEventSpecificParams(Parameters& parameters) const override;
};

// A runner has risen a level, for coins.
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

// A pet has learnt from another one.
struct PetMergeEvent final : AnalyticsEvent {
  std::string Pet, Rarity;
  std::string Perk, Trait;  // all that it has now
  std::string EventName() const override { return "pet_merge"; }

 protected:
  void FillEventSpecificParams(Parameters& parameters) const override;
};

}  // namespace Vantor::Analytics
