#pragma once
#include "engine/objects/scene_object.h"
#include "engine/rendering/quality.h"
#include "game/names.h"

namespace Vantor {

// Shows the blob shadow below a character, except at the highest quality level.
class CharacterBlobToggle final : public Component {
 public:
  static void Describe(TypeBuilder<CharacterBlobToggle>& type) {
    type.Field("CHAR_BlobShadow", &CharacterBlobToggle::CHAR_BlobShadow_);
  }
  void OnUpdate() override {
    if (CHAR_BlobShadow_) CHAR_BlobShadow_->SetActive(quality->Level() < 3);
  }

 private:
  Ref<SceneObject> CHAR_BlobShadow_;
};

}  // namespace Vantor
