#pragma once
#include <vector>

#include "engine/data/event.h"
#include "engine/ui/canvas_group.h"
#include "engine/ui/image.h"
#include "engine/ui/rect_transform.h"
#include "game/names.h"

namespace Vantor::UI {

// The head of the Great Gharrow beside a bar. Each new level of danger fills the bar, which then drains until the chase
// ends. Notches divide the bar into levels: when a level ends, the bar has drained to a notch.
class DangerLevelHUD final : public Component {
 public:
  static void Describe(TypeBuilder<DangerLevelHUD>& type);
  void OnStart() override;
  void OnUpdate() override;

  Event<> OnDangerStarted, OnDangerEnded;
  Event<int> OnDangerLevelChanged;

 private:
  void ShowLevel(int level);
  void CutNotches();

  Ref<CanvasGroup> Group_;  // contains head and bar
  Ref<RectTransform> Head_;
  Ref<Image> Fill_;
  Ref<RectTransform> Notches_;  // parent of the notches, as large as the full bar
  Ref<RectTransform> NotchTemplate_;
  float FadeSeconds_ = 0.4f;

  std::vector<Ref<RectTransform>> notches_;  // at least levelsOnBar_ - 1; the others are hidden
  int shown_ = 0;  // displayed level of danger
  int levelsOnBar_ = 1;
};

}  // namespace Vantor::UI
