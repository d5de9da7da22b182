#pragma once
#include <vector>

#include "engine/ui/canvas_group.h"
#include "engine/ui/image.h"
#include "game/names.h"

namespace Vantor::UI {

// A bar that is there while the runner is wanted: full with each new star, and empty when he is left alone.
class ChaseDangerUIController final : public Component {
 public:
  static void Describe(TypeBuilder<ChaseDangerUIController>& type);
  void OnUpdate() override;

 private:
  std::vector<Colour> BarSegmentColors_;  // of the whole bar at the first star, the second …, and all further ones
  Ref<Image> ChaseBarFill_;
  Ref<CanvasGroup> ChaseUIFadeController_;
  float FadeOutSeconds_ = 0.5f;

  int shown_ = -1;  // stars; nothing yet
  int full_ = 1;  // stars that fill it
};

}  // namespace Vantor::UI
