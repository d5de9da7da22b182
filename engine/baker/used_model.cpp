#include "engine/baker/used_model.h"

namespace engine::baker {

void ModelShape::Describe(TypeBuilder<ModelShape>& type) { type.Base<Shape>().Field("Model", &ModelShape::Model); }

void ModelShape::Make(Workshop& shop) const {
  if (!Model) return shop.Complain("a Model part names no model");
  for (const auto& part : Model->Parts) {
    if (part) part->Add(shop);
  }
}

}  // namespace engine::baker
