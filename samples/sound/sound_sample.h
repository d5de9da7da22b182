#pragma once
#include <vector>

#include "engine/audio/music_player.h"
#include "engine/audio/sound_mixer.h"
#include "engine/audio/sound_source.h"
#include "engine/objects/component.h"
#include "engine/ui/image.h"
#include "engine/ui/label.h"

namespace samples {

// Buttons for sounds, the layers of the running music, and a meter of the loudness.
class SoundSample final : public engine::Component {
 public:
  static void Describe(engine::TypeBuilder<SoundSample>& type);
  void OnStart() override;
  void OnUpdate() override;

  void TakeCoin();  // coins in quick succession climb a scale
  void PlayNext();  // plays the next of all sounds and shows its name
  void RunFaster();  // adds a layer to the running music; after the last one, removes all
  void EnterNextLand();
  void WakeGharrow();  // adds the music of the chase, or takes it away again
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
  engine::Ref<engine::SceneObject> meter_, meterBar_;  // the meter; template of a bar

  int speed_ = 0, land_ = 0;
  bool chased_ = false;
  std::size_t next_ = 0;  // index of the sound that PlayNext plays
  int climbed_ = 0;
  double lastCoin_ = -10;  // game time
  engine::Ref<engine::SoundSnapshot> current_;
  engine::RoutineHandle blending_;
  std::vector<engine::Ref<engine::Image>> levels_;  // the newest last
};

}  // namespace samples
