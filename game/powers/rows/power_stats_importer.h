#pragma once
#include <optional>
#include <string>
#include <vector>

#include "game/powers/powers_table.h"
#include "game/powers/rows/power_effect_parsing.h"

namespace Vantor::Powers {

// A row of a power as live data has it. All fields but Stats are text.
struct PowerDataDeserialized {
  std::string ID;  // a number; for any other text the id is a hash of Name
  std::string Name;
  // required: "time", "distance", "permanent", "instant", "charges", "gear" …
  std::optional<std::string> ActivationType;
  std::string Duration;  // a number; metres if the text contains an "m", else seconds
  // Share of the duration after which the power is shown as ending; default 0.5.
  std::string ExtinguishingWarningPercent;
  std::string Cooldown, Count;  // length of the cooldown and number of the active phases of a cycling power
  std::string IgnorePowerTray;  // "true": not shown in the power tray
  std::string FallbackIcon;  // icon for the power tray
  std::string Title, Description, Icon, Type, Identity, Target, AssetID;  // for authors; the game ignores these
  std::vector<StatConfig> Stats;

  static void Describe(TypeBuilder<PowerDataDeserialized>& type);
  int PowerID() const;
};

struct PowerStatsImporter {
  // Adds the rows to the table. Broken rows are logged and skipped.
  static void Populate(const std::vector<PowerDataDeserialized>& configs, PowersTable& powersTable);
  static std::shared_ptr<const PowersTableEntry> Deserialize(const PowerDataDeserialized& source);
};

}  // namespace Vantor::Powers
