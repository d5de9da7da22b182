#pragma once
#include <vector>

#include "engine/data/event.h"
#include "engine/ui/rect_transform.h"
#include "game/names.h"

namespace Vantor::UI {

// As many stars as the runner is wanted, in a row around the middle of its object.
class DangerLevelHUD final : public Component {
 public:
  static void Describe(TypeBuilder<DangerLevelHUD>& type);
  void OnStart() override;
  void OnUpdate() override;

  Event<> OnDangerStarted, OnDangerEnded;
  Event<int> OnDangerLevelChanged;

 private:
  void ShowStars(int count);

  Ref<RectTransform> StarTemplate_;
  float SpacePerStar_ = 56;  // pixels
  std::vector<Ref<RectTransform>> stars_;
  int shown_ = 0;
};

}  // namespace Vantor::UI
