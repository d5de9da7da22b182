#pragma once
#include <array>

#include "engine/data/event.h"
#include "engine/ui/label.h"
#include "framework/objects/scene_singleton.h"
#include "game/settings/device_quality_presets.h"

namespace Vantor {

// Sets the quality level: the one that the player has chosen, or a preset for the graphics chip, or else one that
// follows the frame times.
class GraphicsQualityController final : public SceneSingleton<GraphicsQualityController> {
 public:
  static void Describe(TypeBuilder<GraphicsQualityController>& type);
  static constexpr int Automatic = -1;

  void OnCreate() override;
  void OnUpdate() override;
  void SetQualityLevel(int level);
  void ReduceQuality();  // by one level, as the automatic choice does; the lowest and the highest one stay
  void IncreaseQuality();
  void ForceQualityLevel(int level);  // keeps the level until a call with Automatic lets frame times change it again
  // Forces the preset of that graphics chip, or level 1 at 30 frames a second for a chip without one, unless a level is
  // forced already. Only the first call counts. Empty presets: those of assets/settings/offline_quality_presets.csv.
  void ApplyDeviceDefaultQuality(const std::vector<DeviceQualityPresets::Settings>& presets, std::string_view chip);
  static void ApplyMinimalRenderingDebugExperiment();  // draws only meshes until the level is set again
  void HandleDebugQualityDropdownChanged(int value);  // forces level `value` - 1
  void ClearQualitySettingsDebugText();
  int ForceQualityMode() const { return ForceQualityMode_; }
  static void SetFrameRate(int frameRateSetting);  // see FrameRateSetting
  static int WantedFrameRate();  // frames per second: the limit, or the refresh rate of the display

  Event<int> OnQualityLevelChanged;

 private:
  int DefaultQualityLevel_ = 1;  // level at the start
  Ref<Label> QualitySettingsDebugtext_;  // shows the name of the level; null: none
  bool CheckedForDevicePreset_ = false;
  int ForceQualityMode_ = Automatic;
  float QualityChangeCooldownTimer_ = 0;  // seconds until the level may change again
  std::array<float, 256> History_{};  // duration of the last frames in seconds
  std::size_t frame_ = 0;
  float due_ = 0;  // seconds; how long a frame may take at the wanted frame rate
};

}  // namespace Vantor
