#pragma once
#include "engine/ui/button.h"
#include "engine/ui/label.h"
#include "game/names.h"

namespace Vantor::ExplorationScoutMode {
class MapOfRegions;
}

namespace Vantor::UI {

// Opens the map from the hub, once the account's level allows it. Says what the next cell asks for, because runs that
// begin in the hub do not count for cells.
class MapButton final : public Component {
 public:
  static void Describe(TypeBuilder<MapButton>& type);
  void OnCreate() override;
  void OnEnable() override;

 private:
  Ref<engine::Button> Button_;
  Ref<SceneObject> CallToAction_;  // a gift waits on the map
  Ref<SceneObject> Task_;  // shown while there is a next cell
  Ref<Label> TaskText_;
  Ref<ExplorationScoutMode::MapOfRegions> Map_;
};

}  // namespace Vantor::UI
