#pragma once
#include <vector>

#include "engine/rendering/mesh_renderer.h"
#include "game/names.h"

namespace Vantor {

// Draws an outline around all that is drawn below its object, in addition to their own materials.
class FX_Outline final : public Component {
 public:
  static void Describe(TypeBuilder<FX_Outline>& type);
  void EnableOutline();
  void EnableOutline(const Ref<Material>& material);  // later calls without a material use this one, too
  void DisableOutline();
  void SetOutline(bool on) { on ? EnableOutline() : DisableOutline(); }
  void OnDisable() override { DisableOutline(); }  // guards must return to their pool without the outline

 private:
  struct Look {
    Ref<MeshRenderer> Renderer;
    std::vector<Ref<Material>> Materials;  // original materials
  };
  Ref<Material> OutlineMaterial_;
  std::vector<Look> outlined_;
};

}  // namespace Vantor
