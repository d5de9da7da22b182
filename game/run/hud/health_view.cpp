/*
 * Shows hit points as a row of heart widgets. The view first matches the number of widgets to the
 * maximum, then fills those from the front that stand for remaining hit points. Each widget
 * remembers whether it is full, and the view relies on that state instead of keeping a count of
 * its own.
 */
#include "game/run/hud/health_view.h"

#include <algorithm>

#include "engine/ui/layout_group.h"
#include "framework/objects/part_of.h"

namespace Vantor::UI {

void HealthWidget::Describe(TypeBuilder<HealthWidget>& type) { type.Field("HealthImage", &HealthWidget::HealthImage_); }

void HealthWidget::Enable() { Fill(true, 0); }
void HealthWidget::Disable() { Fill(false, 0.5f); }
void HealthWidget::DisableImmediately() { Fill(false, 0); }

void HealthWidget::Fill(bool full, float seconds) {
  // Set before the fade ends, so that counts and comparisons made meanwhile already see the new
  // state.
  isFull_ = full;
  // An older fade would otherwise go on writing its own fill amount over the new one.
  fade_.Kill();
  const float share = full ? 1.f : 0.f;
  if (seconds == 0) return HealthImage_->SetFillAmount(share);
  fade_ = ValueTo(*HealthImage_, &Image::FillAmount, &Image::SetFillAmount, share, seconds).SetUnscaled();
}

void HealthWidget::StartPulse(float duration) {
  StopPulse();
  if (Owner().ActiveInScene()) StartRoutine(pulsing_, Pulse(duration));
}

Routine HealthWidget::Pulse(float duration) {
  pulse_ = PunchScale(Owner(), Vec3(1.25f), 0.5f, 1);
  co_await pulse_;
  // Keeps the routine running after the punch, so the duration adds to the punch's 0.5 seconds.
  co_await Seconds(duration);
}

void HealthWidget::StopPulse() {
  if (!pulsing_.Running()) return;
  pulsing_.Stop();
  pulse_.Kill();
  // A punch stopped midway would leave the heart at a distorted size.
  Owner().SetLocalScale(Vec3(1));
}

void HealthView::Describe(TypeBuilder<HealthView>& type) {
  type.Base<Showable>()
      .Field("HealthViewArea", &HealthView::HealthViewArea_)
      .Field("HealthWidgetPrefab", &HealthView::HealthWidgetPrefab_)
      .Field("Spacing", &HealthView::Spacing_);
}

void HealthView::Initialize(const IReadOnlyHealth& health) {
  HealthViewArea_->DestroyChildren();  // removes the template's samples
  hearts_.clear();
  SetMaxHealth(health.MaxHitPoints());
  for (int i = 0; i < health.HitPointsRemaining() && i < std::ssize(hearts_); ++i) hearts_[i]->Enable();
}

void HealthView::SetHealth(const IReadOnlyHealth& health) {
  // The first call fills the hearts at once; later ones let lost hearts fade.
  if (hearts_.empty()) return Initialize(health);
  SetMaxHealth(health.MaxHitPoints());
  ShowFull(health.HitPointsRemaining());
}

int HealthView::CurrentHealth() const {
  return static_cast<int>(std::ranges::count_if(hearts_, [](const auto& heart) { return heart->IsFullHeart(); }));
}

void HealthView::ShowFull(int hearts) {
  for (int i = 0; i < std::ssize(hearts_); ++i) {
    HealthWidget& heart = *hearts_[i];
    const bool full = i < hearts;
    // Touches only hearts that change, so a repeated call does not restart fades. Going from 3 to
    // 2 fades just the heart at index 2.
    if (full != heart.IsFullHeart()) full ? heart.Enable() : heart.Disable();
  }
}

HealthWidget* HealthView::GetCurrentWidget() const {
  if (hearts_.empty()) return nullptr;
  const auto lastFull = std::find_if(hearts_.rbegin(), hearts_.rend(), [](const auto& h) { return h->IsFullHeart(); });
  // With no full heart left, the last one in the row stands in.
  return lastFull == hearts_.rend() ? hearts_.back().Get() : lastFull->Get();
}

// Adds empty hearts at the end, or removes hearts from there.
void HealthView::SetMaxHealth(int hearts) {
  // The lower bound of 0 keeps a negative maximum from popping an empty list.
  while (std::ssize(hearts_) > std::max(hearts, 0)) {
    Destroy(&hearts_.back()->Owner());
    hearts_.pop_back();
  }
  while (std::ssize(hearts_) < hearts) {
    hearts_.push_back(&Instantiate(*HealthWidgetPrefab_, HealthViewArea_.Get()));
    // New hearts start empty without a fade; the callers fill them afterwards.
    hearts_.back()->DisableImmediately();
  }
  KeepOnPlate();
}

// Lets hearts overlap if they do not fit the row, since gifts can add many.
void HealthView::KeepOnPlate() {
  auto* const row = HealthViewArea_->Find<engine::HorizontalLayout>();
  if (!row || hearts_.size() < 2) return;
  const auto count = static_cast<float>(hearts_.size());
  const float least = PartOf<engine::LayoutElement>(hearts_.front()->Owner()).Min(0) * count;
  const float room = PartOf<engine::RectTransform>(*HealthViewArea_).Width() - row->Padding().Both(0);
  // Shares the room left among the gaps. With room for 300 and hearts at least 40 wide, 10 hearts
  // give (300 - 400) / 9, about -11, so they overlap; 6 give 12, which Spacing_ may cap.
  row->SetSpacing(std::min(Spacing_, (room - least) / (count - 1)));
}

}  // namespace Vantor::UI
