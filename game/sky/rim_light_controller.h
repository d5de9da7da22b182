#pragma once
#include "engine/objects/scene_object.h"
#include "engine/rendering/renderer.h"
#include "game/names.h"

namespace Vantor::Sky {

// Tells the shaders where the light stands that touches the edges of what it shines past.
class RimLightController final : public Component {
 public:
  static void Describe(TypeBuilder<RimLightController>&) {}
  void OnUpdate() override { renderer->Globals.SetVector("_RimLightPosition", Vec4(Owner().Position(), 0)); }
};

}  // namespace Vantor::Sky
