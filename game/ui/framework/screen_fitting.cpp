#include "game/ui/framework/screen_fitting.h"

#include <algorithm>

#include "engine/objects/scene_object.h"
#include "engine/ui/interface.h"

namespace Vantor::UI {

// ---- safe area ----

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

// ---- width ----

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

// ---- pressing ----

void ButtonScaleBehaviour::Describe(TypeBuilder<ButtonScaleBehaviour>& type) {
  type.Field("ScaleOnPress", &ButtonScaleBehaviour::ScaleOnPress_)
      .Field("TargetTransform", &ButtonScaleBehaviour::TargetTransform_);
}

void ButtonScaleBehaviour::OnCreate() {
  if (!TargetTransform_) TargetTransform_ = &Owner();
  defaultScale_ = TargetTransform_->LocalScale();
}

void ButtonScaleBehaviour::OnPointerDown(const PointerEvent&) {
  const auto* button = Owner().Find<Button>();
  if (ScaleOnPress_ && (!button || button->IsInteractable()))
    TargetTransform_->SetLocalScale(defaultScale_ * PressedScale);
}

void ButtonScaleBehaviour::OnPointerUp(const PointerEvent&) {
  if (ScaleOnPress_) TargetTransform_->SetLocalScale(defaultScale_);
}

// ---- rows ----

void DynamicRowsLayout::Describe(TypeBuilder<DynamicRowsLayout>& type) {
  type.Base<LayoutGroup>()
      .Field("ElementHeight", &DynamicRowsLayout::ElementHeight_)
      .Field("ElementSpacing", &DynamicRowsLayout::ElementSpacing_);
}

void DynamicRowsLayout::SetLayoutVertical() {
  const float all = Rectangle().Width();
  float x = 0, y = 0;
  for (RectTransform* child : Children()) {
    const float preferred = child->Input(0).Preferred, width = preferred > 0 ? preferred : child->Width();
    if (all < x + width) {
      x = 0;
      y += ElementHeight_ + ElementSpacing_;
    }
    SetChildAlongAxis(*child, 0, x, width);
    SetChildAlongAxis(*child, 1, y, ElementHeight_);
    x += width + ElementSpacing_;
  }
}

// ---- places ----

Vec2 WorldToCanvas(const Canvas& canvas, Vec3 worldPosition, const Camera* camera) {
  if (!camera) camera = Camera::Main();
  if (!camera) return Vec2(0);
  return (Vec2(camera->View().ViewportPoint(worldPosition)) - 0.5f) * canvas.Rectangle().Size();
}

}  // namespace Vantor::UI
