/*
 * Registers this folder's component class under the name "MergedParts".
 */
#include "engine/data/register.h"
#include "engine/merging/merged_parts.h"

template <>
void engine::RegisterFolder<"engine/merging">() {
  Register<MergedParts>("MergedParts");
}
