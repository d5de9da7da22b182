#pragma once
#include <optional>
#include <string>
#include <string_view>

namespace services {

// Something that the player owns on the backend, or its definition in the backend's catalogue.
class IInventoryItem {
 public:
  virtual ~IInventoryItem() = default;
  virtual std::string Name() const = 0;
  virtual std::string Description() const = 0;
  virtual std::optional<std::string> StringProperty(std::string_view key) const = 0;
};

}  // namespace services
