#pragma once
#include <array>

#include "engine/data/event.h"
#include "framework/objects/scene_singleton.h"
#include "game/settings/device_quality_presets.h"

namespace Vantor {

// Holds the quality that the player or his device asks for, or finds it by the time that frames take.
class GraphicsQualityController final : public SceneSingleton<GraphicsQualityController> {
 public:
  static void Describe(TypeBuilder<GraphicsQualityController>& type);
  static constexpr int Automatic = -1;

  void OnUpdate() override;
  void SetQualityLevel(int level);
  void ForceQualityLevel(int level);  // and stays there; Automatic: leaves the level, but may change it again
  // What suits the graphics chip, unless a level is forced.
  void ApplyDeviceDefaultQuality(const std::vector<DeviceQualityPresets::Settings>& presets, std::string_view chip);
  int ForceQualityMode() const { return ForceQualityMode_; }
  static void SetFrameRate(int frameRateSetting);  // see FrameRateSetting
  static int WantedFrameRate();  // frames a second that the player should see

  Event<int> OnQualityLevelChanged;

 private:
  int ForceQualityMode_ = Automatic;
  float QualityChangeCooldownTimer_ = 0;  // seconds
  std::array<float, 256> History_{};  // seconds of the last frames
  std::size_t frame_ = 0;
};

}  // namespace Vantor
