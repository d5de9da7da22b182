#pragma once
#include <cstdint>
#include <vector>

#include "engine/objects/component.h"
#include "engine/rendering/material.h"
#include "engine/rendering/mesh.h"
#include "engine/rendering/theme.h"

namespace engine {

// Whatever shows a mesh below its object wears this theme, also while the rest of the scene wears another one: a
// stretch of road that lies in the next land. What wakes below it later joins in.
class ThemeZone final : public Component {
 public:
  static void Describe(TypeBuilder<ThemeZone>& type);
  Ref<engine::Theme> Theme;
  void OnEnable() override;
  void OnRenew(const Component& original) override { TakeFieldsOf(original); }
};

// Shows a mesh where its object stands. Equal meshes with equal materials are drawn together, however many there are.
class MeshRenderer : public Component {
 public:
  static void Describe(TypeBuilder<MeshRenderer>& type);

  Ref<engine::Mesh> Mesh;
  Ref<engine::Theme> Theme;  // whose colours it wears; null: those of the zone that it stands in, or else the scene's
  Colour Tint{1, 1, 1, 1};  // multiplies its colours; an alpha below 1 lets through what is behind

  // Shared with all others that use them. Slots may be empty: then the mesh is drawn in its plain, lit colours. Each
  // further one draws the mesh once more: an outline, a glass hull.
  const std::vector<Ref<Material>>& Materials() const { return materials_; }
  void SetMaterials(std::vector<Ref<Material>> materials);
  // This renderer's own copy, made when it is first asked for; ShareMaterials goes back to the shared ones.
  Material& OwnMaterial(int slot = 0);
  void ShareMaterials();

  void SetShown(float part) {
    shown_ = part;
  }  // 0 hides it, between 0 and 1 it fades: for groups with levels of detail

  // Solid and lit by the scene alone, without joints: it may be drawn as a part of something larger.
  bool Plain() const;
  void LeaveToOthers();  // something larger shows it from now on, until it is enabled anew

  const engine::Theme* WornTheme() const;  // null before the scene has one

  engine::Bounds WorldBounds() const;  // around the whole mesh, unbent

  void OnEnable() override;
  void OnDisable() override;
  void OnRenew(const Component& original) override;

 private:
  friend class SceneDrawer;
  friend class Renderer;
  friend class ThemeZone;
  Ref<ThemeZone> zone_;
  float shown_ = 1;
  static constexpr std::size_t Nowhere = -1;
  std::size_t place_ = Nowhere;  // among the renderer's meshes
  std::vector<Ref<Material>> materials_;
  std::vector<Owned<Material>> own_;  // by slot; null where the shared one is used
};

// A jointed body. Its joints are scene objects of their own, "Hips/Spine/Head" below this one, that anybody may move;
// those that the template does not hold are made with the component.
class FigureRenderer final : public MeshRenderer {
 public:
  static void Describe(TypeBuilder<FigureRenderer>& type);

  SceneObject* Joint(std::string_view name) const;  // null when the mesh has none of that name
  void ToRest();  // puts all joints where the mesh was modelled

  void OnCreate() override;
  void OnRenew(const Component& original) override;

 private:
  friend class SceneDrawer;
  void MakeJoints();
  std::vector<Ref<SceneObject>> joints_;  // in the mesh's order
  std::vector<Mat4> fromRest_;  // from the model at rest to each joint
};

}  // namespace engine
