/*
 * Moves a row of items sideways so that item i rests at x = -i times the distance between
 * neighbours. OnUpdate watches the scroll speed: a fast row loses its selection and its snapping
 * routine, and a slow one that has neither starts SnapTo for the nearest item. The routine and an
 * immediate jump both end in Choose, which stores the selection and raises OnSnapToItem.
 */
#include "game/ui/widgets/gallery_scroll_view.h"

#include <algorithm>

#include "engine/errors/errors.h"
#include "engine/loop/time.h"
#include "engine/text/numbers.h"
#include "engine/ui/layout_group.h"
#include "engine/ui/scroll_view.h"

namespace Vantor::UI {

void GalleryScrollView::Describe(TypeBuilder<GalleryScrollView>& type) {
  type.Field("ScrollRect", &GalleryScrollView::ScrollRect_)
      .Field("VelocityThreshold", &GalleryScrollView::VelocityThreshold_)
      .Field("SnappingForce", &GalleryScrollView::SnappingForce_)
      .Field("Content", &GalleryScrollView::Content_)
      .Field("LayoutGroup", &GalleryScrollView::LayoutGroup_)
      .Field("ListItem", &GalleryScrollView::ListItem_)
      .Field("OnSnapToItem", &GalleryScrollView::OnSnapToItem);
}

float GalleryScrollView::ItemWidthPlusSpacing() const { return ListItem_->Width() + LayoutGroup_->Spacing(); }

// Starts at the parent, so the content object itself is not held, while objects at any depth below
// it are.
bool GalleryScrollView::Holds(const SceneObject& object) const {
  for (const SceneObject* o = object.Parent(); o; o = o->Parent()) {
    if (o == &Content_->Owner()) return true;
  }
  return false;
}

// The selection is stored before the event, so listeners already find the new item in
// CurrentSelection().
void GalleryScrollView::Choose(SceneObject& item) {
  currentSelection_ = &item;
  CenterGalleryOn(item);
  OnSnapToItem(&item);
}

void GalleryScrollView::SetSelection(SceneObject& listObject, bool jumpToSelection) {
  if (!Holds(listObject)) {
    throw InvalidArgument("GalleryScrollView: Cannot select " + listObject.Name() + " - it is not a child of " +
                          Owner().Name());
  }
  if (!jumpToSelection) return StartSnappingCoroutine(listObject.SiblingIndex());
  // A snap still under way would otherwise move the row on and choose its own target afterwards.
  SnapToTarget_.Stop();
  Choose(listObject);
}

// Only moves the row along x; it neither changes the selection nor raises the event.
void GalleryScrollView::CenterGalleryOn(SceneObject& listObject) {
  if (!Holds(listObject)) throw InvalidArgument(listObject.Name() + " is not a child of this gallery scroll view");
  const Vec3 place = Content_->Owner().LocalPosition();
  Content_->Owner().SetLocalPosition(
      {-ItemWidthPlusSpacing() * static_cast<float>(listObject.SiblingIndex()), place.y, place.z});
  ScrollRect_->StopMovement();
}

void GalleryScrollView::Clear() {
  SnapToTarget_.Stop();
  Content_->Owner().DestroyChildren();
  ScrollRect_->StopMovement();
  currentSelection_ = nullptr;
}

void GalleryScrollView::StartSnappingCoroutine(int targetSiblingIndex) {
  StartRoutine(SnapToTarget_, SnapTo(targetSiblingIndex));
}

void GalleryScrollView::OnUpdate() {
  if (glm::length(ScrollRect_->Velocity()) > VelocityThreshold_) {
    SnapToTarget_.Stop();
    currentSelection_ = nullptr;
  } else if (!currentSelection_ && !SnapToTarget_.Running() && Content_->Owner().Child(0)) {
    // With items 320 apart and the content at x = -700, 700 / 320 = 2.19 rounds to item 2, whose
    // place is -640.
    StartSnappingCoroutine(RoundToInt(-Content_->Owner().LocalPosition().x / ItemWidthPlusSpacing()));
  }
}

Routine GalleryScrollView::SnapTo(int index) {
  // Leftover speed above the threshold would make OnUpdate stop this routine.
  ScrollRect_->StopMovement();
  const Ref<SceneObject> content = &Content_->Owner();
  int last = -1;
  while (content->Child(last + 1)) ++last;
  index = std::clamp(index, 0, std::max(last, 0));  // a drag may end beyond the last item
  const float target = -ItemWidthPlusSpacing() * static_cast<float>(index);
  const Vec3 start = content->LocalPosition();
  // MoveTowards does not go past the target, so the loop ends there however large the step grows.
  // A row already in place skips the loop and is chosen at once.
  for (float x = start.x, speed = 0; !Approximately(x, target);) {
    speed += SnappingForce_ * Time::Delta();
    x = MoveTowards(x, target, speed);
    content->SetLocalPosition({x, start.y, start.z});
    co_await NextFrame();
  }
  // In an empty gallery the index is clamped to 0 but there is no such child, so nothing is
  // chosen.
  if (SceneObject* item = content->Child(index)) Choose(*item);
}

}  // namespace Vantor::UI
