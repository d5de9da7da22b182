#pragma once
#include "engine/ui/button.h"
#include "game/names.h"

namespace Vantor::ExplorationScoutMode {
class MapOfRegions;
}

namespace Vantor::UI {

// The hub's way to the map, from the account level on that opens it.
class MapButton final : public Component {
 public:
  static void Describe(TypeBuilder<MapButton>& type);
  void OnCreate() override;
  void OnEnable() override;

 private:
  Ref<engine::Button> Button_;
  Ref<SceneObject> CallToAction_;  // a gift waits there
  Ref<ExplorationScoutMode::MapOfRegions> Map_;
};

}  // namespace Vantor::UI
