/*
 * Places jump pads on a stretch and throws the runner up when he touches one. The placement data
 * gets its style from a theme, orders a look and, when that look is complete, adds the trigger box
 * and a JumpPad with the same settings. On contact the pad works out the height from where it was
 * touched. The remaining functions compute jump arcs, so that the height can be adapted to faster
 * runners.
 */
#include "game/track/obstacles/jump_pad.h"

#include <algorithm>
#include <cmath>

#include "engine/errors/errors.h"
#include "engine/physics/queries.h"
#include "framework/events/core_events.h"
#include "framework/events/game_event_system.h"
#include "framework/objects/own_or_new.h"
#include "framework/objects/service_locator.h"
#include "game/track/blueprints/track_blueprint_instance.h"
#include "game/track/parts/collider_creators.h"
#include "game/track/planning/layout/track_layout.h"
#include "game/track/runner/runner_pawn_interface.h"
#include "game/track/themes/look_orders.h"
#include "game/track/themes/nembra_default_assets.h"
#include "game/track/themes/segment_theme.h"

namespace Ostrel::Nembra::RunnerMode {

void JumpPadSettings::Describe(TypeBuilder<JumpPadSettings>& type) {
  type.Field("MaxJumpHeight", &JumpPadSettings::MaxJumpHeight_)
      .Field("Tags", &JumpPadSettings::TagCollection_, "TagCollection");
}
void JumpPadSettings::CheckContent(const Reader& reader) const {
  if (AllTags().empty()) reader.Inside("Tags").Complain("themes need at least one to find a look");
}

// ---- placement on the stretch ----

void JumpPadPlacementData::Describe(TypeBuilder<JumpPadPlacementData>& type) {
  type.Field("Settings", &JumpPadPlacementData::Settings_)
      .Field("StartPosition", &JumpPadPlacementData::StartPosition_)
      .Field("UseCustomColliderBounds", &JumpPadPlacementData::UseCustomColliderBounds_)
      .Field("TriggerBoxSize", &JumpPadPlacementData::TriggerBoxSize_);
}

void JumpPadPlacementData::ApplyTheme(IStyleSource& source, const SegmentTheme& theme, bool logIfNotFound,
                                      const std::string& segmentName) const {
  // The settings are checked first, because Tags() reads through them.
  if (!Settings_ || Tags().empty()) {
    throw InvalidOperation("Jump Pad on " + segmentName +
                           " is missing a valid JumpPadSettings asset. Please check the segment's "
                           "TrackBlueprintTemplate to verify that all jump pads are correct.");
  }
  ApplyStyle(*this, source, theme, logIfNotFound, TagCollectionAsset(Tags()).TagBitfield());
}

void JumpPadPlacementData::EnqueueLookInstanceOrdering(TrackLayoutNode& node, IRandomNumberGenerator& rng,
                                                       LookInstantiationOrders& orders) {
  const LookPose pose{.Position = StartPosition_};
  // GetStyle is asked only after HasStyle confirms a style; a pad without one gets the default
  // look for missing styles, so it still appears on the track.
  if (node.SegmentBlueprint->HasStyle(*this)) {
    const Ref<SceneObject> look = node.SegmentBlueprint->GetStyle(*this).Style(0)->Select(rng).BaseObject;
    orders.push_back(std::make_unique<SimpleLookInstantiationOrder>(look, *node.Segment, pose, this));
  } else {
    const Ref<SceneObject> look = Services().Resolve<NembraDefaultAssets>().MissingJumpPadStyleLook();
    orders.push_back(std::make_unique<FallbackLookInstantiationOrder>(
        look, *node.Segment, pose, FallbackLookInstantiationOrder::Paint::AsItIs, *this));
  }
}

void JumpPadPlacementData::LookInstanceComplete(SceneObject& look, const std::vector<PartColliderCreator*>*,
                                                TrackSegment&) {
  const Vec3 size = TriggerBoxSize();
  // The box is given by its centre, so half the height and length move its near lower edge to the
  // look's origin. The default size (2, 4, 2) gives the centre (0, 2, 1) and reaches from 0 to 4 m
  // up and from 0 to 2 m ahead.
  TriggerBoxOn(look, {0, size.y / 2, size.z / 2}, size);
  OwnOrNew<JumpPad>(look).Setup(Settings_);
}

// ---- jump ----

void JumpPad::Describe(TypeBuilder<JumpPad>& type) {
  type.Field("Settings", &JumpPad::Settings_).Field("Used", &JumpPad::Used);
}

void JumpPad::HandlePawnColliderEntered(IRunnerPawn& pawn, const MotorCollisionInfo& info) {
  if (!Settings_) {
    throw InvalidOperation(
        "Attempted to use Jump Pad without a JumpPadSettings asset. Please ensure one that Setup is being called on "
        "this jump pad and that the JumpPadPlacementData used has a Settings asset.");
  }
  // The pawn's position is taken as his feet, so the difference to his centre is half his height.
  const float halfHisHeight = pawn.Center().y - pawn.Transform().Position().y;
  const float touchedAt = info.Hit.Point.y - Owner().Position().y;
  // With a height of 5, half a body of 0.9 and a touch at 1.2 m, he is thrown 5 - (1.2 - 0.9) =
  // 4.7 m. A very high touch would give a negative height, which becomes 0.
  pawn.ForceJump(std::max(Settings_->MaxJumpHeight() - (touchedAt - halfHisHeight), 0.0f));
  GameEventSystem::Report(CoreEvents::JumpPadUsed, 1, 0);
  Used();
}

float JumpPad::GetMaxJumpHeight(float forwardSpeed, float gravityScale, float forwardSpeedReference) const {
  const float height = Settings_->MaxJumpHeight();
  // Slower runners are not thrown lower. At exactly the reference speed the calculation below
  // would return the same height anyway.
  if (forwardSpeed <= forwardSpeedReference) return height;
  // Example with gravity -10, height 5, reference speed 10 and forward speed 20: the reference
  // peak lies 5 m up and 10 m ahead, and the faster runner must be thrown about 7.8 m to pass
  // through it.
  const Vec3 peak = CalculatePeakOfJumpWithPawnBaseAttributes(Zero, height, gravityScale, forwardSpeedReference);
  return GetMaxJumpHeightForArcIntersectingPoint(Zero, peak, forwardSpeed, Gravity.y * gravityScale);
}

Vec3 JumpPad::CalculatePeakOfJumpWithPawnBaseAttributes(Vec3 startPoint, float maxJumpHeight, float gravityScale,
                                                        float forwardSpeed) {
  // From height = g * t² / 2. A height of 5 at gravity -10 takes 1 s; abs is needed because
  // gravity points down.
  const float secondsToPeak = std::sqrt(2 * maxJumpHeight / std::abs(Gravity.y * gravityScale));
  return startPoint + Vec3(0, maxJumpHeight, secondsToPeak * forwardSpeed);
}

float JumpPad::GetMaxJumpHeightForArcIntersectingPoint(Vec3 start, Vec3 intersect, float forwardSpeed, float gravity) {
  // The point must lie ahead of the start and the speed must be above zero, because the time
  // divides the height below. 10 m at 20 m/s take 0.5 s.
  const float seconds = (intersect.z - start.z) / forwardSpeed;
  // Solves y = v * t + g * t² / 2 for v. Gravity is negative, so subtracting its part adds speed:
  // 5 / 0.5 + 5 * 0.5 = 12.5 m/s.
  const float speedAtStart = (intersect.y - start.y) / seconds - gravity / 2 * seconds;
  // The top of a throw is v² / (2 * |g|), and the minus sign makes the divisor positive: 156.25 /
  // 20 is about 7.8 m.
  return speedAtStart * speedAtStart / (-2 * gravity);
}

}  // namespace Ostrel::Nembra::RunnerMode
