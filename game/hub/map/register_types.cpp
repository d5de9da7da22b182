#include "engine/data/register.h"
#include "game/hub/map/landmark_objectives.h"

template <>
void engine::RegisterFolder<"game/hub/map">() {
  Register<Vantor::LandmarkObjectivesScriptable>("LandmarkObjectivesScriptable");
}
