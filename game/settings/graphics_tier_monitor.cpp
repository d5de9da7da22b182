/*
 * Scores the device at the start, or takes the stored tier, and afterwards lowers the tier when
 * average frame rates or the battery charge are too low. OnUpdate measures menus and runs
 * separately, while WatchBattery is a routine of its own. Each change goes through SetTierState,
 * which stores the tier in the save data and then applies its resolution, shadows and quality
 * level. If the player has chosen a level, the tier is only stored. A level forced on
 * GraphicsQualityController stays as well, until slow frames lower the tier.
 */
#include "game/settings/graphics_tier_monitor.h"

#include <SDL_cpuinfo.h>
#include <SDL_power.h>

#include <algorithm>
#include <numeric>

#include "engine/log/log.h"
#include "engine/loop/time.h"
#include "engine/rendering/ground_shadow.h"
#include "engine/rendering/quality.h"
#include "engine/rendering/renderer.h"
#include "engine/rendering/screen.h"
#include "engine/storage/files.h"
#include "engine/text/numbers.h"
#include "engine/text/text.h"
#include "framework/objects/service_locator.h"
#include "game/runner/run/i_runner_game_lifetime.h"
#include "game/settings/graphics_quality_controller.h"

namespace Vantor {

static constexpr double BatteryPeriod = 30;  // seconds between two checks

EnumNames<GraphicsTierState> NamesOf(GraphicsTierState) {
  using enum GraphicsTierState;
  static constexpr std::pair<std::string_view, GraphicsTierState> names[] = {
      {"None", None}, {"Low", Low}, {"Medium", Medium}, {"High", High}};
  return names;
}
EnumNames<DeviceSpec> NamesOf(DeviceSpec) {
  using enum DeviceSpec;
  static constexpr std::pair<std::string_view, DeviceSpec> names[] = {{"ProcessorCount", ProcessorCount},
                                                                      {"ProcessorFrequency", ProcessorFrequency},
                                                                      {"Memory", Memory},
                                                                      {"ShaderLevel", ShaderLevel},
                                                                      {"GraphicsMemory", GraphicsMemory}};
  return names;
}

void GraphicsTierSettingsData::Describe(TypeBuilder<GraphicsTierSettingsData>& type) {
  type.Field("GraphicsTierSettingsName", &GraphicsTierSettingsData::GraphicsTierSettingsName)
      .Field("ResolutionScalingFactorMultiplier", &GraphicsTierSettingsData::ResolutionScalingFactorMultiplier)
      .Field("GraphicsQualitySetting", &GraphicsTierSettingsData::GraphicsQualitySetting)
      .Field("FrameRateSetting", &GraphicsTierSettingsData::FrameRateSetting)
      .Field("RealtimeCharacterShadow", &GraphicsTierSettingsData::RealtimeCharacterShadow);
}
void DeviceTierConfigData::DeviceStat::Describe(TypeBuilder<DeviceStat>& type) {
  type.Field("Info", &DeviceStat::Info).Field("Threshold", &DeviceStat::Threshold).Field("Weight", &DeviceStat::Weight);
}
void DeviceTierConfigData::Describe(TypeBuilder<DeviceTierConfigData>& type) {
  type.Field("AndroidDeviceStats", &DeviceTierConfigData::AndroidDeviceStats_)
      .Field("iOSDeviceStats", &DeviceTierConfigData::iOSDeviceStats_)
      .Field("HighEndIOSGPU", &DeviceTierConfigData::HighEndIOSGPU_)
      .Field("LowEndIOSGPU", &DeviceTierConfigData::LowEndIOSGPU_)
      .Field("ComputeTierOnRuntime", &DeviceTierConfigData::ComputeTierOnRuntime)
      .Field("FpsTresholdMenu", &DeviceTierConfigData::FpsTresholdMenu)
      .Field("FpsTresholdRun", &DeviceTierConfigData::FpsTresholdRun)
      .Field("MenuEvaluationPeriod", &DeviceTierConfigData::MenuEvaluationPeriod)
      .Field("RunEvaluationFrequency", &DeviceTierConfigData::RunEvaluationFrequency)
      .Field("BatteryLevelThreshold", &DeviceTierConfigData::BatteryLevelThreshold)
      .Field("LowBatteryState", &DeviceTierConfigData::LowBatteryState)
      .Field("LowTierSettingsData", &DeviceTierConfigData::LowTierSettingsData_)
      .Field("MediumTierSettingsData", &DeviceTierConfigData::MediumTierSettingsData_)
      .Field("HighTierSettingsData", &DeviceTierConfigData::HighTierSettingsData_);
}

GraphicsTierState DeviceTierConfigData::Score(const std::function<float(DeviceSpec)>& measure) const {
  float score = 0, weights = 0;
  for (const DeviceStat& stat : AndroidDeviceStats_) {
    const float measured = measure(stat.Info);
    // A stat without a value is left out together with its weight, so it does not pull the mean
    // down.
    if (measured < 0) continue;
    // Low, medium and high give 1, 2 and 3 points. With 3 points at weight 2 and 1 point at weight
    // 1, the mean is 7 / 3, which rounds to 2 and becomes Medium.
    score += stat.Weight * (measured >= stat.Threshold.y ? 3 : measured >= stat.Threshold.x ? 2 : 1);
    weights += stat.Weight;
  }
  // Also keeps the division below from a sum of zero.
  if (weights <= 0) return GraphicsTierState::Medium;
  // Halves round to even: between two tiers, the score of the medium one is the even number.
  return static_cast<GraphicsTierState>(std::clamp(RoundToInt(score / weights), 1, 3) - 1);
}

// States other than Low and Medium, None included, get the settings of the high tier.
const GraphicsTierSettingsData& DeviceTierConfigData::GetGraphicsTier(GraphicsTierState state) const {
  if (state == GraphicsTierState::Low) return LowTierSettingsData_;
  return state == GraphicsTierState::Medium ? MediumTierSettingsData_ : HighTierSettingsData_;
}

void GraphicsTierMonitor::Describe(TypeBuilder<GraphicsTierMonitor>& type) {
  type.Field("DeviceTierConfigData", &GraphicsTierMonitor::DeviceTierConfigData_);
}

float GraphicsTierMonitor::GetDevicesInfo(DeviceSpec spec) {
  switch (spec) {
    case DeviceSpec::ProcessorCount: return static_cast<float>(SDL_GetCPUCount());
    case DeviceSpec::Memory: return static_cast<float>(SDL_GetSystemRAM());
    case DeviceSpec::ShaderLevel: return static_cast<float>(renderer->Device().ShaderLevel);
    case DeviceSpec::GraphicsMemory: return static_cast<float>(renderer->Device().Memory);
    case DeviceSpec::ProcessorFrequency: break;
  }
  // Linux gives the highest clock of the first core in kilohertz: 2400000 becomes 2400 MHz.
  // Without the file or a number in it, the result is -1, which Score skips.
  const auto kilohertz = ReadFile("/sys/devices/system/cpu/cpu0/cpufreq/cpuinfo_max_freq");
  const auto number = ParseNumber<float>(Trim(kilohertz.value_or("")));
  return number ? *number / 1000 : -1;
}

static ISaveDataStorage<SaveSystem::SaveData>& Saves() {
  return Services().Resolve<ISaveDataStorage<SaveSystem::SaveData>>();
}
static OptionsSaveData& Options() { return Saves().Data()->OptionsSaveData; }

// A negative setting means that the player has chosen no level.
bool GraphicsTierMonitor::IsChosenByPlayer() { return Options().GraphicsQualitySetting >= 0; }

// Keeps a stored number outside the enum from being used as a tier. It counts as High, which
// OnStart scores anew if ComputeTierOnRuntime is set.
static GraphicsTierState TierOf(int stored) {
  if (stored >= -1 && stored <= 2) return static_cast<GraphicsTierState>(stored);
  LogError("Error: Graphics Tier State is out of range.");
  return GraphicsTierState::High;
}

// A device that has dropped to the low tier stays there. Others may be scored again at each start.
void GraphicsTierMonitor::OnStart() {
  using enum GraphicsTierState;
  Services().Register(this);
  const auto last = TierOf(Options().GraphicsTierState);
  const bool stays = last == Low || (last != None && !DeviceTierConfigData_->ComputeTierOnRuntime);
  // A tier that stays is set, too, because this applies its picture settings. It is saved only if
  // the stored number differs.
  stays ? SetTierState(last) : EvaluateDeviceHardware();
  StartRoutine(WatchBattery());
}

void GraphicsTierMonitor::OnUpdate() {
  if (!DeviceTierConfigData_->ComputeTierOnRuntime) return;
  // There is no tier below Low, and a level chosen by the player is not to be changed, so
  // measuring would serve nothing.
  if (CurrentState_ <= GraphicsTierState::Low || IsChosenByPlayer() || (screen && screen->HasRested())) return;
  const int limit = Time::TargetFrameRate();
  // Frame rates measured under another limit cannot be compared with the new one.
  if (std::exchange(frameLimit_, limit) != limit) ResetAverageFPS();
  const float passed = Time::UnscaledDelta();
  const auto* const run = IRunnerGameLifetime::ActiveInstance();
  if (run && run->IsRunning()) return run_.Count(passed);
  // The first frame outside a run closes it. EndRun empties run_, so this happens once for each
  // run.
  if (run_.Frames > 0) EndRun();

  menu_.Count(passed);
  menuFrames_.push_back(passed);
  const float period = DeviceTierConfigData_->MenuEvaluationPeriod;
  // Nothing is judged until the window is full. Menu frames from before a run stay in it and are
  // joined by those that follow.
  if (menu_.Seconds <= period) return;
  // The average is taken over the rates of single frames: frames of 10 and 30 ms count as 100 and
  // 33.3, so the result is 66, although two frames in 40 ms make 50 a second.
  if (IsTooSlow(menu_.Now(), DeviceTierConfigData_->FpsTresholdMenu)) return LowerGraphicsTier();
  // Slides the window on by taking the oldest frames out of the sums first and out of the queue
  // second, until it spans no more than the period.
  for (; menu_.Seconds > period; menuFrames_.pop_front()) menu_.Forget(menuFrames_.front());
}

void GraphicsTierMonitor::EndRun() {
  runs_.push_back(std::exchange(run_, {}).Now());
  // A setting of 0 or less counts as one run, which also keeps the division below from zero.
  const auto wanted = static_cast<std::size_t>(std::max(DeviceTierConfigData_->RunEvaluationFrequency, 1));
  if (runs_.size() > wanted) runs_.erase(runs_.begin());
  if (runs_.size() < wanted) return;
  // With two wanted runs of 40 and 44 frames a second, the average is 42, which is too slow for a
  // threshold of 45 at 60 wanted frames. If the average is good enough, the next run is judged
  // together with the later one of these.
  const float average = std::accumulate(runs_.begin(), runs_.end(), 0.f) / static_cast<float>(wanted);
  if (IsTooSlow(average, DeviceTierConfigData_->FpsTresholdRun)) LowerGraphicsTier();
}

// The share of the wanted rate keeps a low limit from looking like a slow device: with a threshold
// of 45 and a limit of 30, the tier drops only below 22.5.
bool GraphicsTierMonitor::IsTooSlow(float framesPerSecond, float threshold) const {
  return framesPerSecond <
         std::min(threshold, 0.75f * static_cast<float>(GraphicsQualityController::WantedFrameRate()));
}

void GraphicsTierMonitor::LowerGraphicsTier() {
  if (CurrentState_ <= GraphicsTierState::Low) return;
  // Has to come first, as the level below is read for the new CurrentState_.
  SetTierState(static_cast<GraphicsTierState>(static_cast<int>(CurrentState_) - 1));
  // The preset of the graphics chip was too high, too.
  auto* const controller = GraphicsQualityController::Instance();
  const int level = DeviceTierConfigData_->GetGraphicsTier(CurrentState_).GraphicsQualitySetting;
  // SetTierState leaves a forced level alone, so it is lowered here: a forced 3 becomes 2 if the
  // tier asks for 2, while a forced 1 stays. Automatic is -1 and thus not above a level from 0 up.
  if (controller && !IsChosenByPlayer() && controller->ForceQualityMode() > level) controller->ForceQualityLevel(level);
  // The next drop must rest on frames of the new tier alone.
  ResetAverageFPS();
}

void GraphicsTierMonitor::ResetAverageFPS() {
  // menu_ holds the sums over menuFrames_, so both must be emptied together.
  menu_ = run_ = {};
  menuFrames_.clear();
  runs_.clear();
}

Routine GraphicsTierMonitor::WatchBattery() {
  for (;;) {
    int percent = -1;
    const SDL_PowerState state = SDL_GetPowerInfo(nullptr, &percent);
    // An unknown charge stays at -1 percent, which CheckBattery ignores. Every state but running
    // on battery counts as charging, also an unknown one or a device without a battery.
    CheckBattery(static_cast<float>(percent) / 100, state != SDL_POWERSTATE_ON_BATTERY);
    co_await RealSeconds(BatteryPeriod);
  }
}
void GraphicsTierMonitor::CheckBattery(float level, bool isCharging) {
  if (!DeviceTierConfigData_->ComputeTierOnRuntime || isCharging || level <= 0 ||
      level >= DeviceTierConfigData_->BatteryLevelThreshold)
    return;
  // With the defaults, a charge of 0.14 takes High to Medium and leaves Medium as it is. Charging
  // does not raise the tier again; that is left to the scoring at the next start, which a stored
  // Low skips.
  if (CurrentState_ > DeviceTierConfigData_->LowBatteryState) SetTierState(DeviceTierConfigData_->LowBatteryState);
}

void GraphicsTierMonitor::SetTierState(GraphicsTierState state) {
  CurrentState_ = state;
  // Notifies and saves only for a new number, so setting the same tier again costs no save.
  if (std::exchange(Options().GraphicsTierState, static_cast<int>(state)) != static_cast<int>(state)) {
    Options().NotifyOptionsChanged();
    Saves().Save({});
  }
  if (IsChosenByPlayer()) return;
  const GraphicsTierSettingsData& settings = CurrentGraphicsTierSettingsData();
  quality->SetResolution(settings.ResolutionScalingFactorMultiplier);
  GroundShadow::AreDrawn = settings.RealtimeCharacterShadow;
  auto* const controller = GraphicsQualityController::Instance();
  // Sets the level without forcing it, so the controller may go on adapting it to the frame times.
  if (controller && controller->ForceQualityMode() == GraphicsQualityController::Automatic)
    controller->SetQualityLevel(settings.GraphicsQualitySetting);
}

}  // namespace Vantor
