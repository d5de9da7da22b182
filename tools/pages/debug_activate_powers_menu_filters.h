#pragma once
#include <string_view>
#include <utility>

namespace Vantor::Tools {

// Kinds of power to filter by. A power is of a kind if its name contains one of that kind's words.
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
  static constexpr std::pair<std::string_view, std::string_view> OtherNames[] = {  // of the kinds above
      {"coin", "Coins"},       {"pet", "Pets"},          {"character", "Characters"},
      {"trait", "Characters"}, {"traits", "Characters"}, {"perk", "Perks"}};
  static bool FilterAllows(std::string_view kind, std::string_view power);  // in any letter case
};

}  // namespace Vantor::Tools
