/*
 * Draws the written notes of a clip into 16-bit samples and keeps them in a file beside the game's
 * or the player's data. Samples() takes the first that has any: the copy in memory, the baked
 * file, or a fresh Draw. Draw reads the melodies of all tracks, lays their notes out in seconds
 * and hands them to a Synth. Before samples change through SetSamples or the clip goes away, the
 * global Sound has to forget the clip.
 */
#include "engine/audio/sound_clip.h"

#include <algorithm>
#include <cmath>
#include <fstream>
#include <random>

#include "engine/audio/notes.h"
#include "engine/audio/sound.h"
#include "engine/rendering/mesh_file.h"
#include "engine/storage/files.h"
#include "engine/storage/paths.h"
#include "engine/storage/replaced_assets.h"

namespace engine {
namespace {

// A byte with the number of channels, plus 2 for a thin clip, then the samples.
void WritePcm(const std::filesystem::path& file, const Pcm& pcm) {
  std::string bytes(1, static_cast<char>(pcm.Channels + (pcm.Thin ? 2 : 0)));
  bytes.append(reinterpret_cast<const char*>(pcm.Samples.data()), pcm.Samples.size() * sizeof(pcm.Samples[0]));
  WriteFile(file, bytes);
}

Pcm ReadPcm(const std::filesystem::path& path) {
  std::ifstream file(path, std::ios::binary);
  // Fewer than 3 bytes cannot hold the header and one sample. The empty result makes Samples()
  // draw the notes instead.
  if (!file || std::filesystem::file_size(path) < 3) return {};
  Pcm pcm = SoundClip::ReadKind(file);
  pcm.Samples.resize((std::filesystem::file_size(path) - 1) / sizeof(pcm.Samples[0]));
  file.read(reinterpret_cast<char*>(pcm.Samples.data()),
            static_cast<std::streamsize>(pcm.Samples.size() * sizeof(pcm.Samples[0])));
  return pcm;
}

}  // namespace

void Voice::Describe(TypeBuilder<Voice>& type) {
  type.Field("Partials", &Voice::Partials)
      .Field("Held", &Voice::Held)
      .Field("Attack", &Voice::Attack)
      .Field("Bend", &Voice::Bend)
      .Field("BendTime", &Voice::BendTime)
      .Field("Vibrato", &Voice::Vibrato)
      .Field("Noise", &Voice::Noise)
      .Field("NoiseBand", &Voice::NoiseBand)
      .Field("NoiseWidth", &Voice::NoiseWidth)
      .Field("NoiseDecay", &Voice::NoiseDecay);
}

void SoundClip::Track::Describe(TypeBuilder<Track>& type) {
  type.Field("Voice", &Track::Voice)
      .Field("Notes", &Track::Notes)
      .Field("Volume", &Track::Volume)
      .Field("Pan", &Track::Pan)
      .Field("Step", &Track::Step)
      .Field("Room", &Track::Room);
}

WrittenMelody SoundClip::Track::Melody() const {
  std::string text;
  // The space keeps the last note of a line apart from the first of the next.
  for (const std::string& line : Notes) text += line + " ";
  return ReadNotes(text);
}

void SoundClip::Describe(TypeBuilder<SoundClip>& type) {
  type.Field("Step", &SoundClip::Step_)
      .Field("Loop", &SoundClip::Loop_)
      .Field("Volume", &SoundClip::Volume_)
      .Field("Thin", &SoundClip::Thin_)
      .Field("Drive", &SoundClip::Drive_)
      .Field("Swing", &SoundClip::Swing_)
      .Field("Human", &SoundClip::Human_)
      .Field("Room", &SoundClip::Room_)
      .Field("RoomTime", &SoundClip::RoomTime_)
      .Field("Tracks", &SoundClip::Tracks_)
      .Field("Layers", &SoundClip::Layers_);
}

SoundClip::~SoundClip() {
  if (sound) sound->Forget(*this);
}

void SoundClip::CheckContent(const Reader& reader) const {
  if (Tracks_.empty()) reader.Complain("a sound without tracks");
  for (std::size_t i = 0; i < Tracks_.size(); ++i) {
    const Reader track = reader.Inside("Tracks").Inside(std::to_string(i));
    if (!Tracks_[i].Voice) track.Complain("no voice");
    // Melody throws on notes that it cannot read; caught here, the message is reported with the
    // number of the track.
    try {
      if (Tracks_[i].Melody().Notes.empty()) track.Complain("no notes");
    } catch (const std::exception& error) {
      track.Complain(error.what());
    }
  }
}

void SoundClip::SetSamples(Pcm samples) {
  if (sound) sound->Forget(*this);
  samples_ = std::move(samples);
  // Keeps IsLong false, so that these samples are not streamed from a baked file with other
  // contents.
  hasNotes_ = false;
}

Pcm SoundClip::ReadKind(std::istream& bakedFile) {
  // 1 is mono, 2 stereo, 3 thin mono and 4 thin stereo. Afterwards the stream stands at the first
  // sample.
  const int kind = bakedFile.get();
  return {.Channels = kind % 2 == 0 ? 2 : 1, .Thin = kind > 2, .Samples = {}};
}

bool SoundClip::IsLong() const {
  std::error_code missing;
  // With an error code a missing file does not throw. Such a clip counts as short, so it is drawn
  // into memory rather than streamed.
  const auto size = std::filesystem::file_size(BakedFile(), missing);
  return hasNotes_ && !missing && size > 1 << 19;
}

void SoundClip::ReadAhead() const {
  PrefetchFile(BakedFile());
  for (const Ref<SoundClip>& layer : Layers_) {
    if (layer) PrefetchFile(layer->BakedFile());
  }
}

const Pcm& SoundClip::Samples() const {
  // May read a whole file or draw all notes, so the first call, also through Length(), can be
  // slow. What is drawn here is not written to disk; Bake does that.
  if (samples_.Samples.empty()) samples_ = ReadPcm(BakedFile());
  if (samples_.Samples.empty()) samples_ = Draw();
  return samples_;
}

std::filesystem::path SoundClip::BakedFile() const {
  const std::string address = assets->AddressOf(*this);
  // The hash in the name gives other replaced notes another file, so old samples are not taken for
  // them.
  if (const auto notes = FindReplacedAsset(address + ".json"))
    return DataFolder() / "sounds" / (std::to_string(std::hash<std::string>()(*notes)) + ".pcm");
  return BakedFolder() / (address + ".pcm");
}

void SoundClip::Bake() const {
  samples_ = Draw();
  WritePcm(BakedFile(), samples_);
}
void SoundClip::DrawInto(const std::filesystem::path& bakedFile) const { WritePcm(bakedFile, Draw()); }

Pcm SoundClip::Draw() const {
  struct Part {
    const Track* From;
    WrittenMelody Melody;
    float Step;
  };
  std::vector<Part> parts;
  float length = 0;
  bool stereo = false;
  for (const Track& track : Tracks_) {
    if (!track.Voice) continue;
    const float step = track.Step > 0 ? track.Step : Step_;
    parts.push_back({&track, track.Melody(), step});
    stereo |= track.Pan != 0;
    // A melody's length is in steps: 64 steps of 0.1 seconds last 6.4 seconds. The longest track
    // sets the length of the clip.
    length = std::max(length, parts.back().Melody.Length * step);
  }

  std::vector<std::pair<const Track*, Note>> notes;
  float ringing = length;
  // Starts from the same default seed at each call, so equal notes give equal samples on every run
  // and thread.
  std::minstd_rand hands;
  const auto chance = [&] { return static_cast<float>(hands()) / static_cast<float>(std::minstd_rand::max()); };
  for (const Part& part : parts) {
    const float own = part.Melody.Length * part.Step;
    // Repeats shorter tracks of a loop. With a length of 8 seconds a track of 3 starts at 0, 3 and
    // 6, and its last second wraps to the start of the clip. The half keeps rounding errors from
    // adding a repetition at the very end; own > 0 keeps an empty melody from looping forever.
    for (float start = 0; own > 0 && (start == 0 || (Loop_ && start + own / 2 < length)); start += own) {
      for (const WrittenNote& written : part.Melody.Notes) {
        // Only notes exactly on an odd step swing: with Swing 0.1 and steps of 0.2 seconds, step 3
        // comes 0.02 seconds late, but 3.5 is on time.
        const float late = std::fmod(written.Start, 2.f) == 1 ? Swing_ * part.Step : 0;
        const float stroke = Human_ > 0 ? 0.85f + 0.3f * chance() : 1;
        const Note note{start + written.Start * part.Step + late + Human_ * chance(),
                        written.Length * part.Step,
                        written.Frequency,
                        written.Volume * part.From->Volume * stroke,
                        part.From->Pan,
                        part.From->Room};
        notes.emplace_back(part.From, note);
        ringing = std::max(ringing, note.Start + Synth::TimeToDie(*part.From->Voice, note));
      }
    }
  }
  // A loop gets exactly its musical length, or it would lose the beat when it repeats. Other clips
  // last until the last note and the echo have died away.
  Synth synth(Loop_ ? length : ringing + (Room_ > 0 ? RoomTime_ : 0), stereo ? 2 : 1, Loop_);
  for (const auto& [track, note] : notes) synth.Play(*track->Voice, note);
  synth.AddRoom(Room_, RoomTime_);
  if (Thin_) synth.Thin();
  return synth.Finish(Volume_, Drive_);
}

}  // namespace engine
