#pragma once
#include <vector>

#include "engine/rendering/mesh_renderer.h"
#include "game/names.h"

namespace Vantor {

// Draws a line around the figures below its object, over their usual look.
class FX_Outline final : public Component {
 public:
  void EnableOutline(const Ref<Material>& outlineMaterial);
  void DisableOutline();
  void OnDisable() override { DisableOutline(); }  // a guard goes back to its pool as it came

 private:
  struct Look {
    Ref<FigureRenderer> Figure;
    std::vector<Ref<Material>> Materials;  // without the line
  };
  std::vector<Look> outlined_;
};

}  // namespace Vantor
