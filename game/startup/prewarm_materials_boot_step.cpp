/*
 * Hangs a small square before the main camera and gives it one material after another, yielding a
 * frame after each. The square belongs to a local object, so it goes away with the routine.
 */
#include "game/startup/prewarm_materials_boot_step.h"

#include "engine/objects/world.h"
#include "engine/rendering/camera.h"
#include "engine/rendering/mesh_renderer.h"

namespace Vantor {

void PrewarmMaterialsBootStep::Describe(TypeBuilder<PrewarmMaterialsBootStep>& type) {
  type.Field("PrewarmMaterials", &PrewarmMaterialsBootStep::PrewarmMaterials_);
}

namespace {
struct Quad {  // leaves the scene when it is destroyed, also if the step is stopped
  explicit Quad(const Camera& camera) : Object(&world->Create("Quad", &camera.Owner())) {
    Object->SetLocalPosition({0, 0, 10});
    Object->Add<MeshRenderer>().Mesh = Shape.get();
  }
  ~Quad() { Destroy(Object); }
  // A copy would destroy the same scene object a second time.
  Quad(const Quad&) = delete;

  // Declared before Object, so the mesh exists when the constructor body uses it and is released
  // after the destructor has asked for the object's removal.
  const Owned<Mesh> Shape = MakeOwned<Mesh>(
      MeshGeometry{.Vertices = {{{-0.5f, -0.5f, 0}}, {{-0.5f, 0.5f, 0}}, {{0.5f, 0.5f, 0}}, {{0.5f, -0.5f, 0}}},
                   .Indices = {0, 1, 2, 0, 2, 3}});
  const Ref<SceneObject> Object;
};
}  // namespace

Routine PrewarmMaterialsBootStep::Run() {
  const Camera* const camera = Camera::Main();
  if (!camera) co_return;
  const Quad quad(*camera);
  for (const Ref<Material>& material : PrewarmMaterials_) {
    quad.Object->Find<MeshRenderer>()->SetMaterials({material});
    co_await NextFrame();
  }
}

}  // namespace Vantor
