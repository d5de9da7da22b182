/*
 * Writes the parameters of events from the start of a run to its end, and of focus changes. The
 * methods append to the caller's list and leave the event unchanged. RunId comes first throughout
 * and ties the separate events of one run together. Details that may be missing go through
 * AddUnlessEmpty or stand behind an early return; the rest are passed on whatever they hold.
 */
#include "game/analytics/run_events.h"

// Parameters are sent in the order of these lists.
namespace Vantor::Analytics {

void RunStartEvent::FillEventSpecificParams(Parameters& parameters) const {
  AddParam(parameters, "RunId", RunId);
  AddParam(parameters, "Pet", Pet);
  AddParam(parameters, "Gear", Gear);
  AddParam(parameters, "Character", Character);
  // A fixed text without a field behind it. RunEndEvent repeats it, so change both together or the
  // start and end of a run no longer match.
  AddParam(parameters, "RunMode", "Regular Run");
  AddParam(parameters, "StartingPerk", StartingPerk);
}

void RunEndEvent::FillEventSpecificParams(Parameters& parameters) const {
  AddParam(parameters, "RunId", RunId);
  AddParam(parameters, "Reason", Reason);
  AddParam(parameters, "PlayerLevel", PlayerLevel);
  AddParam(parameters, "RunMode", "Regular Run");
  AddParam(parameters, "CharacterName", CharacterName);
  AddParam(parameters, "Score", Score);
  AddParam(parameters, "TotalDistanceRan", TotalDistanceRan);
  AddParam(parameters, "TimeInRun", TimeInRun);
  AddParam(parameters, "CollectedCoins", CollectedCoins);
  AddParam(parameters, "CollectedPetCoins", CollectedPetCoins);
  AddParam(parameters, "SaveMeCount", SaveMeCount);
  AddParam(parameters, "PerkCount", PerkCount);
  AddParam(parameters, "RunType", RunType);
  AddParam(parameters, "ThreatLevel", ThreatLevel);
  AddParam(parameters, "TotalEnemiesKilled", TotalEnemiesKilled);
  // Without a pet the list ends here, and a PetRarity that was set anyway is dropped. A new
  // parameter that applies to every run must go above this line.
  if (PetName.empty()) return;
  AddParam(parameters, "PetName", PetName);
  AddParam(parameters, "PetRarity", PetRarity);
}

void DeathRunEndEvent::FillEventSpecificParams(Parameters& parameters) const {
  AddParam(parameters, "RunId", RunId);
  // This text and the run mode below are constants that a sender can't change. The mode differs
  // from the "Regular Run" of the start and end events, so match these events by RunId, not by
  // mode.
  AddParam(parameters, "EventType", "run_end");
  AddParam(parameters, "RunMode", "endless");
  AddParam(parameters, "DeathCause", DeathCause);
  AddParam(parameters, "DeathSegment", DeathSegment);
  // Passed on as -1 if the sender never set it; leave such values out of an average of distances.
  AddParam(parameters, "DeathSegmentDistance", DeathSegmentDistance);
  AddParam(parameters, "DeathSegmentDifficulty", DeathSegmentDifficulty);
  AddParam(parameters, "HazardMeterType", HazardMeterType);
  AddParam(parameters, "CombatStats", CombatStats);
  // A count, whereas PerkSelectionEvent describes its perks in texts.
  AddParam(parameters, "PerksCollected", PerksCollected);
  AddParam(parameters, "HeartLossEvents", HeartLossEvents);
  AddParam(parameters, "CharacterLevel", CharacterLevel);
  AddParam(parameters, "GearConfig", GearConfig);
  AddParam(parameters, "PetChargeCount", PetChargeCount);
  AddParam(parameters, "PetUsedCount", PetUsedCount);
  // The two are tested separately, so traits can be sent without a perk and the other way round.
  AddUnlessEmpty(parameters, "PetTraits", PetTraits);
  AddUnlessEmpty(parameters, "PetPerk", PetPerk);
}

void SaveMeEvent::FillEventSpecificParams(Parameters& parameters) const {
  AddParam(parameters, "RunId", RunId);
  AddParam(parameters, "Cost", Cost);
  AddParam(parameters, "ReviveType", ReviveType);
  AddParam(parameters, "Distance", Distance);
  AddParam(parameters, "Map", Map);
  AddParam(parameters, "PlayerLevel", PlayerLevel);
  AddParam(parameters, "ResurrectCount", ResurrectCount);
  AddParam(parameters, "CharacterId", CharacterId);
  AddParam(parameters, "DeathReason", DeathReason);
}

void RunPickUpEvent::FillEventSpecificParams(Parameters& parameters) const {
  AddParam(parameters, "RunId", RunId);
  AddParam(parameters, "PickupType", PickupType);
  // Already text when it arrives here, so type and value are both passed on as the sender wrote
  // them.
  AddParam(parameters, "PickupValue", PickupValue);
  AddParam(parameters, "MapSegment", MapSegment);
  AddParam(parameters, "CharacterId", CharacterId);
  AddParam(parameters, "IsBoosted", IsBoosted);
}

void PerkSelectionEvent::FillEventSpecificParams(Parameters& parameters) const {
  AddParam(parameters, "RunId", RunId);
  AddParam(parameters, "PerkChoiceInRun", PerkChoiceInRun);
  AddParam(parameters, "PlayerLevel", PlayerLevel);
  // Taken from its own field, not counted from PerksOffered. The sender must keep the number and
  // the text in step.
  AddParam(parameters, "PerkCountOffered", PerkCountOffered);
  AddParam(parameters, "PerksOffered", PerksOffered);
  AddParam(parameters, "CharacterName", CharacterName);
  AddParam(parameters, "CharacterLevel", CharacterLevel);
  AddParam(parameters, "GearConfig", GearConfig);
  AddParam(parameters, "PerksChosen", PerksChosen);
  AddParam(parameters, "Reroll", Reroll);
  AddParam(parameters, "ChooseAll", ChooseAll);
}

void ApplicationFocusEvent::FillEventSpecificParams(Parameters& parameters) const {
  // Outside a run the parameter is missing rather than empty. If Location is empty too, this
  // method adds nothing.
  AddUnlessEmpty(parameters, "RunId", RunId);
  AddUnlessEmpty(parameters, "Location", Location);
}

}  // namespace Vantor::Analytics
