#pragma once
#include "engine/data/event.h"
#include "engine/objects/scene_object.h"
#include "game/sound/audio_sfx.h"

// Small components that play an AudioSfx.
namespace Vantor {

class PlayAudioClip final : public Component {  // plays its sound once, at OnStart
 public:
  static void Describe(TypeBuilder<PlayAudioClip>& type);
  void OnStart() override;

 private:
  Routine PlayLater();
  Ref<AudioSfx> AudioSfx_;
  float Delay_ = 0;  // seconds
};

class SceneMusicController final : public Component {  // plays its music while enabled; the game's music continues
 public:
  static void Describe(TypeBuilder<SceneMusicController>& type);
  void OnEnable() override { SceneMusic_->PlayAudio(); }
  void OnDisable() override { SceneMusic_->StopAudio(); }

 private:
  Ref<AudioSfx> SceneMusic_;
};

class MusicOfItsOwn final : public Component {  // pauses the game's music while enabled
 public:
  static void Describe(TypeBuilder<MusicOfItsOwn>&) {}
  void OnEnable() override;
  void OnDisable() override;
};

class PlayAudioWithTriggers final : public Component {  // calls its event when the runner enters the object's trigger
 public:
  static void Describe(TypeBuilder<PlayAudioWithTriggers>& type);
  void OnTriggerEnter(Collider& other) override;

 private:
  Event<> SfxTriggerEntered_;
};

class PlayAudioOnClicks final : public Component {  // plays at each press of a button or switch
 public:
  static void Describe(TypeBuilder<PlayAudioOnClicks>& type);
  void OnStart() override;

 private:
  void PlaySound(SceneObject& clicked);
  Ref<AudioSfx> AudioSfx_;
  Ref<AudioSfx> Refused_;  // plays if the button is not interactable
};

// Plays sounds for events of the GameEventSystem.
class PlayAudioOnEvents final : public Component {
 public:
  static void Describe(TypeBuilder<PlayAudioOnEvents>& type);
  void OnStart() override;

 private:
  struct Entry {
    std::string Event;  // name of the event, such as "Jump"
    Ref<AudioSfx> Sound;
    static void Describe(TypeBuilder<Entry>& type);
  };
  std::vector<Entry> Sounds_;
};

}  // namespace Vantor
