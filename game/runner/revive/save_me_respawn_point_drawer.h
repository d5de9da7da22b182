#pragma once
#include <map>
#include <memory>

#include "engine/math/colour.h"
#include "engine/objects/component.h"
#include "game/names.h"

namespace Vantor::Enemies {
struct SpawnPoint;
}

namespace Vantor {

// For developers: after a death, marks the places for guards by whether the runner may get up there. Below the runner.
class SaveMeRespawnPointDrawer final : public Component {
 public:
  static void Describe(TypeBuilder<SaveMeRespawnPointDrawer>& type);
  void OnEnable() override;
  void OnDisable() override;
  void OnUpdate() override;

 private:
  void Sort();

  Colour SpawnPointIsTooClose_{1, 0.92156863f, 0.015686275f, 1}, SpawnPointIsValid_{0, 1, 1, 1},
      SpawnPointIsTooFar_{1, 0, 0, 1};
  std::map<std::shared_ptr<Enemies::SpawnPoint>, Colour> SpawnPointsToDraw_;
};

}  // namespace Vantor
