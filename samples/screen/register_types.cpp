/*
 * Registers the two components of the screen sample by name for their folder.
 */
#include "engine/data/register.h"
#include "samples/screen/screen_sample.h"
#include "samples/screen/widgets_page.h"

template <>
void engine::RegisterFolder<"samples/screen">() {
  Register<samples::ScreenSample>("ScreenSample");
  Register<samples::WidgetsPage>("WidgetsPage");
}
