/*
 * Moves the part of the texture that the image shows at each physics step, while keeping its size.
 */
#include "game/ui/effects/scroller.h"

#include "engine/loop/time.h"
#include "engine/rendering/texture.h"
#include "engine/ui/image.h"
#include "engine/ui/rect_transform.h"

namespace Vantor::UI {

void Scroller::Describe(TypeBuilder<Scroller>& type) {
  type.Field("Image", &Scroller::Image_).Field("X", &Scroller::X_).Field("Y", &Scroller::Y_);
}

void Scroller::OnCreate() {
  if (!Image_) return;
  const Texture* texture = Image_->Texture();
  // An image 200 wide with a texture 100 wide shows it twice. Without a texture the authored size
  // stays.
  Size_ = texture ? Image_->Rectangle().Size() / Vec2(texture->Width(), texture->Height()) : Image_->UvRect().Size();
}

void Scroller::OnPhysicsStep() {
  if (Image_) Image_->SetUvRect(Rect::At(Image_->UvRect().Min + Vec2(X_, Y_) * Time::PhysicsStep(), Size_));
}

}  // namespace Vantor::UI
