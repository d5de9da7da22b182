// Stand-in: the places are known, but there are no guards yet who could stand there.
#include "game/track/blueprints/segment_enemy_spawner_data.h"

namespace Vantor::Enemies {

void SegmentEnemySpawnerData::OnSegmentInstantiated(TrackBlueprintInstance&) {}

}  // namespace Vantor::Enemies
