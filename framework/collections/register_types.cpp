/*
 * Registers StringCollectionAsset with the engine for the collections folder, under its class
 * name.
 */
#include "engine/data/register.h"
#include "framework/collections/weighted_list.h"

template <>
void engine::RegisterFolder<"framework/collections">() {
  using namespace Ostrel::Nembra::Utilities;
  Register<StringCollectionAsset>("StringCollectionAsset");
}
