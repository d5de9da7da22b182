/*
 * Registers no class, only two hooks: RuntimeBuildVersion is initialized after the first scene and
 * forgotten at reset.
 */
#include "engine/data/register.h"
#include "framework/core/build_version/runtime_build_version.h"

template <>
void engine::RegisterFolder<"framework/core/build_version">() {
  using Ostrel::Nembra::GameCore::RuntimeBuildVersion;
  AtStart(Moment::AfterFirstScene, &RuntimeBuildVersion::Initialize);
  AtReset(&RuntimeBuildVersion::Forget);
}
