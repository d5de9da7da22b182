/*
 * Gives a gift its power when it is placed, and shuffles the positions of gifts. OnStart lets
 * ChoosePowerID decide by the type of the slot, writes the result into the PowerPickup and then
 * adapts look and collider to it. For a list, entries that are of no use to the runner are left
 * out before the weighted draw. A renewed gift goes through the same steps again.
 */
#include "game/perks/on_the_road/perk_randomizer.h"

#include <algorithm>

#include "engine/log/log.h"
#include "engine/physics/collider.h"
#include "engine/text/format.h"
#include "framework/objects/service_locator.h"
#include "framework/random/random_utilities.h"
#include "game/game_state.h"
#include "game/perks/perk_prerequisites.h"
#include "game/powers/active_powers.h"
#include "game/powers/powers_table.h"
#include "game/track/gifts/power_pickup_spawner.h"
#include "game/track/runner/find_runner.h"

namespace Vantor::PerkChoice {

// Ids of powers.
constexpr int SpeedBoost = 0, HealthRegeneration = 7, MoreHearts = 8, PetCharge = 11, Chest = 16, Float = 24,
              PoisonResistance = 25, Glide = 29;

EnumNames<PerkRandomizer::PerkType> NamesOf(PerkRandomizer::PerkType) {
  using enum PerkRandomizer::PerkType;
  static constexpr std::pair<std::string_view, PerkRandomizer::PerkType> names[] = {
      {"Stackable", Stackable},
      {"Zone_PoisonResistance", Zone_PoisonResistance},
      {"HP", HP},
      {"Float", PerkRandomizer::PerkType::Float},
      {"Glide", PerkRandomizer::PerkType::Glide},
      {"SpeedBoost", PerkRandomizer::PerkType::SpeedBoost},
      {"PseudoRandom", PseudoRandom},
      {"RandomFromList", RandomFromList},
      {"ForcePerkWithID", ForcePerkWithID}};
  return names;
}

void PerkRandomizer::PerksIDsWithSettings::Describe(TypeBuilder<PerksIDsWithSettings>& type) {
  type.Base<WeightedListElement>()
      .Field("ID", &PerksIDsWithSettings::ID)
      .Field("IsPetRelated", &PerksIDsWithSettings::IsPetRelated)
      .Field("IsHealthRegeneration", &PerksIDsWithSettings::IsHealthRegeneration);
}

void PerkRandomizer::Describe(TypeBuilder<PerkRandomizer>& type) {
  type.Field("PerkType", &PerkRandomizer::PerkType_)
      .Field("PowerPickup", &PerkRandomizer::PowerPickup_)
      .Field("PerksIDsWithSettings", &PerkRandomizer::PerksIDsWithSettings_)
      .Field("ForcePerkID", &PerkRandomizer::ForcePerkID_)
      .Field("UseRenderer", &PerkRandomizer::UseRenderer_)
      .Field("UseBoxCollision", &PerkRandomizer::UseBoxCollision_)
      .Field("BoxCollider", &PerkRandomizer::BoxCollider_)
      .Field("SphereCollider", &PerkRandomizer::SphereCollider_)
      .Field("IsUsedForUIOnly", &PerkRandomizer::IsUsedForUIOnly_)
      .Field("UsePerksWithSettings", &PerkRandomizer::UsePerksWithSettings_)
      .Field("MinimumDistanceToGetPlusMaxHP", &PerkRandomizer::MinimumDistanceToGetPlusMaxHP_)
      .Field("ProbabilityToGetPlusMaxHP", &PerkRandomizer::ProbabilityToGetPlusMaxHP_)
      .Field("DefaultPowerID", &PerkRandomizer::DefaultPowerID_);
}

void PerkRandomizer::OnStart() {
  const SceneObject* const parent = Owner().Parent();
  Log(Format("[PerkRandomizer] {0}:{1} Init()", Owner().Name(), parent ? parent->Name() : ""));
  const int power = ChoosePowerID();
  Log(Format("[PerkRandomizer] Assigned power: {0}", power));
  PowerPickup_->SetPowersTableEntryHandle({power});
  // Counts powers when they are assigned to a gift, whether or not the runner ever picks them up.
  if (GameState* const session = GameState::Instance()) ++session->PerksUsageCount[power];
  auto* const gifts = ServiceLocator::Find<PowerPickupSpawner>();
  // A chest gets its look even if UseRenderer is off.
  if (gifts && (UseRenderer_ || power == Chest)) gifts->SetLookOf(*PowerPickup_);
  // Exactly one of the two colliders ends up enabled. If either is missing, both keep their state,
  // so the gift doesn't lose its only one.
  if (SphereCollider_ && BoxCollider_) {
    const bool hasBox = UseBoxCollision_ || power == Chest;
    BoxCollider_->SetEnabled(hasBox);
    SphereCollider_->SetEnabled(!hasBox);
  }
  const PowersTableEntry* const row = PowersTable::Find(power);
  Log(Format("[PerkRandomizer] PowerID {0} set True chosen name: {1}", power, row ? row->Name : ""));
}

// The power must be cleared before the restart, because ChoosePowerID reads it: a gift that was a
// chest in its last use would otherwise remain one, and slots that keep the given power would keep
// the old one.
void PerkRandomizer::OnRenew(const Component&) {
  PowerPickup_->SetPowersTableEntryHandle({});  // clears the power of the previous use, because gifts are pooled
  StartAgain();
}

// With a probability of 20, a draw of 19 gives MoreHearts and a draw of 20 gives DefaultPowerID.
// As that default is 8 as well, the draw makes a difference only if the data sets another power.
int PerkRandomizer::ChanceOfHPPlusOrDefault() const {
  const bool isLucky = RandomUtilities::sharedRandomNumberGenerator->ValueFrom0To(100) < ProbabilityToGetPlusMaxHP_;
  return isLucky ? MoreHearts : DefaultPowerID_;
}

// Needs a current powers table. The draw goes by the number of rows alone, regardless of weights,
// pets or hearts.
int PerkRandomizer::GetRandomPerk() {
  const auto count = static_cast<int>(PowersTable::Current()->Entries().size());
  return RandomUtilities::sharedRandomNumberGenerator->ValueFrom0To(count);
}

int PerkRandomizer::ChoosePowerID() const {
  const int given = PowerPickup_->PowersEntryID();
  // A gift that is already a chest stays one, whatever the type of its slot.
  if (given == Chest) return given;
  Log(Format("[PerkRandomizer] Perk slot type: {0}", PerkType_));
  switch (PerkType_) {
    case PerkType::Stackable: {
      const bool hasPet = Perks::PerkPrerequisites::HasAnyPet();
      // Without a pet the result is Float, and no number is drawn. With one, a draw of 50 gives
      // PetCharge and a draw of 51 gives Float.
      return hasPet && RandomUtilities::sharedRandomNumberGenerator->ValueFrom0To(100) < 51 ? PetCharge
                                                                                            : PerkChoice::Float;
    }
    case PerkType::Zone_PoisonResistance: return PoisonResistance;
    // PerkType::Float is a type of slot, whereas PerkChoice::Float is the id of a power, 24.
    case PerkType::Float: return PerkChoice::Float;
    case PerkType::Glide: return PerkChoice::Glide;
    case PerkType::SpeedBoost: return PerkChoice::SpeedBoost;
    case PerkType::RandomFromList: return PerksIDsWithSettings_.empty() ? given : GetRandomPerkIDFromList();
    case PerkType::ForcePerkWithID: return ForcePerkID_;
    case PerkType::HP:
    case PerkType::PseudoRandom: break;
  }
  return given;
}

// Sorts the entries into two lists in one pass: all of them, and those that are useful to the
// runner now. The second is drawn from first.
int PerkRandomizer::GetRandomPerkIDFromList() const {
  WeightedList<PerksIDsWithSettings> useful, all;
  for (const PerksIDsWithSettings& perk : PerksIDsWithSettings_) {
    all.Add(perk);
    if (!ShouldPerkBeBlacklisted(perk)) useful.Add(perk);
  }
  Log(
      Format("[PerkRandomizer] Get random perk. weighted list size: {0}, weighted whitelist size {1}, "
             "blacklist size {2}",
             all.Count(), useful.Count(), all.Count() - useful.Count()));
  const PerksIDsWithSettings* chosen = useful.Get();
  // If every entry was excluded, the draw is made from the full list, so that the gift still gets
  // a power. A list with nothing but pet powers thus yields one even to a runner without a pet.
  // The pickup's own power is the last resort.
  if (!chosen) chosen = all.Get();
  return chosen ? chosen->ID : PowerPickup_->PowersEntryID();
}

// Tells whether a power would be wasted on the runner now: it needs a pet that is missing, is
// stacked to the maximum, or heals a runner with full hearts. The pet is checked first, as that
// needs no runner.
bool PerkRandomizer::ShouldPerkBeBlacklisted(const PerksIDsWithSettings& perk) {
  if (perk.IsPetRelated && !Perks::PerkPrerequisites::HasAnyPet()) return true;
  const IRunnerPawn* const runner = FindRunner();
  if (!runner) return false;  // tools show roads without one
  const Power* const active = runner->ActivePowers()->GetActivePowerByID(perk.ID);
  // A power that isn't active yet has no stack, so this can't exclude it.
  if (active && active->CurrentStackLevel() >= Power::MaxStackLevel) return true;
  // HealthRegeneration counts as healing even if its entry lacks the flag. With 3 of 3 hearts it
  // is excluded, with 2 of 3 it stays.
  const bool heals = perk.IsHealthRegeneration || perk.ID == HealthRegeneration;
  return heals && runner->Health().HitPointsRemaining() == runner->Health().MaxHitPoints();
}

void PerkPositionRandomizer::Describe(TypeBuilder<PerkPositionRandomizer>& type) {
  type.Field("Perks", &PerkPositionRandomizer::Perks_);
}

// Collects all positions before moving anything, since a gift moved early would pass on its new
// position. Swaps only reorder the list, so each position is used exactly once. From A, B, C,
// swapping the first with the third gives C, B, A, and then the second with the third gives C, A,
// B.
void PerkPositionRandomizer::OnStart() {
  std::vector<Vec3> places;
  for (const auto& perk : Perks_) places.push_back(perk->Position());
  for (Vec3& place : places) std::swap(place, RandomUtilities::GetRandomItem(places));
  for (std::size_t i = 0; i < places.size(); ++i) Perks_[i]->SetPosition(places[i]);
}

}  // namespace Vantor::PerkChoice
