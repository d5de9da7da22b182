#pragma once
#include "engine/objects/scene_object.h"
#include "game/names.h"

namespace Vantor::UI {

enum class ViewId : std::uint8_t;

// For buttons, which call it from data: opens a screen or popup.
class UIViewOpener final : public Component {
 public:
  static void Describe(TypeBuilder<UIViewOpener>& type);
  void ShowUIView();
  void HideUI(bool hideAmongOthers);  // closes all views above that one, and with true that one, too

 private:
  ViewId OpenableUIViewId_{};
};

}  // namespace Vantor::UI
