#pragma once
#include <string>
#include <vector>

#include "engine/cameras/virtual_camera.h"
#include "engine/data/data_asset.h"
#include "engine/math/curve.h"

namespace engine {

class Scene;

class Camera;

enum class BlendStyle : std::uint8_t { Cut, EaseInOut, EaseIn, EaseOut, HardIn, HardOut, Linear, Custom };

EnumNames<BlendStyle> NamesOf(BlendStyle);

// How the picture changes from one virtual camera to the next.
struct CameraBlend {
  static void Describe(TypeBuilder<CameraBlend>& type);

  BlendStyle Style = BlendStyle::EaseInOut;
  float Seconds = 2;
  Curve Custom;  // the course of a blend with BlendStyle::Custom, from 0 to 1

  float At(float share) const;  // share of the new picture
  friend bool operator==(const CameraBlend&, const CameraBlend&) = default;
};

// Blends between certain cameras, by the names of their objects. The first matching line counts.
class CameraBlends final : public DataAsset {
 public:
  static void Describe(TypeBuilder<CameraBlends>& type);
  struct Line {
    static void Describe(TypeBuilder<Line>& type);
    std::string From = "*", To = "*";  // "*" is any
    CameraBlend Blend;
  };
  std::vector<Line> Lines;
};

// Sits on the real camera and places it as the live virtual camera asks.
class CameraDirector final : public Component {
 public:
  static void Describe(TypeBuilder<CameraDirector>& type);

  CameraBlend DefaultBlend;
  Ref<CameraBlends> CustomBlends;  // asked before DefaultBlend; may be null
  Ref<SceneObject> KeepsInView;  // new blends turn towards this object where they would look past it; may be null
  bool Unscaled = false;  // cameras and blends go on in a pause

  void CutNext() { showing_ = false; }  // a change of cameras in this frame is a cut instead of a blend
  VirtualCamera* Live() const { return live_.Get(); }
  bool IsLive(const VirtualCamera& camera) const;  // true also for a camera that is being blended out
  bool Blending() const { return !former_.empty(); }
  Camera* OutputCamera() const;

  void OnEnable() override;
  void OnDisable() override;

 private:
  friend class CameraRig;
  struct Former {  // a camera that is being blended out
    Ref<VirtualCamera> Camera;
    CameraState State;  // used after the camera is destroyed
    CameraBlend Blend;  // how the picture changes to the next camera
    float Time = 0;
    Ref<SceneObject> InView;
    Quat Aside{1, 0, 0, 0};  // how far the picture was turned away from InView
  };
  CameraBlend BlendBetween(const VirtualCamera& from, const VirtualCamera& to) const;
  void Switch(VirtualCamera& to);
  void Place(VirtualCamera* wanted, float seconds);

  Ref<VirtualCamera> live_;
  Ref<Scene> liveScene_;
  CameraState liveState_;  // kept after the live camera is destroyed
  bool showing_ = false;
  std::vector<Former> former_;  // cameras that are being blended out, the oldest first
};

}  // namespace engine
