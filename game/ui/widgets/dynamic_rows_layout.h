#pragma once
#include "engine/ui/layout_group.h"
#include "game/names.h"

namespace Vantor::UI {

// Places children in rows of one height, from left to right, each in its preferred width.
class DynamicRowsLayout final : public LayoutGroup {
 public:
  static void Describe(TypeBuilder<DynamicRowsLayout>& type);
  void CalculateLayoutInputVertical() override {}
  void SetLayoutHorizontal() override {}
  void SetLayoutVertical() override;

 private:
  float ElementHeight_ = 50, ElementSpacing_ = 10;  // canvas units
};

}  // namespace Vantor::UI
