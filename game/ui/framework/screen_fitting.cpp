#include "game/ui/framework/screen_fitting.h"

#include <algorithm>
#include <utility>

#include "engine/objects/scene_object.h"
#include "engine/ui/interface.h"
#include "engine/ui/rect_transform.h"
#include "game/ui/framework/custom_canvas_scaler.h"

namespace Vantor::UI {

void SafeAreaResizer::Describe(TypeBuilder<SafeAreaResizer>& type) { type.Field("Canvas", &SafeAreaResizer::Canvas_); }

void SafeAreaResizer::SetupSafeArea() {
  if (!Canvas_) Canvas_ = Owner().FindInParents<Canvas>();
  auto* rectangle = Owner().Find<RectTransform>();
  if (!Canvas_ || !rectangle) return;
  const Rect safe = ui->SafeArea();
  const Vec2 size = Canvas_->PixelRect().Size();
  rectangle->SetAnchorMin(safe.Min / size);
  rectangle->SetAnchorMax(safe.Max / size);
}

void RectWidthLimiter::Describe(TypeBuilder<RectWidthLimiter>& type) {
  type.Field("UseDefaultRatio", &RectWidthLimiter::UseDefaultRatio_)
      .Field("CustomMaxRatio", &RectWidthLimiter::CustomMaxRatio_);
}

void RectWidthLimiter::OnUpdate() {
  if (!Approximately(ui->ScreenSize().x, lastScreenWidth_)) UpdateAnchors();
}

void RectWidthLimiter::UpdateAnchors() {
  const Vec2 screen = ui->ScreenSize();
  lastScreenWidth_ = screen.x;
  auto* rectangle = Owner().Find<RectTransform>();
  if (!rectangle) return;
  const float ratio = UseDefaultRatio_ ? DefaultMaxRatio : CustomMaxRatio_;
  const float inset = std::max(0.f, (1 - ratio * screen.y / screen.x) / 2);
  const Anchors& anchors = rectangle->Anchors();
  rectangle->SetAnchorMin({inset, anchors.Min.y});
  rectangle->SetAnchorMax({1 - inset, anchors.Max.y});
}

void ScreenCover::Cover() {
  const Vec2 screen = ui->ScreenSize();
  const auto* const scaler = Owner().FindInParents<CustomCanvasScaler>();
  const auto* const picture = Owner().Find<RectTransform>();
  if (!scaler || !picture || std::exchange(covered_, screen) == screen) return;
  const Vec2 room = screen / scaler->ScaleFor(screen) / picture->Size();
  Owner().SetLocalScale(Vec3(std::max(room.x, room.y)));
}

Vec2 WorldToCanvas(const Canvas& canvas, Vec3 worldPosition, const Camera* camera) {
  if (!camera) camera = Camera::Main();
  if (!camera) return Vec2(0);
  return (Vec2(camera->View().ViewportPoint(worldPosition)) - 0.5f) * canvas.Rectangle().Size();
}

}  // namespace Vantor::UI
