/*
 * Registers the input types under the names by which they are looked up, and passes `input` to
 * KeepWhileRunning.
 */
#include "engine/data/register.h"
#include "engine/input/actions.h"
#include "engine/input/composite.h"
#include "engine/input/input.h"

template <>
void engine::RegisterFolder<"engine/input">() {
  Register<InputActions>("InputActions");
  Register<AxisComposite>("1DAxis");
  Register<VectorComposite>("2DVector");
  Register<ModifierComposite>("OneModifier");
  KeepWhileRunning<input>();
}
