#include "game/ui/widgets/ignores_haste.h"

#include "engine/loop/time.h"
#include "engine/ui/canvas_group.h"
#include "framework/objects/part_of.h"

namespace Vantor::UI {

void IgnoresHaste::OnEnable() {
  appearedAt_ = Time::Real();
  PartOf<CanvasGroup>(Owner()).SetInteractable(false);
}

void IgnoresHaste::OnUpdate() {
  constexpr double Hasty = 0.6;  // seconds
  if (Time::Real() >= appearedAt_ + Hasty) PartOf<CanvasGroup>(Owner()).SetInteractable(true);
}

}  // namespace Vantor::UI
