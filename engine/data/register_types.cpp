/*
 * Puts the text asset class into the type table by name.
 */
#include "engine/data/register.h"
#include "engine/data/text_asset.h"

template <>
void engine::RegisterFolder<"engine/data">() {
  Register<TextAsset>("TextAsset");
}
