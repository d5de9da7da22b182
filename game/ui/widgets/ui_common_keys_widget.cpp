/*
 * Registers the widget's image and label under the names KeyImage and KeyText, and does nothing
 * else.
 */
#include "game/ui/widgets/ui_common_keys_widget.h"

#include "engine/ui/image.h"
#include "engine/ui/label.h"

namespace Vantor::UI {

void UI_Common_Keys_Widget::Describe(TypeBuilder<UI_Common_Keys_Widget>& type) {
  type.Field("KeyImage", &UI_Common_Keys_Widget::KeyImage_).Field("KeyText", &UI_Common_Keys_Widget::KeyText_);
}

}  // namespace Vantor::UI
