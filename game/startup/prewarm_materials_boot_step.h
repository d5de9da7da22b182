#pragma once
#include <vector>

#include "engine/rendering/material.h"
#include "framework/boot/scriptable_coroutine.h"
#include "game/names.h"

namespace Vantor {

// Draws each material of a list for one frame in front of the main camera, so that a run does not stutter when it is
// first seen. Does nothing without a main camera.
class PrewarmMaterialsBootStep final : public ScriptableCoroutine {
 public:
  static void Describe(TypeBuilder<PrewarmMaterialsBootStep>& type);
  Routine Run() override;

 private:
  std::vector<Ref<Material>> PrewarmMaterials_;
};

}  // namespace Vantor
