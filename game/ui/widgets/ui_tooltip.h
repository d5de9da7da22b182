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
}  // namespace engine

namespace Vantor::UI {

// The one tooltip of a screen. The next touch closes it and goes on to what lies there. It keeps away from the edges by
// turning to the other side.
class UI_Tooltip final : public Component {
 public:
  static void Describe(TypeBuilder<UI_Tooltip>& type);

  void Show(Vec2 position, const std::string& title, const std::string& description,
            Ref<Sprite> sprite = nullptr);  // pixels
  void Hide();

  void OnCreate() override;

 private:
  Routine TellShown();
  void MakeWay(Vec2 touch);

  static constexpr float SidePadding = 0.15f;  // of the width of a 9:16 screen, kept free on each side
  Ref<SceneObject> Content_;  // what is moved
  Ref<SceneObject> DetailsContainer_;  // picture and texts, mirrored back
  Ref<Label> Title_, Description_;
  Ref<Image> Image_;
  Ref<CanvasGroup> CanvasGroup_;  // below this object, around all that shows and hides
  Ref<Button> VirtualCloseButton_;  // unseen, behind everything
  Event<> OnShown_;
  Ref<SceneObject> clicked_, openedBy_;  // the last thing that was clicked anywhere; the one that this tells about
  Tween growing_, fading_;
  RoutineHandle telling_;
};

}  // namespace Vantor::UI
