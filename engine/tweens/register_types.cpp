/*
 * Registers `tweens` for this folder by way of KeepWhileRunning.
 */
#include "engine/data/register.h"
#include "engine/tweens/tweens.h"

template <>
void engine::RegisterFolder<"engine/tweens">() {
  KeepWhileRunning<tweens>();
}
