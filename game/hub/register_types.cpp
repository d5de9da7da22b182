#include "engine/data/register.h"
#include "game/hub/hub_stage.h"
#include "game/hub/main_hub_view.h"

template <>
void engine::RegisterFolder<"game/hub">() {
  Register<Vantor::Hub::HubStage>("HubStage");
  Register<Vantor::Hub::MainHubUIView>("MainHubUIView");
}
