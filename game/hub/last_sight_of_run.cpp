/*
 * One test decides both pictures: while the renderer keeps a frame, the loading picture is off and
 * the frame fills this rectangle in the graphic's colour; without one, nothing is drawn here.
 */
#include "game/hub/last_sight_of_run.h"

#include "engine/objects/scene_object.h"
#include "engine/rendering/renderer.h"
#include "engine/ui/painter.h"
#include "engine/ui/rect_transform.h"

namespace Vantor::Hub {

void LastSightOfRun::Describe(TypeBuilder<LastSightOfRun>& type) {
  type.Base<Graphic>().Field("LoadingPicture", &LastSightOfRun::LoadingPicture_);
}

// The loading picture would shine through while both fade.
void LastSightOfRun::OnUpdate() { LoadingPicture_->SetActive(!renderer->KeptFrame()); }

void LastSightOfRun::Draw(Painter& painter) {
  // Flips the frame vertically by running v from 1 to 0.
  constexpr Rect upsideDown{{0, 1}, {1, 0}};
  if (const Texture* const frame = renderer->KeptFrame())
    painter.Textured(*frame, Rectangle().Rect(), upsideDown, Colour());
}

}  // namespace Vantor::Hub
