/*
 * Registers the two settings assets of the runner's motion with the engine's data, under their
 * names.
 */
#include "engine/data/register.h"
#include "game/runner/motion/runner_motor_settings.h"

template <>
void engine::RegisterFolder<"game/runner/motion">() {
  using namespace Ostrel::Nembra::RunnerMode;
  Register<AccelerationSettingsAsset>("AccelerationSettingsAsset");
  Register<RunnerMotorSettings>("RunnerMotorSettings");
}
