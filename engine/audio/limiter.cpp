#include "engine/audio/limiter.h"

#include <algorithm>
#include <cmath>

#include "engine/math/vector.h"

namespace engine {
namespace {

constexpr std::size_t Taps = 12;  // samples from which a point between two of them is interpolated
constexpr std::size_t Between = 3;  // interpolated points between one sample and the next

// Weights of the samples around a place a quarter, a half or three quarters of the way from one to the next.
std::array<std::array<float, Taps>, Between> MakeWeights() {
  std::array<std::array<float, Taps>, Between> weights{};
  for (std::size_t place = 0; place < Between; ++place) {
    float sum = 0;
    for (std::size_t tap = 0; tap < Taps; ++tap) {
      const float away = static_cast<float>(tap) - Taps / 2.f + static_cast<float>(place + 1) / (Between + 1);
      const float window = 0.5f + 0.5f * std::cos(Pi * away / (Taps / 2.f + 0.5f));
      sum += weights[place][tap] = std::sin(Pi * away) / (Pi * away) * window;
    }
    for (float& weight : weights[place]) weight /= sum;
  }
  return weights;
}

}  // namespace

Limiter::Limiter(int rate) : rise_(1 - std::exp(-static_cast<float>(Block) / (0.15f * static_cast<float>(rate)))) {}

// The true peak: the highest level of the sample in the middle of the filter, and of three interpolated points between
// it and the next sample.
float Limiter::Peak() const {
  static const auto Weights = MakeWeights();
  const Frame& middle = Before(Taps / 2);
  float peak = std::max(std::abs(middle.Left), std::abs(middle.Right));
  for (const auto& weights : Weights) {
    Frame sum;
    for (std::size_t tap = 0; tap < Taps; ++tap) {
      sum.Left += weights[tap] * Before(tap).Left;
      sum.Right += weights[tap] * Before(tap).Right;
    }
    peak = std::max({peak, std::abs(sum.Left), std::abs(sum.Right)});
  }
  return peak;
}

// The gain at a border between two blocks is the lower of the two that they need. In between it changes linearly, so it
// is already down when a loud block begins.
void Limiter::BeginBlock() {
  const float risen = held_ + (1 - held_) * rise_;
  const float next = std::min(risen, peak_ > Ceiling ? Ceiling / peak_ : 1);
  from_ = to_;
  to_ = std::min(held_, next);
  held_ = next;
  peak_ = 0;
}

void Limiter::Process(std::span<float> samples) {
  constexpr std::size_t Delay = 2 * Block + Taps / 2;  // a peak is found half the taps late
  static_assert(Delay < Line);
  for (std::size_t i = 0; i + 1 < samples.size(); i += 2) {
    if (++now_ % Block == 0) BeginBlock();
    line_[now_ % Line] = {samples[i], samples[i + 1]};
    // Between quiet samples lies no loud peak: most of the time this saves the work.
    if (std::max(std::abs(samples[i]), std::abs(samples[i + 1])) > Ceiling / 2) loud_ = now_;
    if (now_ - loud_ < Taps) peak_ = std::max(peak_, Peak());
    const float volume = from_ + (to_ - from_) * static_cast<float>(now_ % Block) / Block;
    samples[i] = Before(Delay).Left * volume;
    samples[i + 1] = Before(Delay).Right * volume;
  }
}

}  // namespace engine
