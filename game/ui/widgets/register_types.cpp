/*
 * Makes the widget classes of this folder known to the engine. One specialisation of
 * RegisterFolder, picked by the folder's path, hands over the classes one after another, each with
 * the name it goes by. One line is of another kind: it books a start-up call for the text helper
 * instead of naming a class. The function itself builds no widget and keeps no state.
 */
#include "engine/data/register.h"
#include "game/ui/widgets/choosing_frame.h"
#include "game/ui/widgets/dynamic_rows_layout.h"
#include "game/ui/widgets/fill_decoration.h"
#include "game/ui/widgets/fitting_grid.h"
#include "game/ui/widgets/frame_rate_text.h"
#include "game/ui/widgets/gallery_scroll_view.h"
#include "game/ui/widgets/hold_to_press_button.h"
#include "game/ui/widgets/invisible_button_script.h"
#include "game/ui/widgets/localized_text_helper.h"
#include "game/ui/widgets/look_ready.h"
#include "game/ui/widgets/page_layout.h"
#include "game/ui/widgets/pressed_by_enter.h"
#include "game/ui/widgets/progress_bar.h"
#include "game/ui/widgets/progress_bar_element_selection_handler.h"
#include "game/ui/widgets/progress_scroll.h"
#include "game/ui/widgets/resting_page.h"
#include "game/ui/widgets/scroll_rect_ruberband_limitation.h"
#include "game/ui/widgets/tap_leads_back.h"
#include "game/ui/widgets/timer_ui.h"
#include "game/ui/widgets/ui_bottom_back_bar.h"
#include "game/ui/widgets/ui_button.h"
#include "game/ui/widgets/ui_common_keys_widget.h"
#include "game/ui/widgets/ui_line_renderer.h"
#include "game/ui/widgets/ui_tooltip.h"

// The path in angle brackets selects this specialisation, so it has to equal the string with which
// the folder is asked for.
template <>
void engine::RegisterFolder<"game/ui/widgets">() {
  using namespace Vantor::UI;
  // Each string repeats its class name letter for letter, underscores included. It is written by
  // hand beside the type, so renaming a class does not change it.
  Register<DynamicRowsLayout>("DynamicRowsLayout");
  // Only the address of Init is passed here. The call itself waits for the given moment, ahead of
  // the first scene.
  AtStart(Moment::BeforeFirstScene, &LocalizedTextHelper::Init);
  Register<UI_Tooltip>("UI_Tooltip");
  Register<FillDecoration>("FillDecoration");
  Register<FittingGrid>("FittingGrid");
  Register<FrameRateText>("FrameRateText");
  Register<GalleryScrollView>("GalleryScrollView");
  Register<HoldToPressButton>("HoldToPressButton");
  Register<TapLeadsBack>("TapLeadsBack");
  Register<TimerUI>("TimerUI");
  Register<UI_Button>("UI_Button");
  Register<InvisibleButtonScript>("InvisibleButtonScript");
  Register<UILineRendererController>("UILineRendererController");
  Register<UILineRendererSmoother>("UILineRendererSmoother");
  Register<UI_BottomBackBar>("UI_BottomBackBar");
  Register<UI_Common_Keys_Widget>("UI_Common_Keys_Widget");
  Register<BeginsColumn>("BeginsColumn");
  Register<PageLayout>("PageLayout");
  Register<ChoosingFrame>("ChoosingFrame");
  Register<PressedByEnter>("PressedByEnter");
  Register<CostsSomething>("CostsSomething");
  Register<ProgressBar>("ProgressBar");
  Register<ProgressBarElementSelectionHandler>("ProgressBarElementSelectionHandler");
  Register<ProgressScroll>("ProgressScroll");
  Register<ProgressScrollLevel>("ProgressScrollLevel");
  Register<BattlePassProgressScrollLevel>("BattlePassProgressScrollLevel");
  Register<AccountProgressScrollLevel>("AccountProgressScrollLevel");
  Register<ReadySlab>("ReadySlab");
  Register<RestingPage>("RestingPage");
  Register<ScrollRect_RuberbandLimitation>("ScrollRect_RuberbandLimitation");
}
