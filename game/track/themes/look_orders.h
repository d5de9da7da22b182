#pragma once
#include <optional>

#include "game/track/themes/look_instantiation_order.h"
#include "game/track/themes/style.h"

namespace Ostrel::Nembra::RunnerMode {

class IPartInstance;

struct LookPose {  // in the stretch
  Vec3 Position{0};  // metres
  Quat Rotation = NoRotation;
};

// What all orders have in common. Looks hang below the root of their stretch and go back to their pools with it.
class LookOrder : public ILookInstantiationOrder {
 public:
  ~LookOrder() override { StopWaiting(); }
  bool CanBeInstanced(const GameObjectPoolCollection& pools) const override;
  Ref<SceneObject> Instance(GameObjectPoolCollection& pools, Queue& orders) final;

  inline static constinit bool DebugShowLooks = true;  // false: developers see a road of bare ground

 protected:
  LookOrder(Ref<SceneObject> look, TrackSegment& segment, bool isWaitedFor = true);
  virtual SceneObject& Make(GameObjectPoolCollection& pools, TrackSegment& segment, Queue& orders) = 0;
  SceneObject& TakeFromPool(GameObjectPoolCollection& pools, TrackSegment& segment, const LookPose& pose,
                            Vec3 scale) const;

  const Ref<SceneObject> Look;  // a template

 private:
  void StopWaiting();
  Ref<TrackSegment> segment_;
  bool isWaitedFor_;  // the stretch does not stand without it
};

// One look at one place: the sides of the road's body, an arrow, a jump pad, whose listener makes it work.
class SimpleLookInstantiationOrder : public LookOrder {
 public:
  SimpleLookInstantiationOrder(Ref<SceneObject> look, TrackSegment& segment, LookPose pose,
                               ILookInstancedListener* listener = nullptr);

 protected:
  SimpleLookInstantiationOrder(Ref<SceneObject> look, TrackSegment& segment, LookPose pose, Vec3 scale,
                               bool isWaitedFor);

 private:
  SceneObject& Make(GameObjectPoolCollection& pools, TrackSegment& segment, Queue& orders) override;
  LookPose pose_;
  Vec3 scale_{1};
  ILookInstancedListener* listener_ = nullptr;
};

// What lies on another look.
class DecoLookInstantiationOrder final : public SimpleLookInstantiationOrder {
 public:
  DecoLookInstantiationOrder(Ref<SceneObject> look, TrackSegment& segment, LookPose pose, Vec3 scale = Vec3(1))
      : SimpleLookInstantiationOrder(look, segment, pose, scale, true) {}
};

// What lies between two lanes. Nobody misses it: no stretch waits for it.
class LaneDividerLookInstantiationOrder final : public SimpleLookInstantiationOrder {
 public:
  // Beside a piece of road at this place; `direction` is (-1, 0, 0) or (1, 0, 0).
  LaneDividerLookInstantiationOrder(Ref<SceneObject> look, TrackSegment& segment, Vec3 piece, Vec3 direction);
};

// A look of a piece, as its style draws it. What lies on it gets an order of its own.
class BasePartLookInstantiationOrder final : public LookOrder {
 public:
  // The piece and the styles live as long as the stretch.
  BasePartLookInstantiationOrder(IPartInstance& part, TrackSegment& segment, const Style::StyleSelection& selection,
                                 const Style::IStyleSpecification& styles, int index = 0);
  bool CanBeInstanced(const GameObjectPoolCollection& pools) const override;

  inline static constinit bool DebugShowGutterOOB = true;  // false hides gutters and scenery from developers

 private:
  SceneObject& Make(GameObjectPoolCollection& pools, TrackSegment& segment, Queue& orders) override;

  IPartInstance& part_;  // gone with its stretch
  const bool isBesideTheRoad_;
  Ref<SceneObject> deco_;
  LookPose offset_;  // from the piece
  std::optional<LookPose> lookOffset_;  // of the look alone: its colliders stay where the piece is
  Vec3 scale_{1};
  ILookInstancedListener* listener_;
  const std::vector<PartColliderCreator*>* colliderCreators_;
};

// For what the theme has no style: a copy that belongs to no pool and goes with its stretch.
class FallbackLookInstantiationOrder final : public LookOrder {
 public:
  enum class Paint { AsItIs, AsMissing };  // pieces show that they lack a style, jump pads don't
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
