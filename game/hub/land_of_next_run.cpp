/*
 * Turns the address of one theme, taken from the map's choice or the saved last death, into what
 * the hub shows. Find looks it up as an asset, from which PaintSky prepares the sky, while
 * OnCreate searches Lands_ for it to switch the effects and set the tinted picture.
 */
#include "game/hub/land_of_next_run.h"

#include "engine/objects/scene_object.h"
#include "engine/rendering/renderer.h"
#include "engine/ui/image.h"
#include "framework/files/player_prefs_plus.h"
#include "framework/objects/part_of.h"
#include "game/hub/black_board.h"
#include "game/sky/lighting_properties_manager.h"
#include "game/track/planning/track_system_configuration.h"

namespace Vantor::Hub {

void LandOfNextRun::Land::Describe(TypeBuilder<Land>& type) {
  type.Field("Theme", &Land::Theme).Field("Picture", &Land::Picture).Field("Air", &Land::Air);
}
void LandOfNextRun::Describe(TypeBuilder<LandOfNextRun>& type) {
  type.Field("Lands", &LandOfNextRun::Lands_).Field("Day", &LandOfNextRun::Day_);
}

Colour LandOfNextRun::LightOfTheHour() const {
  using Sky::LightingPropertiesManager;
  if (!Day_) return {1, 1, 1, 1};
  const auto* const sky = LightingPropertiesManager::Instance();
  const float hour = sky ? sky->NormalizedTime() : LightingPropertiesManager::LastHour();
  const auto light = Day_->At(hour);
  // In each channel, a shade of 0.2 and a sky of 0.8 give 0.5.
  return Lerp(light.Shade, light.Sky, 0.5f);  // half of the picture is sky
}

static std::string NextTheme() {
  const auto& map = BlackBoard::RunOfMap;
  // A chosen run without a configuration also falls back to the saved theme.
  if (map && map->TrackOrchestratorConfiguration) return map->TrackOrchestratorConfiguration->SegmentThemeAddressable;
  return PlayerPrefsPlus::GetString("LastDeathTheme").value_or("");
}

Ref<SegmentTheme> LandOfNextRun::Find() { return assets->Find<SegmentTheme>(NextTheme()); }

void LandOfNextRun::PaintSky() {
  if (const auto land = Find()) renderer->PrepareSky(land->Colours());
}

void LandOfNextRun::OnCreate() {
  if (Lands_.empty()) return;
  const auto found = std::ranges::find(Lands_, AssetLink<SegmentTheme>(NextTheme()), &Land::Theme);
  const Land& here = found == Lands_.end() ? Lands_.front() : *found;
  for (const Land& land : Lands_) {
    // Compared by address, so two entries with the same theme do not both show their effects.
    if (land.Air) land.Air->SetActive(&land == &here);
  }
  // The effects are already switched, so a land without a picture still has its air.
  if (!here.Picture) return;
  auto& picture = PartOf<Image>(Owner());
  picture.SetSprite(here.Picture);
  picture.SetColour(LightOfTheHour());
}

}  // namespace Vantor::Hub
