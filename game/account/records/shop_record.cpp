/*
 * Changes the shop's record for purchases and watched videos so that neither spoils the other. A
 * purchase marks the record at once and keeps a copy of the state before it, which EndPurchase
 * drops or restores. Videos that are counted meanwhile go into that copy, and their requests are
 * based on it.
 */
#include "game/account/records/shop_record.h"

#include <nlohmann/json.hpp>
#include <utility>

#include "engine/loop/time.h"
#include "framework/objects/service_locator.h"
#include "services/backend/answers.h"
#include "services/backend/nakama_system.h"

namespace Vantor::CustomMetaData {

using nlohmann::ordered_json;

static NakamaSystem& Server() { return Services().Resolve<NakamaSystem>(); }

const std::string& ShopRecord::Name() const {
  static const std::string name = "Shop's record";
  return name;
}

// The fields are set before each event, so that listeners can read the new state from within it.
Task<> ShopRecord::FindOut() {
  isInDoubt_ = true;
  DoubtChanged();
  co_await Server().LoadAnew();
  isInDoubt_ = false;
  lastDoubtEnded_ = Time::Real();
  DoubtChanged();
}

// ---- purchases ----

void ShopRecord::BeginPurchase(Change& purchase, const std::function<void()>& mark) {
  // Must come before the mark and WriteTo: the first changes Data, the second replaces Known.
  beforePurchase_ = {Data, Known};
  mark();
  WriteTo(purchase);
}
// Needs a BeginPurchase before it, since any end but Booked reads the copy. The copy is taken out
// first, so IsBuying is false already when FindOut starts.
void ShopRecord::EndPurchase(PurchaseEnd end) {
  const auto before = std::exchange(beforePurchase_, std::nullopt);
  if (end == PurchaseEnd::Booked) return;
  Data = before->Data;
  Known = before->Known;
  if (end == PurchaseEnd::Unanswered) FindOut();
}

// ---- videos ----

// While a purchase is being asked, the request is based on the record before it: the purchase may fail.
ordered_json ShopRecord::CountVideo(const std::string& ware) {
  // Swapping twice restores the order; without a purchase both calls do nothing.
  const auto exchange = [this] {
    if (!beforePurchase_) return;
    std::swap(Data, beforePurchase_->Data);
    std::swap(Known, beforePurchase_->Known);
  };
  exchange();
  ++Data.AdViewCount[ware];
  Change sent;
  WriteTo(sent);
  exchange();
  return Server().Prepare(sent);
}

static ShopPersistentData RecordFrom(const ordered_json& strings) {
  ShopPersistentData record;
  record.Read(InventoryItem({.Properties = {.Strings = services::EntriesFrom<std::string>(strings)}}));
  return record;
}

ordered_json ShopRecord::CountVideosAnew(const ordered_json& was, const ordered_json& written,
                                         const ordered_json& held) {
  const ShopPersistentData before = RecordFrom(was), after = RecordFrom(written);
  ShopPersistentData now = RecordFrom(held);
  // Only the difference is added: with 3 videos before, 5 written and 4 held now, the result is 4
  // + 2 = 6. All other values stay as held.
  for (const auto& [ware, videos] : after.AdViewCount) {
    const int* const earlier = before.AdViewCount.Find(ware);
    if (const int watched = videos - (earlier ? *earlier : 0); watched > 0) now.AdViewCount[ware] += watched;
  }
  return services::ToJson(now.Save().Strings);
}

}  // namespace Vantor::CustomMetaData
