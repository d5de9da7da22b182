#include "game/ui/widgets/leave_layout.h"

#include "engine/objects/scene_object.h"
#include "engine/ui/canvas.h"
#include "engine/ui/layout_group.h"
#include "game/names.h"

namespace Vantor::UI {

LayoutElement& LeaveLayout(RectTransform& part) {
  const Rect group = part.Parent()->Rect();
  const Vec2 size = part.Size(), place = Vec2(part.Owner().LocalPosition()) - Vec2(group.Centre().x, group.Max.y);
  auto& element = part.Owner().Add<LayoutElement>();
  element.SetIgnoreLayout(true);
  part.Owner().FindInParents<Canvas>()->Refresh();  // a place set before the group lets the part go would be lost
  part.SetAnchors({.Min = {0.5f, 1}, .Max = {0.5f, 1}});
  part.SetSize(size);
  part.SetAnchoredPosition(place);
  return element;
}

}  // namespace Vantor::UI
