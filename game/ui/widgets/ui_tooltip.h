#pragma once
#include "engine/data/event.h"
#include "engine/objects/scene_object.h"
#include "engine/tweens/tween.h"
#include "engine/ui/sprite.h"
#include "game/names.h"

namespace engine {
class Button;
class CanvasGroup;
class Image;
class Label;
class RectTransform;
}  // namespace engine

namespace Vantor::UI {

// The tooltip of a screen: a bubble beside the touched object. The next touch or the back key closes it. Near an edge
// of its page the bubble opens to the other side.
class UI_Tooltip final : public Component {
 public:
  static void Describe(TypeBuilder<UI_Tooltip>& type);

  // `position` and `clear` in pixels; `clear`: how far above and below the position the bubble covers nothing.
  void Show(Vec2 position, const std::string& title, const std::string& description, Ref<Sprite> sprite = nullptr,
            float clear = 0);
  void Hide();
  bool IsShown() const;
  static bool IsAnyShown() { return latest_ && latest_->IsShown(); }

  void OnCreate() override;

 private:
  Routine RaiseShown();
  void MakeWay(Vec2 touch);
  engine::RectTransform& Bubble() const;
  void FitBubble() const;
  float PixelsToBubble() const;  // from the position to the bubble's edge
  bool FitsAbove(Vec2 position) const;  // whether the bubble fits above the position; otherwise it opens below

  static constexpr float SidePadding = 0.15f;  // share of the width of a 9:16 page that is kept free on each side
  Ref<SceneObject> Content_;  // moved to the position, and mirrored to open to the other side
  Ref<SceneObject> DetailsContainer_;  // picture and texts, mirrored back to be readable
  Ref<Label> Title_, Description_;
  Ref<Image> Image_;
  Ref<CanvasGroup> CanvasGroup_;  // group of the child that is enabled and disabled
  Ref<Button> VirtualCloseButton_;  // invisible, behind the bubble, as large as the screen
  Ref<engine::RectTransform> StaysBelow_;  // a bar at the top of the screen that the bubble never covers; may be null
  // A panel that the bubble never covers, or null. What lies on the panel is explained above its right end.
  Ref<engine::RectTransform> StaysAbove_;
  Event<> OnShown_;
  Ref<SceneObject> clicked_, openedBy_;  // the object clicked last, and the one that opened the tooltip
  inline static constinit Ref<UI_Tooltip> latest_;  // the one that was shown last
  Tween growing_, fading_;
  RoutineHandle raising_;
};

}  // namespace Vantor::UI
