#pragma once
#include <optional>

#include "services/backend/entries.h"

namespace services {

struct ItemProperties {
  Entries<std::string> Strings;
  Entries<double> Numbers;
};

// An item that the player owns, or its definition in the backend's catalogue. Items are immutable: a change replaces
// the item by a new one with the same instance id.
class IInventoryItem {
 public:
  virtual ~IInventoryItem() = default;
  virtual const std::string& Id() const = 0;
  virtual const std::string& InstanceId() const = 0;  // empty for a definition in the catalogue
  virtual const std::string& Category() const = 0;
  virtual const std::string& Name() const = 0;
  virtual const std::string& Description() const = 0;
  virtual std::int64_t Count() const = 0;
  virtual bool Consumable() const = 0;
  virtual const std::vector<std::string>& ItemSets() const = 0;
  virtual const ItemProperties& Properties() const = 0;

  std::optional<std::string> StringProperty(std::string_view key) const {
    const std::string* value = Lookup(Properties().Strings, key);
    return value ? std::optional(*value) : std::nullopt;
  }
  std::optional<double> NumericProperty(std::string_view key) const {
    const double* value = Lookup(Properties().Numbers, key);
    return value ? std::optional(*value) : std::nullopt;
  }
};

struct ItemData {
  std::string Id, InstanceId, Category, Name, Description;
  std::int64_t Count = 1;
  bool Consumable = false;
  std::vector<std::string> ItemSets;
  ItemProperties Properties;
};

// std::make_shared<InventoryItem>(ItemData{.Id = "perk_x", .Properties = {.Strings = {{"Power", "Magnet"}}}})
class InventoryItem final : public IInventoryItem {
 public:
  explicit InventoryItem(ItemData data) : data_(std::move(data)) {}
  const std::string& Id() const override { return data_.Id; }
  const std::string& InstanceId() const override { return data_.InstanceId; }
  const std::string& Category() const override { return data_.Category; }
  const std::string& Name() const override { return data_.Name; }
  const std::string& Description() const override { return data_.Description; }
  std::int64_t Count() const override { return data_.Count; }
  bool Consumable() const override { return data_.Consumable; }
  const std::vector<std::string>& ItemSets() const override { return data_.ItemSets; }
  const ItemProperties& Properties() const override { return data_.Properties; }
  const ItemData& Data() const { return data_; }

 private:
  ItemData data_;
};

}  // namespace services
