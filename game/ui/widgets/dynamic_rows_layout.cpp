/*
 * Places the children in one pass, starting a new row when the next child would cross the right
 * edge.
 */
#include "game/ui/widgets/dynamic_rows_layout.h"

#include "engine/ui/rect_transform.h"

namespace Vantor::UI {

void DynamicRowsLayout::Describe(TypeBuilder<DynamicRowsLayout>& type) {
  type.Base<LayoutGroup>()
      .Field("ElementHeight", &DynamicRowsLayout::ElementHeight_)
      .Field("ElementSpacing", &DynamicRowsLayout::ElementSpacing_);
}

void DynamicRowsLayout::SetLayoutVertical() {
  const float all = Rectangle().Width();
  float x = 0, y = 0;
  for (RectTransform* child : Children()) {
    const float preferred = child->Input(0).Preferred, width = preferred > 0 ? preferred : child->Width();
    // The spacing after a child does not count. At width 200 and spacing 10, children of 90 start
    // at 0 and 100; a third would end at 290 and wraps.
    if (all < x + width) {
      x = 0;
      y += ElementHeight_ + ElementSpacing_;
    }
    SetChildAlongAxis(*child, 0, x, width);
    SetChildAlongAxis(*child, 1, y, ElementHeight_);
    x += width + ElementSpacing_;
  }
}

}  // namespace Vantor::UI
