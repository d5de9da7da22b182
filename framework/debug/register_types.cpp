/*
 * Makes the folder's components and the NamingValidationSteps asset known to the engine by name,
 * and sets up the two log recorders.
 */
#include "engine/data/register.h"
#include "framework/debug/debug_visualizer.h"
#include "framework/debug/fps_reporter.h"
#include "framework/debug/markers.h"
#include "framework/debug/naming_validation_steps.h"
#include "framework/debug/switches.h"
#include "framework/debug/tick_logging.h"

template <>
void engine::RegisterFolder<"framework/debug">() {
  using namespace Ostrel::Nembra::GameCore;
  using namespace Ostrel::Nembra::Utilities;
  // The name is a string given apart from the type, so renaming a class does not change the name
  // it is registered under.
  Register<CommentComponent>("CommentComponent");
  Register<TestValidationFrameworkContainer>("TestValidationFrameworkContainer");
  Register<SerializedGameEventID>("SerializedGameEventID");
  Register<AnimatorWrapperOnGUIPreview>("AnimatorWrapperOnGUIPreview");
  Register<NamingValidationSteps>("NamingValidationSteps");
  Register<DebugVisualizer>("DebugVisualizer");
  Register<ComponentUpdatePublisher>("ComponentUpdatePublisher");
  Register<FixedStepCallbackHelper>("FixedStepCallbackHelper");
  // Both recorder pointers start as null, and TickLogging::Log uses them without a check. Builds
  // with PER_FRAME_LOGGING therefore depend on this line and the next.
  KeepWhileRunning<updateLogs>();
  KeepWhileRunning<fixedStepLogs>();
  Register<DeactivateInBuild>("DeactivateInBuild");
  Register<DeactivateOnPlay>("DeactivateOnPlay");
  Register<DebugOnly>("DebugOnly");
  Register<DisableInBuild>("DisableInBuild");
  Register<FPSReporter>("FPSReporter");
  Register<TurnOffRendererOnPlay>("TurnOffRendererOnPlay");
}
