/*
 * Opens the map on a press and decides, whenever the button is enabled, what it shows beside
 * itself. Nothing is updated in between, so a change in the journey appears the next time the
 * button is enabled.
 */
#include "game/map/screens/map_button.h"

#include "engine/objects/scene_object.h"
#include "engine/text/format.h"
#include "engine/ui/text/texts.h"
#include "framework/objects/service_locator.h"
#include "game/map/journey.h"
#include "game/tutorial/ftue_manager.h"
#include "game/ui/framework/ui_manager.h"
#include "game/ui/framework/view_id.h"

namespace Vantor::UI {

void MapButton::Describe(TypeBuilder<MapButton>& type) {
  type.Field("Button", &MapButton::Button_)
      .Field("CallToAction", &MapButton::CallToAction_)
      .Field("Task", &MapButton::Task_)
      .Field("TaskText", &MapButton::TaskText_)
      .Field("Map", &MapButton::Map_);
}

void MapButton::OnCreate() {
  Button_->Clicked.Add(this, [] { Services().Resolve<UIManager>().LoadView(ViewId::ExplorationScoutMenu); });
}

void MapButton::OnEnable() {
  CallToAction_->SetActive(ExplorationScoutMode::Journey::HasUnclaimedReward(*Map_));
  // Until then a lesson leads to the map, whose words say the same.
  const bool isKnown = FTUE::FTUEManager::SequenceAlreadyCompleted("mapFTUE");
  // An empty task stands for two cases, a lesson not yet completed and no next cell; both hide the
  // task.
  const std::string task = isKnown ? ExplorationScoutMode::Journey::NextTask(*Map_) : "";
  Task_->SetActive(!task.empty());
  TaskText_->SetText(Format(texts->Find("Map_RunFromHere"), task));
}

}  // namespace Vantor::UI
