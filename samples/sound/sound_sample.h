#pragma once
#include <vector>

#include "engine/audio/music_player.h"
#include "engine/audio/sound_mixer.h"
#include "engine/audio/sound_source.h"
#include "engine/objects/component.h"
#include "engine/ui/image.h"
#include "engine/ui/label.h"

namespace samples {

// Sounds to touch, music to choose, and a picture of how loud it all is.
class SoundSample final : public engine::Component {
 public:
  static void Describe(engine::TypeBuilder<SoundSample>& type);
  void OnStart() override;
  void OnUpdate() override;

  void TakeCoin();  // quickly one after another they climb a scale
  void PlayNext();  // every sound there is, one after another, with its name
  void RunFaster();  // the next layer of the running music joins; after the last they all go
  void EnterNextLand();
  void WakeGharrow();  // and send him back to sleep
  void SetPaused(bool paused);
  void SetMusicVolume(float volume);  // 0 to 1
  void SetEffectsVolume(float volume);

 private:
  void SetLayers();
  engine::Routine BlendTo(engine::Ref<engine::SoundSnapshot> snapshot);

  engine::Ref<engine::SoundMixer> mixer_;
  engine::Ref<engine::SoundSnapshot> normal_, pause_;
  engine::Ref<engine::SoundSource> coins_, effects_;
  engine::Ref<engine::MusicPlayer> music_;
  engine::Ref<engine::Label> title_;
  engine::Ref<engine::SceneObject> meter_, meterBar_;  // where the bars go; template of one

  int speed_ = 0, land_ = 0;
  bool chased_ = false;
  std::size_t next_ = 0;  // among all sounds
  int climbed_ = 0;
  double lastCoin_ = -10;  // game time
  engine::Ref<engine::SoundSnapshot> current_;
  engine::RoutineHandle blending_;
  std::vector<engine::Ref<engine::Image>> levels_;  // the newest last
};

}  // namespace samples
