#pragma once
#include "engine/ui/button.h"
#include "engine/ui/label.h"
#include "game/names.h"

namespace Vantor::ExplorationScoutMode {
class MapOfRegions;
}

namespace Vantor::UI {

// The hub's button that opens the map. Also shows the next cell's task, because runs from the hub do not count for
// cells.
class MapButton final : public Component {
 public:
  static void Describe(TypeBuilder<MapButton>& type);
  void OnCreate() override;
  void OnEnable() override;

 private:
  Ref<engine::Button> Button_;
  Ref<SceneObject> CallToAction_;  // shown if a reward can be claimed on the map
  Ref<SceneObject> Task_;  // hidden if there is no next cell
  Ref<Label> TaskText_;
  Ref<ExplorationScoutMode::MapOfRegions> Map_;
};

}  // namespace Vantor::UI
