#pragma once
#include <string>
#include <vector>

#include "engine/audio/sound_mixer.h"
#include "engine/audio/sound_source.h"
#include "game/names.h"

namespace Vantor {

// Clips, and the settings with which a SoundSource plays them.
struct AudioBox {
  std::string Name;
  bool IsMusic = false, Enabled = false;  // for authors; change nothing
  bool Loop = false;
  float Volume = 1;  // 0 to 1
  float Pitch = 1;  // 2 is an octave up
  float PanStereo = 0;  // -1 left to 1 right
  float SpatialBlend = 0;  // 0: flat, 1: panned and softer with distance
  float StartDelay = 0;  // seconds from the call to the sound
  Ref<SoundGroup> MixerGroup;  // null: the source keeps its group
  // Names of downloaded clips. One is drawn at random each time, and plays in place of AudioClips if it is there.
  std::vector<std::string> SoundFiles;
  std::vector<Ref<SoundClip>> AudioClips;  // one is drawn at random each time

  static void Describe(TypeBuilder<AudioBox>& type);
  // Draws a clip and copies the settings to the source, but does not play it.
  void SetUp(SoundSource& source, const std::vector<Ref<SoundClip>>& downloaded) const;
};

// The game's music, and effects that have no AudioSfx of their own, by name.
class AudioTable final : public DataAsset {
 public:
  static constexpr const char *Title = "MENU", *Hub = "MAP", *Run = "RUNNING";

  static void Describe(TypeBuilder<AudioTable>& type);
  const std::vector<AudioBox>& MusicList() const { return MusicList_; }
  const std::vector<AudioBox>& SoundEffectsList() const { return SoundEffectsList_; }
  const AudioBox* GetMusicByName(std::string_view name) const;  // null for an unknown name
  const AudioBox* GetSoundEffectByName(std::string_view name) const;  // null for an unknown name

 private:
  std::vector<AudioBox> MusicList_, SoundEffectsList_;
};

}  // namespace Vantor
