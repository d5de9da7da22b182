/*
 * Pulls a list's vertical position back into a band around its range of 0 to 1, after the updates
 * of each frame.
 */
#include "game/ui/widgets/scroll_rect_ruberband_limitation.h"

#include <algorithm>

#include "engine/objects/scene_object.h"
#include "engine/ui/scroll_view.h"
#include "framework/objects/part_of.h"

namespace Vantor::UI {

void ScrollRect_RuberbandLimitation::Describe(TypeBuilder<ScrollRect_RuberbandLimitation>& type) {
  type.Field("scrollRect", &ScrollRect_RuberbandLimitation::scrollRect_)
      .Field("ScrollLimit", &ScrollRect_RuberbandLimitation::ScrollLimit_);
}

void ScrollRect_RuberbandLimitation::OnStart() {
  if (!scrollRect_) scrollRect_ = &PartOf<ScrollView>(Owner());
}

void ScrollRect_RuberbandLimitation::OnLateUpdate() {
  // A limit of 1.2 allows -0.2 to 1.2. It must not be below 0.5, as std::clamp needs its lower
  // bound first.
  const float position = scrollRect_->VerticalPosition(), held = std::clamp(position, 1 - ScrollLimit_, ScrollLimit_);
  // Writes only when the position was out of bounds, so ordinary scrolling is left alone.
  if (position != held) scrollRect_->SetVerticalPosition(held);
}

}  // namespace Vantor::UI
