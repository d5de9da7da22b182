/*
 * Mixes the sounds of all sources with OpenAL, which renders into memory through a loopback
 * device. Voices come from a fixed pool: Begin moves one from free_ to playing_, and End gives it
 * back. Play, Pause and Stop act on the voices of a source; once a frame, Update ends finished
 * voices, feeds the streams and has Place set volume, direction and pitch. Render draws the mix
 * through the limiter, on the speakers' thread if there are speakers; otherwise Update calls Mix,
 * which leaves the samples in mixed_.
 */
#include "engine/audio/sound.h"

#define AL_ALEXT_PROTOTYPES
#include <AL/al.h>
#include <AL/alc.h>
#include <AL/alext.h>
#include <AL/efx.h>

#include <algorithm>
#include <cmath>
#include <cstdlib>
#include <utility>

#include "engine/audio/limiter.h"
#include "engine/audio/sound_mixer.h"
#include "engine/audio/sound_stream.h"
#include "engine/audio/speakers.h"
#include "engine/log/log.h"
#include "engine/loop/time.h"
#include "engine/objects/scene_object.h"
#include "engine/rendering/screen.h"

namespace engine {
namespace {

// 0 decibels give 1, -20 give 0.1.
float Loudness(float decibels) { return std::pow(10.f, decibels / 20); }

}  // namespace

// Called at the first sound, not at the start: most tests and measurements play none.
bool Sound::Open() {
  if (opened_) return context_;
  // Set before the attempt, so a failure is logged once and not tried again: from then on the null
  // context_ answers false.
  opened_ = true;
  if (screen) speakers_ = Speakers::Find();
  const int rate = speakers_ ? speakers_->Rate() : MixedRate;
  setenv("ALSOFT_DRIVERS", "null", 0);  // OpenAL only mixes: it need not look for a sound card
  device_ = alcLoopbackOpenDeviceSOFT(nullptr);
  // clang-format off
  const int stereo[] = {ALC_FREQUENCY, rate, ALC_FORMAT_CHANNELS_SOFT, ALC_STEREO_SOFT, ALC_FORMAT_TYPE_SOFT, ALC_FLOAT_SOFT,
                        ALC_HRTF_SOFT, ALC_FALSE, ALC_OUTPUT_LIMITER_SOFT, ALC_FALSE,
                        ALC_MAX_AUXILIARY_SENDS, 0,  // unused, they take megabytes
                        0};
  // clang-format on
  context_ = device_ ? alcCreateContext(device_, stereo) : nullptr;
  if (!context_) {
    LogError("No sound: it cannot be mixed");
    return false;
  }
  alcMakeContextCurrent(context_);
  alDistanceModel(AL_NONE);  // Place reckons with the distance
  alGenFilters(1, &filter_);
  alFilteri(filter_, AL_FILTER_TYPE, AL_FILTER_LOWPASS);
  free_.resize(Most);
  alGenSources(Most, free_.data());
  for (const unsigned id : free_)
    alSourcef(id, AL_MAX_GAIN, 4);  // OpenAL's limit of 1 would undo groups that turn sounds up
  // Has to exist before the speakers begin, as Render uses it on their thread.
  limiter_ = std::make_unique<Limiter>(rate);
  if (speakers_) speakers_->Begin([this](std::span<float> samples) { Render(samples); });
  return true;
}

Sound::Sound() = default;
Sound::~Sound() {
  speakers_.reset();  // ends the speakers' thread, which uses everything that is freed below
  while (!playing_.empty()) End(playing_.size() - 1);
  // End needed the context for its calls; now it must be released, as a context should not be
  // destroyed while it is current.
  alcMakeContextCurrent(nullptr);
  if (context_) alcDestroyContext(context_);
  if (device_) alcCloseDevice(device_);
}

unsigned Sound::BufferOf(const SoundClip& clip) const {
  // The buffer is made at the first use and kept in the clip, so all its voices share one copy
  // until Forget deletes it.
  if (clip.buffer_ != 0) return clip.buffer_;
  const Pcm& pcm = clip.Samples();
  alGenBuffers(1, &clip.buffer_);
  alBufferData(clip.buffer_, pcm.Channels == 1 ? AL_FORMAT_MONO16 : AL_FORMAT_STEREO16, pcm.Samples.data(),
               static_cast<ALsizei>(pcm.Samples.size() * sizeof(pcm.Samples[0])), pcm.OwnRate());
  if (clip.hasNotes_) clip.samples_ = {};  // OpenAL has a copy
  return clip.buffer_;
}

void Sound::Forget(const SoundClip& clip) {
  // OpenAL does not delete a buffer that a source still uses, so the voices of the clip end first.
  // The loop runs backwards because End erases from playing_.
  for (std::size_t i = playing_.size(); i-- > 0;) {
    if (playing_[i].Clip.EvenDestroyed() == &clip) End(i);
  }
  if (clip.buffer_ != 0) alDeleteBuffers(1, &clip.buffer_);
  clip.buffer_ = 0;
}

// ---- called by sources ----

std::size_t Sound::PlaceOf(const SoundSource& source) const {
  // One-shots do not count here: Pause, Stop and IsPlaying leave them alone. If nothing is found
  // the result is playing_.size(), which the callers test for.
  const auto found = std::find_if(playing_.begin(), playing_.end(),
                                  [&](const Playing& p) { return !p.OneShot && p.Source.EvenDestroyed() == &source; });
  return static_cast<std::size_t>(found - playing_.begin());
}

std::vector<unsigned> Sound::SetPaused(const SoundSource& source, bool paused) {
  std::vector<unsigned> changed;
  for (Playing& playing : playing_) {
    // Voices already in the wanted state are left out of the result. Play relies on this: an empty
    // list tells it that there was nothing to resume.
    if (playing.OneShot || playing.Source.EvenDestroyed() != &source || playing.Paused == paused) continue;
    playing.Paused = paused;
    changed.push_back(playing.Id);
  }
  return changed;
}

// The clip and its layers start and pause in one call. In several calls a mix could fall between them and put the
// layers out of step.
void Sound::Play(SoundSource& source) {
  std::vector<unsigned> voices = SetPaused(source, false);
  // Nothing was paused, so the clip begins from its start, even if it is playing already.
  if (voices.empty()) {
    Stop(source);
    if (!source.Clip) return;
    const auto begin = [&](Playing playing) {
      if (const unsigned id = Begin(std::move(playing))) voices.push_back(id);
    };
    begin({.Source = &source, .Clip = source.Clip});
    // The index counts empty layers, too, so it fits LayerVolume. A layer with volume 0 begins as
    // well, and is in step when it is turned up later.
    for (int i = 0; const Ref<SoundClip>& layer : source.Clip->Layers()) {
      if (layer) begin({.Source = &source, .Clip = layer, .Volume = source.LayerVolume(i), .Layer = i});
      ++i;
    }
  }
  alSourcePlayv(static_cast<ALsizei>(voices.size()), voices.data());
}

void Sound::PlayOneShot(SoundSource& source, const Ref<SoundClip>& clip, float volume) {
  if (!clip) return;
  // Pitch and pan are copied and stay as they are now for this sound. The source's volume, group
  // and position still act on it in each frame, through Place.
  const unsigned id = Begin(
      {.Source = &source, .Clip = clip, .Volume = volume, .Pitch = source.Pitch, .Pan = source.Pan, .OneShot = true});
  if (id) alSourcePlay(id);
}

void Sound::Pause(const SoundSource& source) {
  const std::vector<unsigned> voices = SetPaused(source, true);
  alSourcePausev(static_cast<ALsizei>(voices.size()), voices.data());
}

void Sound::Stop(const SoundSource& source) {
  // Looks again after each End, since erasing moves the places of the voices behind it.
  for (std::size_t place; (place = PlaceOf(source)) < playing_.size();) End(place);
}

void Sound::StopAll(const SoundSource& source) {
  for (std::size_t i = playing_.size(); i-- > 0;) {
    if (playing_[i].Source.EvenDestroyed() == &source) End(i);
  }
}

bool Sound::IsPlaying(const SoundSource& source) const {
  const std::size_t place = PlaceOf(source);
  return place < playing_.size() && !playing_[place].Paused && !Ended(playing_[place]);
}

// Returns 0 if no voice could be had. The voice is set up but silent until the caller starts it,
// so that several can start together.
unsigned Sound::Begin(Playing playing) {
  if (!Open()) return 0;
  if (free_.empty()) {
    // New voices are added at the end of playing_, so the first one-shot found is the oldest, and
    // it gives way. If only clips and layers play, the new sound is dropped.
    const auto oldest = std::find_if(playing_.begin(), playing_.end(), [](const Playing& p) { return p.OneShot; });
    if (oldest == playing_.end()) return 0;
    End(static_cast<std::size_t>(oldest - playing_.begin()));
  }
  playing.Id = free_.back();
  free_.pop_back();
  // Only long clips of a source are streamed. Once a one-shot has put the whole clip into a
  // buffer, that buffer is used here as well.
  if (!playing.OneShot && playing.Clip->buffer_ == 0 && playing.Clip->IsLong()) {
    playing.Stream = std::make_unique<SoundStream>(*playing.Clip, playing.Id, playing.Source->Loop);
  } else {
    alSourcei(playing.Id, AL_BUFFER, static_cast<ALint>(BufferOf(*playing.Clip)));
  }
  playing.BeganInFrame = Time::Frame();
  // Before the voice starts, or it would be heard at first with the settings of the last sound
  // that used it. BeganInFrame has to be set by now, as ShareOf compares it.
  Place(playing);
  playing_.push_back(std::move(playing));
  return playing_.back().Id;
}

void Sound::End(std::size_t place) {
  const unsigned id = playing_[place].Id;
  // OpenAL refuses to change the buffer of a playing source, so the voice stops first. It lets go
  // of its buffers before erase destroys the stream.
  alSourceStop(id);
  alSourcei(id, AL_BUFFER, 0);
  free_.push_back(id);
  playing_.erase(playing_.begin() + static_cast<std::ptrdiff_t>(place));
}

static bool HasStopped(unsigned voice) {
  ALint state = AL_STOPPED;
  alGetSourcei(voice, AL_SOURCE_STATE, &state);
  return state == AL_STOPPED;
}
bool Sound::Ended(const Playing& playing) {
  // A streamed voice also stops when it has run out of data too early; it has ended only if the
  // stream has no more.
  return HasStopped(playing.Id) && !(playing.Stream && playing.Stream->HasMore());
}

float Sound::LoudnessOf(const SoundSource& source) const {
  // The root mean square of the next thirtieth of a second, 1470 frames at 44100 hertz. Voices add
  // their power, so two equally loud ones come out as 1.41 times one, and the result is held at 1.
  float power = 0;
  for (const Playing& playing : playing_) {
    if (playing.Source.Get() != &source || !playing.Clip || playing.Paused || Ended(playing)) continue;
    const Pcm& pcm = playing.Clip->Samples();
    ALint frame = 0;
    ALfloat gain = 0;
    alGetSourcei(playing.Id, AL_SAMPLE_OFFSET, &frame);
    // OpenAL counts from the start of its queue; First makes that a place in the whole clip.
    if (playing.Stream) frame += static_cast<ALint>(playing.Stream->First());
    alGetSourcef(playing.Id, AL_GAIN, &gain);
    const auto first = std::min(static_cast<std::size_t>(frame * pcm.Channels), pcm.Samples.size());
    const auto last = std::min(first + static_cast<std::size_t>(pcm.OwnRate() / 30 * pcm.Channels), pcm.Samples.size());
    float sum = 0;
    for (std::size_t i = first; i < last; ++i) sum += std::pow(gain * pcm.Samples[i] / 32768.f, 2.f);
    power += sum / static_cast<float>(std::max<std::size_t>(last - first, 1));
  }
  return std::min(std::sqrt(power), 1.f);
}

int Sound::Sounding() const {
  return static_cast<int>(
      std::count_if(playing_.begin(), playing_.end(), [](const Playing& p) { return !p.Paused && !Ended(p); }));
}

// ---- once a frame ----

void Sound::FeedStreams() {
  // Only noted in the loop: Stop and Play change playing_, which would break the loop over it.
  Ref<SoundSource> starved;
  for (Playing& playing : playing_) {
    if (!playing.Stream) continue;
    playing.Stream->Feed(playing.Source->Loop);
    if (!playing.Paused && HasStopped(playing.Id) && playing.Stream->HasMore()) starved = playing.Source;
  }
  if (!starved) return;
  // After a frame of several seconds the stream has run out of data, and the layers are out of step: the clip and its
  // layers start again.
  Stop(*starved);
  Play(*starved);
}

void Sound::Update() {
  if (!context_) return;
  if (speakers_ && std::exchange(pausedSpeakers_, paused_) != paused_) speakers_->SetPaused(paused_);
  for (std::size_t i = playing_.size(); i-- > 0;) {
    // Voices whose source is gone end here, so everything below may use playing.Source without a
    // test.
    if (!playing_[i].Source || Ended(playing_[i])) End(i);
  }
  FeedStreams();
  // A loop of its own, so that each group with a voice has been told before the first
  // UpdateDucking.
  for (const Playing& playing : playing_) {
    if (playing.Source->Group) playing.Source->Group->NotePlaying();
  }
  for (Playing& playing : playing_) {
    if (playing.Source->Group) playing.Source->Group->UpdateDucking();
    if (playing.Layer >= 0) {
      // With a LayerTime of 2 seconds and frames of 0.02 the volume moves by 0.01 a frame. The
      // lower bound keeps a LayerTime of 0 from dividing by zero.
      const float step = Time::UnscaledDelta() / std::max(playing.Source->LayerTime, 0.001f);
      playing.Volume = MoveTowards(playing.Volume, playing.Source->LayerVolume(playing.Layer), step);
    }
    Place(playing);
  }
  if (!speakers_) Mix();
}

// Six coins taken in one frame would be a bang. Sounds of the same clip that begin in the same frame share the power
// that one of them has alone.
float Sound::ShareOf(const Playing& playing) const {
  // Six equal sounds of volume 1 have a power of 6, so each gets 1 / sqrt(6), about 0.41, and
  // their powers add up to 1 again. If all are silent the share is 1, as there is nothing to
  // divide by.
  float power = playing.Alone * playing.Alone;
  for (const Playing& other : playing_) {
    if (&other == &playing || other.BeganInFrame != playing.BeganInFrame || other.Clip != playing.Clip) continue;
    power += other.Alone * other.Alone;
  }
  return power > 0 ? playing.Alone / std::sqrt(power) : 1;
}

// OpenAL pans only. The fall-off with distance is reckoned here, for a sound may be partly flat (SpatialBlend).
void Sound::Place(Playing& playing) const {
  const SoundSource& source = *playing.Source;
  const float pan = std::clamp(playing.OneShot ? playing.Pan : source.Pan, -1.f, 1.f);
  // A direction of length 1 in front of the listener: a pan of 0.6 gives 0.6 to the side and 0.8
  // ahead.
  Vec3 direction{pan, 0, std::sqrt(1 - pan * pan)};
  float volume = source.Volume * playing.Volume;
  if (source.SpatialBlend > 0 && listener_) {
    const Vec3 there = listener_->Owner().LocalPoint(source.Owner().Position());
    const float distance = Length(there);
    // Falls from 1 at NearDistance to 0 at FarDistance and is squared below. With 2 and 10, a
    // distance of 6 leaves 0.5, so a quarter of the volume; a SpatialBlend of 0.5 makes that
    // 0.625.
    const float left =
        1 - std::clamp((distance - source.NearDistance) / (source.FarDistance - source.NearDistance), 0.f, 1.f);
    const float blend = std::min(source.SpatialBlend, 1.f);
    volume *= Lerp(1, left * left, blend);
    // Closer than NearDistance the vector is shorter than 1, so the flat direction weighs more in
    // the blend. Right at the listener there is no direction to take, and the pan stays.
    if (distance > 0.01f) direction = Lerp(direction, there / std::max(distance, source.NearDistance), blend);
  }
  float brightness = 1;
  if (source.Group) {
    volume *= Loudness(source.Group->Decibels());
    brightness = source.Group->Brightness();
  }
  // Stored before ShareOf is called, which reads it here and for the other voices.
  playing.Alone = std::max(volume, 0.f);
  // A stream never loops in OpenAL, which would repeat only what is queued; Feed gets the source's
  // Loop instead. Pitch stays above 0, as OpenAL demands.
  const Heard now{.Direction = direction,
                  .Volume = playing.Alone * ShareOf(playing),
                  .Pitch = std::max(playing.OneShot ? playing.Pitch : source.Pitch, 0.01f),
                  .Brightness = std::clamp(brightness, 0.f, 1.f),
                  .Loops = source.Loop && !playing.OneShot && !playing.Stream};
  if (std::exchange(playing.Last, now) == now) return;  // most voices do not change, and each call of OpenAL costs time
  const unsigned id = playing.Id;
  alSourcei(id, AL_SOURCE_RELATIVE, AL_TRUE);
  // OpenAL looks along negative z, so z changes its sign. The position is relative to the
  // listener, which never has to be moved.
  alSource3f(id, AL_POSITION, direction.x, direction.y, -direction.z);
  alSourcef(id, AL_GAIN, now.Volume);
  alSourcef(id, AL_PITCH, now.Pitch);
  alSourcei(id, AL_LOOPING, now.Loops);
  // One filter serves all voices: OpenAL copies its values when it is attached, so it is set right
  // before that. At full brightness the voice goes without.
  alFilterf(filter_, AL_LOWPASS_GAINHF, now.Brightness);
  alSourcei(id, AL_DIRECT_FILTER, now.Brightness < 1 ? static_cast<ALint>(filter_) : AL_FILTER_NULL);
}

// On the speakers' thread, if there are any.
void Sound::Render(std::span<float> samples) {
  // OpenAL counts frames, each a left and a right sample.
  alcRenderSamplesSOFT(device_, samples.data(), static_cast<ALCsizei>(samples.size() / 2));
  limiter_->Process(samples);
}

void Sound::Mix() {
  mixed_.clear();
  // Time that makes no whole frame is kept: if 100.4 are due, 100 are mixed and 0.4 waits for the
  // next call, so the mix does not fall behind the clock.
  toMix_ += paused_ ? 0 : Time::UnscaledDelta();
  const auto count = static_cast<std::size_t>(toMix_ * MixedRate);
  toMix_ -= static_cast<double>(count) / MixedRate;
  // The time has been taken off already, so silence leaves mixed_ empty and is not made up for
  // when the next sound begins.
  if (playing_.empty() || count == 0) return;
  rendered_.resize(2 * count);
  Render(rendered_);
  for (const float sample : rendered_) mixed_.push_back(static_cast<std::int16_t>(std::lround(32767 * sample)));
}

}  // namespace engine
