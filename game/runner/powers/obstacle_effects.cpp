/*
 * Three effects on obstacles and hazards, which differ in how long they act.
 * DestroyObstaclesEffect acts once on what a box ahead of the runner touches.
 * EnableObstacleBreakPerkEffect raises a shared level until its instance data is deactivated.
 * EnableHazardsToCoinsEffect hands its settings to the runner's detector and returns no instance
 * data, so the end of the power does not call it off.
 */
#include "game/runner/powers/obstacle_effects.h"

#include <array>

#include "engine/physics/colliders.h"
#include "game/powers/key_value_text.h"
#include "game/powers/power.h"
#include "game/powers/values/vn_vars.h"
#include "game/runner/lookout/obstacles_detector.h"
#include "game/runner/runner_pawn_extension.h"
#include "game/runner/strikes/destroy_obstacle_helper.h"

namespace Vantor::Powers {

void DestroyObstaclesEffect::Describe(TypeBuilder<DestroyObstaclesEffect>& type) {
  type.Field("DistanceFormula", &DestroyObstaclesEffect::DistanceFormula_);
}

std::shared_ptr<IGameEffectInstanceData> DestroyObstaclesEffect::ActivateOn(RunnerPawnExtension& runner, Power& power,
                                                                            const KeywordResolver& parameters) const {
  const float distance = DistanceFormula_.With(parameters)->Evaluate();
  // Zero and negative distances also give 999. The comparison is false for NaN, which therefore
  // ends up here too.
  const float depth = distance > 0 ? distance : 999;  // also if the formula gives no number
  const bool byPet = power.InstanceData.contains(typeid(StartedByPet));
  // The box is centred half its depth ahead, turned with the runner: for 60 metres the centre is
  // 30 metres in front of him.
  const Vec3 middle = runner.Position() + runner.Rotation() * Vec3(0, 0, depth / 2);
  // The fixed buffer limits one activation to 256 colliders, whether they belong to obstacles or
  // not.
  std::array<ColliderRef, 256> found;
  for (const ColliderRef& collider : OverlapBox(middle, {15, 10, depth}, runner.Rotation(), found, AllLayers)) {
    // The search covers all layers, so colliders of other things are sorted out here.
    auto* const obstacle = collider ? collider->Owner().Find<Obstacle>() : nullptr;
    if (obstacle) DestroyObstacleHelper::DestroySafe(*obstacle, false, false, byPet);
  }
  return nullptr;
}

namespace {

// Adds 1 to the level while the power lasts. Each activation has its own modifier and removes it
// by its id, so of two overlapping activations the second keeps its 1 when the first ends.
class BreaksObstacles final : public IGameEffectInstanceData {
 public:
  BreaksObstacles() { VNVars::DestroyObstaclesLevel->AddModifier(stronger_); }
  void Deactivate() override { VNVars::DestroyObstaclesLevel->RemoveModifierWithID(stronger_->UniqueId()); }

 private:
  std::shared_ptr<FloatAdditionModifier> stronger_ = std::make_shared<FloatAdditionModifier>(1.0f);
};

}  // namespace

void EnableObstacleBreakPerkEffect::Describe(TypeBuilder<EnableObstacleBreakPerkEffect>& type) {
  type.Field("Duration", &EnableObstacleBreakPerkEffect::Duration_)
      .Field("CooldownTime", &EnableObstacleBreakPerkEffect::CooldownTime_)
      .Field("FXBeginAtPercentage", &EnableObstacleBreakPerkEffect::FXBeginAtPercentage_)
      .Field("CoinsToGive", &EnableObstacleBreakPerkEffect::CoinsToGive_)
      .Field("FX", &EnableObstacleBreakPerkEffect::FX_);
}

std::shared_ptr<IGameEffectInstanceData> EnableObstacleBreakPerkEffect::Activate(Power&, const KeywordResolver&) const {
  return std::make_shared<BreaksObstacles>();
}

void EnableHazardsToCoinsEffect::Describe(TypeBuilder<EnableHazardsToCoinsEffect>& type) {
  type.Field("HazardTypes", &EnableHazardsToCoinsEffect::HazardTypes_)
      .Field("CoinMultiplier", &EnableHazardsToCoinsEffect::CoinMultiplier_)
      .Field("Interval", &EnableHazardsToCoinsEffect::Interval_)
      .Field("Duration", &EnableHazardsToCoinsEffect::Duration_);
}

// The current value is the fallback for a missing key: "Interval=4" on a new effect leaves the
// multiplier and the duration at 1. The hazard types have no key here and come from their field.
void EnableHazardsToCoinsEffect::AssignFormula(const std::string& source) {
  const KeyValueText values(source);
  CoinMultiplier_ = values.Number("CoinMultiplier", CoinMultiplier_);
  Interval_ = values.Number("Interval", Interval_);
  Duration_ = values.Number("Duration", Duration_);
}

std::shared_ptr<IGameEffectInstanceData> EnableHazardsToCoinsEffect::ActivateOn(RunnerPawnExtension& runner, Power&,
                                                                                const KeywordResolver&) const {
  const Ref detector = runner.Owner().FindInChildren<ObstaclesDetector>(Which::All);
  // The cast cuts off fractions, so a multiplier of 2.9 counts as 2.
  detector->ExtraCoinsOnHazards(HazardTypes_, static_cast<int>(CoinMultiplier_), Interval_, Duration_, {});
  return nullptr;
}

}  // namespace Vantor::Powers
