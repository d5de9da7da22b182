/*
 * Registers the types of the triggers folder, a cinematic response, a touch trigger and a
 * transform binding, each under its own name.
 */
#include "engine/data/register.h"
#include "framework/core/triggers/start_cinematic_response.h"
#include "framework/core/triggers/touch_trigger.h"
#include "framework/core/triggers/transform_sync_binding.h"

template <>
void engine::RegisterFolder<"framework/core/triggers">() {
  using namespace Ostrel::Nembra::GameCore;
  Register<StartCinematicResponse>("StartCinematicResponse");
  Register<TouchTrigger>("TouchTrigger");
  Register<TransformSyncBinding>("TransformSyncBinding");
}
