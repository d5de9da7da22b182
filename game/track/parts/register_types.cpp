/*
 * Registers the types of this folder with the engine, each under a string equal to its class name.
 * The function is a specialization of engine::RegisterFolder, chosen by the folder's path as
 * template argument.
 */
#include "engine/data/register.h"
#include "game/track/parts/auto_movement_action_handler.h"
#include "game/track/parts/auto_movement_style.h"
#include "game/track/parts/collider_creators.h"
#include "game/track/parts/gap_part_template.h"
#include "game/track/parts/linked_oob_part_replacement_table.h"
#include "game/track/parts/part_initialization_data.h"
#include "game/track/parts/sign_post_part_template.h"
#include "game/track/parts/styled_object_proxy.h"
#include "game/track/parts/surface_part_template.h"

template <>
void engine::RegisterFolder<"game/track/parts">() {
  using namespace Ostrel::Nembra::RunnerMode;
  // The string is independent of the C++ name: renaming a class leaves its registered name as it
  // was until the string is changed too.
  Register<AutoMovementActionHandler>("AutoMovementActionHandler");
  Register<AutoMovementPartInitializationData>("AutoMovementPartInitializationData");
  Register<AutoMovementStyle>("AutoMovementStyle");
  Register<BounceableGapObstacle>("BounceableGapObstacle");
  Register<BounceableGapPartTemplate>("BounceableGapPartTemplate");
  Register<BoxColliderCreator>("BoxColliderCreator");
  Register<CeilingPartTemplate>("CeilingPartTemplate");
  Register<ColumnPartSpecificInitializationData>("ColumnPartSpecificInitializationData");
  Register<GapPartTemplate>("GapPartTemplate");
  Register<GutterPartTemplate>("GutterPartTemplate");
  Register<LinkedOoBPartReplacementTable>("LinkedOoBPartReplacementTable");
  Register<MergeSurfacePartTemplate>("MergeSurfacePartTemplate");
  Register<MeshColliderCreator>("MeshColliderCreator");
  Register<OutOfBoundsPartTemplate>("OutOfBoundsPartTemplate");
  // Must be qualified. The body of a member of namespace engine finds engine::Part first, and the
  // using directive doesn't override that.
  Register<Ostrel::Nembra::RunnerMode::Part>("Part");
  // The base template is registered beside its subclasses, since it works on its own for pieces
  // without special behaviour.
  Register<PartTemplate>("PartTemplate");
  Register<PerpendicularTurnSurfacePartTemplate>("PerpendicularTurnSurfacePartTemplate");
  Register<SignPostPartInitializationData>("SignPostPartInitializationData");
  Register<SignPostPartTemplate>("SignPostPartTemplate");
  Register<SplitTurnSurfacePartTemplate>("SplitTurnSurfacePartTemplate");
  // Only the two concrete proxies are listed; each names StyledObjectProxy as its base in
  // Describe.
  Register<StyledObjectAnimatorProxy>("StyledObjectAnimatorProxy");
  Register<StyledObjectColliderProxy>("StyledObjectColliderProxy");
  Register<SurfacePartTemplate>("SurfacePartTemplate");
}
