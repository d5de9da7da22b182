#pragma once
#include "engine/data/event.h"
#include "framework/random/random_number_generator.h"
#include "game/runner_pawn_collidable.h"
#include "game/track/themes/look_instantiation_order.h"
#include "game/track/themes/style.h"

namespace Ostrel::Nembra::RunnerMode {

class SegmentTheme;
class TrackLayoutNode;

// The settings for one kind of jump pad.
class JumpPadSettings final : public DataAsset {
 public:
  static void Describe(TypeBuilder<JumpPadSettings>& type);
  void CheckContent(const Reader& reader) const;

  float MaxJumpHeight() const { return MaxJumpHeight_; }
  const std::vector<Ref<Tag>>& AllTags() const { return TagCollection_.Tags(); }

 private:
  // Metres above the pad for a runner who touches it with the middle of his body. One who runs touches it 0.3 m above
  // that middle, and flies so much lower.
  float MaxJumpHeight_ = 5;
  TagCollectionAsset TagCollection_;  // themes choose the look by these tags
};

// A jump pad on a stretch. Pads are not among the stretch's pieces of road, but in a list of their own.
class JumpPadPlacementData final : public ICanBeStyled, public ILookInstancedListener {
 public:
  JumpPadPlacementData() = default;
  JumpPadPlacementData(Vec3 startPosition, Ref<JumpPadSettings> settings)
      : Settings_(settings), StartPosition_(startPosition) {}
  static void Describe(TypeBuilder<JumpPadPlacementData>& type);

  const Ref<JumpPadSettings>& Settings() const { return Settings_; }
  void SetSettings(Ref<JumpPadSettings> settings) { Settings_ = settings; }
  Vec3 StartPosition() const { return StartPosition_; }
  void SetStartPosition(Vec3 position) { StartPosition_ = position; }
  Vec3 TriggerBoxSize() const { return UseCustomColliderBounds_ ? TriggerBoxSize_ : DefaultTriggerColliderSize; }
  const std::vector<Ref<Tag>>& Tags() const override { return Settings_->AllTags(); }
  std::string Name() const override { return "JumpPadPlacementData"; }

  void ApplyTheme(IStyleSource& source, const SegmentTheme& theme, bool logIfNotFound,
                  const std::string& segmentName) const;
  // Looks keep a pointer to this object, so it must not move while the stretch exists.
  void EnqueueLookInstanceOrdering(TrackLayoutNode& node, IRandomNumberGenerator& rng, LookInstantiationOrders& orders);
  void LookInstanceComplete(SceneObject& look, const std::vector<PartColliderCreator*>* colliderCreators,
                            TrackSegment& segment) override;

 private:
  Ref<JumpPadSettings> Settings_;
  Vec3 StartPosition_{0};  // metres in the stretch; near end of the trigger box
  static constexpr Vec3 DefaultTriggerColliderSize{2, 4, 2};
  bool UseCustomColliderBounds_ = false;  // true: TriggerBoxSize counts
  Vec3 TriggerBoxSize_ = DefaultTriggerColliderSize;  // metres; extends up and ahead from StartPosition
};

// Throws the runner up, the lower the higher he touches it.
class JumpPad final : public Component, public IRunnerPawnCollidable {
 public:
  static void Describe(TypeBuilder<JumpPad>& type);
  void Setup(Ref<JumpPadSettings> settings) { Settings_ = settings; }
  void HandlePawnColliderEntered(IRunnerPawn& pawn, const MotorCollisionInfo& info) override;

  // The height to which a runner must be thrown so that his jump leads through the highest point of a jump at
  // `forwardSpeedReference`. A runner who is no faster gets the height of the settings.
  float GetMaxJumpHeight(float forwardSpeed, float gravityScale, float forwardSpeedReference) const;

  // For placing things along the jump: metres, with z along the road, and metres a second. `gravity` is negative.
  static Vec3 CalculatePeakOfJumpWithPawnBaseAttributes(Vec3 startPoint, float maxJumpHeight, float gravityScale,
                                                        float forwardSpeed);
  // The height of the jump that leads through `intersect`.
  static float GetMaxJumpHeightForArcIntersectingPoint(Vec3 start, Vec3 intersect, float forwardSpeed, float gravity);

  Event<> Used;

 private:
  Ref<JumpPadSettings> Settings_;
};

}  // namespace Ostrel::Nembra::RunnerMode
