#pragma once
#include "engine/data/event.h"
#include "framework/random/random_number_generator.h"
#include "game/runner_pawn_collidable.h"
#include "game/track/themes/look_instantiation_order.h"
#include "game/track/themes/style.h"

namespace Ostrel::Nembra::RunnerMode {

class SegmentTheme;
class TrackLayoutNode;

// A kind of jump pad.
class JumpPadSettings final : public DataAsset {
 public:
  static void Describe(TypeBuilder<JumpPadSettings>& type);
  void CheckContent(const Reader& reader) const;

  float MaxJumpHeight() const { return MaxJumpHeight_; }
  const std::vector<Ref<Tag>>& AllTags() const { return TagCollection_.Tags(); }

 private:
  float MaxJumpHeight_ = 5;  // metres above the pad
  TagCollectionAsset TagCollection_;  // themes choose its look by them
};

// A pad on a stretch. Pads are no pieces of road: a stretch lists them by themselves.
class JumpPadPlacementData final : public ICanBeStyled, public ILookInstancedListener {
 public:
  JumpPadPlacementData() = default;
  JumpPadPlacementData(Vec3 startPosition, Ref<JumpPadSettings> settings)
      : Settings_(settings), StartPosition_(startPosition) {}
  static void Describe(TypeBuilder<JumpPadPlacementData>& type);

  Vec3 StartPosition() const { return StartPosition_; }
  const std::vector<Ref<Tag>>& Tags() const override { return Settings_->AllTags(); }
  std::string Name() const override { return "JumpPadPlacementData"; }

  void ApplyTheme(IStyleSource& source, const SegmentTheme& theme, bool logIfNotFound,
                  const std::string& segmentName) const;
  // Afterwards it must stay where it is for as long as the stretch lives.
  void EnqueueLookInstanceOrdering(TrackLayoutNode& node, IRandomNumberGenerator& rng, LookInstantiationOrders& orders);
  void LookInstanceComplete(SceneObject& look, const std::vector<PartColliderCreator*>* colliderCreators,
                            TrackSegment& segment) override;

 private:
  Ref<JumpPadSettings> Settings_;
  Vec3 StartPosition_{0};  // metres, in the stretch; of the near end of what throws
  Vec3 TriggerBoxSize_{2, 4, 2};  // metres, up and ahead from there
};

// Throws whoever touches it. The top of the flight is always the same, also for those who fall onto it.
class JumpPad final : public Component, public IRunnerPawnCollidable {
 public:
  static void Describe(TypeBuilder<JumpPad>& type);
  void Setup(Ref<JumpPadSettings> settings) { Settings_ = settings; }
  void HandlePawnColliderEntered(IRunnerPawn& pawn, const MotorCollisionInfo& info) override;

  Event<> Used;

 private:
  Ref<JumpPadSettings> Settings_;
};

}  // namespace Ostrel::Nembra::RunnerMode
