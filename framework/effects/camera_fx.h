#pragma once
#include "engine/cameras/impulses.h"
#include "framework/cinematics/base_camera.h"
#include "framework/effects/fx_extension.h"

namespace Ostrel::Nembra::GameCore {

// Base of effects on the active camera, taken when the effect is created. Without a camera they do nothing. Pooled
// effects outlive a run and its camera, and then take the active one again.
class CameraFX : public FXExtension {
 public:
  void OnCreate() override { Camera(); }

 protected:
  BaseCamera* Camera();

 private:
  Ref<BaseCamera> camera_;
};

class CameraZoom final : public CameraFX {
 public:
  static void Describe(TypeBuilder<CameraZoom>& type);
  void Play() override;
  void Stop() override;

 private:
  float FieldOfView_ = 50;  // degrees while it plays
  float TransitionDuration_ = 0.3f;  // seconds to get there
  float ResetDuration_ = 0.3f;  // seconds back
};

// Shakes the cameras around its object.
class ImpulseSource : public FXExtension {
 public:
  static void Describe(TypeBuilder<ImpulseSource>& type);
  const engine::ImpulseDefinition& ImpulseDefinition() const { return ImpulseDefinition_; }
  void SetChannels(int channels) { ImpulseDefinition_.Channels = channels; }  // 0: no camera is shaken

 protected:
  std::shared_ptr<ImpulseEvent> CreateImpulse() const;
  static void Cancel(ImpulseEvent& impulse);  // ends its shaking at once

 private:
  engine::ImpulseDefinition ImpulseDefinition_;
};

// One jolt. It ends all others, so that quick hits do not add up.
class InstantImpulseSource final : public ImpulseSource {
 public:
  void Play() override;
  void Stop() override;

 private:
  std::shared_ptr<ImpulseEvent> impulseEvent_;
};

// One jolt after another, until it is stopped.
class LoopingImpulseSource final : public ImpulseSource {
 public:
  void Play() override;
  void Stop() override;

 private:
  Routine GenerateImpulses();

  std::vector<std::shared_ptr<ImpulseEvent>> impulses_;
  RoutineHandle generating_;
};

}  // namespace Ostrel::Nembra::GameCore
