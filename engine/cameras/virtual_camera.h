#pragma once
#include <memory>
#include <vector>

#include "engine/data/describe.h"
#include "engine/objects/component.h"

namespace engine {

class VirtualCamera;

// Where the real camera should be, and how it should look.
struct CameraState {
  Vec3 Position{0};
  Quat Rotation{1, 0, 0, 0};
  float FieldOfView = 60;  // degrees, from the lower to the upper edge
  Vec3 Shake{0};  // metres in the world; added last, and ignored by smoothing
  Quat ShakeRotation{1, 0, 0, 0};
};

// One step of a virtual camera's work, authored as a part of it: FramingBody, DollyBody, Noise.
class CameraStage : public Part {
 public:
  virtual void Reset() {}  // the camera goes live: the next Move must not smooth
  virtual bool Places() const { return false; }  // true for stages that place the camera: it turns to LookAt after them
  virtual void Move(VirtualCamera& camera, CameraState& state, float seconds) = 0;
};

// A component beside a virtual camera that changes what its stages have computed.
class CameraExtension : public Component {
 public:
  static constexpr int AllStages = -1;
  // Called after each stage, with its index, and after all of them, with AllStages.
  virtual void AfterStage(VirtualCamera& /*camera*/, int /*stage*/, CameraState& /*state*/, float /*seconds*/) {}
  // This camera takes over. `from` is null for the first one.
  virtual void OnTransitionFrom(VirtualCamera* /*from*/) {}
};

// A point of view that the real camera may take. Of all active ones the latest with the highest priority is live.
class VirtualCamera final : public Component {
 public:
  static void Describe(TypeBuilder<VirtualCamera>& type);

  float FieldOfView = 60;  // degrees, from the lower to the upper edge
  int Priority = 10;
  Ref<SceneObject> Follow;  // the object by which stages place the camera
  Ref<SceneObject> LookAt;  // turns the camera towards it; none: it looks as its own object does
  std::vector<std::unique_ptr<CameraStage>> Stages;

  template <class T>
  T* Stage() const {  // the first stage of this class; null when there is none
    for (const auto& stage : Stages) {
      if (T* found = dynamic_cast<T*>(stage.get())) return found;
    }
    return nullptr;
  }
  const CameraState& State() const { return state_; }  // the state that Compute found last

  void OnEnable() override;
  void OnDisable() override;

 private:
  friend class CameraDirector;
  void Reset();
  void Compute(float seconds);  // works only once a frame, however many directors call it
  void FindExtensions();
  void Extend(int stage, CameraState& state, float seconds);

  CameraState state_;
  std::vector<CameraExtension*> extensions_;  // the active ones; searched anew in each frame
  std::uint64_t lastComputedFrame_ = ~0ull;
};

}  // namespace engine
