/*
 * Keeps the older map's progress as one JSON text in the device's preferences, under a key of its
 * own. Load and Save are each other's reverse, and Describe lists the fields that are kept.
 */
#include "samples/older/map/exploration_save_data.h"

#include "engine/data/json_text.h"
#include "engine/log/log.h"
#include "engine/storage/preferences.h"

namespace Vantor::ExplorationMode {

static constexpr const char* OlderMap = "OlderMap";

void ExplorationSaveData::Describe(TypeBuilder<ExplorationSaveData>& type) {
  type.Field("_Selection", &ExplorationSaveData::Selection)
      .Field("_Progress", &ExplorationSaveData::Progress)
      .Field("_HasSeenGrandVorholdUnlockedNotification", &ExplorationSaveData::HasSeenGrandVorholdUnlockedNotification)
      .Field("_NumRegionsCompleted", &ExplorationSaveData::NumRegionsCompleted)
      .Field("_LandmarkCoordinates", &ExplorationSaveData::LandmarkCoordinates);
}

// Without a stored text the player starts with default values. A text that can't be parsed is
// logged and treated the same way, so damaged data never keeps the map from opening.
ExplorationSaveData ExplorationSaveData::Load() {
  const std::string text = preferences->GetText(OlderMap);
  try {
    if (!text.empty()) return FromJson<ExplorationSaveData>(text);
  } catch (const FormatError& error) {
    LogError(std::string("The older map begins anew: ") + error.what());
  }
  return {};
}
void ExplorationSaveData::Save() const { preferences->SetText(OlderMap, ToJson(*this)); }

// The right side is built first, so it still reads the old count: 2 becomes 3. Every field not
// named falls back to its default, the landmark places included.
void ExplorationSaveData::CompleteRegion() { *this = {.NumRegionsCompleted = NumRegionsCompleted + 1}; }

}  // namespace Vantor::ExplorationMode
