#pragma once
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "framework/values/data_table.h"
#include "game/powers/expiration_timer.h"
#include "game/powers/game_effect.h"
#include "game/powers/powers_vfx_catalog.h"

namespace Ostrel::Nembra::RunnerMode {

// One power that the game knows. Made with make_shared: those that run share it with the table.
struct PowersTableEntry final : IDataTableEntry, std::enable_shared_from_this<PowersTableEntry> {
  int ID = 0;
  std::string Name;  // perks, traits, gear and other powers mean it by this
  std::vector<std::shared_ptr<const IGameEffect>> AdvancedPowerEffects;
  ExpirationMode DurationMode = ExpirationMode::Time;
  TimerStackingMode DurationStackingMode = TimerStackingMode::Reset;  // when it is activated again
  float DurationValue = 0;  // seconds, metres or charges; of one phase when it rests in between
  float CooldownValue = 0;  // how long it rests
  int CycleCount = 0;  // active phases; below 0 they never end
  float ExtinguishingValue = 0;  // how far into the duration it begins to run out
  std::string FallbackIcon;  // in the tray on the screen; may be empty
  bool IgnorePowerTray = false;  // it is not shown there

  static void Describe(TypeBuilder<PowersTableEntry>& type);
  int RowID() const override { return ID; }
  std::string GetDisplayName() const;
  template <class Effect>
  const Effect* FindEffect() const {  // the first of that kind; null when it has none
    for (const auto& effect : AdvancedPowerEffects) {
      if (const auto* const found = dynamic_cast<const Effect*>(effect.get())) return found;
    }
    return nullptr;
  }
};

// All powers. Live data adds to them and replaces them while the game runs.
class PowersTable final : public ListedDataTable<PowersTableEntry> {
 public:
  static void Describe(TypeBuilder<PowersTable>& type);
  static PowersTable* Current();  // the game's; null before there is one

  const PowersTableEntry* GetEntryByName(std::string_view powerName) const;  // null when there is none
  const PowersTableEntry* GetEntryByUniqueName(std::string_view name) const;  // in any letter case
  // In the place of one with its id, or else with its name.
  void AddRuntimePower(std::shared_ptr<const PowersTableEntry> entry);

  Ref<PowersVFXCatalogAsset> VFX;
};

}  // namespace Ostrel::Nembra::RunnerMode
