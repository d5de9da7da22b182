#pragma once
#include <vector>

#include "engine/data/event.h"
#include "engine/ui/canvas_group.h"
#include "engine/ui/image.h"
#include "engine/ui/rect_transform.h"
#include "game/names.h"

namespace Vantor::UI {

// The head of the Great Gharrow beside a bar. Each new level of danger fills the bar, then it drains until the chase
// ends. Notches part the bar into levels: when a level ends, the bar has drained to a notch.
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

  Ref<CanvasGroup> Group_;  // of head and bar
  Ref<RectTransform> Head_;
  Ref<Image> Fill_;
  Ref<RectTransform> Notches_;  // their parent, as large as the full bar
  Ref<RectTransform> NotchTemplate_;
  float FadeSeconds_ = 0.4f;

  std::vector<Ref<RectTransform>> notches_;  // one fewer than the bar has had levels so far
  int shown_ = 0;  // the level
  int levelsOnBar_ = 1;
};

}  // namespace Vantor::UI
