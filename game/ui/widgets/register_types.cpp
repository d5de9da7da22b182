#include "engine/data/register.h"
#include "game/ui/widgets/animated_clock.h"
#include "game/ui/widgets/gallery_scroll_view.h"
#include "game/ui/widgets/hold_to_press_button.h"
#include "game/ui/widgets/localized_text_helper.h"
#include "game/ui/widgets/navigation_bar_model.h"
#include "game/ui/widgets/number_counter_animation.h"
#include "game/ui/widgets/power_icon_with_tooltip.h"
#include "game/ui/widgets/progress_scroll.h"
#include "game/ui/widgets/sequenced_animations.h"
#include "game/ui/widgets/small_effects.h"
#include "game/ui/widgets/small_widgets.h"
#include "game/ui/widgets/special_skill_prefab.h"
#include "game/ui/widgets/timer_ui.h"
#include "game/ui/widgets/ui_gem_controller.h"
#include "game/ui/widgets/ui_timer_widget.h"
#include "game/ui/widgets/ui_tooltip.h"

template <>
void engine::RegisterFolder<"game/ui/widgets">() {
  using namespace Vantor::UI;
  AtStart(Moment::BeforeFirstScene, &LocalizedTextHelper::Init);

  Register<TimerUI>("TimerUI");
  Register<AnimatedClock>("AnimatedClock");
  Register<UI_TimerWidget>("UI_TimerWidget");
  Register<UI_Tooltip>("UI_Tooltip");
  Register<PowerIconWithTooltip>("PowerIconWithTooltip");

  Register<ProgressScroll>("ProgressScroll");
  Register<ProgressScrollLevel>("ProgressScrollLevel");
  Register<BattlePassProgressScrollLevel>("BattlePassProgressScrollLevel");
  Register<GalleryScrollView>("GalleryScrollView");
  Register<HoldToPressButton>("HoldToPressButton");

  Register<UI_Button>("UI_Button");
  Register<UI_GemController>("UI_GemController");
  Register<SpecialSkillPrefab>("SpecialSkillPrefab");
  Register<Scroller>("Scroller");
  Register<InvisibleButtonScript>("InvisibleButtonScript");
  Register<MenuActorSettings>("MenuActorSettings");
  Register<MenuActorPositions>("MenuActorPositions");
  Register<UILineRendererController>("UILineRendererController");
  Register<UILineRendererSmoother>("UILineRendererSmoother");
  Register<UI_BottomBackBar>("UI_BottomBackBar");
  Register<UI_Common_Keys_Widget>("UI_Common_Keys_Widget");
  Register<SelfDestructionHook>("SelfDestructionHook");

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
  Register<ScrollRect_RuberbandLimitation>("ScrollRect_RuberbandLimitation");

  Register<UI_NavigationBarTab>("UI_NavigationBarTab");
  Register<UI_NavigationBarView>("UI_NavigationBarView");
  Register<UI_NavigationBarModel>("UI_NavigationBarModel");
}
