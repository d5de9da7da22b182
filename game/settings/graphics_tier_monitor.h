#pragma once
#include <functional>
#include <vector>

#include "engine/data/data_asset.h"
#include "engine/objects/scene_object.h"
#include "game/names.h"

namespace Vantor {

enum class GraphicsTierState { None = -1, Low = 0, Medium = 1, High = 2 };
EnumNames<GraphicsTierState> NamesOf(GraphicsTierState);

enum class DeviceSpec { ProcessorCount = 1, ProcessorFrequency = 2 /* MHz */, Memory = 3 /* megabytes */ };
EnumNames<DeviceSpec> NamesOf(DeviceSpec);

// What makes a machine a strong one.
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

  float BatteryLevelThreshold = 0.15f;  // 0 to 1; below it the tier drops
  GraphicsTierState LowBatteryState = GraphicsTierState::Medium;
  std::vector<int> QualityLevels = {1, 2, 3};  // of the three tiers

 private:
  std::vector<DeviceStat> DeviceStats_;
};

// Where nobody has chosen a quality and the graphics chip is not known, the rest of the machine says where to begin; an
// empty battery makes do with less. Frame times do the rest.
class GraphicsTierMonitor final : public Component {
 public:
  static void Describe(TypeBuilder<GraphicsTierMonitor>& type);
  void OnStart() override;

  GraphicsTierState CurrentGraphicsTierState() const { return CurrentState_; }
  void CheckBattery(float level, bool isCharging);  // level: 0 to 1, not above 0 when unknown
  static float GetDevicesInfo(DeviceSpec spec);  // -1 when it cannot be told

 private:
  Routine WatchBattery();
  void SetTierState(GraphicsTierState state);

  Ref<DeviceTierConfigData> DeviceTierConfigData_;
  GraphicsTierState CurrentState_ = GraphicsTierState::None;
};

}  // namespace Vantor
