#pragma once
#include "engine/data/data_asset.h"
#include "game/game_state.h"
#include "game/names.h"

namespace Vantor {

// Lets data change the music and the mix: {"target": "audio/events", "call": "BatSoundSnapshot", "with": true}. Does
// nothing before the AudioManager is there.
class AudioEvents final : public DataAsset {
 public:
  static void Describe(TypeBuilder<AudioEvents>& type);

  void UpdateMusicVolume(float value);  // 0 to 1, until the next UpdateCurrentMusic; the stored setting stays
  void UpdateSFXVolume(float value);
  void MuteVolume(bool value);  // all sounds and the music; false brings back the player's volume
  void UpdateCurrentMusic(GameState::CurrentGameStateEnum place);
  void PauseMusic(bool value);
  void PlaySFX(const std::string& id);  // always fails: an AudioSfx plays itself

  // These replace each other.
  void NormalSnapshot();
  void ActiveLowPass(bool value);  // muffles everything, as during a choice of cards
  void ActivePauseEffect(bool value);
  void BatSoundSnapshot(bool value);  // only near sounds stay loud
};

}  // namespace Vantor
