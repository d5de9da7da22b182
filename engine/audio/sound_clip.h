#pragma once
#include <filesystem>
#include <iosfwd>
#include <string>
#include <vector>

#include "engine/audio/notes.h"
#include "engine/audio/synth.h"
#include "engine/data/assets.h"

namespace engine {

// A voice that several sounds share: wood, bell, whoosh.
class SoundVoice final : public DataAsset, public Voice {};

// A sound or a piece of music, written as notes. The build turns the notes into samples; a clip that the build has not
// seen yet does so when it is first played.
class SoundClip final : public DataAsset {
 public:
  static void Describe(TypeBuilder<SoundClip>& type);
  ~SoundClip() override;
  void CheckContent(const Reader& reader) const;

  const Pcm& Samples() const;  // read from the file again when only OpenAL has a copy
  bool IsLong() const;  // over half a megabyte: a SoundStream reads it while it plays
  void ReadAhead() const;  // asks the system to fetch its file, and those of its layers, before they are played
  float Length() const { return Samples().Length(); }  // seconds
  void SetSamples(Pcm samples);  // instead of notes
  const std::vector<Ref<SoundClip>>& Layers() const { return Layers_; }
  void Bake() const;  // writes its samples to BakedFile
  void DrawInto(const std::filesystem::path& bakedFile) const;  // the same on any thread, without keeping the samples
  // Notes that replace those of the build have a file of their own, in the player's data folder.
  std::filesystem::path BakedFile() const;
  static Pcm ReadKind(std::istream& bakedFile);  // reads only the header, behind which the samples follow

  struct Track {
    static void Describe(TypeBuilder<Track>& type);
    Ref<SoundVoice> Voice;
    std::vector<std::string> Notes;  // see notes.h; lines of any length
    float Volume = 1;
    float Pan = 0;  // -1 left to 1 right; any other value than 0 makes the clip stereo, and stereo is always flat
    float Step = 0;  // seconds a step; 0: the clip's
    float Room = 1;  // share of the track that gets an echo: little for basses and drums, or they grow muddy

    WrittenMelody Melody() const;  // throws FormatError
  };

 private:
  friend class Sound;
  Pcm Draw() const;

  float Step_ = 0.1f;  // seconds that each step of the notes lasts
  bool Loop_ = false;  // its end leads into its start, and shorter tracks repeat until the longest has ended
  float Volume_ = 1;  // 1 is as loud as it can be without clipping
  bool Thin_ = false;  // half the samples, nothing above 10 kHz: for music that neither hisses nor jingles
  float Drive_ = 0;  // presses peaks down: from 1 on a thud is fuller, and its overtones reach small speakers
  float Swing_ = 0;  // delay of every second step, in steps: 0.1 lilts, 0.33 shuffles
  float Human_ = 0;  // most seconds that a note may come late, by chance; above 0 notes also vary in loudness
  float Room_ = 0;  // loudness of the echo
  float RoomTime_ = 0.8f;  // seconds until the echo has died away: 0.8 is a wooden hall, 2.5 a ruin
  std::vector<Track> Tracks_;
  // Loops that start together with this clip and keep in step with it. They are silent until SoundSource::SetLayer.
  std::vector<Ref<SoundClip>> Layers_;

  mutable Pcm samples_;  // empty before the first use, and when OpenAL has a copy
  bool hasNotes_ = true;
  mutable unsigned buffer_ = 0;  // id of the OpenAL buffer; 0: none
};

}  // namespace engine
