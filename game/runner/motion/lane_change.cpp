#include "game/runner/motion/lane_change.h"

#include <algorithm>

#include "engine/loop/time.h"
#include "engine/tweens/ease.h"

namespace Ostrel::Nembra::RunnerMode {

float LaneChange::LaneChangePercent() const {
  if (LaneChangeTime <= 0) return 1;
  return std::clamp(static_cast<float>((Time::Now() - StartTime) / LaneChangeTime), 0.f, 1.f);
}

bool LaneChange::IsComplete() const { return Time::Now() >= StartTime + LaneChangeTime; }

Vec3 LaneChange::GetLaneChangeDelta(Vec3 currentPosition) const {
  const float share = LaneChangePercent();
  const Vec3 way = FinalPosition - StartingPosition, ahead = Ahead * Dot(way, Ahead);
  const float aside = LaneCount > 1 ? share : Eased(Ease::OutQuad, share);
  return StartingPosition + ahead * share + (way - ahead) * aside - currentPosition;
}

}  // namespace Ostrel::Nembra::RunnerMode
