/*
 * Holds references to one image and one label, open to other code, without any behaviour of its
 * own.
 */
#pragma once
#include "engine/objects/component.h"
#include "game/names.h"

namespace engine {
class Image;
class Label;
}  // namespace engine

namespace Vantor::UI {

class UI_Common_Keys_Widget final : public Component {
 public:
  static void Describe(TypeBuilder<UI_Common_Keys_Widget>& type);
  Ref<Image> KeyImage_;
  Ref<Label> KeyText_;
};

}  // namespace Vantor::UI
