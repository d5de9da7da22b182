/*
 * Fills a bar from empty to full through `show`, and only then writes the new level and punches
 * the number.
 */
#include "game/ui/widgets/new_level.h"

#include "engine/tweens/tween.h"

namespace Vantor::UI {

Routine ReachLevel(Ref<Label> number, int level, std::function<void(float)> show) {
  show(0);
  co_await ValueTo(
      *number, [] { return 0.f; }, show, 1.f, 0.9f)
      .SetEase(Ease::InOutCubic);
  number->SetText(std::to_string(level));
  PunchScale(number->Owner(), Vec3(0.6f), 0.5f, 3);
}

}  // namespace Vantor::UI
