#pragma once
#include "framework/events/static_functions.h"
#include "game/track/parts/part_initialization_data.h"

namespace Ostrel::Nembra::RunnerMode {

// What happens when the runner comes by, and where.
struct InvisibleTriggerPartInstanceData final : PartSpecificInitializationData {
  static void Describe(TypeBuilder<InvisibleTriggerPartInstanceData>& type);

  Ref<TriggerFunctionAsset> TriggerFunction;
  float Delay = 0;  // seconds of game time
  Vec3 Centre{0}, Size{1};  // of the box that the runner has to touch; metres, from the piece
};

// Starts something at a place of the road: a step of a lesson, a view, an event.
class InvisibleTriggerPartTemplate final : public PartTemplate {
 public:
  void LookInstanceComplete(SceneObject& look, PartInstance& part,
                            const std::vector<PartColliderCreator*>* colliderCreators,
                            TrackSegment& segment) const override;
};

class InvisibleTriggerRuntimeBehaviour final : public Component {
 public:
  using Action = StaticFunctionSerializedReference::Action;
  void Arm(Action action, float delay);  // once; null disarms it. Only the runner sets it off
  void OnTriggerEnter(Collider& other) override;

 private:
  Action triggerAction_ = nullptr;
  float delay_ = 0;  // seconds
};

}  // namespace Ostrel::Nembra::RunnerMode
