#include "engine/data/register.h"
#include "game/hub/hub_stage.h"

template <>
void engine::RegisterFolder<"game/hub">() {
  Register<Vantor::Hub::HubStage>("HubStage");
}
