#pragma once
#include <map>

#include "engine/objects/scene_object.h"
#include "game/game_state.h"
#include "game/sound/audio_box.h"
#include "game/sound/sound_manager.h"

namespace Vantor {

// A service that plays the music, the AudioSfx assets, and blends the snapshots of the mixer.
class AudioManager final : public Component {
 public:
  static void Describe(TypeBuilder<AudioManager>& type);
  void OnCreate() override;
  void OnStart() override;
  void OnUpdate() override;

  void SetVolume(float value, SoundType soundType);  // 0 to 1; the player's stored setting stays
  void MuteVolume(bool value, SoundType soundType);

  void UpdateCurrentMusic(GameState::CurrentGameStateEnum place);  // plays the music of the title, the hub or the run
  void PlayMusic(const std::string& musicName, float fadeOutPrev, float fadeInNext);  // seconds
  void PauseMusic(bool value);
  // True pauses the game's music, and keeps a pause of the game from muffling the other music.
  void LetOtherMusicPlay(bool on);
  SoundSource& Music() const { return *MusicAudioSource_; }  // source of the music; RunningMusic sets its layers

  // Each id has its own SoundSource. PlaySFX starts its sound anew; a one-shot overlaps the source's other sounds.
  void PlaySFX(const AudioBox& audiobox, int audioBoxUniqueId) { Play(audiobox, audioBoxUniqueId, false); }
  void PlaySFXOneShot(const AudioBox& audiobox, int audioBoxUniqueId) { Play(audiobox, audioBoxUniqueId, true); }
  void StopSFXById(int id);
  [[noreturn]] static void PlaySFXById(const std::string& soundName);  // always fails: ids are whole numbers
  // Music or an effect of the AudioTable, for the calls above. Null for an unknown name.
  const AudioBox* FindSoundByName(std::string_view soundName, SoundType type) const;

  // Fades of any source, which end at its volume. They do not replace each other.
  Routine FadeIn(Ref<SoundSource> source, float seconds);
  Routine FadeOut(Ref<SoundSource> source, float seconds);  // pauses the source at the end
  double GetTime() const { return time_; }  // clock of all fades: game time, or real time while the game is paused

  // Transitions to a snapshot of the mixer. Each call replaces the one that is under way.
  void SnapshotTransition(Ref<SoundSnapshot> target, float seconds);
  void ActiveNormalSnapshot() { SnapshotTransition(NormalSnapshot_, 0.5f); }
  // Muffles the music during a choice of cards; the pause that comes with it keeps this snapshot.
  void ActiveLowPass(bool value);
  void ActivePauseEffect(bool value) { SnapshotTransition(value ? PauseSnapshot_ : NormalSnapshot_, value ? 0.5f : 3); }
  void ActiveBatSound(bool value);  // only near sounds stay loud

 private:
  void Play(const AudioBox& audiobox, int id, bool isOneShot);
  static Routine PlayLater(Ref<SoundSource> source, float delay, bool isOneShot);
  Routine StartMusicTransition(AudioBox music, float fadeOutPrev, float fadeInNext);
  Routine Fade(Ref<SoundSource> source, float volume, float seconds);
  Routine FadeAndPause();
  Ref<SoundSnapshot> Usual() const;  // the snapshot that belongs to the game's present state
  Routine Blend(Ref<SoundSnapshot> target, float seconds);

  Ref<AudioTable> AudioTable_;
  Ref<SoundMixer> AudioMixer_;
  Ref<SoundSnapshot> NormalSnapshot_, LowPassSnapshot_, PauseSnapshot_, BatSoundSnapshot_;
  Ref<SoundSource> MusicAudioSource_;
  Ref<SceneObject> SoundsContainer_;  // parent of the sources of all effects

  std::vector<Ref<SoundClip>> Music_, SFX_;  // downloaded clips
  std::map<int, Ref<SoundSource>> SoundsDictionary_;
  std::vector<SoundMixer::Weighted> blend_;  // snapshots and their current weights
  RoutineHandle blending_, playing_;
  float musicVolume_ = 1;  // Volume of the AudioBox that is playing
  double time_ = 0;
  bool gameIsPaused_ = false, isMuffled_ = false;
};

}  // namespace Vantor
