#pragma once
#include <string>

#include "engine/objects/component.h"
#include "engine/ui/label.h"
#include "engine/ui/rect_transform.h"
#include "framework/names.h"

namespace Ostrel::Nembra::GameCore {

// A text whose background is resized in the same frame in which the text changes.
class TextboxWithResizingBackground final : public Component {
 public:
  static void Describe(TypeBuilder<TextboxWithResizingBackground>& type);

  void SetText(std::string text);
  void SetColour(Colour colour) { Text_->SetColour(colour); }  // of the text

 private:
  Ref<Label> Text_;
  Ref<RectTransform> Background_;  // grows with the text by its own layout group
};

}  // namespace Ostrel::Nembra::GameCore
