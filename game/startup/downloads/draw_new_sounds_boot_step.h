#pragma once
#include "framework/boot/scriptable_coroutine.h"
#include "game/names.h"

namespace Vantor {

// Turns the notes of downloaded sounds and music into samples, once, before anything plays them. The build did so for
// the game's own.
class DrawNewSoundsBootStep final : public ScriptableCoroutine {
 public:
  static void Describe(TypeBuilder<DrawNewSoundsBootStep>&) {}
  Routine Run() override;
};

}  // namespace Vantor
