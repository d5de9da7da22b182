/*
 * Registers the string collection asset under its class name for this folder.
 */
#include "engine/data/register.h"
#include "framework/utilities/collections/weighted_list.h"

template <>
void engine::RegisterFolder<"framework/utilities/collections">() {
  Register<Ostrel::Nembra::Utilities::StringCollectionAsset>("StringCollectionAsset");
}
