#include "game/account/records/shop_record.h"

#include <nlohmann/json.hpp>
#include <utility>

#include "engine/text/guid.h"
#include "framework/objects/service_locator.h"
#include "game/account/request_notes.h"
#include "services/backend/nakama_system.h"
#include "services/backend/outbox.h"

namespace Vantor::CustomMetaData {

using nlohmann::ordered_json;

static NakamaSystem& Server() { return Services().Resolve<NakamaSystem>(); }

const std::string& ShopRecord::Name() const {
  static const std::string name = "Shop's record";
  return name;
}

void ShopRecord::Read(const IInventoryItem& item) {
  CustomMetaDataInfo::Read(item);
  known_ = Data.Save();
  for (auto& [key, value] : known_.Strings) value = item.StringProperty(key).value_or("");
}

// Changes of this game that are not booked yet are newer than what the inventory holds.
void ShopRecord::OnInventoryChanged(InventorySystem& inventory) {
  bool isNewer = Dirty || beforePurchase_;
  Server().Outbox().EachWaiting("change",
                                [&](const ordered_json& waiting) { isNewer |= waiting.at("updates").contains(Id); });
  const ItemPtr item = isNewer ? nullptr : inventory.FindItem(Id);
  if (item) Read(*item);
}

void ShopRecord::WriteTo(Change& change) {
  if (Id.empty()) return;
  const ItemProperties now = Data.Save();
  change.Was = {{Id, std::exchange(known_, now)}};
  change.Updates = {{Id, now}};
}

Task<> ShopRecord::FindOut() {
  isInDoubt_ = true;
  DoubtChanged();
  co_await Server().LoadAnew();
  isInDoubt_ = false;
  DoubtChanged();
}

// ---- purchases ----

void ShopRecord::BeginPurchase(Change& purchase, const std::function<void()>& mark) {
  beforePurchase_ = {Data, known_};
  mark();
  WriteTo(purchase);
}
void ShopRecord::EndPurchase(PurchaseEnd end) {
  const auto before = std::exchange(beforePurchase_, std::nullopt);
  if (end == PurchaseEnd::Booked) return;
  Data = before->Data;
  known_ = before->Known;
  if (end == PurchaseEnd::Unanswered) FindOut();
}

// ---- videos ----

static constexpr RequestNotes Videos("unanswered_videos.json");  // each note holds the "ware"

void ShopRecord::FollowOtherDevices() {
  Services().Resolve<InventorySystem>().Observe(this, &ShopRecord::OnInventoryChanged);
  Outbox& outbox = Server().Outbox();
  outbox.Outdated.Add(this, [this](const std::string& request) { CountOutdated(request); });
  outbox.Answered.Add(this, [this](const std::string&, const std::string& request, const ordered_json&) {
    if (videos_.erase(request)) Videos.Forget(request);
  });
}

ordered_json ShopRecord::CountVideo(const std::string& ware) { return CountVideo(ware, Guid::Random().ToString()); }

// While a purchase is being asked, the request is based on the record before it: the purchase may fail.
ordered_json ShopRecord::CountVideo(const std::string& ware, const std::string& request) {
  Videos.Keep(request, {{"ware", ware}});
  videos_[request] = ware;
  const auto exchange = [this] {
    if (!beforePurchase_) return;
    std::swap(Data, beforePurchase_->Data);
    std::swap(known_, beforePurchase_->Known);
  };
  exchange();
  ++Data.AdViewCount[ware];
  Change sent{.RequestId = request};
  WriteTo(sent);
  exchange();
  return Server().Prepare(sent);
}

// Under the same id: another game of the player may do so, too, and the backend books it once.
void ShopRecord::CountAgain(const std::string& request, const std::string& ware) {
  if (!Server().Outbox().Knows(request)) Server().Outbox().TakeOver(ordered_json::array({CountVideo(ware, request)}));
}

Task<> ShopRecord::CountOutdated(std::string request) {
  const auto video = videos_.find(request);
  if (video == videos_.end()) co_return;
  const std::string ware = video->second;
  co_await FindOut();
  CountAgain(request, ware);
}

Task<> ShopRecord::CountVideosOfLastGame() {
  if (!Server().Outbox().IsEmpty()) co_return;  // a video may be in a waiting request: the next start will know
  co_await Videos.SettleAll(*this, [this](const std::string& request, const ordered_json& note, bool isBooked) {
    isBooked ? Videos.Forget(request) : CountAgain(request, note.at("ware"));
  });
}

}  // namespace Vantor::CustomMetaData
