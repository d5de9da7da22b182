#pragma once
#include "engine/objects/component.h"
#include "engine/tweens/tween.h"

namespace engine {

class CanvasGroup;
class RectTransform;

enum class EntranceStyle : std::uint8_t {
  Popup,  // grows a little beyond its size; its crest drops a moment later
  Page,  // rises from below; what is in its list follows one by one
  Toast,  // falls from above
};

// How a part of the screen comes and goes. It comes whenever it is switched on, also in a pause.
class Entrance final : public Component {
 public:
  static void Describe(TypeBuilder<Entrance>& type);

  Tween Enter();
  Tween EnterOnPage();  // of a page where another lies: only what is in its list comes
  Tween Leave();  // switch it off when this is over
  void OnEnable() override { Enter(); }
  void OnDisable() override;
  EntranceStyle Style() const { return style_; }

 private:
  CanvasGroup& Group() const;
  void LetListCome();

  EntranceStyle style_ = EntranceStyle::Popup;
  Ref<SceneObject> crest_;  // of a popup
  Ref<SceneObject> list_;  // of a page
  Sequence playing_;
  float size_ = 1;  // its scale at rest
  bool left_ = false;
};

}  // namespace engine
