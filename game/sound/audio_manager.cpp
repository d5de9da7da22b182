/*
 * Runs the music on one source, the effects on one source per id, and the mixer's blend of
 * snapshots. UpdateCurrentMusic picks a name, PlayMusic looks up its box, and StartMusicTransition
 * swaps the clip between two fades. Whatever changes the music runs in playing_ and whatever
 * changes the mix runs in blending_, so a newer request takes over from the one under way.
 * OnUpdate advances the clock that the volume fades read and turns a change of the pause into a
 * change of snapshot.
 */
#include "game/sound/audio_manager.h"

#include <algorithm>
#include <cmath>

#include "engine/errors/errors.h"
#include "engine/log/log.h"
#include "engine/loop/time.h"
#include "engine/objects/world.h"
#include "engine/scenes/scenes.h"
#include "framework/effects/time_scale_manager.h"
#include "framework/objects/service_locator.h"

namespace Vantor {

void AudioManager::Describe(TypeBuilder<AudioManager>& type) {
  type.Field("AudioTable", &AudioManager::AudioTable_)
      .Field("AudioMixer", &AudioManager::AudioMixer_)
      .Field("NormalSnapshot", &AudioManager::NormalSnapshot_)
      .Field("LowPassSnapshot", &AudioManager::LowPassSnapshot_)  // active while the player chooses a card
      .Field("PauseSnapshot", &AudioManager::PauseSnapshot_)
      .Field("BatSoundSnapshot", &AudioManager::BatSoundSnapshot_)  // only near sounds stay loud
      .Field("MusicAudioSource", &AudioManager::MusicAudioSource_)
      .Field("SoundsContainer", &AudioManager::SoundsContainer_);
}

void AudioManager::OnCreate() {
  Services().Register(this);
  scenes->KeepAcrossScenes(Owner());
  // Gives the first Blend a full weight to fade from; with an empty list its weights would add up
  // to less than 1.
  blend_ = {{NormalSnapshot_, 1}};
  for (const Ref<SoundClip>& clip : SoundManager::DownloadedClips())
    (AddressOf(*clip).starts_with("sounds/music/") ? Music_ : SFX_).push_back(clip);
  if (!MusicAudioSource_) MusicAudioSource_ = &world->Create("MusicPlaying", &Owner()).Add<SoundSource>();
  if (!SoundsContainer_) SoundsContainer_ = &world->Create("SoundsPlaying", &Owner());
  MusicAudioSource_->Group = AudioMixer_->FindGroup("Music");
  for (const SoundType type : {SoundType::Master, SoundType::Music, SoundType::Effects})
    SetVolume(SoundManager::Volume(type), type);
}
void AudioManager::OnStart() { PlayMusic(AudioTable::Title, 0.3f, 0.3f); }

void AudioManager::OnUpdate() {
  // At time scale 0 the clock goes on in real time, so a fade that is awaited during a pause still
  // ends.
  time_ += Time::Scale() > 0 ? Time::Delta() : Time::UnscaledDelta();
  const bool paused = Services().TimeScaleManager().IsPaused();
  // The exchange stores the new state and compares the old one, so a transition starts only in the
  // frame of a change. During a choice of cards the state is still stored, but the low pass stays.
  if (std::exchange(gameIsPaused_, paused) != paused && !isMuffled_) ActivePauseEffect(paused);
}

void AudioManager::SetVolume(float value, SoundType soundType) {
  // Turns the linear value into decibels: 1 gives 0 dB, 0.5 about -6 dB, and 0 is raised to
  // 0.0001, which gives -80 dB, because the logarithm of 0 is minus infinity.
  AudioMixer_->SetVolume(SoundManager::Setting(soundType), 20 * std::log10(std::clamp(value, 0.0001f, 1.f)));
}
void AudioManager::MuteVolume(bool value, SoundType soundType) {
  SetVolume(value ? 0 : SoundManager::Volume(soundType), soundType);
}

// ---- music ----

void AudioManager::UpdateCurrentMusic(GameState::CurrentGameStateEnum place) {
  using enum GameState::CurrentGameStateEnum;
  SetVolume(SoundManager::Volume(SoundType::Music), SoundType::Music);
  isMuffled_ = false;
  ActiveNormalSnapshot();
  // Each case returns, so only another place reaches the throw, after the volume and the snapshot
  // have already been reset.
  switch (place) {
    case OnTitleScreenSceneLoaded: return PlayMusic(AudioTable::Title, 0.3f, 0.3f);
    case OnExplorationScoutSceneLoaded: return PlayMusic(AudioTable::Hub, 0.3f, 0.3f);
    case OnRunningSceneLoaded: return PlayMusic(AudioTable::Run, 0.3f, 0.3f);
  }
  throw OutOfRange("There is no music for this place", "place");
}

void AudioManager::PlayMusic(const std::string& musicName, float fadeOutPrev, float fadeInNext) {
  const AudioBox* const music = AudioTable_->GetMusicByName(musicName);
  // An unknown name leaves the present music and its routine as they are.
  if (!music) return LogError("Sound not found: " + musicName);
  StartRoutine(playing_, StartMusicTransition(*music, fadeOutPrev, fadeInNext));
}

// Takes the box by value, so the routine keeps its own copy across the waits.
Routine AudioManager::StartMusicTransition(AudioBox music, float fadeOutPrev, float fadeInNext) {
  for (const Ref<SoundClip>& clip : music.AudioClips) {
    if (clip) clip->ReadAhead();
  }
  if (MusicAudioSource_->IsPlaying()) co_await Fade(MusicAudioSource_, 0, fadeOutPrev);
  // Remembered before SetUp, which may give the source another clip; the comparison below decides
  // between continuing and starting over.
  const Ref<SoundClip> last = MusicAudioSource_->Clip;
  music.SetUp(*MusicAudioSource_, Music_);
  musicVolume_ = music.Volume;
  // Fade starts at the source's current volume, so the source must be silent before Play;
  // musicVolume_ keeps the level to rise to.
  MusicAudioSource_->Volume = 0;
  MusicAudioSource_->Clip == last ? MusicAudioSource_->Pause() : MusicAudioSource_->Stop();
  if (fadeInNext <= 0) co_return;  // PauseMusic(false) starts the music
  MusicAudioSource_->Play();  // after a pause the same piece continues where it was
  co_await Fade(MusicAudioSource_, musicVolume_, fadeInNext);
}

void AudioManager::PauseMusic(bool value) {
  if (!MusicAudioSource_->Clip) return;
  if (value) {
    // Shares playing_ with StartMusicTransition. If the music is resumed halfway through this
    // fade, the Pause at its end never comes, and the volume rises again from where it was.
    StartRoutine(playing_, FadeAndPause());
  } else {
    if (!MusicAudioSource_->IsPlaying())
      MusicAudioSource_->Play();  // Play continues after a pause, but would restart a piece that is already playing
    StartRoutine(playing_, Fade(MusicAudioSource_, musicVolume_, 0.5f));
  }
}
Routine AudioManager::FadeAndPause() {
  co_await Fade(MusicAudioSource_, 0, 0.5f);
  MusicAudioSource_->Pause();
}

void AudioManager::LetOtherMusicPlay(bool on) {
  if (!MusicAudioSource_) return;  // at the end of the game the source is destroyed first
  PauseMusic(on);
  // Afterwards the mix returns to what the game's state asks for, which may be the low pass or the
  // pause snapshot.
  SnapshotTransition(on ? NormalSnapshot_ : Usual(), 0.3f);
}

// ---- fades ----

// Starts at the current volume, so that a fade that replaces another one makes no jump.
Routine AudioManager::Fade(Ref<SoundSource> source, float volume, float seconds) {
  const float before = source->Volume;
  const double start = GetTime();
  // From 0.8 to 0 in 0.5 seconds, the volume is 0.4 after 0.25 seconds. With 0 seconds the loop is
  // skipped, so nothing is divided by 0 and the final volume is set at once.
  for (double passed = 0; passed < seconds; passed = GetTime() - start) {
    source->Volume = Lerp(before, volume, static_cast<float>(passed) / seconds);
    co_await NextFrame();
  }
  source->Volume = volume;
}
Routine AudioManager::FadeIn(Ref<SoundSource> source, float seconds) {
  // The volume at the time of the call becomes the target, and the source is silent before it
  // plays.
  const float volume = std::exchange(source->Volume, 0.f);
  source->Play();
  co_await Fade(source, volume, seconds);
}
Routine AudioManager::FadeOut(Ref<SoundSource> source, float seconds) {
  const float volume = source->Volume;
  co_await Fade(source, 0, seconds);
  source->Pause();
  // Restored only after the pause, so that it is not heard and a later Play or FadeIn finds the
  // old volume.
  source->Volume = volume;
}

// ---- effects ----

void AudioManager::Play(const AudioBox& audiobox, int id, bool isOneShot) {
  // A new id gets an empty entry here, which the next line fills; later calls with that id reuse
  // the source.
  Ref<SoundSource>& source = SoundsDictionary_[id];
  if (!source) source = &world->Create("Audio: " + audiobox.Name, SoundsContainer_.Get()).Add<SoundSource>();
  // Applied at each call, because the box may have changed since the last one, as AudioSfx changes
  // its Pitch.
  audiobox.SetUp(*source, SFX_);
  if (audiobox.StartDelay > 0) {
    StartRoutine(PlayLater(source, audiobox.StartDelay, isOneShot));
  } else {
    isOneShot ? source->PlayOneShot(source->Clip) : source->Play();
  }
}
Routine AudioManager::PlayLater(Ref<SoundSource> source, float delay, bool isOneShot) {
  co_await Seconds(delay);
  isOneShot ? source->PlayOneShot(source->Clip) : source->Play();
}

void AudioManager::StopSFXById(int id) {
  const auto found = SoundsDictionary_.find(id);
  // Looks the id up with find, since the index operator would add an empty entry for an id that
  // has never played.
  if (found != SoundsDictionary_.end()) found->second->Stop();
}

void AudioManager::PlaySFXById(const std::string&) {
  throw NotImplemented("Play sounds by prefab integer id, not string id");
}

const AudioBox* AudioManager::FindSoundByName(std::string_view soundName, SoundType type) const {
  switch (type) {
    case SoundType::Music: return AudioTable_->GetMusicByName(soundName);
    case SoundType::Effects: return AudioTable_->GetSoundEffectByName(soundName);
    case SoundType::Master: break;
  }
  return nullptr;
}

// ---- the mix ----

Ref<SoundSnapshot> AudioManager::Usual() const {
  // The choice of cards comes before the pause: when both hold, the low pass wins.
  return isMuffled_ ? LowPassSnapshot_ : gameIsPaused_ ? PauseSnapshot_ : NormalSnapshot_;
}

void AudioManager::ActiveLowPass(bool value) {
  isMuffled_ = value;
  // If the game resumes in the same frame in which the choice ends, the old value would lead back
  // to the pause snapshot. OnUpdate then also sees no change and does not replace this transition.
  gameIsPaused_ = Services().TimeScaleManager().IsPaused();  // may have changed since the last frame
  SnapshotTransition(Usual(), value ? 0.3f : 0.5f);
}

void AudioManager::ActiveBatSound(bool value) {
  Log(value ? "Bat Snapshot" : "Normal Snapshot");
  // With 0 seconds Blend skips its loop and switches to the bat snapshot at once.
  SnapshotTransition(value ? BatSoundSnapshot_ : NormalSnapshot_, value ? 0 : 0.5f);
}

void AudioManager::SnapshotTransition(Ref<SoundSnapshot> target, float seconds) {
  StartRoutine(blending_, Blend(target, seconds));
}

Routine AudioManager::Blend(Ref<SoundSnapshot> target, float seconds) {
  // A copy, because blend_ is rewritten in each frame; it may hold a transition that was cut
  // short, which then goes on without a jump.
  const std::vector<SoundMixer::Weighted> from = blend_;
  for (float passed = 0; passed < seconds; passed += Time::UnscaledDelta()) {
    const float progress = passed / seconds;
    blend_ = {{target, progress}};
    for (const auto& [snapshot, weight] : from) {
      if (snapshot == target) {
        // The target may already be part of the old mix, so its share is added to the first entry
        // and not listed twice. With Normal at 0.75 and LowPass at 0.25, halfway back to Normal
        // gives 0.5 + 0.75 * 0.5 = 0.875 and 0.125, again 1 in total.
        blend_[0].Weight += weight * (1 - progress);
      } else {
        blend_.push_back({snapshot, weight * (1 - progress)});
      }
    }
    AudioMixer_->Blend(blend_);
    co_await NextFrame();
  }
  // Drops the snapshots that have faded out, so the list does not grow from one finished
  // transition to the next.
  blend_ = {{target, 1}};
  AudioMixer_->Blend(blend_);
}

}  // namespace Vantor
