#pragma once
#include "engine/data/event.h"
#include "engine/objects/scene_object.h"
#include "game/sound/audio_sfx.h"

// Small components that play an AudioSfx.
namespace Vantor {

class PlayAudioClip final : public Component {  // once, when its object starts
 public:
  static void Describe(TypeBuilder<PlayAudioClip>& type);
  void OnStart() override;

 private:
  Routine PlayLater();
  Ref<AudioSfx> AudioSfx_;
  float Delay_ = 0;  // seconds
};

class SceneMusicController final : public Component {  // while it is enabled, beside the game's music
 public:
  static void Describe(TypeBuilder<SceneMusicController>& type);
  void OnEnable() override { SceneMusic_->PlayAudio(); }
  void OnDisable() override { SceneMusic_->StopAudio(); }

 private:
  Ref<AudioSfx> SceneMusic_;
};

class MusicOfItsOwn final : public Component {  // while it is enabled, in place of the game's music
 public:
  static void Describe(TypeBuilder<MusicOfItsOwn>&) {}
  void OnEnable() override;
  void OnDisable() override;
};

class PlayAudioWithTriggers final : public Component {  // when the runner comes in
 public:
  static void Describe(TypeBuilder<PlayAudioWithTriggers>& type);
  void OnTriggerEnter(Collider& other) override;

 private:
  Event<> SfxTriggerEntered_;
};

class PlayAudioOnClicks final : public Component {  // of all buttons and switches
 public:
  static void Describe(TypeBuilder<PlayAudioOnClicks>& type);
  void OnStart() override;

 private:
  void Hear(SceneObject& clicked);
  Ref<AudioSfx> AudioSfx_;
  Ref<AudioSfx> Refused_;  // of those that cannot be pressed now
};

// How it sounds when something happens that no object plays a sound for by itself.
class PlayAudioOnEvents final : public Component {
 public:
  static void Describe(TypeBuilder<PlayAudioOnEvents>& type);
  void OnStart() override;

 private:
  struct Entry {
    std::string Event;  // its name on the bus: "Jump"
    Ref<AudioSfx> Sound;
    static void Describe(TypeBuilder<Entry>& type);
  };
  std::vector<Entry> Sounds_;
};

}  // namespace Vantor
