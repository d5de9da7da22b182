#pragma once
#include <vector>

#include "engine/data/event.h"
#include "engine/objects/component.h"
#include "engine/tweens/tween.h"
#include "engine/ui/canvas_group.h"
#include "game/names.h"

namespace Vantor::UI {

// The countdown "3, 2, 1". Each number grows and fades, during a pause, too.
class UICountdownSequence final : public Component {
 public:
  static void Describe(TypeBuilder<UICountdownSequence>& type);

  void Play();
  void Stop();  // does not call OnCountdownComplete
  Event<> OnCountdownStart, OnLastNumber, OnCountdownComplete;

  void OnCreate() override { Reset(); }

 private:
  void Reset();

  float CountdownFadeInDuration_ = 0.2f, CountdownWaitDuration_ = 0.6f, CountdownFadeOutDuration_ = 0.2f;  // seconds
  std::vector<Ref<CanvasGroup>> CountdownNumbers_;  // in order of appearance
  Sequence sequence_;
};

}  // namespace Vantor::UI
