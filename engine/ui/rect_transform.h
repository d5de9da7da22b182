#pragma once
#include <array>

#include "engine/math/rect.h"
#include "engine/objects/component.h"
#include "engine/ui/edges.h"

namespace engine {

class Canvas;

// Where a rectangle holds on to its parent's, as shares of it: 0, 0 is the lower left corner, 1, 1 the upper right one.
// In data a name says it in a word: "Centre", "Top", "BottomLeft", "Stretch", "StretchTop" …
struct Anchors {
  Vec2 Min{0, 0}, Max{1, 1};
  Vec2 Pivot{0.5f, 0.5f};  // of the rectangle itself: what Position places, and what it turns and grows about

  static const Anchors Stretch, StretchTop, StretchMiddle, StretchBottom, StretchLeft, StretchCentre, StretchRight;
  static const Anchors TopLeft, Top, TopRight, Left, Centre, Right, BottomLeft, Bottom, BottomRight;
  friend bool operator==(const Anchors&, const Anchors&) = default;
};
template <>
struct Value<Anchors> : PlainValue<Anchors> {
  static void Read(Anchors& to, const DataNode& data, const Reader& reader);
  static void Write(const Anchors& from, DataWriter& data);
};

// In which directions a rectangle is as large as what is in it.
enum class Fit : std::uint8_t { None = 0, Width = 1, Height = 2, Both = 3 };

// What a layout group may give a rectangle along one axis.
struct LayoutInput {
  float Min = 0, Preferred = 0;  // canvas units
  float Grow = 0;  // its share of the space left over
};

// The rectangle of everything that lives on a canvas, in canvas units, y up. Whatever is drawn there gets one by
// itself; it fills its parent until told otherwise. Turning, growing and moving the scene object works as everywhere: a
// position set there is taken over as the anchored one.
class RectTransform final : public Component {
 public:
  static void Describe(TypeBuilder<RectTransform>& type);

  const engine::Anchors& Anchors() const { return anchors_; }
  void SetAnchors(const engine::Anchors& anchors);  // keeps position and size delta
  void SetAnchorMin(Vec2 share);
  void SetAnchorMax(Vec2 share);
  void SetPivot(Vec2 share);

  Vec2 AnchoredPosition() const;  // of the pivot, from the anchors
  void SetAnchoredPosition(Vec2 position);
  Vec2 SizeDelta() const;  // how much larger than the space between its anchors
  void SetSizeDelta(Vec2 delta);
  Vec2 OffsetMin() const {
    return AnchoredPosition() - SizeDelta() * anchors_.Pivot;
  }  // of its lower left corner from Anchors.Min
  Vec2 OffsetMax() const {
    return AnchoredPosition() + SizeDelta() * (1.f - anchors_.Pivot);
  }  // of its upper right one from Max
  void SetOffsetMin(Vec2 offset) { SetOffsets(offset, OffsetMax()); }
  void SetOffsetMax(Vec2 offset) { SetOffsets(OffsetMin(), offset); }
  void SetOffsets(Vec2 min, Vec2 max);
  // Fills the space between its anchors but for these. In a layout group they are kept free around it.
  void SetMargins(const Edges& margins);

  Vec2 Size() const {
    return {SizeAlong(0), SizeAlong(1)};
  }  // what layout groups place is right from the next layout on
  void SetSize(Vec2 size);  // whatever the anchors are
  float Width() const { return SizeAlong(0); }
  float Height() const { return SizeAlong(1); }
  float SizeAlong(int axis) const;  // 0: width, 1: height
  void SetFit(Fit fit);

  engine::Rect Rect() const;  // around its own pivot
  std::array<Vec3, 4> WorldCorners() const;  // lower left, upper left, upper right, lower right; pixels on the screen
  Vec3 WorldCentre() const;
  bool Contains(Vec2 screenPoint, float margin = 0) const;  // `margin`: canvas units around it that count too
  Vec2 LocalPoint(Vec2 screenPoint) const;  // from its pivot

  RectTransform* Parent() const;  // null for a canvas

  // A size that its author gave it, rather than one that comes from its parent or from what is in it.
  bool HasOwnSize(int axis) const { return size_[axis] > 0 && !Fits(axis); }
  float OwnSize(int axis) const { return size_[axis]; }
  bool TakesPartInLayout() const { return given_[0].On || given_[1].On || fit_ != Fit::None; }  // what is in it matters

  // For layout groups: what the last layout found out about it, and where it goes. `start` counts from the parent's
  // left or upper edge.
  const LayoutInput& Input(int axis) const { return input_[axis]; }
  void SetInput(int axis, const LayoutInput& input);
  void Give(int axis, float start, float size);
  void MarkLayout() const;  // its canvas is laid out anew at the end of the frame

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
  float PivotAlong(int axis) const;  // from the parent's lower left corner
  float AnchorAlong(int axis) const;
  void Adopt() const;  // a position that somebody gave the scene object
  void Place() const;
  void PlaceAll() const;  // itself and what it lies in

  engine::Anchors anchors_;
  Vec2 position_{0}, size_{0};  // canvas units
  Edges margins_;
  Fit fit_ = Fit::None;

  mutable Given given_[2];  // by the layout group around it
  float fitted_[2] = {0, 0};
  LayoutInput input_[2];
  mutable Vec2 placed_{0};  // where Place left the scene object: another position there came from outside
  mutable const SceneObject* parentObject_ = nullptr;
  mutable RectTransform* parent_ = nullptr;
  Ref<Canvas> root_;
};

}  // namespace engine
