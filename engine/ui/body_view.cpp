#include "engine/ui/body_view.h"

#include "engine/objects/scene_object.h"
#include "engine/rendering/camera.h"

namespace engine {

void BodyView::OnCreate() {}

void BodyView::Show(const Rect& /*place*/, Vec2 /*screen*/, int /*order*/) {}

}  // namespace engine
