#include "game/settings/graphics_tier_monitor.h"

#include <SDL_cpuinfo.h>
#include <SDL_power.h>

#include <algorithm>

#include "engine/storage/files.h"
#include "engine/text/numbers.h"
#include "engine/text/text.h"
#include "game/settings/graphics_quality_controller.h"

namespace Vantor {

static constexpr double BatteryPeriod = 30;  // seconds between two looks

EnumNames<GraphicsTierState> NamesOf(GraphicsTierState) {
  using enum GraphicsTierState;
  static constexpr std::pair<std::string_view, GraphicsTierState> names[] = {
      {"None", None}, {"Low", Low}, {"Medium", Medium}, {"High", High}};
  return names;
}
EnumNames<DeviceSpec> NamesOf(DeviceSpec) {
  using enum DeviceSpec;
  static constexpr std::pair<std::string_view, DeviceSpec> names[] = {
      {"ProcessorCount", ProcessorCount}, {"ProcessorFrequency", ProcessorFrequency}, {"Memory", Memory}};
  return names;
}

void DeviceTierConfigData::DeviceStat::Describe(TypeBuilder<DeviceStat>& type) {
  type.Field("Info", &DeviceStat::Info).Field("Threshold", &DeviceStat::Threshold).Field("Weight", &DeviceStat::Weight);
}
void DeviceTierConfigData::Describe(TypeBuilder<DeviceTierConfigData>& type) {
  type.Field("DeviceStats", &DeviceTierConfigData::DeviceStats_)
      .Field("BatteryLevelThreshold", &DeviceTierConfigData::BatteryLevelThreshold)
      .Field("LowBatteryState", &DeviceTierConfigData::LowBatteryState)
      .Field("QualityLevels", &DeviceTierConfigData::QualityLevels);
}

GraphicsTierState DeviceTierConfigData::Score(const std::function<float(DeviceSpec)>& measure) const {
  float score = 0, weights = 0;
  for (const DeviceStat& stat : DeviceStats_) {
    const float measured = measure(stat.Info);
    if (measured < 0) continue;
    score += stat.Weight * (measured >= stat.Threshold.y ? 2 : measured >= stat.Threshold.x ? 1 : 0);
    weights += stat.Weight;
  }
  if (weights <= 0) return GraphicsTierState::Medium;
  return static_cast<GraphicsTierState>(std::clamp(RoundToInt(score / weights), 0, 2));
}

void GraphicsTierMonitor::Describe(TypeBuilder<GraphicsTierMonitor>& type) {
  type.Field("DeviceTierConfigData", &GraphicsTierMonitor::DeviceTierConfigData_);
}

float GraphicsTierMonitor::GetDevicesInfo(DeviceSpec spec) {
  switch (spec) {
    case DeviceSpec::ProcessorCount: return static_cast<float>(SDL_GetCPUCount());
    case DeviceSpec::Memory: return static_cast<float>(SDL_GetSystemRAM());
    case DeviceSpec::ProcessorFrequency: break;
  }
  const auto kilohertz = ReadFile("/sys/devices/system/cpu/cpu0/cpufreq/cpuinfo_max_freq");
  const auto number = ParseNumber<float>(Trim(kilohertz.value_or("")));
  return number ? *number / 1000 : -1;
}

void GraphicsTierMonitor::OnStart() {
  SetTierState(DeviceTierConfigData_->Score(&GetDevicesInfo));
  StartRoutine(WatchBattery());
}

Routine GraphicsTierMonitor::WatchBattery() {
  for (;;) {
    int percent = -1;
    const SDL_PowerState state = SDL_GetPowerInfo(nullptr, &percent);
    CheckBattery(static_cast<float>(percent) / 100, state != SDL_POWERSTATE_ON_BATTERY);
    co_await RealSeconds(BatteryPeriod);
  }
}
void GraphicsTierMonitor::CheckBattery(float level, bool isCharging) {
  if (isCharging || level <= 0 || level >= DeviceTierConfigData_->BatteryLevelThreshold) return;
  if (CurrentState_ > DeviceTierConfigData_->LowBatteryState) SetTierState(DeviceTierConfigData_->LowBatteryState);
}

void GraphicsTierMonitor::SetTierState(GraphicsTierState state) {
  CurrentState_ = state;
  auto* const controller = GraphicsQualityController::Instance();
  if (!controller || controller->ForceQualityMode() != GraphicsQualityController::Automatic) return;
  controller->SetQualityLevel(DeviceTierConfigData_->QualityLevels.at(static_cast<std::size_t>(state)));
}

}  // namespace Vantor
