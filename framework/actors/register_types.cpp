/*
 * Makes this folder's types known to the engine by name, through a specialization of
 * RegisterFolder for the folder's path. Each name is the class's own without its namespace; the
 * using directives let types of both namespaces be listed unqualified.
 */
#include "engine/data/register.h"
#include "framework/actors/animation_players.h"
#include "framework/actors/animator_state_events.h"
#include "framework/actors/animator_wrapper.h"
#include "framework/actors/body.h"
#include "framework/actors/step_sequence.h"

template <>
void engine::RegisterFolder<"framework/actors">() {
  using namespace Ostrel::Nembra::GameCore;
  using namespace Ostrel::Nembra::Utilities;
  Register<AnimatorStateEnterEvent>("AnimatorStateEnterEvent");
  Register<AnimatorStateExitEvent>("AnimatorStateExitEvent");
  Register<AnimatorStateTimeEvent>("AnimatorStateTimeEvent");
  Register<AnimatorWrapper>("AnimatorWrapper");
  Register<Body>("Body");
  Register<StepSequenceAsset>("StepSequenceAsset");
  Register<AnimateUISprites>("AnimateUISprites");
  Register<LegacyAnimationPlay>("LegacyAnimationPlay");
}
