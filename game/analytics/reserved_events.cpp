/*
 * Builds the parameter lists for purchases, run summaries, level-ups, flows and interface use. The
 * methods only read their event and append to the caller's list, so whatever it already holds
 * stays in front. Plain fields go through AddParam, lists go through AddEach, which flattens them
 * into numbered parameters, and enums are turned into text first. IapStepEvent builds on the list
 * of IapEvent, so a change there alters both events.
 */
#include "game/analytics/reserved_events.h"

#include <SDL_platform.h>

#include <algorithm>
#include <limits>

// Parameters are sent in the order of these lists.
namespace Vantor::Analytics {

// ---- wares for money ----

IapEvent::IapEvent(std::string productId, double priceUsd, double localPrice, std::string currency,
                   EconomyTransactionSource location, std::string transactionId, bool success)
    : ProductId(std::move(productId)),
      Currency(std::move(currency)),
      TransactionId(std::move(transactionId)),
      LocalPrice(localPrice),
      PriceUsd(priceUsd),
      Location(location),
      Success(success) {}

void IapEvent::FillEventSpecificParams(Parameters& parameters) const {
  AddParam(parameters, "ProductId", ProductId);
  AddParam(parameters, "LocalPrice", LocalPrice);
  AddParam(parameters, "Currency", Currency);
  // Sent by name, so renumbering the enum doesn't change the data.
  AddParam(parameters, "Location", NameOfEnum(Location));
  AddParam(parameters, "Success", Success);
  AddParam(parameters, "Platform", SDL_GetPlatform());
  AddParam(parameters, "PriceUsd", PriceUsd);
  // Cuts the id to at most LongestId characters. substr from 0 is valid for an empty text too and
  // returns a shorter id whole; an empty id adds no parameter.
  AddUnlessEmpty(parameters, "TransactionId", TransactionId.substr(0, LongestId));
}

// The argument's value is never read; its type alone picks this overload. A new step needs a row
// in this table as well.
EnumNames<IapStepEvent::Step> NamesOf(IapStepEvent::Step) {
  using enum IapStepEvent::Step;
  // static keeps the table alive after the return, so a result that merely refers to it stays
  // valid.
  static constexpr std::pair<std::string_view, IapStepEvent::Step> names[] = {
      {"start", start}, {"complete", complete}, {"fail", fail}};
  return names;
}

void IapStepEvent::FillEventSpecificParams(Parameters& parameters) const {
  // The qualified name runs the base version. An unqualified call would be virtual and enter this
  // method again without end.
  IapEvent::FillEventSpecificParams(parameters);
  AddParam(parameters, "Status", NameOfEnum(Status));
  // The test looks at Success, not at Status, so the sender must set the two to agree. With
  // Success false the code is added even while Status is still start.
  if (!Success) AddParam(parameters, "ErrorCode", ErrorCode);
}

// ---- runs ----

// "item_collected_0", "item_collected_1" …
template <class T>
static void AddEach(AnalyticsEvent::Parameters& parameters, std::string_view name, const std::vector<T>& values,
                    std::size_t most = std::numeric_limits<std::size_t>::max()) {
  // Each value becomes a parameter of its own, numbered from 0: the values "a" and "b" in
  // ItemCollected give item_collected_0 = a and item_collected_1 = b. An empty list adds nothing,
  // and the default for most sets no limit.
  for (std::size_t i = 0; i < std::min(values.size(), most); ++i)
    parameters.emplace_back(Format("{0}_{1}", AnalyticsEvent::SnakeCaseNameOf(name), i), Format("{0}", values[i]));
}

void CombatRunEndEvent::FillEventSpecificParams(Parameters& parameters) const {
  AddParam(parameters, "RunId", RunId);
  AddParam(parameters, "BeamMonsterEncounterCount", BeamMonsterEncounterCount);
  AddParam(parameters, "BeamMonsterHitCount", BeamMonsterHitCount);
  AddParam(parameters, "PoisonGruntEncounterCount", PoisonGruntEncounterCount);
  AddParam(parameters, "GruntEncounterCount", GruntEncounterCount);
  AddParam(parameters, "PoisonGruntKilledCount", PoisonGruntKilledCount);
  AddParam(parameters, "GruntKilledCount", GruntKilledCount);
  AddParam(parameters, "AttackKickCount", AttackKickCount);
  AddParam(parameters, "AttackPetCount", AttackPetCount);
  AddParam(parameters, "AttackPetKilled", AttackPetKilled);
  AddParam(parameters, "AttackShoulderCount", AttackShoulderCount);
}

void HazardRunEndEvent::FillEventSpecificParams(Parameters& parameters) const {
  // With 12 entries, numbers 0 to 9 are sent and the last two dropped; with 3 entries, 0 to 2 are
  // sent. The limit holds for each list separately, so both together add at most 20 parameters.
  constexpr std::size_t Most = 10;
  AddParam(parameters, "RunId", RunId);
  AddParam(parameters, "PlayerLevel", PlayerLevel);
  AddEach(parameters, "HazardMeterFillUp", HazardMeterFillUp, Most);
  AddEach(parameters, "DistanceMeterFillUp", DistanceMeterFillUp, Most);
}

void GearRunStartEvent::FillEventSpecificParams(Parameters& parameters) const {
  // Puts the slot in front so that the six gears don't share names: "ToolGearConfig" leads to
  // "ToolGearConfigGearName" and "ToolGearConfigGearLevel". slot is a std::string because + can't
  // join two literals.
  const auto add = [&](const std::string& slot, const StartRunGearConfig& gear) {
    AddParam(parameters, slot + "GearName", gear.GearName);
    AddParam(parameters, slot + "GearLevel", gear.GearLevel);
  };
  AddParam(parameters, "RunId", RunId);
  AddParam(parameters, "CharacterName", CharacterName);
  AddParam(parameters, "CharacterLevel", CharacterLevel);
  add("CompanionGearConfig", CompanionGearConfig);
  add("ToolGearConfig", ToolGearConfig);
  add("BackpackGearConfig", BackpackGearConfig);
  add("BootsGearConfig", BootsGearConfig);
  add("ArmGearConfig", ArmGearConfig);
  add("TotemGearConfig", TotemGearConfig);
}

void RewardsRunEndEvent::FillEventSpecificParams(Parameters& parameters) const {
  AddParam(parameters, "RunId", RunId);
  AddParam(parameters, "MapPoolMap", MapPoolMap);
  AddParam(parameters, "NodeType", NodeType);
  // The two lists are linked by number alone: item_collected_2 belongs with
  // item_collected_quantity_2. Each runs to its own length, so the sender must fill both in step.
  AddEach(parameters, "ItemCollected", ItemCollected);
  AddEach(parameters, "ItemCollectedQuantity", ItemCollectedQuantity);
}

// ---- the rest ----

void RewardsPlayerLevelUpEvent::FillEventSpecificParams(Parameters& parameters) const {
  AddParam(parameters, "MapPoolCompleted", MapPoolCompleted);
  AddParam(parameters, "PlayerNewLevel", PlayerNewLevel);
  // No limit is given, so the event grows with the rewards: 5 items and their 5 quantities make 10
  // parameters.
  AddEach(parameters, "ItemCollected", ItemCollected);
  AddEach(parameters, "ItemCollectedQuantity", ItemCollectedQuantity);
}

void StatsMapEndEvent::FillEventSpecificParams(Parameters& parameters) const {
  AddParam(parameters, "MapPool", MapPool);
  AddParam(parameters, "Map", Map);
  AddParam(parameters, "CumulativeXPTotal", CumulativeXPTotal);
  AddParam(parameters, "PlayerLevel", PlayerLevel);
}

void SessionConsentRetriggerEvent::FillEventSpecificParams(Parameters& parameters) const {
  AddParam(parameters, "ConsentRetrigger", ConsentRetrigger);
}

void GameFlowCompletionEvent::FillEventSpecificParams(Parameters& parameters) const {
  AddParam(parameters, "FlowName", FlowName);
  AddParam(parameters, "FlowStepName", FlowStepName);
  AddParam(parameters, "CompletionStatus", CompletionStatus);
  AddParam(parameters, "PlayerLevel", PlayerLevel);
}

// Picked by type, like the overload for purchase steps. The names are capitalised here, and
// GameUXEvent converts them before sending.
EnumNames<UIInteractionAction> NamesOf(UIInteractionAction) {
  using enum UIInteractionAction;
  static constexpr std::pair<std::string_view, UIInteractionAction> names[] = {{"Show", Show}, {"Hide", Hide}};
  return names;
}

void GameUXEvent::FillEventSpecificParams(Parameters& parameters) const {
  AddParam(parameters, "InteractionName", InteractionName);
  AddParam(parameters, "InteractionTime", InteractionTime);
  // Converted twice: the value Show becomes the text "Show", then "show". The purchase steps are
  // lower case in their table already and need no second conversion.
  AddParam(parameters, "InteractionAction", SnakeCaseNameOf(NameOfEnum(InteractionAction)));
}

}  // namespace Vantor::Analytics
