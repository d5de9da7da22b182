#pragma once
#include "engine/ui/layout_group.h"
#include "game/names.h"

namespace Vantor::UI {

// Centred rows of equal cells. The grid scales itself down if the cells do not fit its rectangle.
class FittingGrid final : public LayoutGroup {
 public:
  static void Describe(TypeBuilder<FittingGrid>& type);
  void CalculateLayoutInputVertical() override {}
  void SetLayoutHorizontal() override {}
  void SetLayoutVertical() override;

 private:
  Vec2 CellSize_{100, 100}, Spacing_{0};  // canvas units
  float Largest_ = 1;  // largest scale, however much room there is
};

}  // namespace Vantor::UI
