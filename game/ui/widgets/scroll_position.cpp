/*
 * Turns the place of a part within a list's content into a vertical scroll position, where 1 is
 * the top.
 */
#include "game/ui/widgets/scroll_position.h"

#include <algorithm>

#include "engine/objects/scene_object.h"

namespace Vantor::UI {

float PositionOf(const RectTransform& part, const ScrollView& list, float above) {
  const RectTransform& content = *list.Content();
  const float hidden = content.Height() - content.Parent()->Height();
  // Content that fits its window has nothing to scroll, and would make the division below one by
  // zero.
  if (hidden <= 0) return 1;
  const float top = content.LocalPoint(Vec2(part.WorldCentre())).y + part.Height() / 2 + above;
  // With 600 units hidden and the part's top 150 below the content's, this gives 1 - 150 / 600 =
  // 0.75.
  return std::clamp(1 - (content.Rect().Max.y - top) / hidden, 0.f, 1.f);
}

}  // namespace Vantor::UI
