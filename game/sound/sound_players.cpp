/*
 * Connects sounds to what happens in a scene: the start of an object, its being enabled, a
 * trigger, a click or a game event. Most of these components hand over to an AudioSfx, which finds
 * the AudioManager itself; MusicOfItsOwn calls the manager directly.
 */
#include "game/sound/sound_players.h"

#include "engine/physics/collider.h"
#include "engine/ui/interface.h"
#include "engine/ui/selectable.h"
#include "framework/events/game_event_system.h"
#include "framework/objects/service_locator.h"
#include "game/sound/audio_manager.h"
#include "game/track/runner/runner_pawn_interface.h"

namespace Vantor {

void PlayAudioClip::Describe(TypeBuilder<PlayAudioClip>& type) {
  type.Field("AudioSfx", &PlayAudioClip::AudioSfx_).Field("Delay", &PlayAudioClip::Delay_);
}
void PlayAudioClip::OnStart() { StartRoutine(PlayLater()); }
Routine PlayAudioClip::PlayLater() {
  co_await Seconds(Delay_);
  AudioSfx_->PlayAudio();
}

void SceneMusicController::Describe(TypeBuilder<SceneMusicController>& type) {
  type.Field("SceneMusic", &SceneMusicController::SceneMusic_);
}

static void LetOtherMusicPlay(bool on) {
  // Find may give null, and then there is no music to pause or resume.
  if (auto* const audio = ServiceLocator::Find<AudioManager>()) audio->LetOtherMusicPlay(on);
}
void MusicOfItsOwn::OnEnable() { LetOtherMusicPlay(true); }
void MusicOfItsOwn::OnDisable() { LetOtherMusicPlay(false); }

void PlayAudioWithTriggers::Describe(TypeBuilder<PlayAudioWithTriggers>& type) {
  type.Field("SfxTriggerEntered", &PlayAudioWithTriggers::SfxTriggerEntered_);
}
void PlayAudioWithTriggers::OnTriggerEnter(Collider& other) {
  // Either the tag or a runner component is enough; other colliders are ignored.
  if (other.Owner().Tag() == "Player" || other.Owner().Find<IRunnerPawn>()) SfxTriggerEntered_();
}

void PlayAudioOnClicks::Describe(TypeBuilder<PlayAudioOnClicks>& type) {
  type.Field("AudioSfx", &PlayAudioOnClicks::AudioSfx_).Field("Refused", &PlayAudioOnClicks::Refused_);
}
void PlayAudioOnClicks::OnStart() { ui->Clicked.Add(this, &PlayAudioOnClicks::PlaySound); }
void PlayAudioOnClicks::PlaySound(SceneObject& clicked) {
  const auto* const widget = clicked.Find<Selectable>();
  // Clicks on objects without a Selectable make no sound. One-shots let quick clicks overlap.
  if (widget) (widget->IsInteractable() ? AudioSfx_ : Refused_)->PlayAudioOneShot();
}

void PlayAudioOnEvents::Entry::Describe(TypeBuilder<Entry>& type) {
  type.Field("Event", &Entry::Event).Field("Sound", &Entry::Sound);
}
void PlayAudioOnEvents::Describe(TypeBuilder<PlayAudioOnEvents>& type) {
  type.Field("Sounds", &PlayAudioOnEvents::Sounds_);
}
void PlayAudioOnEvents::OnStart() {
  for (const Entry& entry : Sounds_) {
    GameEventSystem::ListenFor(GameEventSystem::GetEventId(entry.Event), [sound = entry.Sound](const auto* data) {
      const auto* const value = dynamic_cast<const IGameEventData::IValueProvider*>(data);
      // Data with a total but no change only reports a state, so it stays silent: change 0 with
      // total 5 is skipped, change 2 with total 7 plays. Events without such data, or with both at
      // 0, play too.
      const bool hasOnlyTotal = value && value->ValueChange() == 0 && value->Total() != 0;
      if (!hasOnlyTotal) sound->PlayAudioOneShot();
    }).SetOwner(this);
  }
}

}  // namespace Vantor
