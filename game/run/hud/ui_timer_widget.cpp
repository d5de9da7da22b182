#include "game/run/hud/ui_timer_widget.h"

#include "engine/animation/animation_player.h"
#include "engine/objects/scene_object.h"
#include "engine/text/format.h"
#include "engine/ui/image.h"
#include "engine/ui/label.h"

namespace Vantor::UI {

void UI_TimerWidget::Describe(TypeBuilder<UI_TimerWidget>& type) {
  type.Field("ImgFilled", &UI_TimerWidget::ImgFilled_)
      .Field("TxtStack", &UI_TimerWidget::TxtStack_)
      .Field("ImgOn", &UI_TimerWidget::ImgOn_)
      .Field("ImgOff", &UI_TimerWidget::ImgOff_)
      .Field("Animation", &UI_TimerWidget::Animation_);
}

void UI_TimerWidget::Setup(AbilityTimer timer, const AbilityTimersScriptable::TimerTypeConfig& config) {
  Timer_ = std::move(timer);
  Timer_->OnUpdateValue.Add(this, &UI_TimerWidget::UpdateInfo);
  Timer_->OnActivated.Add(this, &UI_TimerWidget::StartFilledAnimation);
  ImgFilled_->SetFillAmount(Timer_->Value());
  for (const Ref<Image>& image : ImgOn_) image->SetSprite(config.IconOn);
  for (const Ref<Image>& image : ImgOff_) image->SetSprite(config.IconOff);
  ShowStack();
}

void UI_TimerWidget::ShowStack() {
  TxtStack_->SetText(Format("x{0}", Timer_->Stack));
  TxtStack_->Owner().SetActive(Timer_->Stack > 1);
}

void UI_TimerWidget::UpdateInfo(float value) {
  ImgFilled_->SetFillAmount(value);
  if (value <= 0) Owner().SetLocalScale(Zero);
  ShowStack();
}

void UI_TimerWidget::StartFilledAnimation() {
  Owner().SetLocalScale(One);
  if (!Animation_) return;
  Animation_->Stop();
  Animation_->Play();
}

}  // namespace Vantor::UI
