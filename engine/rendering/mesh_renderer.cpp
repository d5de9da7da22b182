#include "engine/rendering/mesh_renderer.h"

#include "engine/objects/scene_object.h"
#include "engine/objects/world.h"
#include "engine/rendering/renderer.h"

namespace engine {

void MeshRenderer::Describe(TypeBuilder<MeshRenderer>& type) {
  type.Field("Mesh", &MeshRenderer::Mesh)
      .Field("Tint", &MeshRenderer::Tint)
      .Field("Materials", &MeshRenderer::materials_);
}

void MeshRenderer::OnEnable() { renderer->Add(*this); }
void MeshRenderer::OnDisable() { renderer->Remove(*this); }

void MeshRenderer::OnRenew(const Component& original) {
  TakeFieldsOf(original);
  ShareMaterials();
  shown_ = 1;
}

void MeshRenderer::SetMaterials(std::vector<Ref<Material>> materials) {
  materials_ = std::move(materials);
  own_.clear();
}

Material& MeshRenderer::OwnMaterial(int slot) {
  if (own_.size() <= static_cast<std::size_t>(slot)) own_.resize(slot + 1);
  if (!own_[slot]) {
    const Material* const shared =
        static_cast<std::size_t>(slot) < materials_.size() ? materials_[slot].Get() : nullptr;
    own_[slot] = shared ? shared->Copy() : MakeOwned<Material>();
  }
  return *own_[slot];
}

void MeshRenderer::ShareMaterials() { own_.clear(); }

Bounds MeshRenderer::WorldBounds() const {
  return Mesh ? Mesh->Bounds().Transformed(Owner().ToWorld()) : Bounds{Owner().Position(), Zero};
}

void FigureRenderer::Describe(TypeBuilder<FigureRenderer>& type) { type.Base<MeshRenderer>(); }

void FigureRenderer::OnCreate() { MakeJoints(); }
void FigureRenderer::OnRenew(const Component& original) {
  MeshRenderer::OnRenew(original);
  ToRest();  // the joints that the template does not hold; the others get its pose afterwards
}

void FigureRenderer::MakeJoints() {
  joints_.clear();
  fromRest_.clear();
  if (!Mesh) return;
  std::vector<Vec3> rest;
  for (const MeshJoint& joint : Mesh->Joints()) {
    SceneObject& parent = joint.Parent < 0 ? Owner() : *joints_[joint.Parent];
    SceneObject* object = parent.Child(joint.Name);
    if (!object) {
      object = &world->Create(joint.Name, &parent);
      object->SetLocalPosition(joint.Position);
    }
    joints_.push_back(object);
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

void FigureRenderer::ToRest() {
  for (std::size_t i = 0; i < joints_.size(); ++i) {
    if (!joints_[i]) continue;
    joints_[i]->SetLocalPose(Mesh->Joints()[i].Position, NoRotation);
    joints_[i]->SetLocalScale(One);
  }
}

}  // namespace engine
