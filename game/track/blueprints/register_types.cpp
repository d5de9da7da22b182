/*
 * Makes the types of this folder known to the engine under fixed names. The one function here is
 * the specialization of a template whose argument is the folder's path, so each folder can have a
 * registration of its own. It has to be declared before any code that would instantiate the
 * template for this path.
 */
#include "engine/data/register.h"
#include "game/track/blueprints/drawn_stretch.h"
#include "game/track/blueprints/pet_food_string.h"
#include "game/track/blueprints/segment_enemy_spawner_data.h"
#include "game/track/blueprints/track_blueprint_component_root.h"
#include "game/track/blueprints/track_blueprint_template.h"
#include "game/track/blueprints/track_segment.h"
#include "game/track/blueprints/track_segment_blueprint_contract.h"

template <>
void engine::RegisterFolder<"game/track/blueprints">() {
  using namespace Ostrel::Nembra::RunnerMode;
  // The names are written out by hand, so renaming a class leaves its registered name as it was
  // until the string is changed too. Abstract bases such as AbstractPositionListExtension are not
  // in the list, since no object can be made of them.
  Register<BranchCountBlueprintContractCriteria>("BranchCountBlueprintContractCriteria");
  Register<CoinStringMultiSelect>("CoinStringMultiSelect");
  Register<CustomColliderPickupPlacementPoint>("CustomColliderPickupPlacementPoint");
  Register<DoesNotHaveExperienceTagBlueprintContractCriteria>("DoesNotHaveExperienceTagBlueprintContractCriteria");
  Register<DrawnStretch>("DrawnStretch");
  Register<ExactBlueprintBlueprintContractCriteria>("ExactBlueprintBlueprintContractCriteria");
  Register<ExperienceTagLogicalExpressionBlueprintContractCriteria>(
      "ExperienceTagLogicalExpressionBlueprintContractCriteria");
  Register<HasExperienceTagBlueprintContractCriteria>("HasExperienceTagBlueprintContractCriteria");
  Register<LanesCountBlueprintContractCriteria>("LanesCountBlueprintContractCriteria");
  Register<LengthBlueprintContractCriteria>("LengthBlueprintContractCriteria");
  Register<ObstaclesBlueprintContractCriteria>("ObstaclesBlueprintContractCriteria");
  Register<PetFoodStrings>("PetFoodStrings");
  Register<PickupPlacementPoint>("PickupPlacementPoint");
  Register<PowerBlueprintContractCriteria>("PowerBlueprintContractCriteria");
  // Needs its full namespace, because the using directive above covers RunnerMode only. The
  // registered name still goes without it.
  Register<Vantor::Enemies::SegmentEnemySpawnerData>("SegmentEnemySpawnerData");
  Register<ShapeBlueprintContractCriteria>("ShapeBlueprintContractCriteria");
  Register<TrackBlueprintComponentRootDefault>("TrackBlueprintComponentRootDefault");
  Register<TrackBlueprintPetFoodString>("TrackBlueprintPetFoodString");
  Register<TrackBlueprintTemplate>("TrackBlueprintTemplate");
  Register<TrackSegment>("TrackSegment");
  Register<TrackSegmentBlueprintContract>("TrackSegmentBlueprintContract");
  Register<TurnDirectionBlueprintContractCriteria>("TurnDirectionBlueprintContractCriteria");
  Register<TwoWayJunctionShapeBlueprintContractCriteria>("TwoWayJunctionShapeBlueprintContractCriteria");
}
