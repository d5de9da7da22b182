#include "game/map/objective_texts.h"

#include <algorithm>
#include <cmath>

#include "engine/text/format.h"
#include "engine/ui/text/texts.h"

namespace Vantor::ExplorationScoutMode {

static std::string_view KeyOf(const LandmarkObjectives& objective) {
  using enum LandmarkObjectives::ObjectiveEnum;
  switch (objective.ObjectiveEnums) {
    case Meters: return objective.CompleteInOneRun ? "Map_Goal" : "Map_Metres";
    case Coins: return "Map_Coins";
    case Enemies: return "Map_Guards";
    case FTUX:
    case TotalAmountRuns: return "Map_Runs";
  }
  return {};
}

static std::string FillIn(const std::string& key, const LandmarkObjectives& objective, float done) {
  const float left = static_cast<float>(objective.NeededPoints) - (objective.CompleteInOneRun ? 0 : done);
  return Format(texts->Find(key), Format("{0:N0}", std::max(std::ceil(left), 0.f)));
}

std::string TaskText(const LandmarkObjectives& objective, float done) {
  return FillIn(std::string(KeyOf(objective)), objective, done);
}
std::string ShortTaskText(const LandmarkObjectives& objective, float done) {
  return FillIn(std::string(KeyOf(objective)) + "_Short", objective, done);
}

float ShareDone(const LandmarkObjectives& objective, float done) {
  return objective.NeededPoints > 0 ? std::clamp(done / static_cast<float>(objective.NeededPoints), 0.f, 1.f) : 1;
}

}  // namespace Vantor::ExplorationScoutMode
