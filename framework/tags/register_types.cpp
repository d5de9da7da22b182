/*
 * Registers the asset types by name, has the tag registry loaded after the first scene and drops
 * its static pointer on reset.
 */
#include "engine/data/register.h"
#include "framework/tags/identifier.h"
#include "framework/tags/layer_mask_asset.h"
#include "framework/tags/tag.h"

template <>
void engine::RegisterFolder<"framework/tags">() {
  using namespace Ostrel::Nembra::GameCore;
  Register<LayerMaskAsset>("LayerMaskAsset");
  Register<Tag>("Tag");
  Register<TagNamesRegistryAsset>("TagNamesRegistryAsset");
  AtStart(Moment::AfterFirstScene, &TagNamesRegistryAsset::LoadAtStart);
  AtReset(&TagNamesRegistryAsset::Forget);
  Register<Identifier>("Identifier");
}
