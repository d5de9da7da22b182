/*
 * Lays out a page in one or two columns, in three passes that build on each other. The horizontal
 * pass decides the number of columns and the width of the parts. The vertical input pass then
 * stacks the parts by their heights and notes column and top of each in places_, and the last pass
 * moves the children there. places_ goes by the order of the children, so that order must not
 * change between the last two passes.
 */
#include "game/ui/widgets/page_layout.h"

#include <algorithm>

#include "engine/objects/scene_object.h"

namespace Vantor::UI {

void BeginsColumn::Describe(TypeBuilder<BeginsColumn>& type) { type.Field("Above", &BeginsColumn::Above_); }

void PageLayout::Describe(TypeBuilder<PageLayout>& type) {
  type.Base<LayoutGroup>()
      .Field("Column", &PageLayout::Column_)
      .Field("Gap", &PageLayout::Gap_)
      .Field("Spacing", &PageLayout::Spacing_)
      .Field("Covered", &PageLayout::Covered_)
      .Field("SectionsBeside", &PageLayout::SectionsBeside_);
}

static const BeginsColumn* SectionOf(const RectTransform* child) { return child->Owner().Find<BeginsColumn>(); }

float PageLayout::WidthOf(const RectTransform& child) const {
  return child.HasOwnSize(0) ? std::min(child.Input(0).Preferred, width_) : width_;
}

// Widths come first: texts wrap by them, and the heights then decide which section goes to which column.
void PageLayout::SetLayoutHorizontal() {
  const float space = Rectangle().Width() - padding_.Both(0), both = 2 * Column_ + Gap_;
  const bool hasSections =
      SectionsBeside_ && Children().size() > 1 && std::ranges::any_of(Children().subspan(1), &SectionOf);
  twoColumns_ = space >= both && hasSections;
  // With the default sizes two columns need 984 + 48 + 984 = 2016. A space of 1500 gives one
  // column of 1500 - 96 = 1404.
  width_ = twoColumns_ ? Column_ : std::clamp(space - 2 * Gap_, Column_, both);
  for (RectTransform* child : Children()) {
    const float width = WidthOf(*child);
    // Centred for now; with two columns SetLayoutVertical moves the part sideways once its column
    // is known.
    SetChildAlongAxis(*child, 0, padding_.Left + (space - width) / 2, width);
  }
}

void PageLayout::CalculateLayoutInputVertical() {
  places_.clear();
  float ends[2] = {0, 0};  // lower ends of the two columns
  int column = 0;
  for (const RectTransform* child : Children()) {
    const BeginsColumn* const section = SectionOf(child);
    // Only a section may change the column, so the parts after it stay with it. On a tie it goes
    // left.
    if (twoColumns_ && section && !places_.empty()) column = ends[1] < ends[0] ? 1 : 0;
    float& end = ends[column];
    if (end > 0) end += Spacing_ + (section ? section->Above() : 0);
    places_.push_back({column, end});
    end += child->Input(1).Preferred;
  }
  const float height = std::max(ends[0] + Covered_, ends[1]) + padding_.Both(1);
  SetLayoutInput(1, {height, height, 0});
}

void PageLayout::SetLayoutVertical() {
  // Distance from the page's middle to the middle of a column: (984 + 48) / 2 = 516 by default.
  const float middle = padding_.Left + (Rectangle().Width() - padding_.Both(0)) / 2, aside = (Column_ + Gap_) / 2;
  for (std::size_t i = 0; RectTransform * child : Children()) {
    const Place& place = places_[i++];
    const float width = WidthOf(*child);
    if (twoColumns_) SetChildAlongAxis(*child, 0, middle + (place.Column ? aside : -aside) - width / 2, width);
    SetChildAlongAxis(*child, 1, padding_.Top + place.Top, child->Input(1).Preferred);
  }
}

}  // namespace Vantor::UI
