#include "game/sound/audio_box.h"

#include <algorithm>

#include "framework/random/random_utilities.h"
#include "framework/random/system_random.h"

namespace Vantor {

void AudioBox::Describe(TypeBuilder<AudioBox>& type) {
  type.Field("Name", &AudioBox::Name)
      .Field("Loop", &AudioBox::Loop)
      .Field("Volume", &AudioBox::Volume)
      .Field("Pitch", &AudioBox::Pitch)
      .Field("PanStereo", &AudioBox::PanStereo)
      .Field("SpatialBlend", &AudioBox::SpatialBlend)
      .Field("StartDelay", &AudioBox::StartDelay)
      .Field("MixerGroup", &AudioBox::MixerGroup)
      .Field("AudioClips", &AudioBox::AudioClips);
}

void AudioBox::SetUp(SoundSource& source) const {
  auto& random = SystemRandomRandomNumberGenerator::GlobalSharedInstance();
  source.Clip = AudioClips.empty() ? nullptr : RandomUtilities::GetRandomItem(AudioClips, random);
  source.Volume = Volume;
  source.Pitch = Pitch;
  source.Pan = PanStereo;
  source.SpatialBlend = SpatialBlend;
  source.Loop = Loop;
  if (MixerGroup) source.Group = MixerGroup;
}

void AudioTable::Describe(TypeBuilder<AudioTable>& type) {
  type.Field("MusicList", &AudioTable::MusicList_).Field("SoundEffectsList", &AudioTable::SoundEffectsList_);
}

void AudioTable::CheckContent(const Reader& reader) const {
  for (std::size_t i = 0; i < MusicList_.size(); ++i) {
    const std::string& name = MusicList_[i].Name;
    if (name != Title && name != Hub && name != Run)
      reader.Complain(Format("MusicList/{0}: the game plays no music called \"{1}\"", i, name));
  }
}

static const AudioBox* FindBox(const std::vector<AudioBox>& sounds, std::string_view name) {
  const auto found = std::ranges::find(sounds, name, &AudioBox::Name);
  return found == sounds.end() ? nullptr : &*found;
}
const AudioBox* AudioTable::GetMusicByName(std::string_view name) const { return FindBox(MusicList_, name); }
const AudioBox* AudioTable::GetSoundEffectByName(std::string_view name) const {
  return FindBox(SoundEffectsList_, name);
}

}  // namespace Vantor
