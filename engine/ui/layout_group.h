#pragma once
#include <cstdint>
#include <span>
#include <vector>

#include "engine/objects/component.h"
#include "engine/ui/edges.h"
#include "engine/ui/rect_transform.h"

namespace engine {

// Overrides what a layout group finds out about its rectangle. Values below 0 override nothing.
class LayoutElement final : public Component {
 public:
  static void Describe(TypeBuilder<LayoutElement>& type);

  bool IgnoreLayout() const { return ignoreLayout_; }
  void SetIgnoreLayout(bool on);  // true: the rectangle stays where its anchors place it
  float Min(int axis) const { return min_[axis]; }
  void SetMin(int axis, float size);  // canvas units
  float Preferred(int axis) const { return preferred_[axis]; }
  void SetPreferred(int axis, float size);  // canvas units
  float Grow() const { return grow_; }
  void SetGrow(float share);  // the rectangle's share of the space that is left along the group

 private:
  void RequestLayout() const;
  Vec2 min_{-1}, preferred_{-1};
  float grow_ = 0;
  bool ignoreLayout_ = false;
};

// Places the rectangles directly below its own, in their order. A layout runs in four passes over the canvas: the
// wanted sizes along x, from the inside out, and the given sizes, from the outside in; then the same along y.
class LayoutGroup : public Component {
 public:
  static void Describe(TypeBuilder<LayoutGroup>& type);

  const Edges& Padding() const { return padding_; }
  void SetPadding(const Edges& padding);
  const LayoutInput& Input(int axis) const { return input_[axis]; }

  virtual void CalculateLayoutInputHorizontal() { GatherChildren(); }
  virtual void CalculateLayoutInputVertical() = 0;
  virtual void SetLayoutHorizontal() = 0;
  virtual void SetLayoutVertical() = 0;

  void OnEnable() override { RequestLayout(); }
  void OnDisable() override { RequestLayout(); }

 protected:
  RectTransform& Rectangle() const;
  std::span<RectTransform* const> Children() const { return children_; }  // the rectangles that the group places
  void SetLayoutInput(int axis, const LayoutInput& input) { input_[axis] = input; }
  static void SetChildAlongAxis(RectTransform& child, int axis, float start, float size) {
    child.PlaceAlong(axis, start, size);
  }
  void RequestLayout() const;
  void GatherChildren();

  Edges padding_;

 private:
  std::vector<RectTransform*> children_;
  LayoutInput input_[2];
};

enum class Along : std::uint8_t { Start, Centre, End, Between };  // where a row begins; Between spreads it evenly
enum class Across : std::uint8_t { Start, Centre, End, Stretch };

// A row or a column. Each rectangle gets its preferred size; those that grow share the rest.
class LineLayout : public LayoutGroup {
 public:
  static void Describe(TypeBuilder<LineLayout>& type);

  float Spacing() const { return spacing_; }
  void SetSpacing(float spacing);

  void CalculateLayoutInputHorizontal() override;
  void CalculateLayoutInputVertical() override { Measure(1); }
  void SetLayoutHorizontal() override { Arrange(0); }
  void SetLayoutVertical() override { Arrange(1); }

 protected:
  LineLayout(int axis, Across across) : across_(across), axis_(axis) {}

 private:
  void Measure(int axis);
  void Arrange(int axis);
  void ArrangeAlong();
  void ArrangeAcross(int axis);

  float spacing_ = 0;
  Along along_ = Along::Start;
  Across across_;
  int axis_;
};
class HorizontalLayout final : public LineLayout {
 public:
  HorizontalLayout() : LineLayout(0, Across::Centre) {}
};
class VerticalLayout final : public LineLayout {
 public:
  VerticalLayout() : LineLayout(1, Across::Stretch) {}
};

// Rows of cells of one size, filled from the upper left.
class GridLayout final : public LayoutGroup {
 public:
  static void Describe(TypeBuilder<GridLayout>& type);

  void CalculateLayoutInputHorizontal() override;
  void CalculateLayoutInputVertical() override;
  void SetLayoutHorizontal() override { Arrange(0); }
  void SetLayoutVertical() override { Arrange(1); }

 private:
  int Columns() const;
  void Arrange(int axis);
  Vec2 GivenCellSize() const;

  Vec2 cellSize_{100, 100}, spacing_{0};
  int columns_ = 0;  // 0: as many as fit
  bool widens_ = false;  // true: four cells stand in two rows of two, not of three and one, and fill the width
  Along along_ = Along::Start;
  bool centresLastRow_ = false;  // true: cells of a last row that is not full stand in the middle
};

}  // namespace engine
