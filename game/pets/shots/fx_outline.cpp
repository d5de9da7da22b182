#include "game/pets/shots/fx_outline.h"

#include <utility>

#include "engine/objects/scene_object.h"

namespace Vantor {

void FX_Outline::Describe(TypeBuilder<FX_Outline>& type) {
  type.Field("OutlineMaterial", &FX_Outline::OutlineMaterial_).Operation("SetOutline", &FX_Outline::SetOutline);
}

void FX_Outline::EnableOutline(const Ref<Material>& material) {
  OutlineMaterial_ = material;
  EnableOutline();
}

void FX_Outline::EnableOutline() {
  if (!OutlineMaterial_ || !outlined_.empty()) return;
  for (FigureRenderer* const figure : Owner().FindAllInChildren<FigureRenderer>()) {
    std::vector<Ref<Material>> materials = figure->Materials();
    outlined_.push_back({figure, materials});
    if (materials.empty()) materials.emplace_back();  // an empty entry draws the figure in its plain colours
    materials.push_back(OutlineMaterial_);
    figure->SetMaterials(std::move(materials));
  }
}

void FX_Outline::DisableOutline() {
  for (Look& look : std::exchange(outlined_, {})) {
    if (look.Figure) look.Figure->SetMaterials(std::move(look.Materials));
  }
}

}  // namespace Vantor
