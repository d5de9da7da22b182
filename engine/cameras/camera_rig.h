#pragma once
#include <vector>

#include "engine/cameras/camera_director.h"
#include "engine/data/event.h"

namespace engine {

// All virtual cameras and directors. Frame calls Update once.
class CameraRig {
 public:
  void Update();

  Event<> Updating;  // before the cameras move: listeners move what virtual cameras follow
  Event<CameraDirector&> Updated;  // after each director has placed its camera

 private:
  friend class VirtualCamera;
  friend class CameraDirector;
  VirtualCamera* Wanted() const;
  std::vector<Ref<VirtualCamera>> cameras_;  // the latest enabled last
  std::vector<Ref<CameraDirector>> directors_;
};
inline constinit CameraRig* cameraRig = nullptr;

}  // namespace engine
