#pragma once
#include <array>

#include "engine/math/rect.h"
#include "engine/objects/component.h"

namespace engine {

// Where a rectangle holds on to its parent's, as shares of it: 0, 0 is the lower left corner, 1, 1 the upper right one.
// In data a name says it in a word: "Centre", "Top", "BottomLeft", "Stretch", "StretchTop" …
struct Anchors {
  Vec2 Min{0, 0}, Max{1, 1};
  Vec2 Pivot{0.5f, 0.5f};  // of the rectangle itself: what Position places, and what it turns and grows about

  static const Anchors Stretch, StretchTop, StretchMiddle, StretchBottom, StretchLeft, StretchCentre, StretchRight;
  static const Anchors TopLeft, Top, TopRight, Left, Centre, Right, BottomLeft, Bottom, BottomRight;
  friend bool operator==(const Anchors&, const Anchors&) = default;
};

// The rectangle of everything that lives on a canvas, in canvas units, y up. Whatever is drawn there gets one by itself; it
// fills its parent until told otherwise. Turning, growing and moving the scene object works as everywhere: a position set
// there is taken over as the anchored one.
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
  Vec2 SizeDelta() const { return sizeDelta_; }  // how much larger than the space between its anchors
  void SetSizeDelta(Vec2 delta);

  // Distances of its edges from the anchors: right and upper ones are positive inwards.
  void SetMargins(float left, float bottom, float right, float top);

  Vec2 Size() const;         // right in the very call after any change, except for what layout groups still have to place
  void SetSize(Vec2 size);   // whatever the anchors are
  float Width() const { return Size().x; }
  float Height() const { return Size().y; }
  engine::Rect Rect() const;                // around its own pivot
  std::array<Vec3, 4> WorldCorners() const;  // lower left, upper left, upper right, lower right; pixels on the screen
  Vec3 WorldCentre() const;
  bool Contains(Vec2 screenPoint) const;
  Vec2 LocalPoint(Vec2 screenPoint) const;  // from its pivot

  RectTransform* Parent() const;  // null on a canvas

  void OnCreate() override;
  void OnEnable() override;
  void OnDisable() override;

 private:
  friend class Canvas;
  Vec2 PivotFromParent() const;
  void Place();

  engine::Anchors anchors_;
  Vec2 position_{0}, sizeDelta_{0};
  Vec2 placed_{0};  // where Place left the scene object: another position there came from outside
};

}  // namespace engine
