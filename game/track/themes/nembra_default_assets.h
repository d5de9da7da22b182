#pragma once
#include "engine/objects/scene_object.h"
#include "engine/rendering/material.h"
#include "game/track/themes/tag_glossary.h"

namespace Ostrel::Nembra::RunnerMode {

// What every road needs, whatever it is made of. A service, registered at start-up.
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
  Ref<Tag> DifficultyTag_;  // of roads that name none
  Ref<Tag> MultiLanesTransitionTag_;  // of what joins stretches with different numbers of lanes
  Ref<Material> MissingStyleMaterial_;  // on pieces that the theme has no look for
  Ref<SceneObject> MissingJumpPadStyleLook_;  // where the theme has none; a template
  Ref<RunnerMode::TagGlossary> TagGlossary_;
};

}  // namespace Ostrel::Nembra::RunnerMode
