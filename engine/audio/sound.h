#pragma once
#include <cstdint>
#include <memory>
#include <span>
#include <vector>

#include "engine/audio/sound_source.h"
#include "engine/math/vector.h"

struct ALCdevice_struct;
struct ALCcontext_struct;

namespace engine {

class Limiter;
class SoundStream;
class Speakers;

// All that sounds at this moment. Goes to the speakers; without a window or a device the game's clock mixes it, so that
// sounds last as long as they should.
class Sound {
 public:
  static constexpr int MixedRate = 22050;  // samples a second of Mixed
  Sound();
  ~Sound();

  void SetPaused(bool paused) { paused_ = paused; }  // everything: the game has left the screen
  void Update();  // once a frame, when everything has found its place

  // What the game's clock mixed in the latest frame, left and right in turn. Empty while a device plays, and in
  // silence.
  std::span<const std::int16_t> Mixed() const { return mixed_; }
  int Sounding() const;  // how many sounds play now

 private:
  friend class SoundSource;
  friend class SoundListener;
  friend class SoundClip;

  struct Heard {
    Vec3 Direction{0};
    float Volume = -1, Pitch = 1, Brightness = 1;
    bool Loops = false;
    bool operator==(const Heard&) const = default;
  };
  struct Playing {
    unsigned Id = 0;  // of the device
    std::unique_ptr<SoundStream> Stream = {};  // of a long clip
    Ref<SoundSource> Source;
    Ref<SoundClip> Clip;
    float Volume = 1;
    float Pitch = 1, Pan = 0;  // of one-shots: a later one may sound another way
    bool OneShot = false, Paused = false;
    int Layer = -1;  // of its source's clip
    std::uint64_t Began = 0;  // frame
    float Alone = 0;  // how loud it would be if nothing else had begun with it
    Heard Last = {};  // what the device was told
  };
  static constexpr std::size_t Most = 48;  // at once; the oldest one-shot makes room

  void Play(SoundSource& source);
  void PlayOneShot(SoundSource& source, const Ref<SoundClip>& clip, float volume);
  void Pause(const SoundSource& source);
  std::vector<unsigned> SetPaused(const SoundSource& source, bool paused);  // the ids that this changes
  void Stop(const SoundSource& source);
  void StopAll(const SoundSource& source);  // its one-shots too
  bool IsPlaying(const SoundSource& source) const;
  float LoudnessOf(const SoundSource& source) const;
  void Forget(const SoundClip& clip);

  bool Open();
  unsigned BufferOf(const SoundClip& clip) const;
  std::size_t PlaceOf(const SoundSource& source) const;  // of its clip; the number of all when it does not play
  unsigned Begin(Playing playing);  // its id, to be started; 0 when there is no room
  void End(std::size_t place);
  static bool Ended(const Playing& playing);
  void FeedStreams();
  void Place(Playing& playing) const;
  float ShareOf(const Playing& playing) const;  // of its loudness
  void Render(std::span<float> samples);
  void Mix();

  ALCdevice_struct* device_ = nullptr;
  ALCcontext_struct* context_ = nullptr;
  std::unique_ptr<Limiter> limiter_;
  std::unique_ptr<Speakers> speakers_;  // null without a window
  bool opened_ = false, paused_ = false, pausedSpeakers_ = false;
  unsigned filter_ = 0;
  std::vector<Playing> playing_;  // in the order in which they began
  std::vector<unsigned> free_;
  Ref<SoundListener> listener_;
  double toMix_ = 0;  // seconds
  std::vector<float> rendered_;
  std::vector<std::int16_t> mixed_;
};

inline constinit Sound* sound = nullptr;

}  // namespace engine
