#pragma once
#include <functional>
#include <vector>

#include "engine/data/data_asset.h"
#include "engine/objects/scene_object.h"
#include "game/account/records/save_data.h"
#include "game/names.h"

namespace Vantor {

enum class GraphicsTierState { None = -1, Low = 0, Medium = 1, High = 2 };
EnumNames<GraphicsTierState> NamesOf(GraphicsTierState);

enum class DeviceSpec { ProcessorCount = 1, ProcessorFrequency = 2 /* MHz */, Memory = 3 /* megabytes */ };
EnumNames<DeviceSpec> NamesOf(DeviceSpec);

struct GraphicsTierSettingsData {
  float ResolutionScalingFactorMultiplier = 1;  // of the pixels that are drawn along each side
  int GraphicsQualitySetting = 1;  // level

  static void Describe(TypeBuilder<GraphicsTierSettingsData>& type);
};

// What makes a machine a strong one, and when it turns out not to be.
class DeviceTierConfigData final : public DataAsset {
 public:
  struct DeviceStat {
    DeviceSpec Info = DeviceSpec::ProcessorCount;
    Vec2 Threshold{0};  // from which it counts as medium, and as high
    float Weight = 1;
    static void Describe(TypeBuilder<DeviceStat>& type);
  };
  static void Describe(TypeBuilder<DeviceTierConfigData>& type);

  // Low, medium or high: the mean of all, by their weights. Medium when nothing is known.
  GraphicsTierState Score(const std::function<float(DeviceSpec)>& measure) const;
  const GraphicsTierSettingsData& GetGraphicsTier(GraphicsTierState state) const;

  // Frames a second, on average, below which the tier drops. Who wants fewer frames has to get three quarters of them.
  float FpsTresholdMenu = 45, FpsTresholdRun = 45;
  float MenuEvaluationPeriod = 90;  // seconds
  int RunEvaluationFrequency = 2;  // runs that are averaged

  float BatteryLevelThreshold = 0.15f;  // 0 to 1; below it the tier drops
  GraphicsTierState LowBatteryState = GraphicsTierState::Medium;

 private:
  std::vector<DeviceStat> DeviceStats_;
  GraphicsTierSettingsData LowTierSettingsData_, MediumTierSettingsData_, HighTierSettingsData_;
};

// Says where to begin when nobody has chosen a quality and the graphics chip is not known. It gives less when whole
// minutes or runs were slow or the battery is nearly empty; single slow seconds are the GraphicsQualityController's.
class GraphicsTierMonitor final : public Component {
 public:
  static void Describe(TypeBuilder<GraphicsTierMonitor>& type);
  void OnStart() override;
  void OnUpdate() override;

  GraphicsTierState CurrentGraphicsTierState() const { return CurrentState_; }
  void LowerGraphicsTier();
  void CheckBattery(float level, bool isCharging);  // level: 0 to 1, not above 0 when unknown
  static float GetDevicesInfo(DeviceSpec spec);  // -1 when it cannot be told

 private:
  using Saves = ISaveDataStorage<SaveSystem::SaveData>;
  struct Average {  // frames a second
    double Seconds = 0;
    int Frames = 0;
    void Count(float passed) { Seconds += passed, ++Frames; }
    float Now() const { return static_cast<float>(Frames / Seconds); }
  };
  Routine WatchBattery();
  void SetTierState(GraphicsTierState state);
  void EndRun();
  bool IsChosenByPlayer() const;
  OptionsSaveData& Options() const;
  bool IsTooSlow(float framesPerSecond, float threshold) const;

  Ref<DeviceTierConfigData> DeviceTierConfigData_;
  Saves* storage_ = nullptr;  // null where the game has no save file
  GraphicsTierState CurrentState_ = GraphicsTierState::None;
  Average menu_, run_;
  std::vector<float> runs_;  // averages of the last ones
};

}  // namespace Vantor
