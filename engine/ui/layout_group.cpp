/*
 * Measures and places child rectangles in rows, columns and grids. CalculateLayoutInputHorizontal
 * must come first, because it gathers the children that the later passes use. Measuring along an
 * axis comes before Arrange hands out the sizes, and x is finished before y, since the row count
 * of a grid can depend on the width it was given. Setters store a value and request a layout; the
 * children move when the passes run.
 */
#include "engine/ui/layout_group.h"

#include <algorithm>
#include <cmath>

#include "engine/objects/scene_object.h"
#include "engine/ui/graphic.h"

namespace engine {

static constexpr std::pair<std::string_view, Along> AlongNames[] = {
    {"Start", Along::Start}, {"Centre", Along::Centre}, {"End", Along::End}, {"Between", Along::Between}};
static EnumNames<Along> NamesOf(Along) { return AlongNames; }
static constexpr std::pair<std::string_view, Across> AcrossNames[] = {
    {"Start", Across::Start}, {"Centre", Across::Centre}, {"End", Across::End}, {"Stretch", Across::Stretch}};
static EnumNames<Across> NamesOf(Across) { return AcrossNames; }

// ---- element ----

void LayoutElement::Describe(TypeBuilder<LayoutElement>& type) {
  type.Field("IgnoreLayout", &LayoutElement::ignoreLayout_)
      .Field("Min", &LayoutElement::min_)
      .Field("Preferred", &LayoutElement::preferred_)
      .Field("Grow", &LayoutElement::grow_);
}

void LayoutElement::RequestLayout() const {
  if (const auto* rectangle = Owner().Find<RectTransform>()) rectangle->RequestLayout();
}
void LayoutElement::SetIgnoreLayout(bool on) {
  ignoreLayout_ = on;
  RequestLayout();
}
void LayoutElement::SetMin(int axis, float size) {
  min_[axis] = size;
  RequestLayout();
}
void LayoutElement::SetPreferred(int axis, float size) {
  preferred_[axis] = size;
  RequestLayout();
}
void LayoutElement::SetGrow(float share) {
  grow_ = share;
  RequestLayout();
}

// ---- group ----

void LayoutGroup::Describe(TypeBuilder<LayoutGroup>& type) { type.Field("Padding", &LayoutGroup::padding_); }

RectTransform& LayoutGroup::Rectangle() const {
  auto* rectangle = Owner().Find<RectTransform>();
  // Adds a missing rectangle on first use, so callers can rely on one.
  return rectangle ? *rectangle : Owner().Add<RectTransform>();
}

void LayoutGroup::RequestLayout() const { Rectangle().RequestLayout(); }

void LayoutGroup::SetPadding(const Edges& padding) {
  padding_ = padding;
  RequestLayout();
}

void LayoutGroup::GatherChildren() {
  children_.clear();
  Owner().EachChild([&](SceneObject& child) {
    auto* rectangle = child.ActiveItself() ? child.Find<RectTransform>() : nullptr;
    if (!rectangle) return;
    const auto* element = child.Find<LayoutElement>();
    if (element && element->Enabled() && element->IgnoreLayout()) return;
    const auto* graphic = child.Find<Graphic>();
    // An empty graphic takes no room, not even a gap, unless it has children of its own.
    if (graphic && graphic->Empty() && child.ChildCount() == 0) return;
    children_.push_back(rectangle);
  });
}

// ---- rows and columns ----

void LineLayout::Describe(TypeBuilder<LineLayout>& type) {
  type.Base<LayoutGroup>()
      .Field("Spacing", &LineLayout::spacing_)
      .Field("Along", &LineLayout::along_)
      .Field("Across", &LineLayout::across_);
}

void LineLayout::SetSpacing(float spacing) {
  spacing_ = spacing;
  RequestLayout();
}

void LineLayout::CalculateLayoutInputHorizontal() {
  GatherChildren();
  Measure(0);
}

void LineLayout::Measure(int axis) {
  LayoutInput sum;
  for (const RectTransform* child : Children()) {
    const LayoutInput& input = child->Input(axis);
    if (axis == axis_) {
      sum.Min += input.Min;
      sum.Preferred += input.Preferred;
    } else {
      sum.Min = std::max(sum.Min, input.Min);
      sum.Preferred = std::max(sum.Preferred, input.Preferred);
    }
  }
  // size() - 1 is unsigned and would wrap without children, hence the test. Three children of 50
  // with spacing 10 and padding 5 on both sides want 150 + 20 + 10 = 180.
  const float gaps = axis == axis_ && !Children().empty() ? spacing_ * static_cast<float>(Children().size() - 1) : 0;
  sum.Min += padding_.Both(axis) + gaps;
  sum.Preferred += padding_.Both(axis) + gaps;
  SetLayoutInput(axis, sum);
}

void LineLayout::Arrange(int axis) { axis == axis_ ? ArrangeAlong() : ArrangeAcross(axis); }

void LineLayout::ArrangeAlong() {
  if (Children().empty()) return;
  const float space =
      Rectangle().SizeAlong(axis_) - padding_.Both(axis_) - spacing_ * static_cast<float>(Children().size() - 1);
  float fixed = 0, shares = 0, shrinkable = 0, least = 0;  // least: sum of the minimum sizes of those that grow
  for (const RectTransform* child : Children()) {
    const LayoutInput& input = child->Input(axis_);
    shares += input.Grow;
    if (input.Grow > 0) {
      least += input.Min;
    } else {
      fixed += input.Preferred;
      shrinkable += input.Preferred - input.Min;
    }
  }
  // What remains for those that grow. When it is less than their minimum sizes, the others give up
  // the difference, each in proportion to what it has above its own minimum. With space 200 and
  // two children of preferred 120 and minimum 60, left is -40, missing 40 and kept 1 - 40 / 120 =
  // 2/3, so each gets 60 + 60 * 2/3 = 100.
  const float left = space - fixed;
  const float missing = least - left;
  // Share of its size that each shrinkable child keeps.
  const float kept = missing > 0 && shrinkable > 0 ? std::max(1 - missing / shrinkable, 0.f) : 1;
  float start = axis_ == 0 ? padding_.Left : padding_.Top, gap = spacing_;
  // The setting matters only when space is left and nothing grows to take it. Between adds it to
  // the gaps: 30 left among four children makes each gap 10 wider.
  if (left > 0 && shares == 0) {
    if (along_ == Along::Centre) start += left / 2;
    if (along_ == Along::End) start += left;
    if (along_ == Along::Between && Children().size() > 1) gap += left / static_cast<float>(Children().size() - 1);
  }
  for (RectTransform* child : Children()) {
    const LayoutInput& input = child->Input(axis_);
    // Grow 1 and 2 split 300 into 100 and 200. Shares that sum to less than 1 leave space free: a
    // single child with Grow 0.5 gets half.
    const float size = input.Grow > 0 ? std::max(input.Min, left * input.Grow / std::max(shares, 1.f))
                                      : input.Min + (input.Preferred - input.Min) * kept;
    SetChildAlongAxis(*child, axis_, start, size);
    start += size + gap;
  }
}

void LineLayout::ArrangeAcross(int axis) {
  const float space = Rectangle().SizeAlong(axis) - padding_.Both(axis),
              start = axis == 0 ? padding_.Left : padding_.Top;
  for (RectTransform* child : Children()) {
    const LayoutInput& input = child->Input(axis);
    const bool stretched = across_ == Across::Stretch && !child->HasOwnSize(axis);
    // Shrinks to the space but not below the minimum. Preferred 80 and minimum 50 give 80 in a
    // space of 100, 60 in 60 and 50 in 30, where a centred child sticks out by 10 at both ends.
    const float size = stretched ? space : std::min(input.Preferred, std::max(space, input.Min));
    const float left = space - size;
    SetChildAlongAxis(*child, axis,
                      start + (across_ == Across::Start ? 0
                               : across_ == Across::End ? left
                                                        : left / 2),
                      size);
  }
}

// ---- grid ----

void GridLayout::Describe(TypeBuilder<GridLayout>& type) {
  type.Base<LayoutGroup>()
      .Field("CellSize", &GridLayout::cellSize_)
      .Field("Spacing", &GridLayout::spacing_)
      .Field("Columns", &GridLayout::columns_)
      .Field("Widens", &GridLayout::widens_)
      .Field("Along", &GridLayout::along_)
      .Field("CentresLastRow", &GridLayout::centresLastRow_);
}

// Unless columns_ is set, the result depends on the given width, so the x passes must have run. It
// is at least 1, so callers may divide by it.
int GridLayout::Columns() const {
  if (columns_ > 0) return columns_;
  const float space = Rectangle().SizeAlong(0) - padding_.Both(0);
  // The last cell has no gap after it, so one spacing is added: cells of 100 with spacing 10 fit
  // three times into 320, as 330 / 110 = 3. The 0.01 absorbs rounding.
  const int most = std::max(1, static_cast<int>(std::floor((space + spacing_.x + 0.01f) / (cellSize_.x + spacing_.x))));
  const int cells = static_cast<int>(Children().size()), rows = (cells + most - 1) / most;
  // Four cells where three fit need two rows, and (4 + 2 - 1) / 2 gives two columns.
  return widens_ && rows > 1 ? (cells + rows - 1) / rows : most;
}

void GridLayout::CalculateLayoutInputHorizontal() {
  GatherChildren();
  const int cells = std::max(static_cast<int>(Children().size()), 1);
  const auto columns = static_cast<float>(columns_ > 0 ? std::min(columns_, cells) : cells);
  const float width = columns * (cellSize_.x + spacing_.x) - spacing_.x + padding_.Both(0);
  // With a free column count the grid can shrink to one column, but prefers all cells in one row.
  // Without children it asks for the width of one cell.
  SetLayoutInput(0, {columns_ > 0 ? width : cellSize_.x + padding_.Both(0), width, 0});
}

void GridLayout::CalculateLayoutInputVertical() {
  const int columns = Columns(), rows = (static_cast<int>(Children().size()) + columns - 1) / columns;
  const float height =
      std::max(static_cast<float>(rows) * (cellSize_.y + spacing_.y) - spacing_.y, 0.f) + padding_.Both(1);
  SetLayoutInput(1, {height, height, 0});
}

Vec2 GridLayout::GivenCellSize() const {
  if (!widens_) return cellSize_;
  const auto columns = static_cast<float>(Columns());
  // With 320 inside the padding, spacing 10 and two columns, a cell gets 330 / 2 - 10 = 155, and
  // 155 + 10 + 155 fills the width.
  const float room = Rectangle().SizeAlong(0) - padding_.Both(0) + spacing_.x;
  return {std::max(room / columns - spacing_.x, cellSize_.x), cellSize_.y};
}

void GridLayout::Arrange(int axis) {
  const Vec2 cell = GivenCellSize();
  // Fewer cells than columns form a narrower block, so that the block which is really there gets
  // aligned.
  const int columns = std::min(Columns(), std::max(static_cast<int>(Children().size()), 1));
  const float width = static_cast<float>(columns) * (cell.x + spacing_.x) - spacing_.x;
  const float left = std::max(Rectangle().SizeAlong(0) - padding_.Both(0) - width, 0.f);
  const float begin = axis == 0 ? padding_.Left + (along_ == Along::Centre ? left / 2
                                                   : along_ == Along::End  ? left
                                                                           : 0)
                                : padding_.Top;
  const int count = static_cast<int>(Children().size()), inLastRow = count % columns;  // 0: the last row is full
  // Half of the room that the last row leaves free. Five cells in three columns leave one place,
  // so cells of 100 with spacing 10 move by 55.
  const float aside = static_cast<float>(columns - inLastRow) * (cell.x + spacing_.x) / 2;
  for (int i = 0; RectTransform * child : Children()) {
    const int place = axis == 0 ? i % columns : i / columns;
    const float shift = axis == 0 && centresLastRow_ && i >= count - inLastRow ? aside : 0;
    SetChildAlongAxis(*child, axis, begin + shift + static_cast<float>(place) * (cell[axis] + spacing_[axis]),
                      cell[axis]);
    ++i;
  }
}

}  // namespace engine
