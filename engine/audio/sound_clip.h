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

// A sound or a piece of music, written as notes. The build draws it; what was not drawn yet is when it is first played.
class SoundClip final : public DataAsset {
 public:
  static void Describe(TypeBuilder<SoundClip>& type);
  ~SoundClip() override;
  void CheckContent(const Reader& reader) const;

  const Pcm& Samples() const;  // read anew when only the sound device has them
  bool IsLong() const;  // read while it plays, see SoundStream
  void ReadAhead() const;  // and its layers: the system begins to fetch what will be played in a moment
  float Length() const { return Samples().Length(); }  // seconds
  void SetSamples(Pcm samples);  // instead of notes
  const std::vector<Ref<SoundClip>>& Layers() const { return Layers_; }
  void Bake() const;  // draws it anew for BakedFile, from where it is read from then on
  std::filesystem::path BakedFile() const;
  static Pcm ReadKind(std::istream& bakedFile);  // with no samples yet: they follow

  struct Track {
    static void Describe(TypeBuilder<Track>& type);
    Ref<SoundVoice> Voice;
    std::vector<std::string> Notes;  // see notes.h; lines of any length
    float Volume = 1;
    float Pan = 0;  // -1 left to 1 right; a clip with any of it is stereo and has no place in the world
    float Step = 0;  // seconds a step, when not the clip's
    float Room = 1;  // how much of the track the room answers: little for basses and drums, or they grow muddy

    WrittenMelody Melody() const;  // throws FormatError
  };

 private:
  friend class Sound;
  Pcm Draw() const;

  float Step_ = 0.1f;  // seconds that each step of the notes lasts
  bool Loop_ = false;  // music: ends where it begins, and shorter tracks start over until the longest has ended
  float Volume_ = 1;  // 1 is as loud as it can be without clipping
  bool Thin_ = false;  // half as large, without what lies above 10 kHz: for music, unless it hisses or jingles
  float Drive_ = 0;  // presses peaks down: from 1 on a thud is fuller, and its overtones reach small speakers
  float Swing_ = 0;  // steps by which every second step comes late: 0.1 lilts, 0.33 shuffles
  float Human_ = 0;  // seconds by which hands may come late, each note its own; they also strike a little unevenly
  float Room_ = 0;  // loudness of the echo
  float RoomTime_ = 0.8f;  // seconds until it has died away: a wooden hall; 2.5 is a ruin
  std::vector<Track> Tracks_;
  // Loops that start together with this one and keep in step. Silent until the source turns them up.
  std::vector<Ref<SoundClip>> Layers_;

  mutable Pcm samples_;  // empty when nobody asked for them, or the device has its own copy
  bool hasNotes_ = true;
  mutable unsigned buffer_ = 0;  // of the sound device
};

}  // namespace engine
