#pragma once
#include "framework/boot/game_lifetime.h"
#include "game/names.h"

namespace Vantor {

// The lifetime of the title's scene. It has nothing to do, because TitleMenu leads on to the hub.
class TitleScreenLifetime final : public GameLifetime {
  Routine RunSetup() override { return NothingLeft(); }
  void UpdateRunning() override {}
  void UpdateEnding() override {}
};

}  // namespace Vantor
