#pragma once
#include <map>

#include "engine/objects/scene_object.h"
#include "game/game_state.h"
#include "game/sound/audio_box.h"
#include "game/sound/sound_manager.h"

namespace Vantor {

// All that the game plays: one piece of music at a time, effects, and the mix of the moment. A service.
class AudioManager final : public Component {
 public:
  static void Describe(TypeBuilder<AudioManager>& type);
  void OnCreate() override;
  void OnStart() override;
  void OnUpdate() override;

  void SetVolume(float value, SoundType soundType);  // 0 to 1; changes nothing that is stored
  void MuteVolume(bool value, SoundType soundType);

  void UpdateCurrentMusic(GameState::CurrentGameStateEnum place);  // each has its music
  void PlayMusic(const std::string& musicName, float fadeOutPrev, float fadeInNext);  // seconds
  void PauseMusic(bool value);
  void LetOtherMusicPlay(bool on);  // the game's rests meanwhile, and no pause muffles the other
  SoundSource& Music() const { return *MusicAudioSource_; }  // for its layers

  // A sound plays on a source of its own, known by the id. A one-shot overlaps what that one plays already.
  void PlaySFX(const AudioBox& audiobox, int audioBoxUniqueId) { Play(audiobox, audioBoxUniqueId, false); }
  void PlaySFXOneShot(const AudioBox& audiobox, int audioBoxUniqueId) { Play(audiobox, audioBoxUniqueId, true); }
  void StopSFXById(int id);

  // The mix. Each call replaces the transition that is under way.
  void ActiveNormalSnapshot() { SnapshotTransition(NormalSnapshot_, 0.5f); }
  void ActiveLowPass(bool value);  // something is to be chosen; a pause that comes with it changes nothing
  void ActivePauseEffect(bool value) { SnapshotTransition(value ? PauseSnapshot_ : NormalSnapshot_, value ? 0.5f : 3); }
  void ActiveBatSound(bool value) { SnapshotTransition(value ? BatSoundSnapshot_ : NormalSnapshot_, value ? 0 : 0.5f); }

 private:
  void Play(const AudioBox& audiobox, int id, bool isOneShot);
  static Routine PlayLater(Ref<SoundSource> source, float delay, bool isOneShot);
  Routine StartMusicTransition(AudioBox music, float fadeOutPrev, float fadeInNext);
  Routine Fade(float to, float seconds);
  Routine FadeAndPause();
  void SetMusicLevel(float level);
  void SnapshotTransition(Ref<SoundSnapshot> target, float seconds);
  Routine Blend(Ref<SoundSnapshot> target, float seconds);

  Ref<AudioTable> AudioTable_;
  Ref<SoundMixer> AudioMixer_;
  Ref<SoundSnapshot> NormalSnapshot_, LowPassSnapshot_, PauseSnapshot_, BatSoundSnapshot_;
  Ref<SoundSource> MusicAudioSource_;

  std::map<int, Ref<SoundSource>> SoundsDictionary_;
  std::vector<SoundMixer::Weighted> blend_;  // of snapshots, at this moment
  RoutineHandle blending_, playing_;
  float musicVolume_ = 1;  // of the piece that plays
  float musicLevel_ = 0;  // of its volume, while it fades
  bool gameIsPaused_ = false, isMuffled_ = false;
};

}  // namespace Vantor
