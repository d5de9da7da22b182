#pragma once
#include "engine/data/asset_link.h"
#include "engine/math/colour.h"
#include "engine/objects/scene_object.h"
#include "game/names.h"
#include "game/track/themes/segment_theme.h"

namespace Vantor::Sky {

// Thickens the air towards that of a storm. Whoever else sets light and air does so before, in OnUpdate.
class Sandstorm final : public Component {
 public:
  static void Describe(TypeBuilder<Sandstorm>& type);
  float Percent = 0;  // of the storm, 0 to 1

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
  Colour SkyColor_{1, 1, 1, 1};  // multiplies the painted sky
  float StartDistance_ = 0, EndDistance_ = 100;
  float Grain_ = 0.1f;  // of the picture, if the object has PictureEffects with one; 0 to 1
  Ref<SceneObject> Feature_;  // what flies through the air around the camera; there while it storms

  Air before_{}, shown_{};  // without the storm, and with it
  bool storms_ = false;
};

// Lets it storm again and again.
class SandstormController final : public Component {
 public:
  static void Describe(TypeBuilder<SandstormController>& type);
  void OnStart() override;

 private:
  Routine Cycle();
  Routine Phase(float seconds, float from, float to);
  void OnLandChanged(Ref<SegmentTheme> land) { isThere_ = Land_ == AssetLink<SegmentTheme>(AddressOf(*land)); }

  float IdleTime_ = 40, StartTime_ = 4, RunTime_ = 12, EndTime_ = 4;  // seconds
  AssetLink<SegmentTheme> Land_;  // only there; none: everywhere
  bool isThere_ = true;
  Ref<Sandstorm> Sandstorm_;
};

}  // namespace Vantor::Sky
