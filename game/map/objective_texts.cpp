/*
 * Turns an objective and the progress made on it into texts and into a share from 0 to 1. For a
 * task, the kind of objective chooses a key, the amount left chooses the key's ending, and the
 * text found under that key takes the number.
 */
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
  // Reached only by a value outside the enum.
  return {};
}

// A task that has to be done in a single run begins at 0 in each run.
static float Left(const LandmarkObjectives& objective, float done) {
  // Rounded up, so that a begun unit still counts: 1000 needed and 240.3 done leave 759.7, shown
  // as 760. Progress beyond the need leaves 0.
  return std::max(std::ceil(static_cast<float>(objective.NeededPoints) - (objective.CompleteInOneRun ? 0 : done)), 0.f);
}

static std::string FillIn(const std::string& key, float left) {
  return Format(texts->Find(key), Format("{0:N0}", left));
}

std::string TaskText(const LandmarkObjectives& objective, float done) {
  const float left = Left(objective, done);
  // Never true for a task of a single run, whose full amount is always left.
  const bool isBegun = left < static_cast<float>(objective.NeededPoints);
  return FillIn(Format("{0}{1}", KeyOf(objective), left == 1 ? "_One" : isBegun ? "_More" : ""), left);
}
std::string ShortTaskText(const LandmarkObjectives& objective, float done) {
  const float left = Left(objective, done);
  return FillIn(Format(left == 1 ? "{0}_Short_One" : "{0}_Short", KeyOf(objective)), left);
}

std::string CountText(const LandmarkObjectives& objective, float done) {
  // Rounded down, so that 1999.7 of 2000 does not yet look complete.
  return Format("{0:N0}/{1:N0}", std::floor(done), objective.NeededPoints);
}

float ShareDone(const LandmarkObjectives& objective, float done) {
  // An objective that needs nothing counts as done, which also avoids a division by zero.
  return objective.NeededPoints > 0 ? std::clamp(done / static_cast<float>(objective.NeededPoints), 0.f, 1.f) : 1;
}

}  // namespace Vantor::ExplorationScoutMode
