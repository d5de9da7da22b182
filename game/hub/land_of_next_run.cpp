#include "game/hub/land_of_next_run.h"

#include "engine/objects/scene_object.h"
#include "engine/ui/image.h"
#include "framework/files/player_prefs_plus.h"

namespace Vantor::Hub {

void LandOfNextRun::Land::Describe(TypeBuilder<Land>& type) {
  type.Field("Theme", &Land::Theme).Field("Picture", &Land::Picture).Field("Air", &Land::Air);
}
void LandOfNextRun::Describe(TypeBuilder<LandOfNextRun>& type) { type.Field("Lands", &LandOfNextRun::Lands_); }

void LandOfNextRun::OnCreate() {
  if (Lands_.empty()) return;
  const AssetLink<SegmentTheme> last(PlayerPrefsPlus::GetString("LastDeathTheme").value_or(""));
  const auto found = std::ranges::find(Lands_, last, &Land::Theme);
  const Land& here = found == Lands_.end() ? Lands_.front() : *found;
  for (const Land& land : Lands_) {
    if (land.Air) land.Air->SetActive(&land == &here);
  }
  if (here.Picture) Owner().Find<Image>()->SetSprite(here.Picture);
}

}  // namespace Vantor::Hub
