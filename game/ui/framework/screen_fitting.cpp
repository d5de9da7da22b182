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

void BesideScene::Fit() {
  if (!canvas_) canvas_ = Owner().FindInParents<Canvas>();
  const Vec2 window = canvas_ ? canvas_->Root()->Rectangle().Size() : Vec2(0);
  const float taken = window.x > 0 && window.x >= window.y ? Width / window.x : 0;
  if (std::exchange(taken_, taken) == taken) return;
  PartOf<RectTransform>(Owner()).SetAnchorMin({taken > 0 ? 1 - taken : 0, 0});
}

void AcrossWindow::Reach() {
  if (!page_) page_ = Owner().FindInParents<BesideScene>();
  const float taken = page_ ? page_->Taken() : 0, beyond = taken > 0 ? BesideScene::Width * (1 / taken - 1) : 0;
  if (std::exchange(reaches_, beyond) == beyond) return;
  auto& bar = PartOf<RectTransform>(Owner());
  bar.SetOffsetMin({-beyond, bar.OffsetMin().y});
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
  constexpr float OneColumn = 1080, TwoColumns = 2100, Apart = 1032;  // canvas units, the latter between their middles
  constexpr float Air = 24;  // canvas units beside what moves aside
  if (!canvas_) canvas_ = Owner().FindInParents<Canvas>();
  if (!page_) page_ = Owner().FindInParents<BesideScene>();
  const float width = canvas_ ? canvas_->Root()->Rectangle().Width() : 0;
  const bool docked = page_ && page_->Taken() > 0;
  if (width <= 0 || (fitted_ == width && wasDocked_ == docked)) return;
  fitted_ = width;
  wasDocked_ = docked;
  const float room = docked ? BesideScene::Width / OneColumn : width / TwoColumns;  // times what it needs
  const bool wide = !docked && room > 1;
  const float scale = std::clamp(room, 1.f, Largest_), share = 1 / scale;
  const float aside = wide ? Column_ * scale * Apart / 2 : 0;
  auto& part = PartOf<RectTransform>(Owner());
  if (anchors_.Min != anchors_.Max) {  // fills its parent: what is larger shows less
    part.SetAnchors({.Min = {0.5f - share / 2, 1 - share}, .Max = {0.5f + share / 2, 1}, .Pivot = {0.5f, 1}});
    Edges margins = margins_;
    if (docked) margins.Top *= scale;  // so is what stands above it there
    part.SetMargins(margins);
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
