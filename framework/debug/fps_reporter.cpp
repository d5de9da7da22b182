/*
 * Measures the frame rate, keeps a history of it and shows it in a label, with an optional cap.
 * OnUpdate averages batches of frames into average_. CollectHistory samples that average at a
 * slower pace and notes the target rate and the start of a problem. ShowReadings turns these
 * shared values into text and colour. OnStart must size the sample list before the first update.
 */
#include "framework/debug/fps_reporter.h"

#include <numeric>

#include "engine/loop/time.h"
#include "engine/text/format.h"
#include "engine/text/numbers.h"

namespace Ostrel::Nembra::Utilities {

template <class T>
static float MeanOf(const std::vector<T>& values) {
  // The float start value makes whole-number histories add up as floats, too. The list must not be
  // empty, or this divides by zero.
  return std::accumulate(values.begin(), values.end(), 0.f) / static_cast<float>(values.size());
}

void FPSReporter::Describe(TypeBuilder<FPSReporter>& type) {
  type.Field("FpsText", &FPSReporter::FpsText_).Field("SliderValueText", &FPSReporter::SliderValueText_);
  type.Field("FPSCapSlider", &FPSReporter::FPSCapSlider_);
  type.Field("CollectAverageFPSOverTime", &FPSReporter::CollectAverageFPSOverTime_);
  type.Field("AverageSampleSize", &FPSReporter::AverageSampleSize_);
  type.Field("OnFPSHistoryCleared", &FPSReporter::OnFPSHistoryCleared_);
  type.Field("AddToHistoryInterval", &FPSReporter::AddToHistoryInterval_);
  type.Field("DefaultFPSCap", &FPSReporter::DefaultFPSCap_).Field("UncappedFPS", &FPSReporter::UncappedFPS_);
  type.Field("UIUpdateInterval", &FPSReporter::UIUpdateInterval_)
      .Field("ProblemThreshold", &FPSReporter::ProblemThreshold_);
  type.Operation("CapFPS", &FPSReporter::CapFPS).Operation("ToggleFPSCapSlider", &FPSReporter::ToggleFPSCapSlider);
}

void FPSReporter::OnStart() {
  // At least one slot is kept even if the setting is 0 or negative, so OnUpdate never averages an
  // empty list.
  deltaList_.assign(std::max(AverageSampleSize_, 1), 0);
  FpsText_->SetText("Warming Up");
  if (CollectAverageFPSOverTime_) StartRoutine(CollectHistory());
  if (!UncappedFPS_) CapFPS(static_cast<float>(DefaultFPSCap_));
  StartRoutine(ShowReadings());
}

void FPSReporter::OnUpdate() {
  if (currentFrame_ < static_cast<int>(deltaList_.size())) {
    const float seconds = Time::UnscaledDelta();
    // A frame without elapsed time counts as 0 instead of dividing by zero.
    deltaList_[currentFrame_++] = seconds > 0 ? 1 / seconds : 0;
  } else {
    // The frame that finds the list full only computes the mean and adds no sample. With 50 slots,
    // the average changes every 51 frames.
    average_ = MeanOf(deltaList_);
    currentFrame_ = 0;
  }
}

Routine FPSReporter::CollectHistory() {
  while (Enabled()) {
    // Waiting comes first, so the first entry is made one interval after the start.
    co_await Seconds(AddToHistoryInterval_);
    fpsHistory_.push_back(ToInt32(average_));
    // This is reached at the 51st entry; with an interval of 5 seconds, after about 255 seconds.
    if (fpsHistory_.size() > 50) {
      average_ = MeanOf(fpsHistory_);
      OnFPSHistoryCleared_(average_);
      fpsHistory_.clear();
    }
    currentTargetFPS_ = Time::TargetFrameRate();
    if (!IsBelowProblemThreshold(average_)) {
      problemStartTime_ = -1;
    } else if (problemStartTime_ < 0) {
      // Set only when a problem begins. Later low readings keep the first time, so the duration
      // grows until a good reading resets it to -1.
      problemStartTime_ = Time::UnscaledNow();
    }
  }
}

Routine FPSReporter::ShowReadings() {
  while (Enabled()) {
    co_await Seconds(UIUpdateInterval_);
    const bool low = IsBelowProblemThreshold(average_);
    FpsText_->SetColour(low ? Colour{1, 0, 0, 1} : Colour{0, 1, 0, 1});
    std::string text = Format("FPS:{0:00.#}", average_);
    // The time appears only once CollectHistory has noted a start, so the text may turn red before
    // it shows a duration.
    if (low && problemStartTime_ >= 0) text += Format("\n{0:g}", GetProblemTime());
    FpsText_->SetText(text);
  }
}

bool FPSReporter::IsBelowProblemThreshold(float averageFPS) const {
  const float target = static_cast<float>(currentTargetFPS_);
  // The threshold is a share of the target: at 60 and 0.1 the limit is 54, so 53 is low and 55 is
  // not.
  return currentTargetFPS_ < 1 || averageFPS < target - ProblemThreshold_ * target;
}

TimeSpan FPSReporter::GetProblemTime() const {
  // Uses the unscaled clock, like the stored start, so slow motion or a pause in game time does
  // not distort the duration.
  return problemStartTime_ < 0 ? TimeSpan() : TimeSpan::FromSeconds(Time::UnscaledNow() - problemStartTime_);
}

void FPSReporter::CapFPS(float fps) {
  // 60 is still a cap; only values above it, such as 61, lift it. The cap is passed on as a whole
  // number, while the label shows the value as given.
  if (fps > 60) {
    UncappedFPS_ = true;
    Time::SetTargetFrameRate(0);
    if (SliderValueText_) SliderValueText_->SetText("FPS Cap: Uncapped");
  } else {
    Time::SetTargetFrameRate(ToInt32(fps));
    if (SliderValueText_) SliderValueText_->SetText(Format("FPS Cap: {0}", fps));
  }
}

// Flips the slider object's own active flag, whatever the state of its parents.
void FPSReporter::ToggleFPSCapSlider() { FPSCapSlider_->SetActive(!FPSCapSlider_->ActiveItself()); }

}  // namespace Ostrel::Nembra::Utilities
