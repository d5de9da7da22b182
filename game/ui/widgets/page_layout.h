#pragma once
#include <vector>

#include "engine/ui/layout_group.h"
#include "game/names.h"

namespace Vantor::UI {

// Begins a section of a page, which in wide windows may stand beside the others.
class BeginsColumn final : public Component {
 public:
  static void Describe(TypeBuilder<BeginsColumn>& type);
  float Above() const { return Above_; }

 private:
  float Above_ = 0;  // canvas units that stay free above it, unless it stands at the top
};

// What a page holds, one below the other. Where there is room for two columns, each section goes to the shorter one; a
// page without sections takes the whole width instead.
class PageLayout final : public LayoutGroup {
 public:
  static void Describe(TypeBuilder<PageLayout>& type);
  void SetLayoutHorizontal() override;
  void CalculateLayoutInputVertical() override;
  void SetLayoutVertical() override;

 private:
  struct Place {
    int Column = 0;
    float Top = 0;
  };
  float WidthOf(const RectTransform& child) const;

  float Column_ = 984, Gap_ = 48, Spacing_ = 16;  // canvas units: width of a column, between two, between parts
  float Covered_ = 0;  // canvas units at the lower end, by a panel; beside another column it lies over the left one
  bool SectionsBeside_ = true;  // false: each takes the whole width, as if there were none
  bool twoColumns_ = false;
  float width_ = 0;  // of what has no width of its own
  std::vector<Place> places_;  // of the children
};

}  // namespace Vantor::UI
