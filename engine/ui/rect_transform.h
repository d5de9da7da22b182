#pragma once
#include <array>

#include "engine/math/rect.h"
#include "engine/objects/component.h"
#include "engine/ui/edges.h"

namespace engine {

class Canvas;

// Where a rectangle is attached to its parent's, as shares of that: 0, 0 is the lower left corner, 1, 1 the upper right
// one. In data mostly a name: "Centre", "Top", "BottomLeft", "Stretch", "StretchTop" …
struct Anchors {
  Vec2 Min{0, 0}, Max{1, 1};
  // As a share of the rectangle itself: the point that Position places, and about which it turns and grows.
  Vec2 Pivot{0.5f, 0.5f};

  static const Anchors Stretch, StretchTop, StretchMiddle, StretchBottom, StretchLeft, StretchCentre, StretchRight;
  static const Anchors TopLeft, Top, TopRight, Left, Centre, Right, BottomLeft, Bottom, BottomRight;
  friend bool operator==(const Anchors&, const Anchors&) = default;
};
template <>
struct Value<Anchors> : PlainValue<Anchors> {
  static void Read(Anchors& to, const DataNode& data, const Reader& reader);
  static void Write(const Anchors& from, DataWriter& data);
};

// In which directions a rectangle is as large as its content.
enum class Fit : std::uint8_t { None = 0, Width = 1, Height = 2, Both = 3 };

// What a layout group needs to know about a rectangle along one axis.
struct LayoutInput {
  float Min = 0, Preferred = 0;  // canvas units
  float Grow = 0;  // the rectangle's share of the space that is left over
};

// The rectangle of an object on a canvas, in canvas units, y up. Graphics add one to their object if it has none; it
// fills its parent by default. The scene object can be turned, scaled and moved as usual: a position that is set there
// becomes the anchored one.
class RectTransform final : public Component {
 public:
  static void Describe(TypeBuilder<RectTransform>& type);

  const engine::Anchors& Anchors() const { return anchors_; }
  void SetAnchors(const engine::Anchors& anchors);  // keeps position and size delta
  void SetAnchorMin(Vec2 share);
  void SetAnchorMax(Vec2 share);
  void SetPivot(Vec2 share);

  Vec2 AnchoredPosition() const;  // place of the pivot, relative to the anchors
  void SetAnchoredPosition(Vec2 position);
  Vec2 SizeDelta() const;  // by how much the rectangle is larger than the space between its anchors
  void SetSizeDelta(Vec2 delta);
  // Distance of the lower left corner from Anchors.Min.
  Vec2 OffsetMin() const { return AnchoredPosition() - SizeDelta() * anchors_.Pivot; }
  // Distance of the upper right corner from Anchors.Max.
  Vec2 OffsetMax() const { return AnchoredPosition() + SizeDelta() * (1.f - anchors_.Pivot); }
  void SetOffsetMin(Vec2 offset) { SetOffsets(offset, OffsetMax()); }
  void SetOffsetMax(Vec2 offset) { SetOffsets(OffsetMin(), offset); }
  void SetOffsets(Vec2 min, Vec2 max);
  // Fills the space between its anchors except for these margins. A layout group leaves them free around it.
  void SetMargins(const Edges& margins);

  // In a layout group it is up to date only after the next layout.
  Vec2 Size() const { return {SizeAlong(0), SizeAlong(1)}; }
  void SetSize(Vec2 size);  // works with any anchors
  float Width() const { return SizeAlong(0); }
  float Height() const { return SizeAlong(1); }
  float SizeAlong(int axis) const;  // 0: width, 1: height
  void SetFit(Fit fit);

  engine::Rect Rect() const;  // relative to its own pivot
  std::array<Vec3, 4> WorldCorners() const;  // lower left, upper left, upper right, lower right; pixels on the screen
  Vec3 WorldCentre() const;
  bool Contains(Vec2 screenPoint, float margin = 0) const;  // `margin`: canvas units by which its edges are extended
  Vec2 LocalPoint(Vec2 screenPoint) const;  // the same point, measured from the pivot

  RectTransform* Parent() const;  // null for a canvas

  // Whether its author has given it a size, which then comes neither from its parent nor from its content.
  bool HasOwnSize(int axis) const { return size_[axis] > 0 && !Fits(axis); }
  float OwnSize(int axis) const { return size_[axis]; }
  // True: a change of its content needs a new layout.
  bool TakesPartInLayout() const { return given_[0].On || given_[1].On || fit_ != Fit::None; }

  // For layout groups: what the last layout found out about the rectangle, and where it goes. `start` is measured from
  // the parent's left or upper edge.
  const LayoutInput& Input(int axis) const { return input_[axis]; }
  void SetInput(int axis, const LayoutInput& input);
  void PlaceAlong(int axis, float start, float size);
  void RequestLayout() const;  // lays its canvas out at the end of the frame

  void OnCreate() override;

 private:
  friend class CanvasTree;
  struct Given {
    bool On = false;
    float Start = 0, Size = 0;
  };
  bool Fits(int axis) const { return static_cast<int>(fit_) >> axis & 1; }
  bool Stretches(int axis) const { return anchors_.Min[axis] != anchors_.Max[axis]; }
  float Inset(int axis) const { return Stretches(axis) ? margins_.Both(axis) : 0; }
  float PivotAlong(int axis) const;  // place of the pivot, measured from the parent's lower left corner
  float AnchorAlong(int axis) const;
  void Adopt() const;  // takes over a position that other code has set on the scene object
  void Place() const;
  void PlaceAll() const;  // places the rectangles around this one, the outermost first, and then this one

  engine::Anchors anchors_;
  Vec2 position_{0}, size_{0};  // canvas units
  Edges margins_;
  Fit fit_ = Fit::None;

  mutable Given given_[2];  // the place that the layout group around the rectangle gives it, for each axis
  float fitted_[2] = {0, 0};
  LayoutInput input_[2];
  mutable Vec2 placed_{0};  // where Place has put the scene object: another position there was set by other code
  mutable const SceneObject* parentObject_ = nullptr;
  mutable RectTransform* parent_ = nullptr;
  Ref<Canvas> root_;
};

}  // namespace engine
