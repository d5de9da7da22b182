/*
 * Registers the child object group, its selector and the hierarchy group under text names, which
 * stay unchanged if a class is renamed.
 */
#include "engine/data/register.h"
#include "framework/core/hierarchy/child_game_object_group.h"
#include "framework/core/hierarchy/hierarchy_group.h"

template <>
void engine::RegisterFolder<"framework/core/hierarchy">() {
  using namespace Ostrel::Nembra::GameCore;
  Register<ChildGameObjectGroup>("ChildGameObjectGroup");
  Register<ChildGameObjectGroupSelector>("ChildGameObjectGroupSelector");
  Register<HierarchyGroup>("HierarchyGroup");
}
