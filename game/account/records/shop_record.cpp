#include "game/account/records/shop_record.h"

#include <nlohmann/json.hpp>
#include <utility>

#include "engine/data/json_text.h"
#include "engine/log/log.h"
#include "engine/storage/preferences.h"
#include "engine/text/guid.h"
#include "framework/objects/service_locator.h"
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

namespace {
// Videos whose request was not answered yet, by request id. They outlast the game.
struct WatchedVideo {
  std::string User, Ware;
  static void Describe(TypeBuilder<WatchedVideo>& type) {
    type.Field("User", &WatchedVideo::User).Field("Ware", &WatchedVideo::Ware);
  }
};
using WatchedVideos = OrderedMap<std::string, WatchedVideo>;
}  // namespace
static constexpr const char* VideosKey = "UnansweredVideos";

static WatchedVideos ReadVideos() {
  const std::string stored = preferences->GetText(VideosKey);
  try {
    return stored.empty() ? WatchedVideos() : FromJson<WatchedVideos>(stored);
  } catch (const std::exception& error) {
    LogError(std::string(VideosKey) + ": " + error.what());
    return {};
  }
}
static void Forget(const std::string& request) {
  WatchedVideos videos = ReadVideos();
  if (videos.Remove(request)) preferences->SetText(VideosKey, ToJson(videos));
}

void ShopRecord::FollowOtherDevices() {
  Services().Resolve<InventorySystem>().Observe(this, &ShopRecord::OnInventoryChanged);
  Outbox& outbox = Server().Outbox();
  outbox.Outdated.Add(this, [this](const std::string& request) { CountOutdated(request); });
  outbox.Answered.Add(this,
                      [](const std::string&, const std::string& request, const ordered_json&) { Forget(request); });
}

ordered_json ShopRecord::CountVideo(const std::string& ware) { return CountVideo(ware, Guid::Random().ToString()); }

// While a purchase is being asked, the request is based on the record before it: the purchase may fail.
ordered_json ShopRecord::CountVideo(const std::string& ware, const std::string& request) {
  WatchedVideos videos = ReadVideos();
  videos[request] = {Server().UserId(), ware};
  preferences->SetText(VideosKey, ToJson(videos));

  ++Data.AdViewCount[ware];
  const auto exchange = [this] {
    if (!beforePurchase_) return;
    std::swap(Data, beforePurchase_->Data);
    std::swap(known_, beforePurchase_->Known);
  };
  exchange();
  if (beforePurchase_) ++Data.AdViewCount[ware];
  Change sent{.RequestId = request};
  WriteTo(sent);
  exchange();
  return Server().Prepare(sent);
}

// The outbox sends no request twice, so the new one needs another id. Another game in the same data folder may count
// the video again, too: it gives the same id, and the backend books the video once.
void ShopRecord::CountAgain(const std::string& request, const std::string& ware) {
  Server().Outbox().TakeOver(ordered_json::array({CountVideo(ware, request + " again")}));
  Forget(request);
}

Task<> ShopRecord::CountOutdated(std::string request) {
  if (!ReadVideos().Contains(request)) co_return;
  co_await FindOut();
  const WatchedVideos videos = ReadVideos();
  if (const WatchedVideo* const video = videos.Find(request)) CountAgain(request, video->Ware);
}

Task<> ShopRecord::CountVideosOfLastGame() {
  if (!Server().Outbox().IsEmpty()) co_return;  // a video may be in a waiting request: the next start will know
  const WatchedVideos videos = ReadVideos();
  for (const auto& [request, video] : videos) {
    if (video.User != Server().UserId()) continue;
    const ordered_json answer = co_await Server().Ask("isBooked", {{"id", request}});
    answer.value("booked", false) ? Forget(request) : CountAgain(request, video.Ware);
  }
}

}  // namespace Vantor::CustomMetaData
