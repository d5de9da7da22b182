#pragma once
#include <functional>
#include <optional>
#include <string>

#include "game/names.h"

namespace Vantor::Analytics {

// The advertisement through which the player found the game, as far as it is known.
struct Attribution {
  std::optional<std::string> Network, Campaign, AdGroup, CostType;
  std::optional<double> CostAmount;
};

// Reports the attribution. Builds for phones register their shop's service; desktops have none.
class IAttributionService {
 public:
  virtual ~IAttributionService() = default;
  // Calls `changed` on the main thread: at any time, several times, or never.
  virtual void Start(const std::string& appToken, std::function<void(const Attribution&)> changed) = 0;
  virtual void TrackEvent(const std::string& eventToken) = 0;
  struct AdRevenue {
    std::string Network, AdUnit, Placement;
    double Usd = 0;
  };
  virtual void TrackAdRevenue(const AdRevenue& revenue) = 0;
};

}  // namespace Vantor::Analytics
