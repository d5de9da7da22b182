#pragma once
#include <optional>

#include "engine/data/event.h"
#include "engine/objects/component.h"
#include "engine/ui/pointer.h"

namespace engine {

class RectTransform;

// A window onto larger content, which the finger moves. The content runs on after a flick, and springs back when it is
// pulled beyond its ends. Works in a pause, too.
class ScrollView final : public Component, public IDragHandler, public IPointerDownHandler {
 public:
  static void Describe(TypeBuilder<ScrollView>& type);

  RectTransform* Content() const { return content_.Get(); }  // the moving rectangle, a child of the window
  void SetContent(Ref<RectTransform> content) { content_ = content; }
  Vec2 Velocity() const { return velocity_; }  // canvas units a second
  void SetVelocity(Vec2 velocity) { velocity_ = velocity; }
  void StopMovement() { velocity_ = Vec2(0); }
  bool Dragged() const { return dragged_; }

  // 0 shows the left and the lower end, 1 the right and the upper one. Values beyond these occur while the
  // content is pulled beyond its ends.
  Vec2 NormalizedPosition() const { return {Position(0), Position(1)}; }
  float HorizontalPosition() const { return Position(0); }
  float VerticalPosition() const { return Position(1); }
  void SetHorizontalPosition(float position) { SetPosition(0, position); }
  void SetVerticalPosition(float position) { SetPosition(1, position); }
  Event<Vec2> Changed;  // raised with the normalised position

  bool ScrollsHorizontally() const { return horizontal_; }
  void SetDirections(bool horizontal, bool vertical);
  // Brings a part of the content, which is now at this place on the screen, as near to the window's middle as it can.
  // What already lies in this share of the window around the middle does not move.
  void BringToMiddle(Vec2 screenPoint, float share = 0);
  void Scroll(Vec2 notches);  // moves the content as so many notches of a mouse wheel do
  bool GoesOn(Vec2 way) const;  // whether content is hidden that way: {0, 1} is up

  void OnPointerDown(const PointerEvent&) override { StopMovement(); }
  void OnBeginDrag(const PointerEvent&) override;
  void OnDrag(const PointerEvent& event) override;
  void OnEndDrag(const PointerEvent& event) override;
  void OnDisable() override;
  void OnLateUpdate() override;

 private:
  float Hidden(int axis) const;  // by how much the content is larger than the window; 0 when it fits
  float Offset(int axis) const;  // distance from the window's lower or left edge to that of the content
  float Position(int axis) const;
  void SetPosition(int axis, float position);
  void MoveBy(int axis, float distance);
  // How far the content is pulled beyond its ends; negative beyond the upper or right one.
  float Overshoot(int axis) const;
  Vec2 InUnits(Vec2 pixels) const;
  void ShowBar();

  Ref<RectTransform> content_;
  Ref<RectTransform> bar_;  // shows which part is visible, inside a track; may be null
  bool horizontal_ = false, vertical_ = true;
  bool inertia_ = true;  // the content runs on after a flick
  float decelerationRate_ = 0.135f;  // share of the speed that is left after a second
  float elasticity_ = 0.1f;  // about the seconds in which the content springs back; 0: the content stops at its ends
  bool bounded_ = true;  // false: the content moves without limit, and its owner stops it

  Vec2 velocity_{0}, moved_{0};
  std::optional<Vec2> reportedPosition_;
  bool dragged_ = false;
};

}  // namespace engine
