#include "game/run/hud/ui_countdown_sequence.h"

namespace Vantor::UI {

void UICountdownSequence::Describe(TypeBuilder<UICountdownSequence>& type) {
  type.Field("CountdownFadeInDuration", &UICountdownSequence::CountdownFadeInDuration_)
      .Field("CountdownWaitDuration", &UICountdownSequence::CountdownWaitDuration_)
      .Field("CountdownFadeOutDuration", &UICountdownSequence::CountdownFadeOutDuration_)
      .Field("CountdownNumbers", &UICountdownSequence::CountdownNumbers_)
      .Field("OnCountdownStart", &UICountdownSequence::OnCountdownStart)
      .Field("OnCountdownComplete", &UICountdownSequence::OnCountdownComplete);
}

void UICountdownSequence::Reset() {
  for (const Ref<CanvasGroup>& number : CountdownNumbers_) {
    number->Owner().SetActive(true);
    number->Owner().SetLocalScale(Vec3(0.5f));
    number->SetAlpha(0);
  }
}

void UICountdownSequence::Stop() {
  sequence_.Kill();
  Owner().SetActive(false);
}

void UICountdownSequence::Play() {
  Owner().SetActive(true);
  sequence_.Kill();
  Reset();
  sequence_ = StartSequence(this);
  for (const Ref<CanvasGroup>& number : CountdownNumbers_) {
    if (&number == &CountdownNumbers_.back()) sequence_.AppendCall([this] { OnLastNumber(); });
    sequence_.Append(FadeTo(*number, 1, CountdownFadeInDuration_))
        .Join(ScaleTo(number->Owner(), 0.75f, CountdownFadeInDuration_))
        .AppendInterval(CountdownWaitDuration_)
        .Append(FadeTo(*number, 0, CountdownFadeOutDuration_));
  }
  sequence_.AppendCall([this] {
    OnCountdownComplete();
    Owner().SetActive(false);
  });
  sequence_.SetUnscaled();
  OnCountdownStart();
}

}  // namespace Vantor::UI
