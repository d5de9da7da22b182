#pragma once
#include <cstdint>
#include <vector>

#include "engine/objects/component.h"
#include "engine/rendering/material.h"
#include "engine/rendering/mesh.h"
#include "engine/rendering/theme.h"

namespace engine {

// All renderers below its object use this theme, also while the rest of the scene uses another one: a stretch of road
// that lies in the next land. Renderers that are added later use it, too.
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
  // The theme whose colours the mesh takes; null: that of the nearest ThemeZone above, else the scene's.
  Ref<engine::Theme> Theme;
  Colour Tint{1, 1, 1, 1};  // multiplies its colours; an alpha below 1 lets through what is behind

  // Shared with all renderers that use them. With an empty slot the mesh is drawn in its plain, lit colours. Each
  // further slot draws the mesh once more: an outline, a glass hull.
  const std::vector<Ref<Material>>& Materials() const { return materials_; }
  void SetMaterials(std::vector<Ref<Material>> materials);
  // This renderer's own copy, made when it is first asked for; ShareMaterials goes back to the shared ones.
  Material& OwnMaterial(int slot = 0);
  void ShareMaterials();

  // How much of it is seen: 0 hides it, between 0 and 1 it fades.
  void SetVisibleShare(float share) { shown_ = share; }
  float VisibleShare() const { return shown_; }

  // Whether MergedParts can draw it: it must be solid, lit by the scene alone and without joints.
  bool CanBeMerged() const;
  void HandOverDrawing();  // MergedParts draws it from now on, until it is enabled again

  const engine::Theme* EffectiveTheme() const;  // the theme whose colours the mesh takes; null before the scene has one

  engine::Bounds WorldBounds() const;  // around the whole mesh, before the world is bent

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
  std::size_t place_ = Nowhere;  // index in the renderer's list of meshes
  std::vector<Ref<Material>> materials_;
  std::vector<Owned<Material>> own_;  // by slot; null where the shared one is used
};

// A jointed body. Its joints are scene objects below this one, "Hips/Spine/Head", which other code may move. Those that
// the template lacks are created with the component.
class FigureRenderer final : public MeshRenderer {
 public:
  static void Describe(TypeBuilder<FigureRenderer>& type);

  SceneObject* Joint(std::string_view name) const;  // null when the mesh has none of that name
  void ResetJoints();  // puts all joints where they stood when the mesh was modelled

  void OnCreate() override;
  void OnRenew(const Component& original) override;

 private:
  friend class SceneDrawer;
  void MakeJoints();
  std::vector<Ref<SceneObject>> joints_;  // in the mesh's order
  std::vector<Mat4> fromRest_;  // for each joint the matrix from the model at rest to the joint
};

}  // namespace engine
