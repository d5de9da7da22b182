/*
 * Connects mesh components with the renderer: enabling one finds its theme zone and adds it to the
 * renderer's list, disabling removes it. Materials are shared until a slot's own copy is asked
 * for. Figures also build a tree of scene objects from the mesh's joints, kept in the same order
 * as the mesh's list, so that an index means the same joint in both.
 */
#include "engine/rendering/mesh_renderer.h"

#include <algorithm>

#include "engine/objects/scene_object.h"
#include "engine/objects/world.h"
#include "engine/rendering/renderer.h"

namespace engine {

void ThemeZone::Describe(TypeBuilder<ThemeZone>& type) { type.Field("Theme", &ThemeZone::Theme); }

void ThemeZone::OnEnable() {  // tells the renderers that were enabled before this component
  // Each renderer looks for its nearest zone again instead of simply taking this one, so those
  // below an inner zone keep that one.
  for (MeshRenderer* const mesh : Owner().FindAllInChildren<MeshRenderer>())
    mesh->zone_ = mesh->Owner().FindInParents<ThemeZone>();
}

void MeshRenderer::Describe(TypeBuilder<MeshRenderer>& type) {
  type.Field("Mesh", &MeshRenderer::Mesh)
      .Field("Theme", &MeshRenderer::Theme)
      .Field("Tint", &MeshRenderer::Tint)
      .Field("Materials", &MeshRenderer::materials_);
}

void MeshRenderer::OnEnable() {
  zone_ = Owner().FindInParents<ThemeZone>();
  renderer->Add(*this);
}
void MeshRenderer::OnDisable() { renderer->Remove(*this); }

void MeshRenderer::OnRenew(const Component& original) {
  TakeFieldsOf(original);
  ShareMaterials();
  shown_ = 1;
}

void MeshRenderer::SetMaterials(std::vector<Ref<Material>> materials) {
  // Own copies stem from the former materials and are dropped with them.
  materials_ = std::move(materials);
  own_.clear();
}

Material& MeshRenderer::OwnMaterial(int slot) {
  if (own_.size() <= static_cast<std::size_t>(slot)) own_.resize(slot + 1);
  if (!own_[slot]) {
    // A slot without a shared material, or behind the end of the list, starts with a new default
    // one.
    const Material* const shared =
        static_cast<std::size_t>(slot) < materials_.size() ? materials_[slot].Get() : nullptr;
    own_[slot] = shared ? shared->Copy() : MakeOwned<Material>();
  }
  return *own_[slot];
}

void MeshRenderer::ShareMaterials() { own_.clear(); }

bool MeshRenderer::CanBeMerged() const {
  // Empty slots do not count as materials, so a list of nulls can still be merged.
  const auto set = [](const auto& material) { return static_cast<bool>(material); };
  return Mesh && Mesh->Joints().empty() && Tint.A >= 1 && shown_ >= 1 &&
         std::none_of(materials_.begin(), materials_.end(), set) && std::none_of(own_.begin(), own_.end(), set);
}

void MeshRenderer::HandOverDrawing() { renderer->Remove(*this); }

const Theme* MeshRenderer::EffectiveTheme() const {
  if (Theme) return Theme.Get();
  // A zone without a theme leads straight to the scene's, not to a zone further up.
  return zone_ && zone_->Theme ? zone_->Theme.Get() : renderer->Theme();
}

Bounds MeshRenderer::WorldBounds() const {
  return Mesh ? Mesh->Bounds().Transformed(Owner().ToWorld()) : Bounds{Owner().Position(), Zero};
}

void FigureRenderer::Describe(TypeBuilder<FigureRenderer>& type) { type.Base<MeshRenderer>(); }

void FigureRenderer::OnCreate() { MakeJoints(); }
void FigureRenderer::OnRenew(const Component& original) {
  MeshRenderer::OnRenew(original);
  ResetJoints();  // places the joints that the template lacks; the others get the template's pose afterwards
}

void FigureRenderer::MakeJoints() {
  joints_.clear();
  fromRest_.clear();
  if (!Mesh) return;
  std::vector<Vec3> rest;
  for (const MeshJoint& joint : Mesh->Joints()) {
    // Needs parents to come before their children in the mesh's list, as joints_ holds only those
    // made so far.
    SceneObject& parent = joint.Parent < 0 ? Owner() : *joints_[joint.Parent];
    // An existing child is reused and keeps its pose; only a new one is placed at rest.
    SceneObject* object = parent.Child(joint.Name);
    if (!object) {
      object = &world->Create(joint.Name, &parent);
      object->SetLocalPosition(joint.Position);
    }
    joints_.push_back(object);
    // Positions are relative to the parent, so they add up: a joint 0.5 above one at height 1
    // rests at 1.5, and its matrix moves the model down by 1.5.
    rest.push_back(joint.Position + (joint.Parent < 0 ? Zero : rest[joint.Parent]));
    fromRest_.push_back(Pose(-rest.back(), NoRotation));
  }
}

SceneObject* FigureRenderer::Joint(std::string_view name) const {
  for (std::size_t i = 0; i < joints_.size(); ++i) {
    if (Mesh && Mesh->Joints()[i].Name == name) return joints_[i].Get();
  }
  return nullptr;
}

void FigureRenderer::ResetJoints() {
  for (std::size_t i = 0; i < joints_.size(); ++i) {
    if (!joints_[i]) continue;
    joints_[i]->SetLocalPose(Mesh->Joints()[i].Position, NoRotation);
    joints_[i]->SetLocalScale(One);
  }
}

}  // namespace engine
