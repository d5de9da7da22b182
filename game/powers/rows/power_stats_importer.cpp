/*
 * Converts power rows from live data into table rows. Populate takes the configs in order, has
 * Deserialize build a complete row from each and adds it to the table; a config that throws is
 * logged and left out, and the rest go on. Duplicates and lost effects only cause warnings, so
 * such rows are still added.
 */
#include "game/powers/rows/power_stats_importer.h"

#include <set>

#include "engine/errors/errors.h"
#include "engine/log/log.h"
#include "engine/text/format.h"
#include "engine/text/numbers.h"
#include "engine/text/text_hash.h"
#include "framework/values/string_parsing.h"

namespace Vantor::Powers {

void PowerDataDeserialized::Describe(TypeBuilder<PowerDataDeserialized>& type) {
  type.Field("ID", &PowerDataDeserialized::ID)
      .Field("Name", &PowerDataDeserialized::Name)
      .Field("Title", &PowerDataDeserialized::Title)
      .Field("Description", &PowerDataDeserialized::Description)
      .Field("Icon", &PowerDataDeserialized::Icon)
      .Field("Type", &PowerDataDeserialized::Type)
      .Field("Identity", &PowerDataDeserialized::Identity)
      .Field("ActivationType", &PowerDataDeserialized::ActivationType)
      .Field("Target", &PowerDataDeserialized::Target)
      .Field("Duration", &PowerDataDeserialized::Duration)
      .Field("ExtinguishingWarningPercent", &PowerDataDeserialized::ExtinguishingWarningPercent)
      .Field("Cooldown", &PowerDataDeserialized::Cooldown)
      .Field("Count", &PowerDataDeserialized::Count)
      .Field("IgnorePowerTray", &PowerDataDeserialized::IgnorePowerTray)
      .Field("FallbackIcon", &PowerDataDeserialized::FallbackIcon)
      .Field("AssetID", &PowerDataDeserialized::AssetID)
      .Field("Stats", &PowerDataDeserialized::Stats);
}

// The sign bit is set on the hash: 0x00000005 becomes 0x80000005, which is -2147483643. As the
// hash comes from Name, renaming a power without a numeric ID changes its id.
int PowerDataDeserialized::PowerID() const {
  // Hashed ids are negative, so that they never equal an authored id.
  return ParseNumber<int>(Trim(ID)).value_or(static_cast<int>(static_cast<unsigned>(TextHash(Name)) | 0x80000000u));
}

// "temporary" leaves the choice to the duration: -1 gives Charges, "50m" Distance and "10" Time.
// "time" and "distance" ignore the unit in the text. Unknown types become Instant without a
// warning.
static ExpirationMode ModeOf(std::string_view activationType, float duration, bool inMetres) {
  const auto is = [=](std::string_view text) { return EqualsIgnoringCase(activationType, text); };
  if (is("time")) return ExpirationMode::Time;
  if (is("distance")) return ExpirationMode::Distance;
  if (is("temporary")) {
    if (duration < 0) return ExpirationMode::Charges;
    return inMetres ? ExpirationMode::Distance : ExpirationMode::Time;
  }
  if (is("cycling")) return inMetres ? ExpirationMode::CyclingDistance : ExpirationMode::CyclingTime;
  if (is("static") || is("permanent")) return ExpirationMode::Endless;
  if (is("charges")) return ExpirationMode::Charges;
  if (is("gear")) return ExpirationMode::EndlessCharges;
  return ExpirationMode::Instant;
}

std::shared_ptr<const PowersTableEntry> PowerStatsImporter::Deserialize(const PowerDataDeserialized& source) {
  // Populate catches this and skips the row.
  if (!source.ActivationType) throw FormatError("ActivationType is missing");
  const auto row = PowersTableEntry::Create(source.PowerID(), source.Name);
  row->CreatedByServer = true;
  row->DurationValue = StringParsing::ExtractNumber(source.Duration);
  row->CooldownValue = StringParsing::ExtractNumber(source.Cooldown);
  row->CycleCount = ToInt32(StringParsing::ExtractNumber(source.Count));
  // Needs DurationValue, so it must come after the line that sets it.
  row->DurationMode = ModeOf(*source.ActivationType, row->DurationValue, Contains(source.Duration, "m"));
  row->DurationStackingMode = TimerStackingMode::Append;
  // The share is a fraction, not a number out of 100: "0.8" with a duration of 10 gives 8, and a
  // text that is no number gives 0.5 * 10 = 5.
  row->ExtinguishingValue =
      ParseNumber<float>(Trim(source.ExtinguishingWarningPercent)).value_or(0.5f) * row->DurationValue;
  row->AdvancedPowerEffects = PowerEffectParsing::CreateEffectsFromSource(source.Stats);
  row->FallbackIcon = source.FallbackIcon;
  row->IgnorePowerTray = EqualsIgnoringCase(source.IgnorePowerTray, "true");
  return row;
}

void PowerStatsImporter::Populate(const std::vector<PowerDataDeserialized>& configs, PowersTable& powersTable) {
  std::set<int> known;
  // The views point into configs, which outlives this set.
  std::set<std::string_view> names;
  for (const PowerDataDeserialized& config : configs) {
    // Only a warning: the later row still goes to AddRuntimePower, which replaces the earlier one.
    // If the ID is a repeat, the name is not recorded, because || stops there.
    if (!known.insert(config.PowerID()).second || !names.insert(config.Name).second) {
      LogWarning("[PowerStatsImporter] warning: an earlier power has the ID or the name of '" + config.Name + "'");
    }
    try {
      auto row = Deserialize(config);
      // Also true for a config without any Stats. The row is added all the same, so lookups by its
      // id or name find it.
      if (row->AdvancedPowerEffects.empty()) {
        LogWarning("[PowerStatsImporter] warning: power '" + config.Name +
                   "' did not import correctly and will not do anything");
      } else if (row->AdvancedPowerEffects.size() < config.Stats.size()) {
        // CreateEffectsFromSource has logged which ones
        LogWarning("[PowerStatsImporter] warning: power '" + config.Name + "' did not import all of its effects");
      }
      // Comes last, so that the table gets no half-built row if Deserialize throws.
      powersTable.AddRuntimePower(std::move(row));
    } catch (const std::exception& error) {
      LogError(Format("Failed to deserialize power '{0}' '{1}': see exception below ({2})", config.Name, config.ID,
                      error.what()));
      LogException(std::current_exception());
    }
  }
}

}  // namespace Vantor::Powers
