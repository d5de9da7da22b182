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

// Older rewards. Data can contain them and screens can show them, but they are no longer granted; the RewardsProcessor
// grants the player's rewards.
namespace Vantor::RewardsSystem {

enum class RewardType { Experience, Coin, Gem, MapFragment, GearFragment, Stone, Talent, Gear, ProbabilitiesList };

struct Reward : engine::Part {
  static void Describe(TypeBuilder<Reward>& type);

  const RewardType Type;
  std::string SubType() const { return ""; }
  int Amount = 1;
  bool UseProbability = false;
  int Probability = 0;
  Ref<Sprite> AlternateIcon;  // not used for gear, which has its own icon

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

// One piece of gear, either fixed or drawn from the table. Each `Random…` field ignores the field after it.
struct RewardGear final : Reward {
  static void Describe(TypeBuilder<RewardGear>& type);
  explicit RewardGear(Ref<GearSystem::GearTable> table = {}) : Reward(RewardType::Gear), GearTable(std::move(table)) {}

  std::vector<std::pair<std::string, int>> GetGearList() const;  // names and ids, for selecting GearId

  Ref<GearSystem::GearTable> GearTable;
  bool Random = false;
  int GearId = 0;
  bool RandomType = false;
  GearSystem::GearTypes GearType{};
  bool RandomRarity = false;
  GearSystem::GearRarities GearRarity{};
  int Level = 1;
  std::optional<GearSystem::Gear> ResultingGear;  // empty until it was drawn
};

struct RewardProbabilitiesList final : Reward {
  static void Describe(TypeBuilder<RewardProbabilitiesList>& type);
  explicit RewardProbabilitiesList(Ref<GearSystem::GearTable> table = {})
      : Reward(RewardType::ProbabilitiesList), GearTable(std::move(table)) {}

  std::vector<std::unique_ptr<Reward>> GetRewardOptionsList() const;  // new objects, to be added to Rewards

  std::vector<std::unique_ptr<Reward>> Rewards;
  Ref<GearSystem::GearTable> GearTable;
  std::unique_ptr<Reward> ResultingReward;  // null until it was drawn
};

}  // namespace Vantor::RewardsSystem
