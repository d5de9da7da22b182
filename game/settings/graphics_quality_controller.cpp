/*
 * Two ways lead to a new level: a caller sets or forces one, or OnUpdate derives one from the last
 * frame times. Both end in SetQualityLevel, which passes the level on to the engine, the debug
 * label and the listeners. While a level is forced, OnUpdate measures nothing. The frame rate
 * limit is kept by Time and decides how long a frame may take, so a change of it also restarts the
 * measurement.
 */
#include "game/settings/graphics_quality_controller.h"

#include <algorithm>
#include <utility>

#include "engine/loop/time.h"
#include "engine/rendering/quality.h"
#include "engine/rendering/renderer.h"
#include "engine/rendering/screen.h"
#include "engine/storage/files.h"
#include "game/account/records/options_save_data.h"

namespace Vantor {

static constexpr float QualityChangeMinCooldownSec = 5;
// Level 0 can be set by a caller, but slow frames do not lead down to it.
static constexpr int Lowest = 1, Highest = 3;  // levels for the automatic choice

void GraphicsQualityController::Describe(TypeBuilder<GraphicsQualityController>& type) {
  type.Field("DefaultQualityLevel", &GraphicsQualityController::DefaultQualityLevel_)
      .Field("QualitySettingsDebugtext", &GraphicsQualityController::QualitySettingsDebugtext_)
      .Field("OnQualityLevelChanged", &GraphicsQualityController::OnQualityLevelChanged);
}

void GraphicsQualityController::OnCreate() {
  SceneSingleton::OnCreate();
  // Goes straight to quality, so the start raises no event. A controller that is already destroyed
  // here must leave the level alone.
  if (!Destroyed()) quality->SetLevel(DefaultQualityLevel_);
}

void GraphicsQualityController::SetQualityLevel(int level) {
  quality->SetLevel(level);
  renderer->OnlyMeshes = false;
  if (QualitySettingsDebugtext_) QualitySettingsDebugtext_->SetText(quality->NameOf(quality->Level()));
  OnQualityLevelChanged(quality->Level());
}

void GraphicsQualityController::ReduceQuality() {
  if (quality->Level() > Lowest) SetQualityLevel(quality->Level() - 1);
}
void GraphicsQualityController::IncreaseQuality() {
  if (quality->Level() < Highest) SetQualityLevel(quality->Level() + 1);
}

void GraphicsQualityController::ForceQualityLevel(int level) {
  ForceQualityMode_ = level;
  if (level >= 0) SetQualityLevel(level);
}

void GraphicsQualityController::HandleDebugQualityDropdownChanged(int value) {
  const int level = std::clamp(value - 1, 0, quality->Count() - 1);
  if (level >= 2) Time::SetTargetFrameRate(60);
  ForceQualityLevel(level);
}
void GraphicsQualityController::ClearQualitySettingsDebugText() {
  if (QualitySettingsDebugtext_) QualitySettingsDebugtext_->SetText("");
}

void GraphicsQualityController::ApplyMinimalRenderingDebugExperiment() { renderer->OnlyMeshes = true; }

void GraphicsQualityController::ApplyDeviceDefaultQuality(const std::vector<DeviceQualityPresets::Settings>& presets,
                                                          std::string_view chip) {
  // The flag is set even when a forced level ends the call, so that call uses up the only chance.
  if (std::exchange(CheckedForDevicePreset_, true) || ForceQualityMode_ != Automatic) return;
  const std::string builtIn = ReadAsset("settings/offline_quality_presets.csv").value_or("");
  const DeviceQualityPresets::Settings unknown{.QualityLevel = 1, .TargetFramerate = 30};
  const auto preset = DeviceQualityPresets::Find(presets.empty() ? DeviceQualityPresets::Parse(builtIn) : presets, chip)
                          .value_or(unknown);
  // A preset with level 0 leaves both the level and the frame rate as they are.
  if (preset.QualityLevel < 1) return;
  ForceQualityLevel(preset.QualityLevel);
  if (Time::TargetFrameRate() == 0) Time::SetTargetFrameRate(preset.TargetFramerate);  // the player's own limit stays
}

// A number outside the enum changes nothing. Uncapped stores 0, which WantedFrameRate replaces
// with the refresh rate.
void GraphicsQualityController::SetFrameRate(int frameRateSetting) {
  switch (static_cast<FrameRateSetting>(frameRateSetting)) {
    case FrameRateSetting::Thirty: return Time::SetTargetFrameRate(30);
    case FrameRateSetting::Sixty: return Time::SetTargetFrameRate(60);
    case FrameRateSetting::Uncapped: return Time::SetTargetFrameRate(0);
  }
}

int GraphicsQualityController::WantedFrameRate() {
  return Time::TargetFrameRate() > 0 ? Time::TargetFrameRate() : screen ? screen->RefreshRate() : 60;
}

// One level down when over half of the last 256 frames took more than 2.1 times their due, one up when nine of ten were
// in time.
void GraphicsQualityController::OnUpdate() {
  if (ForceQualityMode_ != Automatic || (screen && screen->HasRested())) return;
  // At 60 frames a second, due is 16.7 ms and tooLong 35 ms.
  const float passed = Time::UnscaledDelta(), due = 1 / static_cast<float>(WantedFrameRate()), tooLong = 2.1f * due;
  // Exactly tooLong counts neither as slow nor as in time. due_ starts at 0, so the first frame
  // also replaces the zeros of a new history, which would pass for fast frames.
  if (std::exchange(due_, due) != due) History_.fill(tooLong);  // frames of another rate say nothing about this one
  History_[frame_++ % History_.size()] = passed;
  QualityChangeCooldownTimer_ -= passed;
  if (QualityChangeCooldownTimer_ > 0) return;

  // Of 256 frames, 129 slow ones lower the level and 231 fast ones raise it.
  const auto share = [&](auto counts) {
    return static_cast<float>(std::ranges::count_if(History_, counts)) / static_cast<float>(History_.size());
  };
  if (share([=](float frame) { return frame > tooLong; }) > 0.5f) {
    ReduceQuality();
    History_.fill(tooLong);  // counts for neither change, so that only frames of the new level do
  } else if (share([=](float frame) { return frame < due; }) > 0.9f) {
    IncreaseQuality();
  } else {
    return;
  }
  // Also starts when the level was at its limit and could not change.
  QualityChangeCooldownTimer_ = QualityChangeMinCooldownSec;
}

}  // namespace Vantor
