/*
 * Looks up sounds by name and prepares a SoundSource to play them. SetUp draws a clip, preferring
 * downloaded ones to those in AudioClips, and copies the settings over. Starting the source and
 * waiting for StartDelay are left to the caller.
 */
#include "game/sound/audio_box.h"

#include <algorithm>

#include "engine/text/text.h"
#include "framework/random/random_utilities.h"
#include "framework/random/system_random.h"

namespace Vantor {

void AudioBox::Describe(TypeBuilder<AudioBox>& type) {
  type.Field("Name", &AudioBox::Name)
      .Field("IsMusic", &AudioBox::IsMusic)
      .Field("Enabled", &AudioBox::Enabled)
      .Field("Loop", &AudioBox::Loop)
      .Field("Volume", &AudioBox::Volume)
      .Field("Pitch", &AudioBox::Pitch)
      .Field("PanStereo", &AudioBox::PanStereo)
      .Field("SpatialBlend", &AudioBox::SpatialBlend)
      .Field("StartDelay", &AudioBox::StartDelay)
      .Field("MixerGroup", &AudioBox::MixerGroup)
      .Field("SoundFiles", &AudioBox::SoundFiles)
      .Field("AudioClips", &AudioBox::AudioClips);
}

void AudioBox::SetUp(SoundSource& source, const std::vector<Ref<SoundClip>>& downloaded) const {
  auto& random = SystemRandomRandomNumberGenerator::GlobalSharedInstance();
  // Cleared first, so that no clip from an earlier use remains and null below means that no
  // download was found. If both lists yield nothing, the source ends up without a clip.
  source.Clip = nullptr;
  if (!SoundFiles.empty()) {
    // One name is drawn, and if its clip is missing, AudioClips step in without a try at the other
    // names.
    const std::string& wanted = RandomUtilities::GetRandomItem(SoundFiles, random);
    const auto found = std::ranges::find_if(
        downloaded, [&](const Ref<SoundClip>& clip) { return EqualsIgnoringCase(clip->Name(), wanted); });
    if (found != downloaded.end()) source.Clip = *found;
  }
  if (!source.Clip && !AudioClips.empty()) source.Clip = RandomUtilities::GetRandomItem(AudioClips, random);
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

static const AudioBox* FindBox(const std::vector<AudioBox>& sounds, std::string_view name) {
  // Unlike clip names above, this compares case exactly. Of duplicates the first wins. The result
  // points into the list.
  const auto found = std::ranges::find(sounds, name, &AudioBox::Name);
  return found == sounds.end() ? nullptr : &*found;
}
const AudioBox* AudioTable::GetMusicByName(std::string_view name) const { return FindBox(MusicList_, name); }
const AudioBox* AudioTable::GetSoundEffectByName(std::string_view name) const {
  return FindBox(SoundEffectsList_, name);
}

}  // namespace Vantor
