/*
 * Carries a purchase from the press on a button to its report, one at a time. PurchaseBy hands
 * PurchaseItem to Buy as the step that pays; PurchaseItem checks the shop's record, shows a video
 * if one is due, marks the record, and starts the store's purchase together with the display of
 * the reward. The backend's answer decides how the record is closed. Request ids of paid wares
 * stay in unanswered_ until a final answer, so that a repeated press can send the same id.
 */
#include "game/shop/shop_purchaser.h"

#include <nlohmann/json.hpp>

#include "engine/loop/time.h"
#include "engine/text/guid.h"
#include "framework/events/game_event_system.h"
#include "framework/objects/busy.h"
#include "framework/objects/service_locator.h"
#include "game/account/records/custom_meta_data_system.h"
#include "game/ads/watch_video.h"
#include "game/analytics/shop_events.h"
#include "game/game_events.h"
#include "game/rewards/kinds_of_rewards.h"
#include "game/rewards/rewards_processor.h"
#include "game/shop/shop_user_data_manager.h"
#include "services/backend/backend_error.h"
#include "services/backend/connection.h"
#include "services/backend/nakama_system.h"

namespace Vantor::Shop {

using Analytics::EconomyTransactionSource;
using Rewards::RewardIdOf;
using Rewards::RewardsProcessor;

const std::string& ShopPurchaser::Name() const {
  static const std::string name = "Shop purchaser";
  return name;
}

static CustomMetaData::ShopRecord& ShopRecord() {
  return CustomMetaData::CustomMetaDataSystem::Instance()->ShopRecord();
}

static void UpdateSavedDataOnPurchase(const Ware& ware) {
  if (TryGetIntProperty(ware, ShopConstants::AdditionalMaxPurchases).value_or(0) > 0)
    ShopUserDataManager::IncreasePurchaseCount(ware.Id);
  if (const auto rest = TryGetIntProperty(ware, ShopConstants::AdditionalPropertyCooldownSec))
    ShopUserDataManager::StartCooldown(ware.Id, *rest);
  // Another device may have watched some for the next time.
  const int more = ShopUserDataManager::GetAdViewCount(ware.Id) -
                   TryGetIntProperty(ware, ShopConstants::AdditionalAdsRequired).value_or(0);
  // The surplus has to be worked out before this line, which drops the count. With 5 videos
  // watched and 3 required, 2 are written back; with 3 of 3 the ware keeps no entry.
  ShopUserDataManager::ClearAdViewCount(ware.Id);
  if (more > 0) ShopUserDataManager::Data().AdViewCount[ware.Id] = more;
}

static void SendPurchaseEvent(const Ware& ware, bool success) {
  const std::string currency = ware.Cost.empty() ? "none" : ware.Cost.front().first;
  Analytics::StoreEvent(ware.Id, currency, PriceOf(ware), ware.Category, success).LogEvent();
}

// A later press on the same ware is meant to buy it again.
static bool MayBeAnotherTry() {
  constexpr double Soon = 120;  // seconds after the shop has opened again
  return Time::Real() - ShopRecord().LastDoubtEnded() < Soon;
}

// Reuses an id only if the ware has an unanswered purchase and the shop's last doubt ended less
// than 120 seconds ago: after 119 seconds the old id is sent again, after 120 a new one.
std::string ShopPurchaser::RequestFor(const std::string& wareId) const {
  const auto last = unanswered_.find(wareId);
  return last != unanswered_.end() && MayBeAnotherTry() ? last->second : Guid::Random().ToString();
}

Task<bool> ShopPurchaser::PurchaseItem(Purchase purchase) {
  // A second call during a purchase ends here and changes nothing. The flag stays set across the
  // waits below, so two purchases can't mark the record at the same time.
  if (buys_) co_return false;
  const Busy busy(buys_);
  if (purchase.Request.empty()) purchase.Request = RequestFor(purchase.WareId);
  CustomMetaData::ShopRecord& record = ShopRecord();
  if (record.IsInDoubt()) throw services::Unreachable("The shop's record is being loaded.");
  const Ware* const found = store_->Find(purchase.WareId);
  if (!found) throw NotFound("The shop has no " + purchase.WareId);
  const Ware ware = *found;  // a copy, because the purchase replaces the store's list
  const int videos = TryGetIntProperty(ware, ShopConstants::AdditionalAdsRequired).value_or(0);
  // One call shows at most one video, so a ware that needs 3 usually gives false on the first two
  // presses. This comes before BeginPurchase, so the record isn't marked for a purchase that
  // doesn't take place.
  if (IsItFree(ware) && videos > 0 && !co_await AttemptToPurchaseViaRv(ware, videos)) co_return false;

  // Read before the purchase, because the chest's counter may have changed by the time Report uses
  // the answer.
  const bool countsForChest = Rewards::IsItAChest(RewardIdOf(ware), ware.Reward) && !CumulativeChest().IsFull();
  Change marks{.RequestId = purchase.Request};
  // The changes to the record go with the purchase: marks is handed to BeginPurchase here and then
  // moved into Buy, along with the request id.
  record.BeginPurchase(marks, [&] {
    UpdateSavedDataOnPurchase(ware);
    if (purchase.Remember) purchase.Remember();
  });

  const Task<GrantedReward> bought = store_->Buy(ware.Id, std::move(marks));
  // Give waits for the purchase, too, and fails with it. Its error is dropped here, because the caller gets the same
  // error below.
  Services()
      .Resolve<RewardsProcessor>()
      .Give({.Id = RewardIdOf(ware), .Promised = ware.Reward, .Source = purchase.Source}, bought)
      .Error();
  using enum CustomMetaData::ShopRecord::PurchaseEnd;
  // Ids from outside the time for another try are forgotten first. So hadNoAnswer is true only if
  // this purchase repeats one that may have been booked.
  if (!MayBeAnotherTry()) unanswered_.clear();
  const bool hadNoAnswer = unanswered_.contains(ware.Id);
  // Stored before the wait, so that the id is still there if the answer never comes. Free wares
  // are left out, as no payment could be taken twice.
  if (!IsItFree(ware)) unanswered_[ware.Id] = purchase.Request;
  try {
    co_await bought;
  } catch (const services::BackendError& refusal) {
    // A final refusal settles the purchase, so its id is dropped and the next press gets a new
    // one. After any other error the outcome is open: the id stays and the record is closed as
    // Unanswered.
    record.EndPurchase(refusal.IsFinal() ? Refused : Unanswered);
    if (refusal.IsFinal()) unanswered_.erase(ware.Id);
    if (refusal.Status == 402) SendPurchaseEvent(ware, false);  // too little money
    throw;
  } catch (...) {
    record.EndPurchase(Unanswered);
    throw;
  }
  unanswered_.erase(ware.Id);
  record.EndPurchase(hadNoAnswer ? Unanswered : Booked);  // the first try may have marked the record already
  HasPerformedPurchase = true;
  Report(ware, countsForChest);
  co_return true;
}

Task<bool> ShopPurchaser::PurchaseBy(Ref<const Component> button, Purchase purchase,
                                     std::optional<MissingMoney> words) {
  const Ware ware = *store_->Find(purchase.WareId);
  // Buy passes the request id back to this function, which puts it into the purchase. The
  // reference to purchase stays valid because the coroutine waits for Buy before it ends.
  const auto pay = [this, &purchase](const std::string& request) {
    purchase.Request = request;
    return PurchaseItem(purchase);
  };
  const auto isBought = co_await Buy(*button, ware.Cost, pay,
                                     {.Item = ware.Id,
                                      .Source = EconomyTransactionSource::Shop,
                                      .Event = IsItFree(ware) ? MetaGameEvents::CollectedFreeBundle : 0,
                                      .Request = RequestFor(ware.Id)},
                                     std::move(words));
  co_return isBought.value_or(false);
}

// Each press shows one video. Watched videos are saved, so that the player can go on later.
Task<bool> ShopPurchaser::AttemptToPurchaseViaRv(Ware ware, int adsRequired) {
  // Another device may have watched a video or bought the ware.
  if (Services().Resolve<Connection>().IsShared()) co_await Services().Resolve<InventorySystem>().Refresh();
  // A running cooldown means that the ware can't be had now, for instance because another device
  // has just bought it; the videos don't pay for it a second time.
  if (ShopUserDataManager::GetCooldownRemainingTime(ware) > 0) co_return false;
  // Enough videos may have been saved earlier, for instance if the purchase after the last one
  // failed. Then the ware is bought without showing another.
  if (ShopUserDataManager::GetAdViewCount(ware.Id) >= adsRequired) co_return true;
  const auto count = [id = ware.Id] { return ShopRecord().CountVideo(id); };
  if (!co_await Ads::WatchVideo(VideoPlace, count)) co_return false;
  // The count is read anew after the video. If it went from 1 to 2 and 3 are required, the ware
  // isn't bought yet.
  co_return ShopUserDataManager::GetAdViewCount(ware.Id) >= adsRequired;
}

void ShopPurchaser::Report(const Ware& ware, bool countsForChest) const {
  SendPurchaseEvent(ware, true);
  if (IsItFree(ware)) GameEventSystem::Report(MetaGameEvents::CollectedFreeBundle, 1, 0);

  // The chest event is sent only for chests bought while the counter wasn't full. Its step is the
  // count as it stands after the purchase.
  if (!countsForChest) return;
  Analytics::StoreOfferProgressionEvent opened;
  opened.OfferType = ware.Category;
  opened.OfferId = opened.RewardType = ShopConstants::CumulativeChestProgressionId;
  opened.Step = static_cast<int>(CumulativeChest().Count);
  opened.CurrencySpent = PriceOf(ware);
  opened.LogEvent();
}

}  // namespace Vantor::Shop
