#pragma once
#include <cstdint>

namespace Vantor::Shop {

// The season, to which bought light goes. Implemented and registered by the season.
class ITakesLight {
 public:
  virtual bool TakesLight(std::int64_t amount) const = 0;  // false if some of it would be lost

 protected:
  ~ITakesLight() = default;
};

}  // namespace Vantor::Shop
