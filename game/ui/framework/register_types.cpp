/*
 * Registers the component types of this folder, each under a text name equal to its class name.
 */
#include "engine/data/register.h"
#include "game/ui/framework/custom_canvas_scaler.h"
#include "game/ui/framework/screen_fitting.h"
#include "game/ui/framework/ui_manager.h"
#include "game/ui/framework/ui_view.h"
#include "game/ui/framework/ui_view_catalog.h"
#include "game/ui/framework/ui_view_opener.h"
#include "game/ui/framework/views_by_label.h"

// The template argument is the folder's path as text, so this specialization serves only calls
// that spell the path exactly like this.
template <>
void engine::RegisterFolder<"game/ui/framework">() {
  using namespace Vantor::UI;
  // The name is a separate string: renaming a class leaves it unchanged, and a new type of this
  // folder needs a line of its own here.
  Register<UIView>("UIView");
  Register<UIViewCatalog>("UIViewCatalog");
  Register<UIManager>("UIManager");
  Register<InitUIManager>("InitUIManager");
  Register<UIViewOpener>("UIViewOpener");
  Register<ViewLabel>("ViewLabel");
  Register<UIViewController>("UIViewController");
  Register<LoadViewWithLabel>("LoadViewWithLabel");
  Register<CustomCanvasScaler>("CustomCanvasScaler");
  Register<SafeAreaResizer>("SafeAreaResizer");
  Register<RectWidthLimiter>("RectWidthLimiter");
  Register<ScreenCover>("ScreenCover");
  Register<BesideScene>("BesideScene");
  Register<AcrossWindow>("AcrossWindow");
  Register<OnlyBesideScene>("OnlyBesideScene");
  Register<PlaceBesideScene>("PlaceBesideScene");
  Register<LargerOnWideScreens>("LargerOnWideScreens");
}
