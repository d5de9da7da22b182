#pragma once
#include <cstdint>
#include <vector>

#include "engine/math/vector.h"

namespace engine {

template <class T>
class TypeBuilder;

// What a sound is made of: tones that ring, and a band of noise. A struck bar, a flute, a whoosh, a thud.
struct Voice {
  static void Describe(TypeBuilder<Voice>& type);

  std::vector<Vec3> Partials;  // one tone each: times the note's frequency, loudness, seconds until it has died away
  bool Held = false;  // dies away only after the note's end, like a flute, not from its start, like a struck bar
  float Attack = 0.002f;  // seconds until a note is fully there: longer is softer
  float Bend = 0;  // semitones above the note at which the pitch starts
  float BendTime = 0.05f;  // seconds until the pitch has come down to the note
  float Vibrato = 0;  // semitones up and down, 5.5 times a second; a player takes a moment to begin with it
  float Noise = 0;  // loudness of the noise
  Vec2 NoiseBand{2000, 2000};  // hertz: where the noise is at its start and where it ends up
  float NoiseWidth = 1;  // octaves or so: less whistles, more hisses
  float NoiseDecay = 0.05f;  // seconds until the noise has died away
};

struct Note {
  float Start = 0;  // seconds
  float Length = 0;
  float Frequency = 440;  // hertz
  float Volume = 1;
  float Pan = 0;  // -1 left to 1 right
  float Room = 1;  // how much of it the room answers
};

// Sound as it is stored and played.
struct Pcm {
  static constexpr int Rate = 44100;  // samples a second
  int Channels = 1;
  bool Thin = false;  // holds every second sample only
  std::vector<std::int16_t> Samples;  // left and right in turn, when there are two

  int OwnRate() const { return Thin ? Rate / 2 : Rate; }
  std::size_t FrameSize() const { return Channels * sizeof(std::int16_t); }  // bytes
  float Length() const { return static_cast<float>(Samples.size()) / static_cast<float>(OwnRate() * Channels); }
};

// Draws notes into a stretch of sound. What rings past the end of a loop goes on at its start.
class Synth {
 public:
  Synth(float seconds, int channels, bool loop);

  void Play(const Voice& voice, const Note& note);
  void Thin();  // half the samples: what lies above 10 kHz is lost
  void AddRoom(float loudness, float seconds);  // the echo over all that was played so far, until it has died away
  // Volume 1 is as loud as it can be without clipping. Drive presses the peaks down and lifts the rest.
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
