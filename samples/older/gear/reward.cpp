/*
 * Describes the fields of the older rewards and builds two lists to choose from when one is filled
 * in: gear by name and id, and one new reward of each kind that a probabilities list can offer.
 * The derived types described here take over the fields of Reward through Base and add their own.
 */
#include "samples/older/gear/reward.h"

#include "samples/older/gear/gear_table.h"

namespace Vantor::RewardsSystem {

// Type is left out, because it is const and each constructor sets it.
void Reward::Describe(TypeBuilder<Reward>& type) {
  type.Field("Amount", &Reward::Amount)
      .Field("UseProbability", &Reward::UseProbability)
      .Field("Probability", &Reward::Probability)
      .Field("AlternateIcon", &Reward::AlternateIcon);
}

void RewardGearFragment::Describe(TypeBuilder<RewardGearFragment>& type) {
  type.Base<Reward>().Field("GearType", &RewardGearFragment::GearType);
}

// ResultingGear is left out: it holds the outcome of a draw, not a setting.
void RewardGear::Describe(TypeBuilder<RewardGear>& type) {
  type.Base<Reward>()
      .Field("GearTable", &RewardGear::GearTable)
      .Field("Random", &RewardGear::Random)
      .Field("GearId", &RewardGear::GearId)
      .Field("RandomType", &RewardGear::RandomType)
      .Field("GearType", &RewardGear::GearType)
      .Field("RandomRarity", &RewardGear::RandomRarity)
      .Field("GearRarity", &RewardGear::GearRarity)
      .Field("Level", &RewardGear::Level);
}

std::vector<std::pair<std::string, int>> RewardGear::GetGearList() const {
  std::vector<std::pair<std::string, int>> names;
  if (GearTable)
    for (const GearSystem::LegacyGearConfig& gear : GearTable->GetAllGears())
      names.emplace_back(gear.GetDisplayName(), gear.ID);
  return names;
}

void RewardProbabilitiesList::Describe(TypeBuilder<RewardProbabilitiesList>& type) {
  type.Base<Reward>()
      .Field("Rewards", &RewardProbabilitiesList::Rewards)
      .Field("GearTable", &RewardProbabilitiesList::GearTable);
}

std::vector<std::unique_ptr<Reward>> RewardProbabilitiesList::GetRewardOptionsList() const {
  // Holds every kind but ProbabilitiesList, so these options never put one list inside another.
  std::vector<std::unique_ptr<Reward>> options;
  options.push_back(std::make_unique<RewardCoin>());
  options.push_back(std::make_unique<RewardExperience>());
  // The gear option gets the same table as this list.
  options.push_back(std::make_unique<RewardGear>(GearTable));
  options.push_back(std::make_unique<RewardGem>());
  options.push_back(std::make_unique<RewardStone>());
  options.push_back(std::make_unique<RewardTalent>());
  options.push_back(std::make_unique<RewardGearFragment>());
  options.push_back(std::make_unique<RewardMapFragment>());
  // A coin option thus starts with UseProbability true and Probability 0, a gear option with
  // false.
  for (const auto& option : options) option->UseProbability = option->Type != RewardType::Gear;
  return options;
}

}  // namespace Vantor::RewardsSystem
