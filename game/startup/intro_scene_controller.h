#pragma once
#include "engine/objects/component.h"
#include "game/game_state.h"
#include "game/names.h"

namespace Vantor {

// Leads from the title scene to the map.
class IntroSceneController final : public Component {
 public:
  static void Describe(TypeBuilder<IntroSceneController>& type);
  void OnCreate() override;
  void OnStart() override;

 private:
  Routine LoadMap();

  Ref<GameState> GameState_;  // shared by all scenes of the session
};

}  // namespace Vantor
