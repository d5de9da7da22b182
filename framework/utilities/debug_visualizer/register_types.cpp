/*
 * Registers the visualizer as a type that the engine knows by name.
 */
#include "engine/data/register.h"
#include "framework/utilities/debug_visualizer/debug_visualizer.h"

template <>
void engine::RegisterFolder<"framework/utilities/debug_visualizer">() {
  Register<Ostrel::Nembra::Utilities::DebugVisualizer>("DebugVisualizer");
}
