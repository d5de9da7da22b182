#include "game/ui/framework/screen_fitting.h"

#include <algorithm>
#include <utility>

#include "engine/objects/scene_object.h"
#include "engine/ui/interface.h"
#include "framework/objects/part_of.h"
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

void LargerOnWideScreens::Describe(TypeBuilder<LargerOnWideScreens>& type) {
  type.Field("Largest", &LargerOnWideScreens::Largest_).Field("Column", &LargerOnWideScreens::Column_);
}

void LargerOnWideScreens::OnCreate() {
  const auto& part = PartOf<RectTransform>(Owner());
  anchors_ = part.Anchors();
  position_ = part.AnchoredPosition();
  margins_ = {part.OffsetMin().x, -part.OffsetMax().y, -part.OffsetMax().x, part.OffsetMin().y};
  Fit();
}

void LargerOnWideScreens::Fit() {
  constexpr float TwoColumns = 2100, Apart = 1032;  // canvas units, the latter between their middles
  constexpr float Air = 24;  // canvas units beside what moves aside
  if (!canvas_) canvas_ = Owner().FindInParents<Canvas>();
  const float width = canvas_ ? canvas_->Root()->Rectangle().Width() : 0;
  if (width <= 0 || std::exchange(fitted_, width) == width) return;
  const bool wide = width > TwoColumns;
  const float scale = std::clamp(width / TwoColumns, 1.f, Largest_), share = 1 / scale;
  const float aside = wide ? Column_ * scale * Apart / 2 : 0;
  auto& part = PartOf<RectTransform>(Owner());
  if (anchors_.Min != anchors_.Max) {  // fills its parent: what is larger shows less
    const float middle = 0.5f + aside / width;
    part.SetAnchors({.Min = {middle - share / 2, 1 - share}, .Max = {middle + share / 2, 1}, .Pivot = {0.5f, 1}});
    part.SetMargins(aside != 0 ? Edges() : margins_);  // beside what it has left room for
  } else {
    const float most = std::max((width - part.Width() * scale) / 2 - Air, 0.f);
    part.SetAnchoredPosition(position_ + Vec2(std::clamp(aside, -most, most), 0));
  }
  Owner().SetLocalScale(Vec3(scale));
}

Vec2 WorldToCanvas(const Canvas& canvas, Vec3 worldPosition, const Camera* camera) {
  if (!camera) camera = Camera::Main();
  if (!camera) return Vec2(0);
  return (Vec2(camera->View().ViewportPoint(worldPosition)) - 0.5f) * canvas.Rectangle().Size();
}

}  // namespace Vantor::UI
