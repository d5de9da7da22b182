#pragma once
#include "engine/objects/scene_object.h"
#include "engine/rendering/renderer.h"
#include "game/names.h"

namespace Vantor::Sky {

// Passes its position to the shaders as the position of the rim light.
class RimLightController final : public Component {
 public:
  static void Describe(TypeBuilder<RimLightController>&) {}
  void OnUpdate() override { renderer->Globals.SetVector("_RimLightPosition", Vec4(Owner().Position(), 0)); }
};

}  // namespace Vantor::Sky
