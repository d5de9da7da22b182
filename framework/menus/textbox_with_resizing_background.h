#pragma once
#include <string>

#include "engine/objects/component.h"
#include "engine/ui/label.h"
#include "engine/ui/rect_transform.h"
#include "framework/names.h"

namespace Ostrel::Nembra::GameCore {

// A text whose background fits it in the very frame in which it changes.
class TextboxWithResizingBackground final : public Component {
 public:
  static void Describe(TypeBuilder<TextboxWithResizingBackground>& type);

  void SetText(std::string text);

 private:
  Ref<Label> Text_;
  Ref<RectTransform> Background_;  // around the text, by a layout group of its own
};

}  // namespace Ostrel::Nembra::GameCore
