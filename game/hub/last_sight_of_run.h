#pragma once
#include "engine/ui/graphic.h"
#include "game/names.h"

namespace Vantor::Hub {

// The last frame of a run, in front of the loading picture: the hub fades over from it. Clear at any other time.
class LastSightOfRun final : public Graphic {
 public:
  static void Describe(TypeBuilder<LastSightOfRun>& type);
  void Draw(Painter& painter) override;
};

}  // namespace Vantor::Hub
