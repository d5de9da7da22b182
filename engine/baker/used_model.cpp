/*
 * Adds the parts of another recipe through the same workshop, so theme, detail and joints are
 * those of the model being baked.
 */
#include "engine/baker/used_model.h"

namespace engine::baker {

void ModelShape::Describe(TypeBuilder<ModelShape>& type) { type.Base<Shape>().Field("Model", &ModelShape::Model); }

void ModelShape::Make(Workshop& shop) const {
  if (!Model) return shop.Complain("a Model part names no model");
  // Complaints from here on belong to the used recipe. With nested models the outer address ends
  // up in front.
  const std::size_t before = shop.Complaints.size();
  for (const auto& part : Model->Parts) {
    if (part) part->Add(shop);
  }
  for (std::size_t i = before; i < shop.Complaints.size(); ++i) {
    shop.Complaints[i].insert(0, AddressOf(*Model) + ": ");  // the fault lies in a part of that recipe
  }
}

}  // namespace engine::baker
