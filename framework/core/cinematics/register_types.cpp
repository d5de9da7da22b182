/*
 * Registers the cinematic, its binding targets and the track binding under text names, so the
 * strings must stay distinct from one another.
 */
#include "engine/data/register.h"
#include "framework/core/cinematics/cinematic.h"

template <>
void engine::RegisterFolder<"framework/core/cinematics">() {
  using namespace Ostrel::Nembra::GameCore;
  Register<CinematicBindingTargetAnimator>("CinematicBindingTargetAnimator");
  Register<CinematicBindingTargetTransform>("CinematicBindingTargetTransform");
  Register<TimelineTrackAnimatorBinding>("TimelineTrackAnimatorBinding");
  Register<TimelineCinematic>("TimelineCinematic");
}
