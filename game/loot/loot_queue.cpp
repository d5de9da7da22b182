/*
 * Shows the eggs that wait for a place in the nest, as a small counter and as a popup with pages.
 * The widget is fed by SetQueue whenever its screen is rebuilt. The popup takes its own copy of
 * the queue in Initialize, sets the next egg apart and pages through the rest with SetupPage, so
 * later changes of the nest do not reach it until it is opened again.
 */
#include "game/loot/loot_queue.h"

#include <algorithm>

#include "engine/text/format.h"
#include "framework/objects/part_of.h"

namespace Vantor::LootHub {

using Rewards::RewardPreviewElement, Rewards::RewardsCatalog;

void LootQueueWidget::Describe(TypeBuilder<LootQueueWidget>& type) {
  type.Base<TweenShowable>()
      .Field("LootImage", &LootQueueWidget::LootImage_)
      .Field("amount", &LootQueueWidget::amount_);
}

void LootQueueWidget::SetQueue(const std::vector<std::string>& eggs) {
  if (eggs.empty()) {
    // An inactive widget needs no hiding.
    if (Owner().ActiveItself()) Hide();
    return;
  }
  LootImage_->SetSprite(RewardsCatalog::Instance().Get(eggs.front()).Picture);
  amount_->SetText(Format("{0}", eggs.size()));
  // Shows the widget just on the change from hidden, so a new count does not start the fade again.
  if (!Shown()) Show();
}

void LootQueuePopupController::Describe(TypeBuilder<LootQueuePopupController>& type) {
  type.Base<TweenShowable>()
      .Field("LeftPageButton", &LootQueuePopupController::LeftPageButton_)
      .Field("RightPageButton", &LootQueuePopupController::RightPageButton_)
      .Field("PageCountLabel", &LootQueuePopupController::PageCountLabel_)
      .Field("NextEgg", &LootQueuePopupController::NextEgg_)
      .Field("ItemSlots", &LootQueuePopupController::ItemSlots_);
}

void LootQueuePopupController::OnCreate() {
  LeftPageButton_->Clicked.Add(this, &LootQueuePopupController::PreviousPage);
  RightPageButton_->Clicked.Add(this, &LootQueuePopupController::NextPage);
  for (RewardPreviewElement* const egg : Owner().FindAllInChildren<RewardPreviewElement>()) {
    egg->OnClicked.Add(this, &LootQueuePopupController::Explain);
  }
}

void LootQueuePopupController::Initialize(std::vector<std::string> eggs, UI::UI_Tooltip& tooltip) {
  // An empty queue has no next egg, so the popup does not open.
  if (eggs.empty()) return;
  eggs_ = std::move(eggs);
  tooltip_ = &tooltip;
  Show();
  // Must come before the erasure, which removes the leading run of equal ids: a, a, b, a leaves b,
  // a.
  NextEgg_->Setup(eggs_.front(), 1);
  // Equal eggs are one item of the bag, and the next egg stands for its whole item.
  eggs_.erase(eggs_.begin(), std::ranges::find_if(eggs_, [&](const auto& egg) { return egg != eggs_.front(); }));
  SetupPage(CurrentPage_);
}

void LootQueuePopupController::SetupPage(int page) {
  // At least 1, because the size is a divisor below.
  const int size = std::max(1, ItemSlots_->ChildCount()), eggs = static_cast<int>(eggs_.size());
  // Rounds up: 7 eggs on pages of 3 need (7 + 2) / 3 = 3 pages. An empty rest still has one page,
  // shown as 1/1.
  const int pages = std::max(1, (eggs + size - 1) / size);
  // The page is kept between openings, so a shorter queue may have lost it; clamping then lands on
  // the last page.
  CurrentPage_ = std::clamp(page, 0, pages - 1);
  for (int i = 0; i < ItemSlots_->ChildCount(); ++i) {
    const int egg = CurrentPage_ * size + i;
    SceneObject& place = *ItemSlots_->Child(i);
    // On the third page of 3 with 7 eggs, place 1 asks for index 7 and gets an empty id, which
    // Explain ignores.
    PartOf<RewardPreviewElement>(place).Setup(egg < eggs ? eggs_[egg] : "", 1);
    place.Child("Icon")->SetActive(egg < eggs);
  }
  PageCountLabel_->SetText(Format("{0}/{1}", CurrentPage_ + 1, pages));
  LeftPageButton_->Owner().SetActive(CurrentPage_ > 0);
  RightPageButton_->Owner().SetActive(CurrentPage_ < pages - 1);
}

void LootQueuePopupController::Explain(RewardPreviewElement& egg) {
  if (egg.ElementId().empty()) return;
  tooltip_->Show(Vec2(egg.Owner().Position()), RewardsCatalog::Instance().Get(egg.ElementId()).Name, "");
}

}  // namespace Vantor::LootHub
