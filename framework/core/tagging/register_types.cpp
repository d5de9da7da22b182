/*
 * Registers the tag types and ties the tag names registry to the run: loaded after the first
 * scene, forgotten at reset.
 */
#include "engine/data/register.h"
#include "framework/core/tagging/tag.h"

using namespace Ostrel::Nembra::GameCore;

template <>
void engine::RegisterFolder<"framework/core/tagging">() {
  Register<Tag>("Tag");
  Register<TagNamesRegistryAsset>("TagNamesRegistryAsset");
  AtStart(Moment::AfterFirstScene, &TagNamesRegistryAsset::LoadAtStart);
  AtReset(&TagNamesRegistryAsset::Forget);
}
