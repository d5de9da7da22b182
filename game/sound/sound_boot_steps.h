#pragma once
#include "framework/boot/scriptable_coroutine.h"
#include "game/names.h"
#include "game/sound/sound_manager.h"

namespace Vantor {

// Loads the volume of all sounds.
class InitializeSoundManagerBootStep final : public ScriptableCoroutine {
 public:
  Routine Run() override {
    co_await NextFrame();
    SoundManager::InitializeSoundManager();
  }
};

// Does nothing: the AudioManager registers itself.
class InitializeAudioMangerBootStep final : public ScriptableCoroutine {
 public:
  Routine Run() override { co_return; }
};

}  // namespace Vantor
