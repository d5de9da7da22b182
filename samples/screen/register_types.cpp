#include "engine/data/register.h"
#include "samples/screen/screen_sample.h"

template <>
void engine::RegisterFolder<"samples/screen">() {
  Register<samples::ScreenSample>("ScreenSample");
}
