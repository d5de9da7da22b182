#pragma once
#include <functional>
#include <optional>
#include <string>

#include "game/names.h"

namespace Vantor::Analytics {

// Through which advertisement a player has found the game, as far as somebody knows.
struct Attribution {
  std::optional<std::string> Network, Campaign, AdGroup, CostType;
  std::optional<double> CostAmount;
};

// Who knows that: a service of the shops for phones, which a build for them registers. On a desktop there is none.
class IAttributionService {
 public:
  virtual ~IAttributionService() = default;
  // May call at any later time, more than once, or never; on the main thread.
  virtual void Start(const std::string& appToken, std::function<void(const Attribution&)> changed) = 0;
  virtual void TrackEvent(const std::string& eventToken) = 0;
  struct AdRevenue {
    std::string Network, AdUnit, Placement;
    double Usd = 0;
  };
  virtual void TrackAdRevenue(const AdRevenue& revenue) = 0;
};

}  // namespace Vantor::Analytics
