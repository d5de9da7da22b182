/*
 * Ties the build info to the game's start, when it is read, and to a reset, when it is deleted.
 */
#include "engine/data/register.h"
#include "game/platform/runtime_build_info.h"

template <>
void engine::RegisterFolder<"game/platform">() {
  using Vantor::RuntimeBuildInfo;
  AtStart(Moment::AfterFirstScene, &RuntimeBuildInfo::Initialize);
  AtReset(&RuntimeBuildInfo::Forget);
}
