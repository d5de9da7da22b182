/*
 * Registers the id as a field and the click handler as an operation, both under their own names.
 */
#include "game/ui/widgets/invisible_button_script.h"

namespace Vantor::UI {

void InvisibleButtonScript::Describe(TypeBuilder<InvisibleButtonScript>& type) {
  type.Field("id", &InvisibleButtonScript::id).Operation("UI_ButtonAction", &InvisibleButtonScript::UI_ButtonAction);
}

}  // namespace Vantor::UI
