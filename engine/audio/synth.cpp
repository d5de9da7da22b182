/*
 * Builds sound by adding up decaying sine waves and filtered noise. Play adds each note to sum_,
 * and the share that gets an echo to toRoom_. AddRoom has to follow the last Play, because it
 * reads toRoom_, and Thin has to follow AddRoom: it halves sum_ but leaves length_ as it is.
 * Finish scales the sum to its peak and turns it into 16-bit samples. In a loop, what rings past
 * the end is added at the start.
 */
#include "engine/audio/synth.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <complex>

namespace engine {
namespace {

constexpr std::size_t Block = 64;  // samples for which envelope and pitch are reckoned once
constexpr float BlockSeconds = static_cast<float>(Block) / Pcm::Rate;
constexpr float DiedAway = 6.9f;  // e^-6.9 is 60 dB down

// Rises evenly during Attack, stays until Hold, then falls by 60 dB in Decay seconds. Halfway
// through Decay it is at e^-3.45, about 0.03.
struct Envelope {
  float Attack, Hold, Decay;
  float At(float seconds) const {
    const float rise = seconds < Attack ? seconds / Attack : 1;
    return rise * std::exp(-DiedAway * std::max(0.f, seconds - Hold) / Decay);
  }
};

Envelope EnvelopeOf(const Voice& voice, const Note& note, float decay) {
  // The lower limits prevent a division by zero. A voice that is not held fades from the end of
  // its attack, however long the note is.
  return {std::max(voice.Attack, 0.0005f), voice.Held ? note.Length : voice.Attack, std::max(decay, 0.005f)};
}

float PitchAt(const Voice& voice, float seconds) {
  // Bend and Vibrato are in semitones: a Bend of 12 starts an octave up, and less than 2 percent
  // of it is left after BendTime. The vibrato takes half a second to reach its full depth.
  const float bend = voice.Bend * std::exp(-4 * seconds / std::max(voice.BendTime, 0.001f));
  const float vibrato = voice.Vibrato * std::min(1.f, 2 * seconds);
  return std::exp2((bend + vibrato * std::sin(2 * Pi * 5.5f * seconds)) / 12);
}

// A band-pass filter; Tune may move it between two samples.
class Band {
 public:
  void Tune(float hertz, float width) {
    // The upper limit stays clear of half the sample rate, where the tangent grows without bound.
    // The filter's state is left alone, so tuning between samples does not click.
    g_ = std::tan(Pi * std::clamp(hertz, 20.f, 0.45f * Pcm::Rate) / Pcm::Rate);
    k_ = std::clamp(width, 0.05f, 4.f);
    a_ = 1 / (1 + g_ * (g_ + k_));
  }
  float Next(float in) {
    const float band = a_ * (low_ + g_ * (in - high_));
    const float rest = high_ + g_ * band;
    low_ = 2 * band - low_;
    high_ = 2 * rest - high_;
    // The factor k_ gives the middle of the band the same loudness at any width.
    return k_ * band;
  }

