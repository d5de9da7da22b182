#pragma once
#include <string>
#include <vector>

#include "engine/audio/sound_mixer.h"
#include "engine/audio/sound_source.h"
#include "game/names.h"

namespace Vantor {

// A sound and how it is played.
struct AudioBox {
  std::string Name;
  bool Loop = false;
  float Volume = 1;  // 0 to 1
  float Pitch = 1;  // 2 is an octave up
  float PanStereo = 0;  // -1 left to 1 right
  float SpatialBlend = 0;  // 0 flat, 1 from where it is played
  float StartDelay = 0;  // seconds from the call to the sound
  Ref<SoundGroup> MixerGroup;  // none: that of whoever plays it
  std::vector<Ref<SoundClip>> AudioClips;  // one of them, by chance

  static void Describe(TypeBuilder<AudioBox>& type);
  void SetUp(SoundSource& source) const;  // without starting it
};

// The game's music by name: "MENU", "MAP", "RUNNING".
class AudioTable final : public DataAsset {
 public:
  static void Describe(TypeBuilder<AudioTable>& type);
  const std::vector<AudioBox>& MusicList() const { return MusicList_; }
  const AudioBox* GetMusicByName(std::string_view name) const;  // null when there is none

 private:
  std::vector<AudioBox> MusicList_;
};

}  // namespace Vantor
