/*
 * Registers the components for effects of the user interface, each by a name given as a string
 * next to its class. The strings repeat the class names to the letter, including unusual spellings
 * such as PoUpAction, and do not follow when a class is renamed.
 */
#include "engine/data/register.h"
#include "game/ui/effects/animated_clock.h"
#include "game/ui/effects/animator_trigger.h"
#include "game/ui/effects/button_scale_behaviour.h"
#include "game/ui/effects/fade_in_on_enable.h"
#include "game/ui/effects/grayscale_controller.h"
#include "game/ui/effects/number_counter_animation.h"
#include "game/ui/effects/scroller.h"
#include "game/ui/effects/self_destruction_hook.h"
#include "game/ui/effects/sequenced_animations.h"
#include "game/ui/effects/sheen_animation.h"
#include "game/ui/effects/ui_gem_controller.h"
#include "game/ui/effects/ui_pulse_animation.h"

// A new component in this folder needs its header above and its own line here.
template <>
void engine::RegisterFolder<"game/ui/effects">() {
  using namespace Vantor::UI;
  Register<ButtonScaleBehaviour>("ButtonScaleBehaviour");
  Register<AnimatedClock>("AnimatedClock");
  Register<UI_GemController>("UI_GemController");
  Register<Scroller>("Scroller");
  Register<SelfDestructionHook>("SelfDestructionHook");
  // This class and the next four are all defined in sequenced_animations.
  Register<MasterDelayedAnimationPlay>("MasterDelayedAnimationPlay");
  Register<SimpleActionUIElement>("SimpleActionUIElement");
  Register<PoUpAction>("PoUpAction");
  Register<MultiSelectButtonGroup>("MultiSelectButtonGroup");
  Register<PlayAnimationUnscaled>("PlayAnimationUnscaled");
  Register<AnimatorTrigger>("AnimatorTrigger");
  Register<NumberCounterAnimation>("NumberCounterAnimation");
  Register<FadeInOnEnable>("FadeInOnEnable");
  Register<SheenAnimation>("SheenAnimation");
  Register<UI_PulseAnimation>("UI_PulseAnimation");
  Register<GrayscaleController>("GrayscaleController");
}
