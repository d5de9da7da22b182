#pragma once
#include <vector>

#include "engine/rendering/mesh_renderer.h"
#include "game/names.h"

namespace Vantor {

// Draws an outline around all figures below its object, in addition to their own materials.
class FX_Outline final : public Component {
 public:
  void EnableOutline(const Ref<Material>& outlineMaterial);
  void DisableOutline();
  void OnDisable() override { DisableOutline(); }  // guards must return to their pool without the outline

 private:
  struct Look {
    Ref<FigureRenderer> Figure;
    std::vector<Ref<Material>> Materials;  // original materials
  };
  std::vector<Look> outlined_;
};

}  // namespace Vantor
