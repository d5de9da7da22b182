/*
 * Registers the camera components, stages and assets by name, and sets up the two shared objects
 * they use.
 */
#include "engine/cameras/camera_director.h"
#include "engine/cameras/camera_rig.h"
#include "engine/cameras/camera_stages.h"
#include "engine/cameras/impulses.h"
#include "engine/cameras/target_group.h"
#include "engine/data/register.h"

template <>
void engine::RegisterFolder<"engine/cameras">() {
  Register<VirtualCamera>("VirtualCamera");
  Register<FramingBody>("FramingBody");
  Register<DollyPath>("DollyPath");
  Register<DollyBody>("DollyBody");
  Register<Noise>("Noise");
  Register<ImpulseListener>("ImpulseListener");
  Register<TargetGroup>("TargetGroup");
  Register<CameraBlends>("CameraBlends");
  Register<CameraDirector>("CameraDirector");
  // Both pointers start as null, and cameras use them without a check, so they must be set before
  // a camera is enabled.
  KeepWhileRunning<cameraRig>();
  KeepWhileRunning<impulses>();
}
