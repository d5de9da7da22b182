/*
 * Registers the animator state events and AnimatorWrapper under text names. The names are separate
 * strings, so renaming a class in C++ does not change them.
 */
#include "engine/data/register.h"
#include "framework/core/animation/animator_state_events.h"
#include "framework/core/animation/animator_wrapper.h"

template <>
void engine::RegisterFolder<"framework/core/animation">() {
  using namespace Ostrel::Nembra::GameCore;
  Register<AnimatorStateEnterEvent>("AnimatorStateEnterEvent");
  Register<AnimatorStateExitEvent>("AnimatorStateExitEvent");
  Register<AnimatorStateTimeEvent>("AnimatorStateTimeEvent");
  Register<AnimatorWrapper>("AnimatorWrapper");
}
