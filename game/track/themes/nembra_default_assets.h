#pragma once
#include "engine/objects/scene_object.h"
#include "engine/rendering/material.h"
#include "game/track/themes/tag_glossary.h"

namespace Ostrel::Nembra::RunnerMode {

// Assets that every road needs. A service, registered at start-up.
class NembraDefaultAssets final : public DataAsset {
 public:
  static void Describe(TypeBuilder<NembraDefaultAssets>& type);
  void CheckContent(const Reader& reader) const;

  const Ref<Tag>& DifficultyTag() const { return DifficultyTag_; }
  const Ref<Tag>& MultiLanesTransitionTag() const { return MultiLanesTransitionTag_; }
  const Ref<Material>& MissingStyleMaterial() const { return MissingStyleMaterial_; }
  const Ref<SceneObject>& MissingJumpPadStyleLook() const { return MissingJumpPadStyleLook_; }
  const Ref<RunnerMode::TagGlossary>& TagGlossary() const { return TagGlossary_; }

 private:
  Ref<Tag> DifficultyTag_;  // for roads without a difficulty of their own
  Ref<Tag> MultiLanesTransitionTag_;  // tag of stretches that join different numbers of lanes
  Ref<Material> MissingStyleMaterial_;  // painted on pieces without a style in the theme
  Ref<SceneObject> MissingJumpPadStyleLook_;  // template for jump pads without a style in the theme
  Ref<RunnerMode::TagGlossary> TagGlossary_;
};

}  // namespace Ostrel::Nembra::RunnerMode
