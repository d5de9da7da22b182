#include "game/hub/last_sight_of_run.h"

#include "engine/rendering/renderer.h"
#include "engine/ui/painter.h"
#include "engine/ui/rect_transform.h"

namespace Vantor::Hub {

void LastSightOfRun::Describe(TypeBuilder<LastSightOfRun>& type) { type.Base<Graphic>(); }

void LastSightOfRun::Draw(Painter& painter) {
  constexpr Rect upsideDown{{0, 1}, {1, 0}};
  if (const Texture* const frame = renderer->KeptFrame()) {
    painter.Textured(*frame, Rectangle().Rect(), upsideDown, Colour());
  }
}

}  // namespace Vantor::Hub
