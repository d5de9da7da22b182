#pragma once
#include "engine/ui/graphic.h"
#include "game/names.h"

namespace Vantor::Hub {

// The last frame of a run or of the map, in place of the loading picture: what comes fades over from it. Clear at any
// other time.
class LastSightOfRun final : public Graphic {
 public:
  static void Describe(TypeBuilder<LastSightOfRun>& type);
  void OnUpdate() override;
  void Draw(Painter& painter) override;

 private:
  Ref<SceneObject> LoadingPicture_;
};

}  // namespace Vantor::Hub
