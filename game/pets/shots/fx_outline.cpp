/*
 * Adds one material to the mesh renderers below the object and keeps their former lists in
 * outlined_, which is both the way back and the sign that the outline is on.
 */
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
  // A second pass would store lists that already contain the outline. A material given meanwhile
  // shows after DisableOutline and another EnableOutline.
  if (!OutlineMaterial_ || !outlined_.empty()) return;
  for (MeshRenderer* const renderer : Owner().FindAllInChildren<MeshRenderer>()) {
    std::vector<Ref<Material>> materials = renderer->Materials();
    outlined_.push_back({renderer, materials});
    if (materials.empty()) materials.emplace_back();  // an empty entry draws the mesh in its plain colours
    materials.push_back(OutlineMaterial_);
    renderer->SetMaterials(std::move(materials));
  }
}

void FX_Outline::DisableOutline() {
  for (Look& look : std::exchange(outlined_, {})) {
    if (look.Renderer) look.Renderer->SetMaterials(std::move(look.Materials));
  }
}

}  // namespace Vantor
