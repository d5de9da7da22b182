#include "framework/objects/touch_trigger.h"

namespace Ostrel::Nembra::GameCore {

void TouchTrigger::Describe(TypeBuilder<TouchTrigger>& type) {
  type.Field("TriggerEnter", &TouchTrigger::TriggerEnter).Field("TriggerStay", &TouchTrigger::TriggerStay);
  type.Field("TriggerExit", &TouchTrigger::TriggerExit);
}

}  // namespace Ostrel::Nembra::GameCore
