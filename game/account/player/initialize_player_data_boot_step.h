#pragma once
#include "engine/routines/task.h"
#include "framework/boot/scriptable_coroutine.h"
#include "game/account/player/vnt_player_data.h"
#include "game/characters/characters_assets.h"

namespace Vantor {

// Loads what the player owns. New players get the starting runners. Needs the sign-in, the live flags and the records.
class InitializePlayerDataBootStep final : public ScriptableCoroutine {
 public:
  static void Describe(TypeBuilder<InitializePlayerDataBootStep>& type);
  Routine Run() override;

 private:
  Ref<VNTPlayerData> PlayerData_;
  Ref<Characters::CharactersAssets> CharactersAssets_;
};

}  // namespace Vantor
