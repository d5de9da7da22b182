/*
 * Declares the events of a run's course, of focus changes and of two milestones. A sender creates
 * one, fills its public fields and leaves the naming to EventName() and the parameters to
 * FillEventSpecificParams. The same RunId has to go into all events of one run, since they are
 * separate objects with no other link. Numbers that aren't set keep the defaults given here and
 * are passed on like real values.
 */
#pragma once
#include "game/analytics/analytics_event.h"

// Events about runs. Field names are part of the sent data.
namespace Vantor::Analytics {

struct RunStartEvent final : AnalyticsEvent {
  std::string RunId, Pet, Gear, Character, StartingPerk;
  std::string EventName() const override { return "start_run"; }

 protected:
  void FillEventSpecificParams(Parameters& parameters) const override;
};

struct RunEndEvent final : AnalyticsEvent {
  // PetName also decides about PetRarity: while the name is empty, neither is sent.
  std::string RunId, Reason, CharacterName, RunType, PetName, PetRarity;
  int PlayerLevel = 0, Score = 0, CollectedCoins = 0, CollectedPetCoins = 0, SaveMeCount = 0, PerkCount = 0;
  int ThreatLevel = 0, TotalEnemiesKilled = 0;
  float TotalDistanceRan = 0;  // metres
  float TimeInRun = 0;  // seconds
  std::string EventName() const override { return "end_run"; }

 protected:
  void FillEventSpecificParams(Parameters& parameters) const override;
};

struct DeathRunEndEvent final : AnalyticsEvent {
  std::string RunId, DeathCause, DeathSegment, DeathSegmentDifficulty, HazardMeterType, CombatStats, HeartLossEvents;
  // GearConfig is passed on even if empty; PetTraits and PetPerk are left out when empty.
  std::string GearConfig, PetTraits, PetPerk;
  // Starts at -1 because 0 is a real distance, at the very start of a segment.
  int DeathSegmentDistance = -1;  // metres from the start of the road's segment
  // The pet counters don't depend on the pet's texts: they are passed on as 0 when no pet was
  // used.
  int PerksCollected = 0, CharacterLevel = 0, PetChargeCount = 0, PetUsedCount = 0;
  std::string EventName() const override { return "end_run_death_summary"; }

 protected:
  void FillEventSpecificParams(Parameters& parameters) const override;
};

struct SaveMeEvent final : AnalyticsEvent {
  std::string RunId, ReviveType, Map, CharacterId, DeathReason;
  int Cost = 0;  // revive coins
  int PlayerLevel = 0, ResurrectCount = 0;
  float Distance = 0;  // metres
  std::string EventName() const override { return "save_me"; }

 protected:
  void FillEventSpecificParams(Parameters& parameters) const override;
};

struct RunPickUpEvent final : AnalyticsEvent {
  // PickupValue is text, so a sender must format an amount before storing it.
  std::string RunId, PickupType, PickupValue, MapSegment, CharacterId;
  bool IsBoosted = false;  // whether talents have raised the value
  std::string EventName() const override { return "run_pick_up"; }

 protected:
  void FillEventSpecificParams(Parameters& parameters) const override;
};

struct PerkSelectionEvent final : AnalyticsEvent {
  // The offered and the chosen perks each go into a single text, so several perks must be joined
  // by the sender.
  std::string RunId, PerksOffered, PerksChosen, CharacterName, GearConfig;
  int PerkChoiceInRun = 0, PlayerLevel = 0, PerkCountOffered = 0, CharacterLevel = 0;
  bool Reroll = false, ChooseAll = false;
  std::string EventName() const override { return "perk_selection"; }

 protected:
  void FillEventSpecificParams(Parameters& parameters) const override;
};

// The window has lost or gained the focus.
struct ApplicationFocusEvent : AnalyticsEvent {
  std::string RunId;  // empty outside a run
  std::string Location;  // the view with the focus

 protected:
  void FillEventSpecificParams(Parameters& parameters) const override;
};
// Adds only the name; fields and parameters come from ApplicationFocusEvent. A parameter added
// there reaches both focus events.
struct GameSuspendedEvent final : ApplicationFocusEvent {
  std::string EventName() const override { return "game_background"; }
};
struct GameResumedEvent final : ApplicationFocusEvent {
  std::string EventName() const override { return "game_foreground"; }
};

// Events without fields: the name says everything.
struct ThreeRunsFirstDayEvent final : AnalyticsEvent {
  std::string EventName() const override { return "mkt_d0_run_3_times"; }

 protected:
  void FillEventSpecificParams(Parameters&) const override {}
};
// Sends no parameters of its own, so anything worth knowing about the tutorial needs another
// event.
struct TutorialCompleteEvent final : AnalyticsEvent {
  std::string EventName() const override { return "mkt_tutorial_complete"; }

 protected:
  void FillEventSpecificParams(Parameters&) const override {}
};

}  // namespace Vantor::Analytics
