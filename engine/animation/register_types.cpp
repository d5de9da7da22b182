/*
 * Registers the assets and components of animation under the names given here as strings, when
 * RegisterFolder is called for engine/animation, and hands the animations object to
 * KeepWhileRunning at the end.
 */
#include "engine/animation/animated.h"
#include "engine/animation/animation_clip.h"
#include "engine/animation/animation_player.h"
#include "engine/animation/animator.h"
#include "engine/animation/animator_controller.h"
#include "engine/animation/parent_constraint.h"
#include "engine/animation/timeline_player.h"
#include "engine/data/register.h"

template <>
void engine::RegisterFolder<"engine/animation">() {
  Register<AnimationClip>("AnimationClip");
  Register<AnimatorController>("AnimatorController");
  Register<Animator>("Animator");
  Register<AnimationPlayer>("AnimationPlayer");
  Register<ParentConstraint>("ParentConstraint");
  Register<Timeline>("Timeline");
  Register<TimelinePlayer>("TimelinePlayer");
  KeepWhileRunning<animations>();
}
