/*
 * Holds the player's items and the catalogue as local copies of the backend's answers. Grant,
 * Consume and Update only send a change through NakamaSystem; items_ follows when the answer comes
 * back as two events. TakeOver patches the list on Booked, and RaiseChanged calls the observers on
 * Settled. Refresh instead loads the whole list and raises the event itself.
 */
#include "services/backend/inventory_system.h"

#include <algorithm>
#include <nlohmann/json.hpp>

#include "services/backend/answers.h"
#include "services/backend/nakama_system.h"

namespace services {

InventorySystem::InventorySystem(NakamaSystem& server) : server_(&server) {
  server.Booked.Add(this, &InventorySystem::TakeOver);
  server.Settled.Add(this, &InventorySystem::RaiseChanged);
}
const std::string& InventorySystem::Name() const {
  static const std::string name = "Inventory system";
  return name;
}

template <class Matches>
static ItemPtr First(const std::vector<ItemPtr>& items, Matches matches) {
  const auto found = std::ranges::find_if(items, matches);
  return found == items.end() ? nullptr : *found;
}
ItemPtr InventorySystem::FindItem(std::string_view instanceId) const {
  return First(items_, [&](const ItemPtr& item) { return item->InstanceId() == instanceId; });
}
ItemPtr InventorySystem::FindDefinition(std::string_view itemId) const {
  return First(catalog_, [&](const ItemPtr& item) { return item->Id() == itemId; });
}

engine::Task<> InventorySystem::Initialize() {
  co_await ReloadCatalog();
  co_await Refresh();
  initialized_ = true;
}

static std::vector<ItemPtr> ItemsFrom(const Json& answer) {
  std::vector<ItemPtr> items;
  for (const Json& item : answer) items.push_back(ItemFrom(item));
  return items;
}

engine::Task<> InventorySystem::Refresh() {
  // If Ask throws, nothing is assigned and no observer is called, so the old list stays in use.
  items_ = ItemsFrom(co_await server_->Ask("items", Json::object()));
  changed_(*this);
}
engine::Task<> InventorySystem::ReloadCatalog() {
  catalog_ = ItemsFrom(co_await server_->Ask("catalogue", Json::object()));
}

engine::Task<ChangeResult> InventorySystem::Grant(Amounts itemIds) {
  return server_->Apply({.GrantItems = std::move(itemIds)});
}
engine::Task<> InventorySystem::GrantMissing(std::function<Amounts(const InventorySystem&)> missing) {
  // This check uses the local copy and costs no request. The copy may be old, so the list is made
  // again after Refresh.
  if (missing(*this).empty()) co_return;
  co_await Refresh();
  Amounts items = missing(*this);
  if (items.empty()) co_return;
  // Another device may grant the same items now. Both use the same request id, so the backend books them once.
  std::string request = "missing";
  // Counts are not part of the id: one or two missing "perk_x" both give "missing perk_x".
  for (const auto& [id, count] : items) request += " " + id;
  co_await server_->Apply({.GrantItems = std::move(items), .RequestId = std::move(request)});
  items = missing(*this);  // that request id was booked before, and its items are used up since
  // Grant leaves the request id empty, so Apply makes a random one and the backend does not take
  // it for a repeat.
  if (!items.empty()) co_await Grant(std::move(items));
}
engine::Task<ChangeResult> InventorySystem::Consume(Amounts itemIds, Amounts instanceIds) {
  return server_->Apply({.ConsumeItems = std::move(itemIds), .ConsumeInstances = std::move(instanceIds)});
}
engine::Task<ChangeResult> InventorySystem::Update(Entries<ItemProperties> byInstance) {
  return server_->Apply({.Updates = std::move(byInstance)});
}

void InventorySystem::TakeOver(const NakamaSystem::Booking& booking) {
  if (booking.AllItems) {
    items_ = booking.Items;
    return;
  }
  for (const std::string& gone : booking.Gone)
    std::erase_if(items_, [&](const ItemPtr& item) { return item->InstanceId() == gone; });
  // A changed item keeps its place and a new one goes to the end, so the list stays oldest first.
  // With A, B, C in the list, B gone, and C and D in the booking, the result is A, new C, D.
  for (const ItemPtr& now : booking.Items) {
    const auto old =
        std::ranges::find(items_, now->InstanceId(), [](const ItemPtr& item) { return item->InstanceId(); });
    old == items_.end() ? items_.push_back(now) : void(*old = now);
  }
}
void InventorySystem::RaiseChanged(const NakamaSystem::Booking& booking) {
  // A change of the wallet alone raises nothing. AllItems counts even with an empty list, since
  // the player may have lost the last item.
  if (booking.AllItems || !booking.Items.empty() || !booking.Gone.empty()) changed_(*this);
}

}  // namespace services
