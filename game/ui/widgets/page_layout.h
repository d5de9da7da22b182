#pragma once
#include <vector>

#include "engine/ui/layout_group.h"
#include "game/names.h"

namespace Vantor::UI {

// The object beside this component begins a section of its page. Where there is room for two columns, sections stand
// side by side.
class BeginsColumn final : public Component {
 public:
  static void Describe(TypeBuilder<BeginsColumn>& type);
  float Above() const { return Above_; }

 private:
  float Above_ = 0;  // canvas units kept free above the section, unless it is the first of its column
};

// Places the parts of a page one below the other. Where there is room for two columns, each section goes to the shorter
// column; without sections the parts take the whole width.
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
  float Covered_ = 0;  // canvas units at the lower end that a panel covers; with two columns only in the left one
  bool SectionsBeside_ = true;  // false: always one column
  bool twoColumns_ = false;
  float width_ = 0;  // canvas units; used for parts without a width of their own
  std::vector<Place> places_;  // places of the children
};

}  // namespace Vantor::UI
