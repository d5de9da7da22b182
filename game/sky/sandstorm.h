#pragma once
#include "engine/data/asset_link.h"
#include "engine/math/colour.h"
#include "engine/objects/scene_object.h"
#include "game/names.h"
#include "game/track/themes/segment_theme.h"

namespace Vantor::Sky {

// Blends light and fog towards those of a storm, and film grain if PictureEffects on the same object have any. Runs in
// OnLateUpdate, after the other components have set them.
class Sandstorm final : public Component {
 public:
  static void Describe(TypeBuilder<Sandstorm>& type);
  float Percent = 0;  // strength of the storm, from 0 to 1

  void OnLateUpdate() override;
  void OnDisable() override { Cleanup(); }

 private:
  struct Air {
    Colour Fog, Sun, SkyTint;
    float FogStart, FogEnd;  // metres from the camera
    friend bool operator==(const Air&, const Air&) = default;
  };
  static Air Now();
  static void Show(const Air& air);
  void Cleanup();

  Colour FogColor_{1, 1, 1, 1}, LightColor_{1, 1, 1, 1};
  Colour SkyColor_{1, 1, 1, 1};  // colour by which the sky is multiplied
  float StartDistance_ = 0, EndDistance_ = 100;
  float FadeTime_ = 0;  // not used
  Ref<SceneObject> Feature_;  // particles around the camera; active during the storm

  Air before_{}, shown_{};  // light and fog without the storm, and with it
  bool storms_ = false;
};

// Lets the storm come again and again.
class SandstormController final : public Component {
 public:
  static void Describe(TypeBuilder<SandstormController>& type);
  void OnStart() override;

 private:
  Routine Cycle();
  Routine Phase(float seconds, float from, float to);
  void OnLandChanged(Ref<SegmentTheme> land) { isThere_ = Land_ == AssetLink<SegmentTheme>(AddressOf(*land)); }

  float IdleTime_ = 40, StartTime_ = 4, RunTime_ = 12, EndTime_ = 4;  // seconds
  AssetLink<SegmentTheme> Land_;  // the only land with storms; empty: all lands
  bool isThere_ = true;
  Ref<Sandstorm> Sandstorm_;
};

}  // namespace Vantor::Sky
