#pragma once
#include <cstdint>
#include <vector>

#include "engine/math/vector.h"

namespace engine {

template <class T>
class TypeBuilder;

// The timbre of a note: partial tones and a band of noise. Enough for a struck bar, a flute, a whoosh, a thud.
struct Voice {
  static void Describe(TypeBuilder<Voice>& type);

  std::vector<Vec3> Partials;  // x: multiple of the note's frequency, y: loudness, z: seconds until it has died away
  bool Held = false;  // decays from the note's end on, like a flute, not from its start, like a struck bar
  float Attack = 0.002f;  // seconds until a note has its full volume
  float Bend = 0;  // semitones above the note at which the pitch starts
  float BendTime = 0.05f;  // seconds until the pitch has come down to the note
  float Vibrato = 0;  // semitones up and down, 5.5 times a second, growing over the first half second
  float Noise = 0;  // loudness of the noise
  Vec2 NoiseBand{2000, 2000};  // middle of the band in hertz, at the start and at the end of the note
  float NoiseWidth = 1;  // roughly octaves: a narrow band whistles, a wide one hisses
  float NoiseDecay = 0.05f;  // seconds until the noise has died away
};

struct Note {
  float Start = 0;  // seconds
  float Length = 0;
  float Frequency = 440;  // hertz
  float Volume = 1;
  float Pan = 0;  // -1 left to 1 right
  float Room = 1;  // share of the note that gets an echo
};

// Samples, as they are stored and played.
struct Pcm {
  static constexpr int Rate = 44100;  // samples a second
  int Channels = 1;
  bool Thin = false;  // half the usual rate
  std::vector<std::int16_t> Samples;  // left and right in turn, when there are two

  int OwnRate() const { return Thin ? Rate / 2 : Rate; }
  std::size_t FrameSize() const { return Channels * sizeof(std::int16_t); }  // bytes
  float Length() const { return static_cast<float>(Samples.size()) / static_cast<float>(OwnRate() * Channels); }
};

// Adds notes to a piece of sound. In a loop, notes that ring past its end go on at its start.
class Synth {
 public:
  Synth(float seconds, int channels, bool loop);

  void Play(const Voice& voice, const Note& note);
  void Thin();  // halves the rate; nothing above 10 kHz is left
  void AddRoom(float loudness, float seconds);  // adds an echo to all notes so far; seconds until it has died away
  // Volume 1 is the loudest without clipping. Drive compresses: it lowers the peaks against the rest.
  Pcm Finish(float volume = 1, float drive = 0) const;

  static float TimeToDie(const Voice& voice, const Note& note);  // from the note's start, seconds

 private:
  void Add(std::size_t at, float left, float right, float room);

  int channels_;
  bool loop_, thin_ = false;
  std::size_t length_;
  std::vector<float> sum_, toRoom_;
};

}  // namespace engine
