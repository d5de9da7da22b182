#pragma once
#include "framework/boot/game_lifetime.h"
#include "game/names.h"

namespace Vantor {

// Of the title's scene, which needs no set-up and has no end: the menu does everything.
class TitleScreenLifetime final : public GameLifetime {
  Routine RunSetup() override { return NothingLeft(); }
  void UpdateRunning() override {}
  void UpdateEnding() override {}
};

}  // namespace Vantor
