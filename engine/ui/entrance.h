#pragma once
#include "engine/objects/component.h"
#include "engine/tweens/tween.h"

namespace engine {

class CanvasGroup;
class RectTransform;

enum class EntranceStyle : std::uint8_t {
  Popup,  // grows a little beyond its size; its crest drops a moment later
  Page,  // rises from below; the items of its list follow one by one
  Toast,  // falls from above
};

// Animates how a part of the screen appears and leaves. It appears whenever it is enabled, also in a pause.
class Entrance final : public Component {
 public:
  static void Describe(TypeBuilder<Entrance>& type);

  Tween Enter();
  Tween EnterAtScale(float scale);  // enters anew, with another scale at rest
  Tween EnterOnPage();  // for a page that replaces another: only its list is animated
  Tween Leave();  // the caller deactivates the object at the end
  void OnEnable() override { Enter(); }
  void OnDisable() override;
  EntranceStyle Style() const { return style_; }

 private:
  CanvasGroup& Group() const;
  void LetListCome();

  EntranceStyle style_ = EntranceStyle::Popup;  // see EntranceStyle
  Ref<SceneObject> crest_;  // a popup's crest, which drops a moment after the popup has appeared
  Ref<SceneObject> list_;  // the list of a page, whose items appear one by one
  Sequence playing_;
  float size_ = 1;  // the object's scale at rest
  bool hasLeft_ = false;
};

}  // namespace engine
