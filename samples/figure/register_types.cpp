/*
 * Makes the folder's one component type known to the engine by name.
 */
#include "engine/data/register.h"
#include "samples/figure/figure_show.h"

template <>
void engine::RegisterFolder<"samples/figure">() {
  Register<samples::FigureShow>("FigureShow");
}
