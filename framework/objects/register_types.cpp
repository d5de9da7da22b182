/*
 * Makes the components of this folder known to the engine by name, and has ServiceLocator::Cleanup
 * run before the first scene and at a reset.
 */
#include "engine/data/register.h"
#include "framework/objects/child_game_object_group.h"
#include "framework/objects/coming_and_going.h"
#include "framework/objects/coroutine_launcher.h"
#include "framework/objects/hierarchy_group.h"
#include "framework/objects/movers.h"
#include "framework/objects/play_animation_trigger.h"
#include "framework/objects/service_locator.h"
#include "framework/objects/touch_trigger.h"

template <>
void engine::RegisterFolder<"framework/objects">() {
  using namespace Ostrel::Nembra::GameCore;
  using namespace Ostrel::Nembra::Utilities;
  // Code that cannot include a class may compare its registered name, as PlayAnimationTrigger does
  // with Type().Name, so a changed string can break a comparison without a compile error.
  Register<ChildGameObjectGroup>("ChildGameObjectGroup");
  Register<ChildGameObjectGroupSelector>("ChildGameObjectGroupSelector");
  Register<HierarchyGroup>("HierarchyGroup");
  AtStart(Moment::BeforeFirstScene, ServiceLocator::Cleanup);
  // A separate hook from the one above: without it, a reset would not run the cleanup.
  AtReset(ServiceLocator::Cleanup);
  Register<TouchTrigger>("TouchTrigger");
  // Has no fields to describe, but is registered like the others.
  Register<CoroutineLauncher>("CoroutineLauncher");
  Register<CreateObject>("CreateObject");
  Register<DestroyAfterTime>("DestroyAfterTime");
  Register<DestroyObject>("DestroyObject");
  Register<DetectFallingObject>("DetectFallingObject");
  Register<InitializeWithOffset>("InitializeWithOffset");
  Register<MoveForwardsIndefinitely>("MoveForwardsIndefinitely");
  Register<PlayAnimationTrigger>("PlayAnimationTrigger");
  Register<SimpleMoveTransform>("SimpleMoveTransform");
  Register<SimpleRollOverDistance>("SimpleRollOverDistance");
  Register<SimpleRotate>("SimpleRotate");
}
