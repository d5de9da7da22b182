/*
 * Moves a content rectangle inside its parent, the window, by changing its anchored position.
 * Drags move it at once and add up in moved_; once a frame OnLateUpdate makes a speed of that sum,
 * or, when the finger is gone, lets the content run on or spring back. The normalised position is
 * not stored but worked out from Offset and Hidden, so it also follows changes of size. At the end
 * of the frame it is compared with the last reported one, which moves the bar and raises Changed.
 */
#include "engine/ui/scroll_view.h"

#include <algorithm>
#include <cmath>
#include <utility>

#include "engine/loop/time.h"
#include "engine/objects/scene_object.h"
#include "engine/ui/rect_transform.h"

namespace engine {

// A speed that shrinks by a factor never reaches zero by itself, so below this it is set to zero.
static constexpr float StandsStill = 1;  // canvas units a second
static constexpr float WheelSpeed = 720;  // canvas units a second for each notch

void ScrollView::Describe(TypeBuilder<ScrollView>& type) {
  type.Field("Content", &ScrollView::content_)
      .Field("Bar", &ScrollView::bar_)
      .Field("Horizontal", &ScrollView::horizontal_)
      .Field("Vertical", &ScrollView::vertical_)
      .Field("Inertia", &ScrollView::inertia_)
      .Field("DecelerationRate", &ScrollView::decelerationRate_)
      .Field("Elasticity", &ScrollView::elasticity_)
      .Field("Bounded", &ScrollView::bounded_)
      .Field("Changed", &ScrollView::Changed);
}

void ScrollView::SetDirections(bool horizontal, bool vertical) {
  horizontal_ = horizontal;
  vertical_ = vertical;
}

float ScrollView::Hidden(int axis) const {
  return std::max(content_->SizeAlong(axis) - content_->Parent()->SizeAlong(axis), 0.f);
}

// Adds the way from the window's edge to the anchor and from there to the content's pivot, then
// takes off the part of the content before the pivot. A window of 400 and content of 1000, with
// anchors and pivot at 1 and position 0, give 400 + 0 - 1000 = -600: the upper end shows.
float ScrollView::Offset(int axis) const {
  const RectTransform* window = content_->Parent();
  const float anchor = window->SizeAlong(axis) *
                       glm::mix(content_->Anchors().Min, content_->Anchors().Max, content_->Anchors().Pivot)[axis];
  return anchor + content_->AnchoredPosition()[axis] - content_->SizeAlong(axis) * content_->Anchors().Pivot[axis];
}

float ScrollView::Position(int axis) const {
  if (!content_ || !content_->Parent()) return 0;
  const float hidden = Hidden(axis);
  // Offsets from 0 to -hidden become 0 to 1. Content that fits counts as being at the top or at
  // the left, where Overshoot lets it rest.
  return hidden > 0 ? -Offset(axis) / hidden : axis == 1 ? 1.f : 0.f;
}

void ScrollView::SetPosition(int axis, float position) {
  if (!content_ || !content_->Parent()) return;
  const float hidden = Hidden(axis);
  // Moves by the difference between the wanted offset and the present one. With 600 hidden and an
  // offset of -600, position 0.5 moves the content by 300. Content that fits ignores the position
  // and goes to its resting place.
  MoveBy(axis, hidden > 0 ? -position * hidden - Offset(axis) : -Overshoot(axis));
}

void ScrollView::BringToMiddle(Vec2 screenPoint, float share) {
  StopMovement();
  const RectTransform& window = *content_->Parent();
  Vec2 away = content_->LocalPoint(screenPoint) - content_->LocalPoint(Vec2(window.WorldCentre()));
  const Vec2 room = window.Rect().Size() * share * 0.5f;
  // Only the part that lies outside the quiet zone is left. A point 250 from the middle with a
  // room of 150 moves the content by 100; one within the room gives 0.
  away -= glm::clamp(away, -room, room);
  for (const int axis : {0, 1}) {
    const float hidden = Hidden(axis);
    if ((axis == 0 ? horizontal_ : vertical_) && hidden > 0)
      SetPosition(axis, std::clamp(Position(axis) + away[axis] / hidden, 0.f, 1.f));
  }
}

void ScrollView::MoveBy(int axis, float distance) {
  Vec2 position = content_->AnchoredPosition();
  position[axis] += distance;
  content_->SetAnchoredPosition(position);
}

// The offset may lie between least and most. With 600 hidden that is -600 to 0, so an offset of 20
// is 20 too far and -650 gives -50. Content of 300 in a window of 400 has one allowed offset: 100
// vertically, 0 horizontally.
float ScrollView::Overshoot(int axis) const {
  if (!bounded_) return 0;
  const float hidden = Hidden(axis), offset = Offset(axis);
  // Content that fits stays at the top or at the left.
  const float least = hidden > 0 ? -hidden : axis == 1 ? content_->Parent()->SizeAlong(1) - content_->SizeAlong(1) : 0;
  const float most = hidden > 0 ? 0 : least;
  return offset < least ? offset - least : offset > most ? offset - most : 0;
}

Vec2 ScrollView::InUnits(Vec2 pixels) const {
  const RectTransform& window = *content_->Parent();
  const auto corners = window.WorldCorners();
  const float height = glm::distance(corners[0], corners[1]);
  // A window 400 units high that spans 800 pixels turns a drag of 10 pixels into 5 units. One
  // without height leaves the pixels as they are, as the division would fail.
  return height > 0 ? pixels * window.Height() / height : pixels;
}

void ScrollView::OnBeginDrag(const PointerEvent&) {
  dragged_ = true;
  moved_ = Vec2(0);
  StopMovement();
}

void ScrollView::OnDrag(const PointerEvent& event) {
  if (!content_ || !content_->Parent()) return;
  const Vec2 by = InUnits(event.Delta);
  for (const int axis : {0, 1}) {
    if (!(axis == 0 ? horizontal_ : vertical_)) continue;
    const float over = Overshoot(axis), room = content_->Parent()->SizeAlong(axis);
    // The further the content is pulled beyond its end, the less it follows the finger.
    const float follows = elasticity_ <= 0      ? (over != 0 ? 0.f : 1.f)
                          : over * by[axis] > 0 ? std::max(0.55f - std::abs(over) / room, 0.05f)
                                                : 1;
    MoveBy(axis, by[axis] * follows);
    // Counts the way the content really went, summed over all drag events of the frame.
    moved_[axis] += by[axis] * follows;
  }
}

void ScrollView::OnEndDrag(const PointerEvent&) {
  dragged_ = false;
  // The last mean speed stays for the flick. Without inertia, content beyond its end still springs
  // back, as OnLateUpdate looks at the overshoot first.
  if (!inertia_) StopMovement();
}

void ScrollView::OnDisable() {
  dragged_ = false;
  StopMovement();
}

void ScrollView::Scroll(Vec2 notches) {
  // Notches add to the speed, so quick ones build up. With the default deceleration, a single
  // notch carries resting content roughly 360 units, if no end comes first.
  if (vertical_) velocity_.y -= notches.y * WheelSpeed;
  if (horizontal_) velocity_.x -= notches.x * WheelSpeed;
}

bool ScrollView::GoesOn(Vec2 way) const {
  const int axis = way.x != 0 ? 0 : 1;
  // With 600 hidden and position 0.75, 150 remain upwards and 450 downwards. A rest of one unit or
  // less counts as nothing.
  const float hidden = Hidden(axis) * (way[axis] > 0 ? 1 - Position(axis) : Position(axis));
  return (axis == 0 ? horizontal_ : vertical_) && hidden > 1;
}

void ScrollView::ShowBar() {
  if (!bar_) return;
  const int axis = vertical_ ? 1 : 0;
  // A window of 400 on content of 1000 gives a bar of 0.4 of the track; at position 1 it reaches
  // from 0.6 to 1. The clamp below keeps it in the track while the content is pulled too far.
  const float seen = std::min(content_->Parent()->SizeAlong(axis) / std::max(content_->SizeAlong(axis), 1.f), 1.f);
  const float low = (1 - seen) * std::clamp(Position(axis), 0.f, 1.f);
  Anchors anchors = Anchors::Stretch;
  anchors.Min[axis] = low;
  anchors.Max[axis] = low + seen;
  bar_->SetAnchors(anchors);
}

void ScrollView::OnLateUpdate() {
  const float seconds = Time::UnscaledDelta();
  if (!content_ || !content_->Parent() || seconds <= 0) return;
  for (const int axis : {0, 1}) {
    if (!(axis == 0 ? horizontal_ : vertical_)) continue;
    if (dragged_) {  // a running mean of the finger's speed, without its jitter
      // At 60 frames a second the new speed weighs a quarter. A finger that rests brings zeros
      // into the mean, so letting go after a pause gives no flick.
      velocity_[axis] = Lerp(velocity_[axis], moved_[axis] / seconds, std::min(seconds * 15, 1.f));
      continue;
    }
    if (const float over = Overshoot(axis); over != 0) {
      float left = 0;
      if (elasticity_ > 0) left = SmoothDamp(over, 0, velocity_[axis], elasticity_, seconds);
      // Ends the spring within half a unit. Without elasticity, left is 0 from the start, so the
      // content jumps to its end and loses its speed.
      if (std::abs(left) < 0.5f) left = velocity_[axis] = 0;
      MoveBy(axis, left - over);
    } else if (velocity_[axis] != 0) {
      // The power makes the slowing independent of the frame rate: two steps of half a second
      // leave the same share as one of a second.
      velocity_[axis] *= std::pow(decelerationRate_, seconds);
      if (std::abs(velocity_[axis]) < StandsStill) velocity_[axis] = 0;
      MoveBy(axis, velocity_[axis] * seconds);
    }
  }
  moved_ = Vec2(0);
  const Vec2 position = NormalizedPosition();
  if (position == reportedPosition_) return;
  // The first report only places the bar; listeners hear of later changes alone.
  const bool isFirst = !std::exchange(reportedPosition_, position);
  ShowBar();
  if (!isFirst) Changed(position);
}

}  // namespace engine
