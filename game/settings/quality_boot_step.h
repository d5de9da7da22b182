#pragma once
#include "framework/boot/scriptable_coroutine.h"
#include "game/names.h"

namespace Vantor {

// Takes the quality and the frame rate that the player has chosen, else those that suit his device. After the save file
// and the live flags.
class InitializeGraphicsQualityBootStep final : public ScriptableCoroutine {
 public:
  Routine Run() override;
};

}  // namespace Vantor
