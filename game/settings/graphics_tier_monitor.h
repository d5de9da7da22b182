#pragma once
#include <cmath>
#include <deque>
#include <functional>
#include <string>
#include <vector>

#include "engine/data/data_asset.h"
#include "engine/objects/scene_object.h"
#include "game/account/records/save_data.h"
#include "game/names.h"

namespace Vantor {

enum class GraphicsTierState { None = -1, Low = 0, Medium = 1, High = 2 };
EnumNames<GraphicsTierState> NamesOf(GraphicsTierState);

enum class DeviceSpec {
  ProcessorCount = 1,
  ProcessorFrequency = 2,  // MHz
  Memory = 3,  // megabytes
  ShaderLevel = 4,  // 32 for version 3.2
  GraphicsMemory = 5  // megabytes
};
EnumNames<DeviceSpec> NamesOf(DeviceSpec);

struct GraphicsTierSettingsData {
  std::string GraphicsTierSettingsName;  // for developers
  float ResolutionScalingFactorMultiplier = 1;  // factor for width and height of the picture
  int GraphicsQualitySetting = 0;  // quality level
  Vantor::FrameRateSetting FrameRateSetting = FrameRateSetting::Thirty;  // recommended; not used
  bool RealtimeCharacterShadow = true;  // false: no shadows below runners and guards

  static void Describe(TypeBuilder<GraphicsTierSettingsData>& type);
};

// How a device is sorted into a graphics tier, and when it drops to a lower one.
class DeviceTierConfigData final : public DataAsset {
 public:
  struct DeviceStat {
    DeviceSpec Info = DeviceSpec::ProcessorCount;
    Vec2 Threshold{0};  // x: smallest value for the tier medium, y: for high
    float Weight = 1;
    static void Describe(TypeBuilder<DeviceStat>& type);
  };
  static void Describe(TypeBuilder<DeviceTierConfigData>& type);

  // The weighted mean of all AndroidDeviceStats. Returns Medium if none of them could be measured.
  GraphicsTierState Score(const std::function<float(DeviceSpec)>& measure) const;
  const GraphicsTierSettingsData& GetGraphicsTier(GraphicsTierState state) const;

  // Scores the device at each start, and lowers the tier while the game runs. Otherwise the first score stays.
  bool ComputeTierOnRuntime = false;
  // Average frames a second below which the tier drops, at most three quarters of the wanted frame rate.
  float FpsTresholdMenu = 45, FpsTresholdRun = 45;
  float MenuEvaluationPeriod = 90;  // seconds
  int RunEvaluationFrequency = 2;  // number of runs in the average

  float BatteryLevelThreshold = 0.15f;  // 0 to 1; below it the tier drops
  GraphicsTierState LowBatteryState = GraphicsTierState::Medium;

 private:
  std::vector<DeviceStat> AndroidDeviceStats_;  // for all devices
  std::vector<DeviceStat> iOSDeviceStats_;  // not used, nor are the two numbers
  int HighEndIOSGPU_ = 11, LowEndIOSGPU_ = 8;
  GraphicsTierSettingsData LowTierSettingsData_, MediumTierSettingsData_, HighTierSettingsData_;
};

// A service that chooses a quality at the start from the device's processor and memory, unless the player or a preset
// has. Lowers it when whole minutes or runs were slow, or the battery is nearly empty. Slow seconds are up to
// GraphicsQualityController.
class GraphicsTierMonitor final : public Component {
 public:
  static void Describe(TypeBuilder<GraphicsTierMonitor>& type);
  void OnStart() override;
  void OnUpdate() override;

  GraphicsTierState CurrentGraphicsTierState() const { return CurrentState_; }
  const GraphicsTierSettingsData& CurrentGraphicsTierSettingsData() const {
    return DeviceTierConfigData_->GetGraphicsTier(CurrentState_);
  }
  void SetTierState(GraphicsTierState state);  // the player's own choice of a quality stays
  void EvaluateDeviceHardware() { SetTierState(DeviceTierConfigData_->Score(&GetDevicesInfo)); }
  void LowerGraphicsTier();
  void ResetAverageFPS();  // forgets how fast menus and runs were so far
  void CheckBattery(float level, bool isCharging);  // level: charge from 0 to 1; 0 or less: unknown
  static float GetDevicesInfo(DeviceSpec spec);  // returns -1 if the value is unknown

 private:
  struct Average {  // average of the frame rates that single frames have had
    double Seconds = 0, Rates = 0;
    int Frames = 0;
    void Count(float passed) { Seconds += passed, Rates += 1 / passed, ++Frames; }
    void Forget(float passed) { Seconds -= passed, Rates -= 1 / passed, --Frames; }
    float Now() const { return static_cast<float>(std::floor(Rates / Frames)); }
  };
  Routine WatchBattery();
  void EndRun();
  static bool IsChosenByPlayer();
  bool IsTooSlow(float framesPerSecond, float threshold) const;

  Ref<DeviceTierConfigData> DeviceTierConfigData_;
  GraphicsTierState CurrentState_ = GraphicsTierState::None;
  Average menu_, run_;  // menu_: over the last MenuEvaluationPeriod
  std::deque<float> menuFrames_;  // seconds that each frame of menu_ took, the oldest first
  std::vector<float> runs_;  // average frame rates of the last runs
  int frameLimit_ = 0;  // Time::TargetFrameRate in the last frame
};

}  // namespace Vantor
