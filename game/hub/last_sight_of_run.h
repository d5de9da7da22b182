#pragma once
#include "engine/ui/graphic.h"
#include "game/names.h"

namespace Vantor::Hub {

// Shows the last frame of a run or of the map in place of the loading picture, so that the next scene fades in over it.
// Transparent at any other time.
class LastSightOfRun final : public Graphic {
 public:
  static void Describe(TypeBuilder<LastSightOfRun>& type);
  void OnUpdate() override;
  void Draw(Painter& painter) override;

 private:
  Ref<SceneObject> LoadingPicture_;
};

}  // namespace Vantor::Hub
