#pragma once
#include <memory>
#include <optional>
#include <string>
#include <utility>
#include <vector>

#include "engine/ui/sprite.h"
#include "samples/older/gear/gear.h"

namespace Vantor::GearSystem {
class GearTable;
}

// The older generation: records that data can hold and screens can show, but that nobody gives. What the player gets
// goes through the RewardsProcessor.
namespace Vantor::RewardsSystem {

enum class RewardType { Experience, Coin, Gem, MapFragment, GearFragment, Stone, Talent, Gear, ProbabilitiesList };

struct Reward : engine::Part {
  static void Describe(TypeBuilder<Reward>& type);

  const RewardType Type;
  int Amount = 1;
  bool UseProbability = false;
  int Probability = 0;
  Ref<Sprite> AlternateIcon;  // for all but gear, which has its own

 protected:
  explicit Reward(RewardType type) : Type(type) {}
};

template <RewardType Kind>
struct PlainReward final : Reward {
  PlainReward() : Reward(Kind) {}
};
using RewardExperience = PlainReward<RewardType::Experience>;
using RewardCoin = PlainReward<RewardType::Coin>;
using RewardGem = PlainReward<RewardType::Gem>;
using RewardMapFragment = PlainReward<RewardType::MapFragment>;
using RewardStone = PlainReward<RewardType::Stone>;
using RewardTalent = PlainReward<RewardType::Talent>;

struct RewardGearFragment final : Reward {
  static void Describe(TypeBuilder<RewardGearFragment>& type);
  RewardGearFragment() : Reward(RewardType::GearFragment) {}

  GearSystem::GearTypes GearType{};
};

// One piece, or one drawn from the table; each "random" leaves its neighbour open.
struct RewardGear final : Reward {
  static void Describe(TypeBuilder<RewardGear>& type);
  explicit RewardGear(Ref<GearSystem::GearTable> table = {}) : Reward(RewardType::Gear), GearTable(std::move(table)) {}

  std::vector<std::pair<std::string, int>> GetGearList() const;  // names and ids, for whoever chooses GearId

  Ref<GearSystem::GearTable> GearTable;
  bool Random = false;
  int GearId = 0;
  bool RandomType = false;
  GearSystem::GearTypes GearType{};
  bool RandomRarity = false;
  GearSystem::GearRarities GearRarity{};
  int Level = 1;
  std::optional<GearSystem::Gear> ResultingGear;  // once it is known
};

struct RewardProbabilitiesList final : Reward {
  static void Describe(TypeBuilder<RewardProbabilitiesList>& type);
  explicit RewardProbabilitiesList(Ref<GearSystem::GearTable> table = {})
      : Reward(RewardType::ProbabilitiesList), GearTable(std::move(table)) {}

  std::vector<std::unique_ptr<Reward>> GetRewardOptionsList() const;  // new ones, to add to Rewards

  std::vector<std::unique_ptr<Reward>> Rewards;
  Ref<GearSystem::GearTable> GearTable;
  std::unique_ptr<Reward> ResultingReward;  // once it is known
};

}  // namespace Vantor::RewardsSystem
