#pragma once
#include <vector>

#include "engine/audio/sound_mixer.h"
#include "engine/audio/sound_source.h"
#include "engine/objects/component.h"
#include "engine/ui/image.h"

namespace samples {

// Sounds to touch, music to choose, and a picture of how loud it all is.
class SoundSample final : public engine::Component {
 public:
  static void Describe(engine::TypeBuilder<SoundSample>& type);
  void OnStart() override;
  void OnUpdate() override;

  void TakeCoin();  // quickly one after another they climb a scale
  void SetPaused(bool paused);
  void SetMusicVolume(float volume);  // 0 to 1
  void SetEffectsVolume(float volume);

 private:
  engine::Routine BlendTo(engine::Ref<engine::SoundSnapshot> snapshot);

  engine::Ref<engine::SoundMixer> mixer_;
  engine::Ref<engine::SoundSnapshot> normal_, pause_;
  engine::Ref<engine::SoundSource> coins_;
  engine::Ref<engine::SceneObject> meter_, meterBar_;  // where the bars go; template of one

  int climbed_ = 0;
  double lastCoin_ = -10;  // game time
  engine::Ref<engine::SoundSnapshot> current_;
  engine::RoutineHandle blending_;
  std::vector<engine::Ref<engine::Image>> levels_;  // the newest last
};

}  // namespace samples
