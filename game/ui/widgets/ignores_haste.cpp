#include "game/ui/widgets/ignores_haste.h"

#include "engine/loop/time.h"

namespace Vantor::UI {

void IgnoresHaste::AppearNow() { appearedAt_ = Time::Real(); }

}  // namespace Vantor::UI
