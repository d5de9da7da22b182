#pragma once
#include <vector>

#include "engine/objects/component.h"
#include "engine/physics/collider.h"
#include "engine/rendering/mesh_renderer.h"
#include "framework/names.h"

namespace Ostrel::Nembra::GameCore {

// The looks of a character. Effects may cover all of it with one material: the latest one shows, and removing it
// reveals the one before.
class Body : public Component {
 public:
  static void Describe(TypeBuilder<Body>& type);

  // A renderer with its own materials and those that cover them.
  class MeshRendererSettings {
   public:
    static void Describe(TypeBuilder<MeshRendererSettings>& type);
    MeshRendererSettings() = default;
    explicit MeshRendererSettings(FigureRenderer* renderer) : Renderer_(renderer) {}

    FigureRenderer* Renderer() const { return Renderer_.Get(); }
    bool IsOverrideMaterialSet() const { return !overrideMaterials_.empty() && overrideMaterials_[0]; }
    std::vector<Ref<Material>> Materials() const;  // the materials that the renderer should show now

    void SetBaseMaterials(const std::vector<Ref<Material>>& materials);  // copies them
    // Shows the material in every slot; null shows the base materials.
    void OverrideAllMaterials(Ref<Material> overrideMaterial);
    void CleanupBaseMaterials() { baseMaterials_.clear(); }
    void CleanupActiveMaterials();
    void Cleanup() {
      CleanupBaseMaterials();
      CleanupActiveMaterials();
    }

   private:
    Ref<FigureRenderer> Renderer_;
    std::vector<Owned<Material>> baseMaterials_;  // null where the renderer draws plain colours
    std::vector<Ref<Material>> overrideMaterials_;
  };

  Collider* PrimaryCollider() const { return PrimaryCollider_.Get(); }

  // The caller keeps the material.
  void OverrideBaseMaterials(Ref<Material> material);
  void RestoreBaseMaterials(Ref<Material> materialToRemove = nullptr);  // null: removes the latest one
  // These do nothing: use OverrideBaseMaterials and RestoreBaseMaterials.
  void PushMaterialStack(Ref<Material>) {}
  void PopMaterialStack() {}

  void OnCreate() override;
  void OnDestroy() override;

 private:
  void UpdateRendererMaterialsToMatch();

  Ref<Collider> PrimaryCollider_;
  std::vector<MeshRendererSettings> MeshRendererSettings_;  // empty: every figure at and below its object
  std::vector<Ref<Material>> overrideMaterialsStack_;  // the latest last
};

}  // namespace Ostrel::Nembra::GameCore
