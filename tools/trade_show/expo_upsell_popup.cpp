/*
 * Runs a card with an offer as one coroutine: OpenPopup slides it in from below, counts down and
 * slides it out again. The button handlers don't move the card; they set closed_, which ends the
 * countdown loop, or turn the card over. OnCreate has to connect them first, or nothing would end
 * OpenPopup.
 */
#include "tools/trade_show/expo_upsell_popup.h"

#include <algorithm>

#include "engine/loop/time.h"
#include "engine/text/format.h"

namespace Vantor::Expo {

void ExpoUpsellPopup::Describe(TypeBuilder<ExpoUpsellPopup>& type) {
  type.Field("Vail", &ExpoUpsellPopup::Vail_)
      .Field("Buttons", &ExpoUpsellPopup::Buttons_)
      .Field("CardBody", &ExpoUpsellPopup::CardBody_)
      .Field("CardFront", &ExpoUpsellPopup::CardFront_)
      .Field("CardBack", &ExpoUpsellPopup::CardBack_)
      .Field("CloseButton", &ExpoUpsellPopup::CloseButton_)
      .Field("CloseButtonBack", &ExpoUpsellPopup::CloseButtonBack_)
      .Field("PurchaseButton", &ExpoUpsellPopup::PurchaseButton_)
      .Field("VailButton", &ExpoUpsellPopup::VailButton_)
      .Field("CountdownText", &ExpoUpsellPopup::CountdownText_)
      .Field("CountdownDuration", &ExpoUpsellPopup::CountdownDuration_)
      .Field("FlipDuration", &ExpoUpsellPopup::FlipDuration_);
}

void ExpoUpsellPopup::OnCreate() {
  PurchaseButton_->Clicked.Add(this, &ExpoUpsellPopup::HandlePurchaseClicked);
  // The handler copies the reference, because the list that the loop runs over is gone by the time
  // of a press.
  for (const Ref<Button>& close : {CloseButton_, CloseButtonBack_})
    close->Clicked.Add(this, [this, close] { HandleCloseClicked(*close); });
  VailButton_->Clicked.Add(this, [this] { closed_ = true; });
}

static constexpr Vec3 Narrow{0, 1, 1};  // scale of a card seen from its edge

// Alpha of its group and height above the middle of the screen.
Tween ExpoUpsellPopup::Move(float alpha, float height, Ease ease) {
  // The fade isn't returned, but lasts as long as the move, so whoever awaits the move waits out
  // both.
  FadeTo(*Vail_, alpha, 0.5f);
  return MoveTo(*CardBody_, {0, height}, 0.5f).SetEase(ease);
}

Routine ExpoUpsellPopup::OpenPopup() {
  // Undoes the turn that a purchase in an earlier opening may have left behind.
  CardFront_->SetLocalScale(One);
  CardBack_->SetLocalScale(Narrow);
  closed_ = false;
  const float below = -CardBody_->Parent()->Height();
  CardBody_->SetAnchoredPosition({0, below});
  co_await Move(1, 0, Ease::OutBack);
  PurchaseButton_->SetInteractable(true);
  Buttons_->SetInteractable(true);
  // No time left is ever -1, so the first pass always writes the text.
  int shown = -1;
  // Only closed_ ends the loop. When time runs out, the card stays and shows 0:00.
  for (const double end = Time::Now() + CountdownDuration_; !closed_; co_await NextFrame()) {
    const int left = std::max(static_cast<int>(end - Time::Now()), 0);
    // The text changes once a second, not every frame: 299.9 seconds left are cut to 299 and read
    // 4:59.
    if (std::exchange(shown, left) != left)
      CountdownText_->SetText(Format("<mspace=0.45em>{0}:{1:D2}</mspace>", left / 60, left % 60));
  }
  Buttons_->SetInteractable(false);
  co_await Move(0, below, Ease::InBack);
}

void ExpoUpsellPopup::HandlePurchaseClicked() {
  // A second press would start another turn on top of the first. OpenPopup enables the button
  // again.
  PurchaseButton_->SetInteractable(false);
  StartSequence(this)
      .Append(PunchScale(PurchaseButton_->Owner(), Vec3(0.5f), 0.15f))
      .Append(ScaleTo(*CardFront_, Narrow, FlipDuration_))
      .Append(ScaleTo(*CardBack_, One, FlipDuration_));
}

void ExpoUpsellPopup::HandleCloseClicked(Button& pressed) {
  PunchScale(pressed.Owner(), Vec3(0.25f), 0.25f);
  closed_ = true;
}

}  // namespace Vantor::Expo
