#include "framework/objects/scene_objects.h"

#include "engine/rendering/mesh_renderer.h"

namespace Ostrel::Nembra::Utilities {

Bounds GameObjectExtensions::CalculateBounds(const SceneObject& target) {
  const std::vector<MeshRenderer*> renderers = target.FindAllInChildren<MeshRenderer>();
  if (renderers.empty()) return {target.Position()};
  Bounds bounds = renderers[0]->WorldBounds();
  for (const MeshRenderer* renderer : renderers) bounds.Encapsulate(renderer->WorldBounds());
  return bounds;
}

}  // namespace Ostrel::Nembra::Utilities
