#pragma once
#include <filesystem>
#include <string>
#include <vector>

#include "engine/audio/notes.h"
#include "engine/audio/synth.h"
#include "engine/data/assets.h"

namespace engine {

// A voice that several sounds share: wood, bell, whoosh.
class SoundVoice final : public DataAsset, public Voice {};

// A sound or a piece of music, written as notes. The build draws it; what was not drawn yet is when it is first played.
class SoundClip final : public DataAsset {
 public:
  static void Describe(TypeBuilder<SoundClip>& type);
  ~SoundClip() override;
  void CheckContent(const Reader& reader) const;

  const Pcm& Samples() const;
  float Length() const { return Samples().Length(); }  // seconds
  void SetSamples(Pcm samples);  // instead of notes
  void Bake() const;  // draws it anew for BakedFile, from where it is read from then on

  struct Track {
    static void Describe(TypeBuilder<Track>& type);
    Ref<SoundVoice> Voice;
    std::vector<std::string> Notes;  // see notes.h; lines of any length
    float Volume = 1;
    float Pan = 0;  // -1 left to 1 right; a clip with any of it is stereo and has no place in the world
    float Step = 0;  // seconds a step, when not the clip's

    WrittenMelody Melody() const;  // throws FormatError
  };

 private:
  friend class Sound;
  Pcm Draw() const;
  std::filesystem::path BakedFile() const;

  float Step_ = 0.1f;  // seconds that each step of the notes lasts
  bool Loop_ = false;  // music: ends where it begins, and shorter tracks start over until the longest has ended
  float Room_ = 0;  // loudness of the echo
  std::vector<Track> Tracks_;

  mutable Pcm samples_;
  mutable unsigned buffer_ = 0;  // of the sound device
};

}  // namespace engine
