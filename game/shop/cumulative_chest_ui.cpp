/*
 * Shows the count of bought chests against its target and lets the player claim the free one when
 * the count is full. Setup has to run before a claim, because it stores the id that Claim buys,
 * and Claim runs it again to show the new count. The button's state also serves as the memory of
 * whether the chest was full before.
 */
#include "game/shop/cumulative_chest_ui.h"

#include "engine/math/share.h"
#include "engine/text/format.h"
#include "engine/ui/scroll_view.h"
#include "framework/objects/service_locator.h"
#include "game/shop/shop_service.h"
#include "game/ui/widgets/things_to_press.h"

namespace Vantor::Shop {

void CumulativeChestUI::Describe(TypeBuilder<CumulativeChestUI>& type) {
  type.Field("Button", &CumulativeChestUI::Button_)
      .Field("ProgressLabel", &CumulativeChestUI::ProgressLabel_)
      .Field("ProgressImage", &CumulativeChestUI::ProgressImage_)
      .Field("DisabledOverlay", &CumulativeChestUI::DisabledOverlay_)
      .Field("Animator", &CumulativeChestUI::Animator_);
}

static ShopPurchaser& Purchaser() { return Services().Resolve<ShopService>().Purchaser(); }

void CumulativeChestUI::OnCreate() {
  Button_->Clicked.Add(this, [this] { Claim(); });
}

void CumulativeChestUI::Setup(const Ware& chest) {
  const StoreSystem::Counter bought = Purchaser().CumulativeChest();
  const bool isFull = bought.IsFull();
  // Read before the lines below overwrite both values. The first Setup counts as already full, so
  // it never scrolls; later, going from 9/10 to 10/10 does, and a repeated 10/10 does not.
  const bool wasFull = wareId_.empty() || Button_->Interactable();
  wareId_ = chest.Id;
  ProgressLabel_->SetText(Format("{0}/{1}", bought.Count, bought.Target));
  ProgressImage_->SetFillAmount(ShareOf(bought.Count, bought.Target));
  DisabledOverlay_->SetActive(!isFull);
  Button_->SetInteractable(isFull);
  Animator_->SetBool("Ready", isFull);
  if (!isFull || wasFull) return;
  // The tenth chest may have been bought far below.
  Owner().FindInParents<engine::ScrollView>()->BringToMiddle(UI::PlaceOf(Owner()).Centre());
}

Task<> CumulativeChestUI::Claim() {
  // Switched off before the first wait, so a second tap cannot start another claim meanwhile.
  Button_->SetInteractable(false);
  Animator_->SetTrigger("Claim");
  Animator_->SetBool("Ready", false);
  co_await Seconds(1.2);
  co_await Purchaser().PurchaseBy(this, {.WareId = wareId_});
  if (const Ware* const chest = Purchaser().Store().Find(wareId_)) Setup(*chest);
}

}  // namespace Vantor::Shop
