#pragma once
#include <functional>
#include <memory>

#include "services/backend/backend_system.h"
#include "services/backend/nakama_system.h"

namespace services {

using ItemPtr = std::shared_ptr<const IInventoryItem>;

// The player's items, and the catalogue of all items that exist.
class InventorySystem final : public ObservedSystem<InventorySystem> {
 public:
  explicit InventorySystem(NakamaSystem& server);
  const std::string& Name() const override;

  const std::vector<ItemPtr>& Items() const { return items_; }  // oldest first
  const std::vector<ItemPtr>& Catalog() const { return catalog_; }
  ItemPtr FindItem(std::string_view instanceId) const;  // returns null if the player has no such item
  ItemPtr FindDefinition(std::string_view itemId) const;

  engine::Task<> Initialize() override;
  engine::Task<> Refresh() override;
  engine::Task<> ReloadCatalog();
  engine::Task<ChangeResult> Grant(Amounts itemIds);
  // Grants the items that `missing` returns. The backend books them once, even if an earlier try got no answer.
  engine::Task<> GrantMissing(std::function<Amounts(const InventorySystem&)> missing);
  engine::Task<ChangeResult> Consume(Amounts itemIds, Amounts instanceIds = {});
  engine::Task<ChangeResult> Update(Entries<ItemProperties> byInstance);  // properties not listed keep their values

 private:
  void TakeOver(const NakamaSystem::Booking& booking);
  void RaiseChanged(const NakamaSystem::Booking& booking);

  engine::Ref<NakamaSystem> server_;
  std::vector<ItemPtr> items_, catalog_;
};

}  // namespace services
