#pragma once
#include <optional>
#include <string>
#include <vector>

#include "game/powers/powers_table.h"
#include "game/powers/rows/power_effect_parsing.h"

namespace Vantor::Powers {

// A power as live data has it. All but its lines is text.
struct PowerDataDeserialized {
  std::string ID;  // a number; for any other text the name decides
  std::string Name;
  std::optional<std::string> ActivationType;  // "time", "distance", "permanent", "instant", "charges", "gear" …; needed
  std::string Duration;  // a number; with an "m" anywhere these are metres
  std::string ExtinguishingWarningPercent;  // share of the duration after which it begins to run out; else 0.5
  std::string Cooldown, Count;  // rest and number of the phases of a cycling power
  std::string IgnorePowerTray;  // "true" keeps it out of the tray on the screen
  std::string FallbackIcon;  // in the tray
  std::vector<StatConfig> Stats;

  static void Describe(TypeBuilder<PowerDataDeserialized>& type);
  int PowerID() const;
};

struct PowerStatsImporter {
  // Adds the rows to the table. A row that makes no sense is logged, and the others are added.
  static void Populate(const std::vector<PowerDataDeserialized>& configs, PowersTable& powersTable);
  static std::shared_ptr<const PowersTableEntry> Deserialize(const PowerDataDeserialized& source);
};

}  // namespace Vantor::Powers
