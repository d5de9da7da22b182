#pragma once
#include <optional>

#include "game/track/themes/look_instantiation_order.h"
#include "game/track/themes/style.h"

namespace Ostrel::Nembra::RunnerMode {

class IPartInstance;

struct LookPose {  // relative to the stretch
  Vec3 Position{0};  // metres
  Quat Rotation = NoRotation;
};

// Base of all orders. Looks are children of the segment's root and return to their pools with the segment.
class LookOrder : public ILookInstantiationOrder {
 public:
  ~LookOrder() override { StopWaiting(); }
  bool CanBeInstanced(const GameObjectPoolCollection& pools) const override;
  Ref<SceneObject> Instance(GameObjectPoolCollection& pools, Queue& orders) final;

  inline static constinit bool DebugShowLooks = true;  // developers can switch this off to see only the ground

 protected:
  LookOrder(Ref<SceneObject> look, TrackSegment& segment, bool isWaitedFor = true);
  virtual SceneObject& Make(GameObjectPoolCollection& pools, TrackSegment& segment, Queue& orders) = 0;
  SceneObject& TakeFromPool(GameObjectPoolCollection& pools, TrackSegment& segment, const LookPose& pose,
                            Vec3 scale) const;
  TrackSegment* Segment() const { return segment_.Get(); }  // null once it was removed

  const Ref<SceneObject> Look;  // template of the look

 private:
  void StopWaiting();
  Ref<TrackSegment> segment_;
  bool isWaitedFor_;  // the stretch is complete only with this look
};

// Makes one look at one pose: sides of the road's body, an arrow, or a jump pad, which its listener makes work.
class SimpleLookInstantiationOrder : public LookOrder {
 public:
  SimpleLookInstantiationOrder(Ref<SceneObject> look, TrackSegment& segment, LookPose pose,
                               ILookInstancedListener* listener = nullptr);

 protected:
  SimpleLookInstantiationOrder(Ref<SceneObject> look, TrackSegment& segment, LookPose pose, Vec3 scale,
                               bool isWaitedFor);
  SceneObject& Make(GameObjectPoolCollection& pools, TrackSegment& segment, Queue& orders) override;

 private:
  LookPose pose_;
  Vec3 scale_{1};
  ILookInstancedListener* listener_ = nullptr;
};

// An order for a look of the ground, which belongs to a piece of road.
class ILODLookInstantiationOrder {
 public:
  virtual ~ILODLookInstantiationOrder() = default;
  virtual IPartInstance* GetPartInstance() const = 0;  // null below the pieces
  virtual TrackSegment* GetTrackSegment() const = 0;

  // The piece's simple look for the distance; null below the pieces.
  const Style::PartLODRepresentationObject* GetPartLODRepresentation() const;
  Vec3 GetPartLODWorldSpacePosition() const;
  Quat GetPartLODWorldSpaceRotation() const;
};

// Makes one look of the ground. If the piece has a simple look for the distance, all its ground looks share a root that
// shows either them or the simple look.
class BakedVoxelLookInstantiationOrder : public SimpleLookInstantiationOrder, public ILODLookInstantiationOrder {
 public:
  BakedVoxelLookInstantiationOrder(Ref<SceneObject> look, TrackSegment& segment, LookPose pose, IPartInstance* part)
      : SimpleLookInstantiationOrder(look, segment, pose), part_(part) {}
  IPartInstance* GetPartInstance() const override { return part_; }
  TrackSegment* GetTrackSegment() const override { return Segment(); }

  static void SetupLOD(SceneObject& look, const ILODLookInstantiationOrder& order, GameObjectPoolCollection& lookPools);

 protected:
  SceneObject& Make(GameObjectPoolCollection& pools, TrackSegment& segment, Queue& orders) override;

 private:
  IPartInstance* part_;
};

// Makes a decoration on another look.
class DecoLookInstantiationOrder final : public SimpleLookInstantiationOrder {
 public:
  DecoLookInstantiationOrder(Ref<SceneObject> look, TrackSegment& segment, LookPose pose, Vec3 scale = Vec3(1))
      : SimpleLookInstantiationOrder(look, segment, pose, scale, true) {}
};

// Makes a divider between two lanes. The stretch counts as complete without it.
class LaneDividerLookInstantiationOrder final : public SimpleLookInstantiationOrder {
 public:
  // `piece` is the position of the piece of road, `direction` the side: (-1, 0, 0) or (1, 0, 0).
  LaneDividerLookInstantiationOrder(Ref<SceneObject> look, TrackSegment& segment, Vec3 piece, Vec3 direction);
};

// Makes a look of a piece in its style. A decoration on it gets an order of its own.
class BasePartLookInstantiationOrder final : public LookOrder {
 public:
  // The piece and the styles must exist as long as the stretch.
  BasePartLookInstantiationOrder(IPartInstance& part, TrackSegment& segment, const Style::StyleSelection& selection,
                                 const Style::IStyleSpecification& styles, int index = 0);
  bool CanBeInstanced(const GameObjectPoolCollection& pools) const override;

  inline static constinit bool DebugShowGutterOOB = true;  // developers can switch this off to hide gutters and scenery

 private:
  SceneObject& Make(GameObjectPoolCollection& pools, TrackSegment& segment, Queue& orders) override;

  IPartInstance& part_;  // destroyed with the stretch
  const bool isBesideTheRoad_;
  Ref<SceneObject> deco_;
  LookPose offset_;  // relative to the piece
  std::optional<LookPose> lookOffset_;  // moves only the look; its colliders stay at the piece
  Vec3 scale_{1};
  ILookInstancedListener* listener_;
  const std::vector<PartColliderCreator*>* colliderCreators_;
};

// Makes a look for a piece without a style in the theme. It is not pooled and is destroyed with the stretch.
class FallbackLookInstantiationOrder final : public LookOrder {
 public:
  enum class Paint { AsItIs, AsMissing };  // pieces are painted to show the missing style, jump pads are not
  FallbackLookInstantiationOrder(Ref<SceneObject> look, TrackSegment& segment, LookPose pose, Paint paint,
                                 ILookInstancedListener& listener,
                                 const std::vector<PartColliderCreator*>* colliderCreators = nullptr);
  bool CanBeInstanced(const GameObjectPoolCollection& pools) const override;

 private:
  SceneObject& Make(GameObjectPoolCollection& pools, TrackSegment& segment, Queue& orders) override;
  LookPose pose_;
  Paint paint_;
  ILookInstancedListener& listener_;
  const std::vector<PartColliderCreator*>* colliderCreators_;
};

}  // namespace Ostrel::Nembra::RunnerMode
