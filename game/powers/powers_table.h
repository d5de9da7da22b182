#pragma once
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "framework/values/data_table.h"
#include "game/powers/expiration_timer.h"
#include "game/powers/game_effect.h"
#include "game/powers/modifiable_operations.h"
#include "game/powers/power_levels.h"
#include "game/powers/powers_vfx_catalog.h"

namespace Ostrel::Nembra::RunnerMode {

// One row of the powers table. Create rows with make_shared: running powers share ownership with the table.
struct PowersTableEntry final : IDataTableEntry, std::enable_shared_from_this<PowersTableEntry> {
  int ID = 0;
  std::string Name;  // perks, traits, gear and other powers refer to it by this name
  std::vector<std::shared_ptr<const IGameEffect>> AdvancedPowerEffects;
  ExpirationMode DurationMode = ExpirationMode::Time;
  TimerStackingMode DurationStackingMode = TimerStackingMode::Reset;  // applies when a running power is activated again
  float DurationValue = 0;  // seconds, metres or charges; for cycling modes the length of one active phase
  float CooldownValue = 0;  // seconds or metres between two active phases
  int CycleCount = 0;  // number of active phases; negative: endless
  // Elapsed duration after which the power is shown as ending, in the units of DurationValue.
  float ExtinguishingValue = 0;
  bool CreatedByServer = false;  // true: the row came with live data
  std::string FallbackIcon;  // icon for the power tray on the screen; may be empty
  bool IgnorePowerTray = false;  // true: not shown in the power tray

  // For authors' tools; powers ignore these.
  using Operations = std::vector<std::shared_ptr<const OperationConfiguration>>;
  Operations OperationModifiers, StackableModifiers;
  bool Stackable = false, Chainable = false;
  std::vector<RunnerMode::PowerLevels::PowerLevelConfiguration> PowerLevels{{}};
  bool CanShowStackableModifiers() const { return Stackable || Chainable; }
  bool DurationModeIsEndless() const { return DurationMode == ExpirationMode::Endless; }
  bool DurationModeIsCycling() const {
    return DurationMode == ExpirationMode::CyclingTime || DurationMode == ExpirationMode::CyclingDistance;
  }
  void HandleDurationModeChanged();  // clears the values that the new mode has no use for
  std::string GetExtinguishingValueInfo() const;  // the highest value, such as "Max: 10s"

  static void Describe(TypeBuilder<PowersTableEntry>& type);
  // The caller sets the other fields.
  static std::shared_ptr<PowersTableEntry> Create(int id, std::string name);
  static std::shared_ptr<PowersTableEntry> CreateDefaultWithID(int id) { return Create(id, ""); }
  int RowID() const override { return ID; }
  std::string GetDisplayName() const;
  template <class Effect>
  const Effect* FindEffect() const {  // the first effect of this type, or null
    for (const auto& effect : AdvancedPowerEffects) {
      if (const auto* const found = dynamic_cast<const Effect*>(effect.get())) return found;
    }
    return nullptr;
  }
};

// All powers. Live data adds and replaces rows while the game runs.
class PowersTable final : public ListedDataTable<PowersTableEntry> {
 public:
  static void Describe(TypeBuilder<PowersTable>& type);
  static PowersTable* Current();  // null before the tables are loaded
  // Rows of the current table; null if missing.
  static const PowersTableEntry* Find(std::string_view powerName);
  static const PowersTableEntry* Find(int id);

  const PowersTableEntry* GetEntryByName(std::string_view powerName) const;  // null if missing
  const PowersTableEntry* GetEntryByUniqueName(std::string_view name) const;  // ignores letter case; null if missing
  // Replaces the row with the same id, or else the one with the same name.
  void AddRuntimePower(std::shared_ptr<const PowersTableEntry> entry);

  Ref<PowersVFXCatalogAsset> VFX;
};

}  // namespace Ostrel::Nembra::RunnerMode
