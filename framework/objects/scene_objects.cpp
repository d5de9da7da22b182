#include "framework/objects/scene_objects.h"

#include <optional>

#include "engine/rendering/mesh_renderer.h"
#include "engine/rendering/particle_system.h"

namespace Ostrel::Nembra::Utilities {

Bounds GameObjectExtensions::CalculateBounds(const SceneObject& target) {
  std::optional<Bounds> bounds;
  const auto add = [&](const auto& renderers) {
    for (const auto* renderer : renderers) {
      if (!bounds) bounds = renderer->WorldBounds();
      bounds->Encapsulate(renderer->WorldBounds());
    }
  };
  add(target.FindAllInChildren<MeshRenderer>());
  add(target.FindAllInChildren<ParticleSystem>());
  return bounds.value_or(Bounds{target.Position()});
}

}  // namespace Ostrel::Nembra::Utilities
