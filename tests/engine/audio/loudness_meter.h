/*
 * Takes 16-bit samples in pairs of left and right through Add, which feeds two measurements at
 * once. For the peak, the latest samples of each side are interpolated at four places per sample.
 * For the loudness, each side passes a shelf and then a high-pass filter, and the power of both
 * sides is gathered into tenths of a second. TruePeak and Loudness only read these results and may
 * be asked at any time.
 */
#pragma once
#include <array>
#include <cmath>
#include <cstdint>
#include <numbers>
#include <span>
#include <utility>
#include <vector>

namespace engine {

// Measures a stereo mix as broadcasters do: loudness in LUFS, and the true peak, which may lie between two samples.
class LoudnessMeter {
 public:
  explicit LoudnessMeter(double rate) : rate_(rate) {
    shelf_ = {1681.974, 0.7071752, rate, 3.999843};
    highPass_ = {38.13547, 0.5003270, rate, 0};
    for (int i = 0; i < Between * Taps; ++i) {
      // A sinc curve under a window that falls to 0 at 12 samples from the centre. At whole
      // distances the sinc is 0 except in the middle, so place 0 gives back the sample itself.
      const double away = (i - Between * Taps / 2) / static_cast<double>(Between), turn = std::numbers::pi * away;
      weights_[i] = (away == 0 ? 1 : std::sin(turn) / turn) * (0.5 + 0.5 * std::cos(turn / (Taps / 2.)));
    }
  }

  void Add(std::span<const std::int16_t> samples) {
    // A single sample left over at the end has no partner and is dropped.
    for (std::size_t i = 0; i + 1 < samples.size(); i += 2) {
      for (const std::size_t side : {0, 1}) {
        const double value = samples[i + side] / 32768.;
        near_[side][heard_ % Taps] = value;
        FindPeak(near_[side]);
        power_ += std::pow(highPass_.Pass(shelf_.Pass(value, side), side), 2);
      }
      // At a rate of 44100, a tenth closes after 4410 pairs. Sound after the last full tenth is
      // not part of the loudness.
      if (++heard_ % static_cast<std::size_t>(rate_ / 10) == 0)
        tenths_.push_back(std::exchange(power_, 0) / (rate_ / 10));
    }
  }

  // The small addend keeps the logarithm finite: silence gives -180.
  double TruePeak() const { return 20 * std::log10(peak_ + 1e-9); }  // decibels of full scale
  double Loudness() const {  // blocks of 0.4 s; silence and what is far softer than the rest do not count
    const double rough = Above(-70);
    return Above(rough - 10);
  }

 private:
  static constexpr int Between = 4, Taps = 24;
  // Keeps the last two inputs and outputs of each side apart, so one filter serves both sides as
  // long as every sample passes once and in order.
  struct Filter {
    std::array<double, 3> B{}, A{};
    std::array<std::array<double, 4>, 2> Past{};
    Filter() = default;
    Filter(double hertz, double q, double rate, double gain) {
      const double k = std::tan(std::numbers::pi * hertz / rate), high = std::pow(10, gain / 20);
      // A gain above 0 makes a shelf that leaves low tones as they are and lifts high ones by that
      // many decibels. Otherwise the weights 1, -2, 1 cancel a constant signal.
      const double band = gain > 0 ? std::pow(high, 0.4996667741545416) : 0, a0 = 1 + k / q + k * k;
      if (gain > 0) {
        B = {(high + band * k / q + k * k) / a0, 2 * (k * k - high) / a0, (high - band * k / q + k * k) / a0};
      } else {
        B = {1, -2, 1};
      }
      A = {1, 2 * (k * k - 1) / a0, (1 - k / q + k * k) / a0};
    }
    double Pass(double in, std::size_t side) {
      auto& [x1, x2, y1, y2] = Past[side];
      const double out = B[0] * in + B[1] * x1 + B[2] * x2 - A[1] * y1 - A[2] * y2;
      x2 = x1, x1 = in, y2 = y1, y1 = out;
      return out;
    }
  };

  void FindPeak(const std::array<double, Taps>& near) {
    for (int place = 0; place < Between; ++place) {
      double sum = 0;
      // near is a ring: heard_ is the newest slot, so the one after it holds the oldest sample and
      // the sum runs from old to new.
      for (int tap = 0; tap < Taps; ++tap) sum += near[(heard_ + 1 + tap) % Taps] * weights_[tap * Between + place];
      peak_ = std::max(peak_, std::abs(sum));
    }
  }

  double Above(double gate) const {
    double sum = 0;
    int count = 0;
    // Blocks of four tenths start at every tenth and so overlap. With fewer than four tenths, or
    // none above the gate, the result is -100.
    for (std::size_t i = 0; i + 4 <= tenths_.size(); ++i) {
      const double power = (tenths_[i] + tenths_[i + 1] + tenths_[i + 2] + tenths_[i + 3]) / 4;
      if (Lufs(power) > gate) sum += power, ++count;
    }
    return count > 0 ? Lufs(sum / count) : -100;
  }
  static double Lufs(double power) { return -0.691 + 10 * std::log10(power + 1e-12); }

  double rate_;
  Filter shelf_, highPass_;
  std::array<double, Between * Taps> weights_{};
  std::array<std::array<double, Taps>, 2> near_{};
  std::size_t heard_ = 0;
  double peak_ = 0, power_ = 0;
  std::vector<double> tenths_;  // mean power of each
};

}  // namespace engine
