#include "game/runner/revive/revive_settings.h"

namespace Ostrel::Nembra::RunnerMode {

void ReviveSettings::Describe(TypeBuilder<ReviveSettings>& type) {
  type.Field("MinSearchDistance", &ReviveSettings::MinSearchDistance)
      .Field("MaxSearchDistance", &ReviveSettings::MaxSearchDistance)
      .Field("HazardMask", &ReviveSettings::HazardMask);
}

}  // namespace Ostrel::Nembra::RunnerMode
