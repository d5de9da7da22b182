/*
 * Builds a debug page, shown during a run, whose buttons activate powers: a few fixed ones by
 * name, then the table's entries, filtered by kind and sorted. FilterAllows decides by the words
 * in a power's name. The chosen kind and order lie in a static, so they hold from one building of
 * the page to the next. Both groups of buttons end in Activate, which also accepts null.
 */
#include <algorithm>
#include <ranges>

#include "engine/text/format.h"
#include "framework/values/texts.h"
#include "game/powers/active_powers.h"
#include "game/powers/power.h"
#include "game/powers/powers_table.h"
#include "game/runner/run/i_runner_game_lifetime.h"
#include "tools/pages/debug_activate_powers_menu_filters.h"
#include "tools/pages/debug_pages.h"

namespace Vantor::Tools {

using Filters = DebugActivatePowersMenuFilters;

bool Filters::FilterAllows(std::string_view kind, std::string_view power) {
  // Captures kind by reference, so the second search sees the replacement made between the two:
  // "trait" becomes "Characters", and then names with "character" or "trait" pass.
  const auto isMeant = [&kind](const auto& names) { return EqualsIgnoringCase(names.first, kind); };
  const auto other = std::ranges::find_if(OtherNames, isMeant);
  if (other != std::end(OtherNames)) kind = other->second;
  const auto found = std::ranges::find_if(Kinds, isMeant);
  // A kind that is not in the list filters nothing. The test for empty words is needed for "All":
  // splitting an empty text gives no words, so nothing would pass.
  if (found == std::end(Kinds) || found->second.empty()) return true;
  return std::ranges::any_of(std::views::split(found->second, ' '), [&](auto word) {
    return StringExtensions::ContainsCaseInsensitive(power, std::string_view(word.begin(), word.end()));
  });
}

static void Activate(const PowersTableEntry* entry) {
  if (!entry) return Say("There is no such power.");
  IRunnerGameLifetime::ActivePowers()->ActivatePower(Power::CreateFrom(*entry));
  Say("Activated powers: " + entry->Name, 1.6f);
}

static constinit struct {
  // An index into Filters::Kinds; 0 is "All".
  int Kind = 0;
  bool ByName = false, FromTheOtherEnd = false;
} powersShown;

static void ShowPowers(DebugRows& rows) {
  const PowersTable& table = *PowersTable::Current();
  for (const auto& [what, name] :
       std::initializer_list<std::pair<const char*, const char*>>{{"Pet is ready", "Power_Perk_PetInstantCharge"},
                                                                  {"One star more", "SubPower_RaiseDangerLevel"},
                                                                  {"One star less", "SubPower_LowerDangerLevel"},
                                                                  {"Faster", "Power_VNT_Instant_SpeedUp"},
                                                                  {"Slower", "Power_VNT_Instant_SlowDown"},
                                                                  {"A heart", "Power_Perk_MoreHearts"},
                                                                  {"Coins", "Power_Pickup_Chest"}}) {
    // Looks the name up at the press, and a null result ends in Activate's message. The table is
    // held by reference and must outlive the button.
    rows.Button(what, [&table, name] { Activate(table.GetEntryByName(name)); });
  }

  rows.Section("All powers");
  std::vector<std::string> kinds;
  // Keeps the order of Filters::Kinds, because the choice is stored as an index.
  for (const auto& [kind, words] : Filters::Kinds) kinds.emplace_back(kind);
  rows.Choice(
      "Kind", kinds, [] { return powersShown.Kind; }, [](int kind) { powersShown.Kind = kind; });
  rows.Switch("By name", powersShown.ByName);
  rows.Switch("From the other end", powersShown.FromTheOtherEnd);

  std::vector<std::shared_ptr<const PowersTableEntry>> powers;
  for (const auto& power : table.Entries()) {
    if (Filters::FilterAllows(kinds[powersShown.Kind], power->Name)) powers.push_back(power);
  }
  // Both orders descend: IDs 3, 7, 5 become 7, 5, 3, and the switch for the other end turns them
  // into 3, 5, 7.
  std::ranges::stable_sort(
      powers, [](const auto& a, const auto& b) { return powersShown.ByName ? a->Name > b->Name : a->ID > b->ID; });
  if (powersShown.FromTheOtherEnd) std::ranges::reverse(powers);
  for (const auto& power : powers) {
    // The button holds its own shared_ptr, so the entry lives as long as the button does.
    rows.Button(Format("{0}  {1}", power->ID, power->Name), [power] { Activate(power.get()); });
  }
}

const DebugPage DebugActivatePowersMenu{"Activate Powers", &ShowPowers, &IsInRun};

}  // namespace Vantor::Tools
