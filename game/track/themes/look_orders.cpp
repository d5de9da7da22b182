/*
 * Turns orders into looks under the root of a track segment, either taken from a pool or, for
 * pieces without a style, copied afresh. Instance first ends the segment's wait for the order;
 * then Make, which differs by class, places the look and tells a listener if there is one. Making
 * one look can lead to more: a styled piece queues an order for its decoration, and a ground look
 * may build a root that it shares with the other ground looks of its piece. Orders that are waited
 * for share one counter in the segment, so each must count up and down exactly once.
 */
#include "game/track/themes/look_orders.h"

#include <utility>

#include "engine/objects/world.h"
#include "engine/rendering/detail_group.h"
#include "engine/rendering/mesh_renderer.h"
#include "framework/objects/service_locator.h"
#include "game/track/blueprints/track_segment.h"
#include "game/track/building/voxel_metrics.h"
#include "game/track/parts/part_instance.h"
#include "game/track/parts/styled_object_proxy.h"
#include "game/track/themes/nembra_default_assets.h"

namespace Ostrel::Nembra::RunnerMode {

// ---- common parts ----

LookOrder::LookOrder(Ref<SceneObject> look, TrackSegment& segment, bool isWaitedFor)
    : Look(look), segment_(&segment), isWaitedFor_(isWaitedFor) {
  if (isWaitedFor) segment.IncreaseQueuedInstanceOrderCount();
}

// Runs from Instance and again from the destructor. The exchange clears the flag on the first
// call, so the segment's count drops by one, not two. An order that is destroyed without being
// made still counts down here, or the segment would wait for it forever.
void LookOrder::StopWaiting() {
  if (std::exchange(isWaitedFor_, false) && segment_) segment_->DecreaseQueuedInstanceOrderCount();
}

// Instance doesn't ask this itself, and TakeFromPool dereferences Look, so a null look has to be
// ruled out here first.
bool LookOrder::CanBeInstanced(const GameObjectPoolCollection& pools) const {
  return DebugShowLooks && Look && pools.HasPoolForAsset(*Look);
}

Ref<SceneObject> LookOrder::Instance(GameObjectPoolCollection& pools, Queue& orders) {
  // The segment can be removed while the order is still queued. Then no look is made and the
  // result is null.
  if (!segment_) return nullptr;
  StopWaiting();
  return &Make(pools, *segment_, orders);
}

SceneObject& LookOrder::TakeFromPool(GameObjectPoolCollection& pools, TrackSegment& segment, const LookPose& pose,
                                     Vec3 scale) const {
  SceneObject& root = segment.Owner();
  // The look must be enabled at its world position. Setting the local pose again removes the rounding error.
  SceneObject& look =
      pools.GetInstanceOf(*Look, root.WorldPoint(pose.Position), root.Rotation() * pose.Rotation, &root);
  segment.AddLookGameObject(look);
  look.SetLocalPose(pose.Position, pose.Rotation);
  // Multiplies instead of replacing, so the look's own scale still counts: a look that arrives
  // with scale 2 and an order with scale 1.5 give 3.
  look.SetLocalScale(look.LocalScale() * scale);
  return look;
}

// ---- classes of orders ----

SimpleLookInstantiationOrder::SimpleLookInstantiationOrder(Ref<SceneObject> look, TrackSegment& segment, LookPose pose,
                                                           ILookInstancedListener* listener)
    : LookOrder(look, segment), pose_(pose), listener_(listener) {}

SimpleLookInstantiationOrder::SimpleLookInstantiationOrder(Ref<SceneObject> look, TrackSegment& segment, LookPose pose,
                                                           Vec3 scale, bool isWaitedFor)
    : LookOrder(look, segment, isWaitedFor), pose_(pose), scale_(scale) {}

SceneObject& SimpleLookInstantiationOrder::Make(GameObjectPoolCollection& pools, TrackSegment& segment, Queue&) {
  SceneObject& look = TakeFromPool(pools, segment, pose_, scale_);
  // These looks bring no collider creators, hence the null; a listener has to cope with that.
  if (listener_) listener_->LookInstanceComplete(look, nullptr, segment);
  return look;
}

const Style::PartLODRepresentationObject* ILODLookInstantiationOrder::GetPartLODRepresentation() const {
  return GetPartInstance() ? &GetPartInstance()->GetPartLODRepresentation() : nullptr;
}

// Needs both a piece and a segment. SetupLOD calls it only after GetPartLODRepresentation returned
// non-null, which implies a piece.
Vec3 ILODLookInstantiationOrder::GetPartLODWorldSpacePosition() const {
  return GetTrackSegment()->Owner().WorldPoint(GetPartInstance()->LocalPosition());
}

Quat ILODLookInstantiationOrder::GetPartLODWorldSpaceRotation() const {
  return GetTrackSegment()->Owner().Rotation() * GetPartInstance()->LocalRotation();
}

SceneObject& BakedVoxelLookInstantiationOrder::Make(GameObjectPoolCollection& pools, TrackSegment& segment,
                                                    Queue& orders) {
  SceneObject& look = SimpleLookInstantiationOrder::Make(pools, segment, orders);
  // Comes after the look is placed, because this moves it from the segment's root to the root
  // shared by the piece. Instance has already checked that the segment exists.
  SetupLOD(look, *this, pools);
  return look;
}

void BakedVoxelLookInstantiationOrder::SetupLOD(SceneObject& look, const ILODLookInstantiationOrder& order,
                                                GameObjectPoolCollection& lookPools) {
  const auto* const simple = order.GetPartLODRepresentation();
  // Also covers ground below the pieces, where there is no piece to dereference further down. The
  // look then stays directly under the segment.
  if (!simple || !simple->Template) return;
  const auto addMeshes = [](DetailLevel& level, const SceneObject& of) {
    for (MeshRenderer* mesh : of.FindAllInChildren<MeshRenderer>(Which::All)) level.Renderers.emplace_back(mesh);
  };
  const IPartInstance& part = *order.GetPartInstance();
  // A reference into the segment's map, so creating the root below also stores it. The first
  // ground look of a piece finds null and builds the group; later ones find that root and only
  // join it.
  Ref<SceneObject>& root = order.GetTrackSegment()->PartInstanceToLODObject[&part];
  if (!root) {
    TrackSegment& segment = *order.GetTrackSegment();
    root = &world->Create(part.Template().Name() + " LOD Voxel", &segment.Owner());
    root->SetPose(order.GetPartLODWorldSpacePosition(), order.GetPartLODWorldSpaceRotation());
    // A simple order adds nothing to its queue, so this one can be thrown away.
    Queue none;
    const LookPose pose{part.LocalPosition(), part.LocalRotation()};
    const Ref<SceneObject> distant =
        SimpleLookInstantiationOrder(simple->Template, segment, pose).Instance(lookPools, none);
    distant->SetParent(root.Get());
    // Level 0 is for the ground looks and starts without renderers; level 1 holds the simple look
    // and reaches down to screen height 0.
    std::vector<DetailLevel> levels{
        {.ScreenHeight = simple->ScreenRelativeTransitionHeight, .FadeWidth = simple->FadeTransitionWidth},
        {.ScreenHeight = 0}};
    addMeshes(levels[1], *distant);
    root->Add<DetailGroup>([&](DetailGroup& group) {
      group.SetFade(simple->LODFadeMode);
      group.SetAnimatesFading(simple->AnimateCrossFading);
      group.SetLevels(std::move(levels));
    });
  }
  look.SetParent(root.Get());
  auto& group = *root->Find<DetailGroup>();
  // Works on a copy of the levels and sets it again, keeping what earlier looks added. If two
  // looks brought 3 and 2 renderers, a third with 4 makes level 0 hold 9.
  std::vector<DetailLevel> levels = group.Levels();
  addMeshes(levels[0], look);
  group.SetLevels(std::move(levels));
}

// Shifts the divider half a surface voxel to the given side. With voxels of 2 m, a piece at x = 3
// and direction (-1, 0, 0), it stands at x = 3 - 2 / 2 = 2. The final false keeps it out of the
// segment's count.
LaneDividerLookInstantiationOrder::LaneDividerLookInstantiationOrder(Ref<SceneObject> look, TrackSegment& segment,
                                                                     Vec3 piece, Vec3 direction)
    : SimpleLookInstantiationOrder(look, segment,
                                   {.Position = piece + direction * VoxelMetrics::SurfaceVoxelSizeInMeters / 2.0f},
                                   Vec3(1), false) {}

BasePartLookInstantiationOrder::BasePartLookInstantiationOrder(IPartInstance& part, TrackSegment& segment,
                                                               const Style::StyleSelection& selection,
                                                               const Style::IStyleSpecification& styles, int index)
    : LookOrder(selection.BaseObject, segment),
      part_(part),
      isBesideTheRoad_(part.Template().IsBesideTheRoad()),
      deco_(selection.DecoObject),
      offset_{styles.LocalPositionOffset(index), styles.LocalRotationOffset(index)},
      listener_(styles.LookInstancedListener(index)),
      colliderCreators_(styles.ColliderCreators(index)) {
  // Without a listener in the style, the piece itself is told about its look.
  if (!listener_) listener_ = &part;
  const Ref<Style> style = styles.Style(index);
  // When look offsets are taken, the style at this index must not be null. Otherwise lookOffset_
  // stays empty and the scale stays 1, which makes Make skip the extra root.
  if (!styles.TakesLookOffsets() || !style->HasLookOffset()) return;
  lookOffset_ = {style->LookPositionOffset, style->LookRotationOffset};
  scale_ = style->LookScaleMultiplier;
}

bool BasePartLookInstantiationOrder::CanBeInstanced(const GameObjectPoolCollection& pools) const {
  return (DebugShowGutterOOB || !isBesideTheRoad_) && LookOrder::CanBeInstanced(pools);
}

SceneObject& BasePartLookInstantiationOrder::Make(GameObjectPoolCollection& pools, TrackSegment& segment,
                                                  Queue& orders) {
  LookPose pose{part_.LocalPosition() + offset_.Position, part_.LocalRotation() * offset_.Rotation};
  SceneObject& look = TakeFromPool(pools, segment, pose, scale_);
  SceneObject* root = &look;
  // The extra root stays at the piece's pose while the look moves inside it. For a pose at (0, 0,
  // 10) without rotation and a look offset of (0, 1, 0), the root is at (0, 0, 10) and the look at
  // (0, 1, 10). From here on, pose means the look's own place in the segment.
  if (lookOffset_) {
    root = &world->Create(Look->Name() + " Offset Root", &segment.Owner());
    root->SetLocalPose(pose.Position, pose.Rotation);
    look.SetParent(root, Keep::LocalPose);
    look.SetLocalPose(lookOffset_->Position, lookOffset_->Rotation);
    pose = {pose.Position + pose.Rotation * lookOffset_->Position, pose.Rotation * lookOffset_->Rotation};
  }
  // Gets the root and not the look, so that what the listener attaches there ignores the look
  // offset.
  listener_->LookInstanceComplete(*root, colliderCreators_, segment);
  // Uses the updated pose and the same scale, so the decoration follows the shifted look. It is
  // only queued here and made when its own turn comes.
  if (deco_) orders.push_back(std::make_unique<DecoLookInstantiationOrder>(deco_, segment, pose, scale_));
  return look;
}

FallbackLookInstantiationOrder::FallbackLookInstantiationOrder(
    Ref<SceneObject> look, TrackSegment& segment, LookPose pose, Paint paint, ILookInstancedListener& listener,
    const std::vector<PartColliderCreator*>* colliderCreators)
    : LookOrder(look, segment), pose_(pose), paint_(paint), listener_(listener), colliderCreators_(colliderCreators) {}

// Ignores the pools because Make copies the template itself. DebugShowLooks has no effect on these
// looks either.
bool FallbackLookInstantiationOrder::CanBeInstanced(const GameObjectPoolCollection&) const {
  return static_cast<bool>(Look);
}

SceneObject& FallbackLookInstantiationOrder::Make(GameObjectPoolCollection&, TrackSegment& segment, Queue&) {
  SceneObject& look = Instantiate(*Look, &segment.Owner());
  look.SetLocalPose(pose_.Position, pose_.Rotation);
  if (auto* const part = look.Find<RunnerMode::Part>()) part->EnableVisualReference();
  // Done before the listener is called, so it receives the look already painted and with its
  // proxies marked for removal.
  if (paint_ == Paint::AsMissing) {
    const auto& material = Services().Resolve<NembraDefaultAssets>().MissingStyleMaterial();
    for (MeshRenderer* renderer : look.FindAllInChildren<MeshRenderer>(Which::All)) renderer->SetMaterials({material});
    // Proxies are for the look that the theme chooses.
    for (StyledObjectProxy* proxy : look.FindAllInChildren<StyledObjectProxy>(Which::All)) Destroy(proxy);
  }
  listener_.LookInstanceComplete(look, colliderCreators_, segment);
  return look;
}

}  // namespace Ostrel::Nembra::RunnerMode
