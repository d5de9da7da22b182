#pragma once
#include <vector>

#include "engine/data/event.h"
#include "engine/objects/component.h"
#include "engine/tweens/tween.h"
#include "engine/ui/canvas_group.h"
#include "game/names.h"

namespace Vantor::UI {

// Three, two, one: each number swells up and fades, also in a pause.
class UICountdownSequence final : public Component {
 public:
  static void Describe(TypeBuilder<UICountdownSequence>& type);

  void Play();
  void Stop();  // nobody hears that it is complete
  Event<> OnCountdownStart, OnLastNumber, OnCountdownComplete;

  void OnCreate() override { Reset(); }

 private:
  void Reset();

  float CountdownFadeInDuration_ = 0.2f, CountdownWaitDuration_ = 0.6f, CountdownFadeOutDuration_ = 0.2f;  // seconds
  std::vector<Ref<CanvasGroup>> CountdownNumbers_;  // in the order in which they are seen
  Sequence sequence_;
};

}  // namespace Vantor::UI
