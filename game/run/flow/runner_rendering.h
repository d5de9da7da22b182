#pragma once
#include "engine/objects/component.h"
#include "game/names.h"

namespace Vantor {

// Mark the object that lights a run without the game's sky, and one that sets up the drawing of a scene.
class RunnerRendering final : public Component {
 public:
  static void Describe(TypeBuilder<RunnerRendering>&) {}
};
class RendererSetup final : public Component {
 public:
  static void Describe(TypeBuilder<RendererSetup>&) {}
};

}  // namespace Vantor
