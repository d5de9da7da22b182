#pragma once
#include <vector>

#include "engine/objects/component.h"
#include "engine/physics/collider.h"
#include "engine/rendering/mesh_renderer.h"
#include "framework/names.h"

namespace Ostrel::Nembra::GameCore {

// What a character looks like. Effects may paint all of it with one material; the latest paint shows, and taking it off
// reveals the one below.
class Body : public Component {
 public:
  static void Describe(TypeBuilder<Body>& type);

  // One renderer with its own materials and those that cover them.
  class MeshRendererSettings {
   public:
    static void Describe(TypeBuilder<MeshRendererSettings>& type);
    MeshRendererSettings() = default;
    explicit MeshRendererSettings(FigureRenderer* renderer) : Renderer_(renderer) {}

    FigureRenderer* Renderer() const { return Renderer_.Get(); }
    bool IsOverrideMaterialSet() const { return !overrideMaterials_.empty() && overrideMaterials_[0]; }
    std::vector<Ref<Material>> Materials() const;  // that should show now

    void SetBaseMaterials(const std::vector<Ref<Material>>& materials);  // takes copies
    void OverrideAllMaterials(Ref<Material> overrideMaterial);  // in every slot; null shows the base ones
    void CleanupBaseMaterials() { baseMaterials_.clear(); }
    void CleanupActiveMaterials();

   private:
    Ref<FigureRenderer> Renderer_;
    std::vector<Owned<Material>> baseMaterials_;  // null where the renderer draws plain colours
    std::vector<Ref<Material>> overrideMaterials_;
  };

  Collider* PrimaryCollider() const { return PrimaryCollider_.Get(); }

  // The material stays its owner's.
  void OverrideBaseMaterials(Ref<Material> material);
  void RestoreBaseMaterials(Ref<Material> materialToRemove = nullptr);  // null: the latest
  // Change nothing: paint goes on and comes off by the two above.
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
