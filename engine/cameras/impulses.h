#pragma once
#include <memory>
#include <vector>

#include "engine/cameras/virtual_camera.h"

namespace engine {

// A jolt that shakes the cameras near it.
struct ImpulseDefinition {
  static void Describe(TypeBuilder<ImpulseDefinition>& type);

  int Channels = 1;  // a bit for each channel; listeners feel the jolts that share a channel with them
  float Strength = 0.25f;  // metres at a velocity of 1
  float Frequency = 11;  // swings per second
  float AttackTime = 0;  // seconds to full strength
  float SustainTime = 0.2f;  // seconds at full strength
  float DecayTime = 0.7f;  // seconds to die away
  float Radius = 100;  // metres within which it is felt in full
  float Dissipation = 100;  // metres beyond the radius until nothing is left
};

struct ImpulseEvent {
  ImpulseDefinition Definition;
  Vec3 Position{0}, Velocity{0};
  double Start = 0;
  double End = 0;  // end of full strength, when the decay begins

  void Cancel(double time, bool withoutDecay);
  Vec3 At(double time) const;  // metres of shaking at the jolt's own place
};

// All jolts in progress. Time is game time.
class Impulses {
 public:
  std::shared_ptr<ImpulseEvent> Create(const ImpulseDefinition& definition, Vec3 position, Vec3 velocity);
  void Clear();
  double CurrentTime() const;
  void RemoveFinished();
  Vec3 At(Vec3 place, int channels) const;  // metres by which it moves a camera at `place`

 private:
  std::vector<std::shared_ptr<ImpulseEvent>> events_;
};
inline constinit Impulses* impulses = nullptr;

// Makes a virtual camera shake with these jolts.
class ImpulseListener final : public CameraExtension {
 public:
  static void Describe(TypeBuilder<ImpulseListener>& type);

  int Channels = 1;
  float Gain = 1;  // 0 feels nothing

  void AfterStage(VirtualCamera& camera, int stage, CameraState& state, float seconds) override;
};

}  // namespace engine
