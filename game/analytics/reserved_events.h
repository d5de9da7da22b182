/*
 * Declares events whose public fields a sender fills before sending. EventName() supplies the name
 * and FillEventSpecificParams appends the fields as parameters. The purchase events get their main
 * values through a constructor, which IapStepEvent inherits along with the base's parameters; the
 * others start from the defaults written beside their fields. Lists are flattened into numbered
 * parameters, so the position of an entry is part of the data.
 */
#pragma once
#include "game/analytics/analytics_event.h"
#include "game/analytics/economy_transaction_source.h"

// Events that the receivers already know, for features that the game lacks so far: wares for money, gear with levels of
// its own, and rewards on the map. Nothing sends them yet.
namespace Vantor::Analytics {

// ---- wares for money ----

struct IapEvent : AnalyticsEvent {
  // priceUsd comes before localPrice, the reverse of the fields below. Both are double, so swapped
  // arguments still compile.
  IapEvent(std::string productId, double priceUsd, double localPrice, std::string currency,
           EconomyTransactionSource location, std::string transactionId, bool success);
  std::string ProductId, Currency, TransactionId;
  // The constructor sets every field of this struct, so these defaults would matter only to a
  // further constructor.
  double LocalPrice = 0, PriceUsd = 0;
  EconomyTransactionSource Location{};
  bool Success = false;
  std::string EventName() const override { return "in_app_purchase"; }

 protected:
  void FillEventSpecificParams(Parameters& parameters) const override;
};

// One step of a purchase for money.
struct IapStepEvent final : IapEvent {
  enum class Step { start, complete, fail };
  using IapEvent::IapEvent;
  // Not an argument of the inherited constructor, which leaves it at start. Any other step must be
  // set after construction.
  Step Status = Step::start;
  // Sent only while Success is false; otherwise it is ignored, even if filled.
  std::string ErrorCode;
  std::string EventName() const override { return "custom_iap_event"; }

 protected:
  void FillEventSpecificParams(Parameters& parameters) const override;
};
EnumNames<IapStepEvent::Step> NamesOf(IapStepEvent::Step);

// Has no parameters of its own; that it was sent is the information.
struct PurchaseInFirstDayEvent final : AnalyticsEvent {
  std::string EventName() const override { return "mkt_d0_iap"; }

 protected:
  void FillEventSpecificParams(Parameters&) const override {}
};

// ---- runs ----

struct CombatRunEndEvent final : AnalyticsEvent {
  std::string RunId;
  // Counters left alone are passed on as 0, so 0 covers both "none met" and "not filled in".
  int BeamMonsterEncounterCount = 0, BeamMonsterHitCount = 0, PoisonGruntEncounterCount = 0, GruntEncounterCount = 0;
  int PoisonGruntKilledCount = 0, GruntKilledCount = 0;
  int AttackKickCount = 0, AttackPetCount = 0, AttackPetKilled = 0, AttackShoulderCount = 0;
  std::string EventName() const override { return "combat_run_end"; }

 protected:
  void FillEventSpecificParams(Parameters& parameters) const override;
};

struct HazardRunEndEvent final : AnalyticsEvent {
  std::string RunId;
  int PlayerLevel = 0;
  std::vector<std::string> HazardMeterFillUp;  // only the first ten of each list are sent
  // Numbered from 0 by itself, so it may differ in length from HazardMeterFillUp.
  std::vector<int> DistanceMeterFillUp;
  std::string EventName() const override { return "Hazard_run_end"; }

 protected:
  void FillEventSpecificParams(Parameters& parameters) const override;
};

// What one slot contributes to GearRunStartEvent, which puts the slot's name before both fields. A
// slot left alone is still reported, with an empty name and level 0.
struct StartRunGearConfig {
  std::string GearName;
  int GearLevel = 0;
};
struct GearRunStartEvent final : AnalyticsEvent {
  std::string RunId, CharacterName;
  int CharacterLevel = 0;
  // These member names also appear as quoted prefixes in FillEventSpecificParams. Renaming a
  // member doesn't change the prefix, and a new slot needs its own call there.
  StartRunGearConfig CompanionGearConfig, ToolGearConfig, BackpackGearConfig, BootsGearConfig, ArmGearConfig,
      TotemGearConfig;
  std::string EventName() const override { return "gear_run_start"; }

 protected:
  void FillEventSpecificParams(Parameters& parameters) const override;
};

struct RewardsRunEndEvent final : AnalyticsEvent {
  std::string RunId, MapPoolMap, NodeType;
  std::vector<std::string> ItemCollected;
  // Entry i is the amount for entry i of ItemCollected, so append to both lists together and never
  // sort or filter just one.
  std::vector<int> ItemCollectedQuantity;
  std::string EventName() const override { return "rewards_run_end"; }

 protected:
  void FillEventSpecificParams(Parameters& parameters) const override;
};

// ---- the rest ----

struct RewardsPlayerLevelUpEvent final : AnalyticsEvent {
  std::string MapPoolCompleted;
  int PlayerNewLevel = 0;
  std::vector<std::string> ItemCollected;
  // Paired by position with ItemCollected, as in RewardsRunEndEvent.
  std::vector<int> ItemCollectedQuantity;
  std::string EventName() const override { return "rewards_player_level_up"; }

 protected:
  void FillEventSpecificParams(Parameters& parameters) const override;
};

struct StatsMapEndEvent final : AnalyticsEvent {
  std::string MapPool, Map;
  int CumulativeXPTotal = 0, PlayerLevel = 0;
  std::string EventName() const override { return "stats_map_end"; }

 protected:
  void FillEventSpecificParams(Parameters& parameters) const override;
};

struct SessionConsentRetriggerEvent final : AnalyticsEvent {
  // Already true, so a sender need touch it only to report the opposite.
  bool ConsentRetrigger = true;
  std::string EventName() const override { return "session_consent_retrigger_event"; }

 protected:
  void FillEventSpecificParams(Parameters& parameters) const override;
};

struct GameFlowCompletionEvent final : AnalyticsEvent {
  // The status is free text, not an enum, so the compiler catches no misspelling.
  std::string FlowName, FlowStepName, CompletionStatus;
  int PlayerLevel = 0;
  std::string EventName() const override { return "game_flow_completion"; }

 protected:
  void FillEventSpecificParams(Parameters& parameters) const override;
};

// Starts at 1, so a zeroed value is neither action and has no row in NamesOf.
enum class UIInteractionAction { Show = 1, Hide = 2 };
EnumNames<UIInteractionAction> NamesOf(UIInteractionAction);
struct GameUXEvent final : AnalyticsEvent {
  std::string InteractionName;
  float InteractionTime = 0;
  UIInteractionAction InteractionAction = UIInteractionAction::Show;
  std::string EventName() const override { return "game_ux"; }

 protected:
  void FillEventSpecificParams(Parameters& parameters) const override;
};

}  // namespace Vantor::Analytics
