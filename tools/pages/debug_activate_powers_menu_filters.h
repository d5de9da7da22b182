#pragma once
#include <string_view>
#include <utility>

namespace Vantor::Tools {

// The kinds of power from which developers choose, each with the words of which the name of such a power has one.
struct DebugActivatePowersMenuFilters {
  static constexpr std::pair<std::string_view, std::string_view> Kinds[] = {
      {"All", ""},
      {"Coins", "coin"},
      {"Pets", "pet"},
      {"Characters", "character trait"},
      {"Speed", "speed"},
      {"Combat", "enemy enemies combat damage attack kill"},
      {"Enemy", "enemy enemies"},
      {"Shield", "shield"},
      {"Gear", "gear"},
      {"Perks", "perk_"},
      {"Pickup", "pickup_"},
      {"Hidden", "subpower internal nembra"},
  };
  static bool FilterAllows(std::string_view kind, std::string_view power);  // letter cases make no difference
};

}  // namespace Vantor::Tools
