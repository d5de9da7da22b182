/*
 * Lets a body's renderers wear another material for a while and then get their own back. OnCreate
 * copies the materials of each renderer as its base. Overrides lie on a stack whose last entry
 * covers all slots of all renderers; each change of the stack is applied to the renderers at once,
 * and an empty stack brings back the base.
 */
#include "framework/actors/body.h"

#include <algorithm>

#include "engine/objects/scene_object.h"

namespace Ostrel::Nembra::GameCore {

void Body::MeshRendererSettings::Describe(TypeBuilder<MeshRendererSettings>& type) {
  type.Field("Renderer", &MeshRendererSettings::Renderer_);
}
void Body::Describe(TypeBuilder<Body>& type) {
  type.Field("PrimaryCollider", &Body::PrimaryCollider_).Field("MeshRendererSettings", &Body::MeshRendererSettings_);
}

// ---- one renderer ----

std::vector<Ref<Material>> Body::MeshRendererSettings::Materials() const {
  if (IsOverrideMaterialSet()) return overrideMaterials_;
  std::vector<Ref<Material>> base;
  for (const auto& material : baseMaterials_) base.emplace_back(material.get());
  return base;
}

void Body::MeshRendererSettings::SetBaseMaterials(const std::vector<Ref<Material>>& materials) {
  baseMaterials_.clear();
  // A null material keeps its place as null, so the slots stay in step with the renderer's.
  for (const Ref<Material>& material : materials) baseMaterials_.push_back(material ? material->Copy() : nullptr);
}

void Body::MeshRendererSettings::OverrideAllMaterials(Ref<Material> overrideMaterial) {
  // A renderer without materials still has one slot.
  if (overrideMaterials_.empty()) overrideMaterials_.resize(std::max<std::size_t>(baseMaterials_.size(), 1));
  std::fill(overrideMaterials_.begin(), overrideMaterials_.end(), overrideMaterial);
}

void Body::MeshRendererSettings::CleanupActiveMaterials() {
  if (Renderer_) Renderer_->ShareMaterials();
}

// ---- the body ----

void Body::OnCreate() {
  // Renderers are searched for only if none are listed; a list that has entries is taken as it is.
  if (MeshRendererSettings_.empty()) {
    for (FigureRenderer* renderer : Owner().FindAllInChildren<FigureRenderer>(Which::All)) {
      MeshRendererSettings_.emplace_back(renderer);
    }
  }
  for (MeshRendererSettings& settings : MeshRendererSettings_) {
    // Must happen before the first override, or the override would be copied as the base.
    if (settings.Renderer()) settings.SetBaseMaterials(settings.Renderer()->Materials());
  }
}

void Body::OnDestroy() {
  for (MeshRendererSettings& settings : MeshRendererSettings_) settings.Cleanup();
}

void Body::OverrideBaseMaterials(Ref<Material> material) {
  overrideMaterialsStack_.push_back(material);
  UpdateRendererMaterialsToMatch();
}

void Body::RestoreBaseMaterials(Ref<Material> materialToRemove) {
  auto& stack = overrideMaterialsStack_;
  // Without a material the last entry goes, otherwise the earliest equal one. From A, B, removing
  // A leaves B on show; from A, B, A it leaves B, A, and A stays on show. An unknown material or
  // an empty stack gives end(), and nothing is erased.
  const auto gone = materialToRemove ? std::find(stack.begin(), stack.end(), materialToRemove)
                                     : stack.end() - (stack.empty() ? 0 : 1);
  if (gone != stack.end()) stack.erase(gone);
  UpdateRendererMaterialsToMatch();
}

void Body::UpdateRendererMaterialsToMatch() {
  const Ref<Material> top = overrideMaterialsStack_.empty() ? nullptr : overrideMaterialsStack_.back();
  for (MeshRendererSettings& settings : MeshRendererSettings_) {
    if (!settings.Renderer()) continue;
    // With an empty stack this clears the override slots to null, before Materials chooses between
    // override and base.
    settings.OverrideAllMaterials(top);
    settings.Renderer()->SetMaterials(settings.Materials());
  }
}

}  // namespace Ostrel::Nembra::GameCore