 private:
  float g_ = 0, k_ = 1, a_ = 1, low_ = 0, high_ = 0;
};

struct Hiss {
  // Must not start at 0, since shifts and exclusive ors would then yield 0 forever.
  std::uint32_t State;
  float Next() {
    State ^= State << 13;
    State ^= State >> 17;
    State ^= State << 5;
    return static_cast<float>(State) / 2147483648.f - 1;
  }
};

}  // namespace

Synth::Synth(float seconds, int channels, bool loop)
    : channels_(channels),
      loop_(loop),
      length_(std::max<std::size_t>(1, static_cast<std::size_t>(seconds * Pcm::Rate))),
      sum_(length_ * static_cast<std::size_t>(channels)),
      toRoom_(sum_.size()) {}

void Synth::Add(std::size_t at, float left, float right, float room) {
  if (at >= length_) {
    if (!loop_) return;
    at %= length_;
  }
  if (channels_ == 1) {
    sum_[at] += left + right;
    toRoom_[at] += room * (left + right);
  } else {
    sum_[2 * at] += left;
    sum_[2 * at + 1] += right;
    toRoom_[2 * at] += room * left;
    toRoom_[2 * at + 1] += room * right;
  }
}

// Has to agree with the envelopes that Play uses, or Draw would make the clip too short for its
// last notes. The z of a partial is its decay.
float Synth::TimeToDie(const Voice& voice, const Note& note) {
  float decay = voice.Noise > 0 ? voice.NoiseDecay : 0;
  for (const Vec3& partial : voice.Partials) decay = std::max(decay, partial.z);
  return (voice.Held ? note.Length : voice.Attack) + decay;
}

void Synth::Play(const Voice& voice, const Note& note) {
  const auto start = static_cast<std::size_t>(std::max(0.f, note.Start) * Pcm::Rate);
  // Keeps the power equal at any pan: 0 gives both sides 0.71, 1 gives the left 0 and the right 1.
  const float left = note.Volume * std::sqrt((1 - note.Pan) / 2), right = note.Volume * std::sqrt((1 + note.Pan) / 2);
  const auto draw = [&](const Envelope& envelope, float loudness, auto&& prepare, auto&& next) {
    const auto blocks = static_cast<std::size_t>((envelope.Hold + envelope.Decay) / BlockSeconds) + 1;
    float level = 0;
    for (std::size_t block = 0; block < blocks; ++block) {
      const float seconds = static_cast<float>(block) * BlockSeconds;
      // The level glides in 64 small steps to the envelope's value at the end of the block; a jump
      // at each block would be heard as a buzz.
      const float step = (loudness * envelope.At(seconds + BlockSeconds) - level) / Block;
      prepare(seconds);
      for (std::size_t i = 0; i < Block; ++i) {
        const float value = next() * (level += step);
        Add(start + block * Block + i, value * left, value * right, note.Room);
      }
    }
  };

  for (const Vec3& partial : voice.Partials) {
    const float frequency = note.Frequency * partial.x;
    // Above half the sample rate a partial would fold back as a wrong, lower tone.
    if (frequency > 0.45f * Pcm::Rate) continue;
    std::complex<float> turning{1, 0}, turn;
    draw(
        EnvelopeOf(voice, note, partial.z), partial.y,
        [&](float seconds) {
          // Each sample turns this number by a small angle, and its imaginary part is the sine.
          // Rounding slowly changes its length, so each block sets it back to 1.
          turning /= std::abs(turning);
          turn = std::polar(1.f, 2 * Pi * frequency * PitchAt(voice, seconds) / Pcm::Rate);
        },
        [&] {
          turning = {turning.real() * turn.real() - turning.imag() * turn.imag(),
                     turning.real() * turn.imag() + turning.imag() * turn.real()};
          return turning.imag();
        });
  }
  if (voice.Noise <= 0) return;
  const Envelope envelope = EnvelopeOf(voice, note, voice.NoiseDecay);
  const float length = envelope.Hold + envelope.Decay;
  Band band;
  // Another seed for each start, or equal strokes would sound like a machine.
  Hiss hiss{2463534242u ^ static_cast<std::uint32_t>(start)};
  draw(
      envelope, voice.Noise,
      [&](float seconds) {
        const float way = std::min(1.f, seconds / length);
        // Moves by equal ratios, as the ear hears pitch: from 200 to 800 hertz it passes 400
        // halfway. Both ends must be above 0.
        band.Tune(voice.NoiseBand.x * std::pow(voice.NoiseBand.y / voice.NoiseBand.x, way), voice.NoiseWidth);
      },
      [&] { return band.Next(hiss.Next()); });
}

void Synth::AddRoom(float loudness, float seconds) {
  if (loudness <= 0) return;
  // A feedback delay network of eight lines, with a low-pass in each.
  constexpr std::array<std::size_t, 8> Lengths{1237, 1559, 1931, 2347, 2903, 3329, 3847, 4409};
  constexpr std::size_t Lines = Lengths.size();
  std::array<std::vector<float>, Lines> lines;
  std::array<float, Lines> left{}, dark{}, out{};
  for (std::size_t i = 0; i < Lines; ++i) {
    lines[i].resize(Lengths[i]);
    // What a line keeps at each round, so that all lose 60 dB in `seconds`. A line as long as a
    // tenth of that time keeps about half.
    left[i] = std::exp(-DiedAway * static_cast<float>(Lengths[i]) / (seconds * Pcm::Rate));
  }
  const auto channels = static_cast<std::size_t>(channels_);
  // The first pass over a loop only fills the lines, so that its start has the echo of its end.
  for (std::size_t pass = loop_ ? 0 : 1; pass < 2; ++pass) {
    for (std::size_t at = 0; at < length_; ++at) {
      float all = 0;
      // All eight outputs are read before any line is written, because each line's input needs
      // their sum.
      for (std::size_t i = 0; i < Lines; ++i) all += out[i] = lines[i][(pass * length_ + at) % Lengths[i]];
      for (std::size_t i = 0; i < Lines; ++i) {
        // Taking a quarter of the sum from each output spreads the echo over all lines without
        // adding energy. The factor 0.6 is the low-pass, through which high tones die sooner.
        dark[i] += 0.6f * ((out[i] - all * 2 / Lines) * left[i] - dark[i]);
        // In stereo, even lines serve the left side and odd ones the right; in mono all serve the
        // one channel.
        lines[i][(pass * length_ + at) % Lengths[i]] = toRoom_[at * channels + i % channels] + dark[i];
      }
      if (pass == 0) continue;
      for (std::size_t i = 0; i < Lines; ++i) sum_[at * channels + i % channels] += loudness * out[i] / 4;
    }
  }
}

void Synth::Thin() {
  constexpr int Reach = 23;
  std::array<float, Reach + 1> weights{0.5f};  // a half-band low-pass: every second weight but the first is 0
  for (int i = 1; i <= Reach; i += 2) {
    // The window falls to 0 just beyond Reach, so the filter does not end abruptly.
    const float window = 0.5f + 0.5f * std::cos(Pi * static_cast<float>(i) / (Reach + 1));
    weights[static_cast<std::size_t>(i)] = (i % 4 == 1 ? 1 : -1) * window / (Pi * static_cast<float>(i));
  }
  const auto channels = static_cast<std::size_t>(channels_);
  // Half the frames; the last one of an odd length is dropped.
  std::vector<float> thin(length_ / 2 * channels);
  const auto sample = [&](std::size_t at, int away, std::size_t channel) {
    // `away` may be negative: adding length_ keeps the unsigned sum from wrapping.
    const std::size_t from = at + length_ + static_cast<std::size_t>(away);
    // Valid positions lie from length_ up to twice length_. With 100 frames, 3 before the first
    // gives 97: frame 97 in a loop, silence otherwise.
    return loop_ || (from >= length_ && from < 2 * length_) ? sum_[from % length_ * channels + channel] : 0;
  };
  for (std::size_t i = 0; i < thin.size(); ++i) {
    // In stereo, i = 5 is the right channel of old frame 4.
    const std::size_t at = i / channels * 2, channel = i % channels;
    thin[i] = weights[0] * sample(at, 0, channel);
    for (int away = 1; away <= Reach; away += 2) {
      thin[i] += weights[static_cast<std::size_t>(away)] * (sample(at, away, channel) + sample(at, -away, channel));
    }
  }
  sum_ = std::move(thin);
  thin_ = true;
}

Pcm Synth::Finish(float volume, float drive) const {
  // Above 0, so that a silent clip does not divide by zero.
  float peak = 1e-6f;
  for (const float value : sum_) peak = std::max(peak, std::abs(value));
  Pcm pcm{channels_, thin_, {}};
  pcm.Samples.reserve(sum_.size());
  for (const float value : sum_) {
    // Both ways bring the peak to 1. With a drive of 2, a value at half the peak rises to about
    // 0.79.
    const float shaped = drive > 0 ? std::tanh(drive * value / peak) / std::tanh(drive) : value / peak;
    // At volume 1 the peak is 30000, a little below the 16-bit limit of 32767.
    pcm.Samples.push_back(static_cast<std::int16_t>(std::lround(shaped * volume * 30000)));
  }
  // Cuts off the inaudible end of the sound, which would keep an OpenAL source busy.
  const auto channels = static_cast<std::size_t>(channels_);
  while (!loop_ && pcm.Samples.size() > channels && std::abs(pcm.Samples.back()) < 12) {
    pcm.Samples.resize(pcm.Samples.size() - channels);
  }
  return pcm;
}

}  // namespace engine
