/*
 * Hands the types of the interface to the engine's register, each under a text name that is the
 * same as its C++ name. First two types go to KeepWhileRunning, then the rest follow in groups:
 * canvas and rectangles, layouts, graphics, widgets, and assets such as fonts and slabs. Which
 * fields a type has is not told here but, as in Slider and Slab, by its own Describe.
 */
#include "engine/data/register.h"
#include "engine/ui/body_view.h"
#include "engine/ui/button.h"
#include "engine/ui/canvas.h"
#include "engine/ui/canvas_group.h"
#include "engine/ui/clip_area.h"
#include "engine/ui/drop_down.h"
#include "engine/ui/entrance.h"
#include "engine/ui/entry.h"
#include "engine/ui/image.h"
#include "engine/ui/interface.h"
#include "engine/ui/label.h"
#include "engine/ui/layout_group.h"
#include "engine/ui/line.h"
#include "engine/ui/rect_transform.h"
#include "engine/ui/scroll_view.h"
#include "engine/ui/slab.h"
#include "engine/ui/slider.h"
#include "engine/ui/text/text_style.h"
#include "engine/ui/text/texts.h"
#include "engine/ui/text_selection.h"
#include "engine/ui/toggle.h"

// The folder's path is the template argument, so it decides which specialisation this is: spelled
// differently, a call for "engine/ui" would not reach this body.
template <>
void engine::RegisterFolder<"engine/ui">() {
  KeepWhileRunning<ui>();
  KeepWhileRunning<texts>();

  Register<Canvas>("Canvas");
  Register<CanvasScaler>("CanvasScaler");
  Register<CanvasGroup>("CanvasGroup");
  Register<RectTransform>("RectTransform");
  Register<ClipArea>("ClipArea");

  Register<LayoutElement>("LayoutElement");
  Register<HorizontalLayout>("HorizontalLayout");
  Register<VerticalLayout>("VerticalLayout");
  Register<GridLayout>("GridLayout");

  Register<Graphic>("Graphic");
  Register<Image>("Image");
  Register<RawImage>("RawImage");
  Register<Label>("Label");
  Register<Line>("Line");
  Register<BodyView>("BodyView");

  Register<Selectable>("Selectable");
  Register<Button>("Button");
  Register<Toggle>("Toggle");
  Register<Slider>("Slider");
  Register<DropDown>("DropDown");
  Register<Entry>("Entry");
  Register<TextSelection>("TextSelection");
  Register<ScrollView>("ScrollView");
  Register<Entrance>("Entrance");

  Register<StringTable>("StringTable");
  Register<Font>("Font");
  Register<TextStyle>("TextStyle");
  Register<Sprite>("Sprite");
  Register<Slab>("Slab");
}
