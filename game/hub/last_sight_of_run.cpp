#include "game/hub/last_sight_of_run.h"

#include <cmath>

#include "engine/loop/time.h"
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

// Zooms in slowly as if the camera moved on, so that the picture does not stand still while the next scene is loaded.
void LastSightOfRun::Draw(Painter& painter) {
  const Texture* const frame = renderer->KeptFrame();
  if (!frame) return;
  const auto age = static_cast<float>(Time::Real() - renderer->KeptFrameTime());
  const float nearer = 0.2f * (1 - std::exp(-age * age / (2 + age)));  // starts gently, and slows down towards 0.2
  const Vec2 face(0.5f, 0.7f);  // position of the runner's face in the result; the zoom keeps it in place
  const Rect upsideDown{glm::mix(Vec2(0, 1), face, nearer), glm::mix(Vec2(1, 0), face, nearer)};
  painter.Textured(*frame, Rectangle().Rect(), upsideDown, Colour());
}

}  // namespace Vantor::Hub
