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

// Mixes all sounds. With a window the speakers ask for the mix; without one the game's clock does, so that a test that
// runs faster than real time still hears every sound to its end.
class Sound {
 public:
  static constexpr int MixedRate = 22050;  // samples a second of Mixed
  Sound();
  ~Sound();

  void SetPaused(bool paused) { paused_ = paused; }  // pauses all sounds while the window is hidden
  void Update();  // once a frame, after objects and cameras have moved

  // The latest frame's samples, left and right in turn. Empty in silence, and with a window.
  std::span<const std::int16_t> Mixed() const { return mixed_; }
  int Sounding() const;  // voices that play now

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
    unsigned Id = 0;  // id of the OpenAL source
    std::unique_ptr<SoundStream> Stream = {};  // null for a short clip
    Ref<SoundSource> Source;
    Ref<SoundClip> Clip;
    float Volume = 1;
    float Pitch = 1, Pan = 0;  // a one-shot keeps the values that its source had at the start
    bool OneShot = false, Paused = false;
    int Layer = -1;  // index in the clip's layers; -1: the clip itself
    std::uint64_t BeganInFrame = 0;
    float Alone = 0;  // volume before ShareOf
    Heard Last = {};  // values that OpenAL has
  };
  static constexpr std::size_t Most = 48;  // voices at once; a new one ends the oldest one-shot

  void Play(SoundSource& source);
  void PlayOneShot(SoundSource& source, const Ref<SoundClip>& clip, float volume);
  void Pause(const SoundSource& source);
  std::vector<unsigned> SetPaused(const SoundSource& source, bool paused);  // ids of the voices that changed
  void Stop(const SoundSource& source);
  void StopAll(const SoundSource& source);  // stops the source's one-shots, too
  bool IsPlaying(const SoundSource& source) const;
  float LoudnessOf(const SoundSource& source) const;
  void Forget(const SoundClip& clip);

  bool Open();
  unsigned BufferOf(const SoundClip& clip) const;
  // Index in playing_ of the clip that the source plays; past the end when it plays none.
  std::size_t PlaceOf(const SoundSource& source) const;
  unsigned Begin(Playing playing);  // the id of its voice, which the caller starts; 0 without a free one
  void End(std::size_t place);
  static bool Ended(const Playing& playing);
  void FeedStreams();
  void Place(Playing& playing) const;
  // Factor for the volume of a sound, below 1 when the same clip began several times at once.
  float ShareOf(const Playing& playing) const;
  void Render(std::span<float> samples);
  void Mix();

  ALCdevice_struct* device_ = nullptr;
  ALCcontext_struct* context_ = nullptr;
  std::unique_ptr<Limiter> limiter_;
  std::unique_ptr<Speakers> speakers_;  // null without a window
  bool opened_ = false, paused_ = false, pausedSpeakers_ = false;
  unsigned filter_ = 0;
  std::vector<Playing> playing_;  // oldest first
  std::vector<unsigned> free_;
  Ref<SoundListener> listener_;
  double toMix_ = 0;  // seconds of game time that are not mixed yet
  std::vector<float> rendered_;
  std::vector<std::int16_t> mixed_;
};

inline constinit Sound* sound = nullptr;

}  // namespace engine
