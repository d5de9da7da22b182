#pragma once
#include "framework/events/static_functions.h"
#include "game/track/parts/part_initialization_data.h"

namespace Ostrel::Nembra::RunnerMode {

// A look that brings its own triggers, such as a camera or the light of a place. Their colliders stay as they are.
class TriggerPartTemplate final : public PartTemplate {
  void OverrideCollidersTo(SceneObject&, const std::vector<PartColliderCreator*>*) const override {}
};

// The action of a trigger on the road, and the box that the runner must touch.
struct InvisibleTriggerPartInstanceData final : PartSpecificInitializationData {
  static void Describe(TypeBuilder<InvisibleTriggerPartInstanceData>& type);

  Ref<TriggerFunctionAsset> TriggerFunction;
  std::string Test;  // not used
  bool DelayExecution = false;  // false: Delay does not count
  float Delay = 0;  // seconds of game time
  Vec3 Centre{0}, Size{1};  // metres, relative to the piece
};

// Calls a function when the runner reaches a place of the road, such as a step of the tutorial.
class InvisibleTriggerPartTemplate final : public PartTemplate {
 public:
  void LookInstanceComplete(SceneObject& look, PartInstance& part,
                            const std::vector<PartColliderCreator*>* colliderCreators,
                            TrackSegment& segment) const override;
};

class InvisibleTriggerRuntimeBehaviour final : public Component {
 public:
  using Action = StaticFunctionSerializedReference::Action;
  void Arm(Action action, float delay);  // for one call; null disarms it
  void OnTriggerEnter(Collider& other) override;

 private:
  Action triggerAction_ = nullptr;
  float delay_ = 0;  // seconds
};

}  // namespace Ostrel::Nembra::RunnerMode
