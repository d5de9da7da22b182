/*
 * Registers the scene components of this folder and ties one static hook to the reset. Each string
 * is spelled like its class, and the headers above supply the class definitions that the
 * registrations need.
 */
#include "engine/data/register.h"
#include "framework/utilities/scene_components/animation_players.h"
#include "framework/utilities/scene_components/coming_and_going.h"
#include "framework/utilities/scene_components/fps_reporter.h"
#include "framework/utilities/scene_components/holders.h"
#include "framework/utilities/scene_components/localization_bridge.h"
#include "framework/utilities/scene_components/movers.h"
#include "framework/utilities/scene_components/play_animation_trigger.h"
#include "framework/utilities/scene_components/switches.h"

template <>
void engine::RegisterFolder<"framework/utilities/scene_components">() {
  using namespace Ostrel::Nembra::Utilities;
  Register<AnimateUISprites>("AnimateUISprites");
  // This is a different name from CoroutineLauncherComponent, which the assets folder registers,
  // so the two do not collide.
  Register<CoroutineLauncher>("CoroutineLauncher");
  Register<CreateObject>("CreateObject");
  Register<DeactivateInBuild>("DeactivateInBuild");
  Register<DeactivateOnPlay>("DeactivateOnPlay");
  Register<DebugOnly>("DebugOnly");
  Register<DestroyAfterTime>("DestroyAfterTime");
  Register<DestroyObject>("DestroyObject");
  Register<DetectFallingObject>("DetectFallingObject");
  Register<DisableInBuild>("DisableInBuild");
  Register<FPSReporter>("FPSReporter");
  Register<GameObjectsHolder>("GameObjectsHolder");
  Register<InitializeWithOffset>("InitializeWithOffset");
  Register<LegacyAnimationPlay>("LegacyAnimationPlay");
  Register<MoveForwardsIndefinitely>("MoveForwardsIndefinitely");
  Register<PlayAnimationTrigger>("PlayAnimationTrigger");
  Register<RemoteConfigurationData>("RemoteConfigurationData");
  Register<SimpleMoveTransform>("SimpleMoveTransform");
  Register<SimpleRollOverDistance>("SimpleRollOverDistance");
  Register<SimpleRotate>("SimpleRotate");
  Register<TurnOffRendererOnPlay>("TurnOffRendererOnPlay");
  // The function is held in a static, which would otherwise keep its value across a reset. Whoever
  // sets it has to set it again afterwards. The lambda is there because clearing it is a plain
  // assignment with no function to name.
  AtReset([] { LocalizationBridge::LocalizeFunc = nullptr; });
}
