#pragma once
#include <string>
#include <vector>

#include "engine/cameras/camera_director.h"
#include "engine/data/data_asset.h"
#include "game/names.h"

namespace Vantor {

// When a camera gives way to the main one again. With IsGrounded and IsNotGrounded it stays as long as the runner is on
// the ground, or in the air.
enum class DurationConditions { Time, IsGrounded, IsNotGrounded, UntilNewCameraGetsTriggered };
EnumNames<DurationConditions> NamesOf(DurationConditions);

enum class CameraShakeSettings { Disable = 0, ShakeAfterHitEnemies = 2, ShakeAfterTakeDamage = 4 };
EnumNames<CameraShakeSettings> NamesOf(CameraShakeSettings);

// One way to film the runner.
struct CameraAttributes {
  static void Describe(TypeBuilder<CameraAttributes>& type);

  std::string Name;
  Vec3 Offset{0};  // metres from the point that the camera follows to what it frames, in the view's own axes
  Vec3 FollowSpeedDelay{0};  // seconds to catch up across, up and along the view
  Vec2 Tilt{0};  // degrees to the right and down, added to the way the runner looks
  float LensFOV = 62;  // vertical field of view in degrees

  // What switches to this preset: "DeathState", "FastFallingState", "SlidingState", "JumpingState", "LeftTurn",
  // "RightTurn", "ExtraJump", or a stretch of road.
  std::string PawnStateToActivate;
  bool UseSegmentNameToActivate = false;
  std::string StringInSegmentToCheck;  // part of the name of a stretch of road; empty fits all stretches
  bool WaitUntilSegmentNoLongerHasString = false;  // true: lasts until the runner leaves such stretches

  DurationConditions ConditionToStop = DurationConditions::Time;
  float TimeToStayActive = 0;  // seconds
  float TransitionDurationStart = 0, TransitionDurationEnd = 0;  // seconds
  bool CanBeInterrupted = true;  // false: only trigger volumes may replace this preset before it ends
};

// A second virtual camera, which takes over when code asks for it by name.
struct RigCameraEntry {
  static void Describe(TypeBuilder<RigCameraEntry>& type);

  std::string Name;
  Ref<VirtualCamera> Template;
  BlendStyle TransitionStyle = BlendStyle::Cut;  // for the blend to this camera and the one back
  float TransitionDuration = 0;  // seconds
  DurationConditions ConditionToStop = DurationConditions::Time;
  float TimeToStayActive = 0;  // seconds
};

// How a run is filmed. If several presets fit, the first counts.
class CameraSettings final : public DataAsset {
 public:
  static void Describe(TypeBuilder<CameraSettings>& type);

  const CameraAttributes& MainCamera() const { return MainCamera_; }
  const std::vector<CameraAttributes>& Cameras() const { return Cameras_; }
  const std::vector<RigCameraEntry>& RigCameras() const { return RigCameras_; }
  CameraShakeSettings ShakeSettings() const { return ShakeSettings_; }
  float ShakeIntensity() const { return ShakeIntensity_; }
  float ShakeDuration() const { return ShakeDuration_; }
  bool UseHorizontalClamp() const { return UseHorizontalClamp_; }
  float HorizontalClampThreshold() const { return HorizontalClampThreshold_; }

  const CameraAttributes* GetAttributesByName(std::string_view nameToSearch) const;  // null if no preset has this name
  const CameraAttributes* GetAttributesByRunnerPawnState(std::string_view runnerPawnStateName) const;
  const CameraAttributes* GetAttributesByIndex(int index) const;
  const RigCameraEntry* GetRigCameraByName(std::string_view nameToSearch) const;

 private:
  CameraAttributes MainCamera_;  // the preset for usual running
  std::vector<CameraAttributes> Cameras_;
  std::vector<RigCameraEntry> RigCameras_;
  CameraShakeSettings ShakeSettings_ = CameraShakeSettings::Disable;  // not used: nothing shakes by itself
  float ShakeIntensity_ = 0.1f, ShakeDuration_ = 0.3f;  // metres, seconds
  bool UseHorizontalClamp_ = false;  // true: the camera follows the runner sideways only beyond the threshold
  float HorizontalClampThreshold_ = 0;  // metres
};

}  // namespace Vantor
