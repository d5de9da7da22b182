#include "game/ui/widgets/ignores_haste.h"

#include "engine/loop/time.h"
#include "engine/objects/scene_object.h"

namespace Vantor::UI {

CanvasGroup& IgnoresHaste::Group() const {
  auto* const group = Owner().Find<CanvasGroup>();
  return group ? *group : Owner().Add<CanvasGroup>();
}

void IgnoresHaste::OnEnable() {
  appearedAt_ = Time::Real();
  Group().SetInteractable(false);
}

void IgnoresHaste::OnUpdate() {
  if (Time::Real() >= appearedAt_ + Seconds_) Group().SetInteractable(true);
}

}  // namespace Vantor::UI
