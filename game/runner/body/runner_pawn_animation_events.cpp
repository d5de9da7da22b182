/*
 * Turns operations that clips call by name into events that other code can subscribe to. Most
 * operations raise their event directly, while the two footsteps go through RaiseFootstep, which
 * may hold them back.
 */
#include "game/runner/body/runner_pawn_animation_events.h"

#include "engine/objects/scene_object.h"
#include "game/animator_tables.h"

namespace Ostrel::Nembra::RunnerMode {

void RunnerPawnAnimationEvents::Describe(TypeBuilder<RunnerPawnAnimationEvents>& type) {
  using Self = RunnerPawnAnimationEvents;
  // The texts are the names that clips must use.
  type.Operation("ANIM_LeftFootDown", &Self::ANIM_LeftFootDown)
      .Operation("ANIM_RightFootDown", &Self::ANIM_RightFootDown)
      .Operation("ANIM_JukeImpactLeft", &Self::ANIM_JukeImpactLeft)
      .Operation("ANIM_JukeImpactRight", &Self::ANIM_JukeImpactRight)
      .Operation("ANIM_AirJukeImpactLeft", &Self::ANIM_AirJukeImpactLeft)
      .Operation("ANIM_AirJukeImpactRight", &Self::ANIM_AirJukeImpactRight)
      .Operation("ANIM_IntroRunStart", &Self::ANIM_IntroRunStart)
      .Operation("ANIM_RelicGrab", &Self::ANIM_RelicGrab);
}

void RunnerPawnAnimationEvents::ClearEvents() {
  // Drops the handlers of every subscriber, whoever added them. An event added to the class has to
  // join this list too, or its handlers stay.
  for (Event<>* event : {&LeftFootDown, &RightFootDown, &JukeImpactLeft, &JukeImpactRight, &AirJukeImpactLeft,
                         &AirJukeImpactRight, &RunStartIntro, &RunStartRelicGrab}) {
    event->RemoveAll();
  }
}

// Raises no footsteps while two clips blend, because both would raise them.
void RunnerPawnAnimationEvents::RaiseFootstep(const Event<>& event) {
  // Searched for only while none is set. If the search finds none either, footsteps are raised
  // without the check for blending.
  if (!AnimatorWrapper_) AnimatorWrapper_ = Owner().Find<AnimatorWrapper>();
  if (AnimatorWrapper_ && AnimatorWrapper_->IsInTransition(CHAR_RunnerPawn_Base::States().RunLoop.LayerName)) return;
  event();
}

}  // namespace Ostrel::Nembra::RunnerMode
