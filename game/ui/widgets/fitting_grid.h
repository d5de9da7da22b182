#pragma once
#include "engine/ui/layout_group.h"
#include "game/names.h"

namespace Vantor::UI {

// Rows of cells of one size around its middle, as large as its rectangle has room for: where they do not fit, it
// shows itself smaller.
class FittingGrid final : public LayoutGroup {
 public:
  static void Describe(TypeBuilder<FittingGrid>& type);
  void CalculateLayoutInputVertical() override {}
  void SetLayoutHorizontal() override {}
  void SetLayoutVertical() override;

 private:
  Vec2 CellSize_{100, 100}, Spacing_{0};  // canvas units
  float Largest_ = 1;  // times that, however much room there is
};

}  // namespace Vantor::UI
