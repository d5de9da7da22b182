/*
 * Fits parts of the interface to the window: to its safe area, to a largest column width, or to a
 * page docked at the right beside the scene. BesideScene derives the docked width from the root
 * canvas, and parts inside the page look that page up among their parents, where a width of 0
 * means that nothing is docked. Apart from SafeAreaResizer, the components poll in OnUpdate, and
 * several remember the last size or state so that unchanged frames stop early. PlaceBesideScene
 * and LargerOnWideScreens store the authored layout in OnCreate, so it must run before their first
 * Fit.
 */
#include "game/ui/framework/screen_fitting.h"

#include <algorithm>
#include <utility>

#include "engine/objects/scene_object.h"
#include "engine/ui/entrance.h"
#include "engine/ui/image.h"
#include "engine/ui/interface.h"
#include "engine/ui/layout_group.h"
#include "framework/objects/part_of.h"
#include "game/ui/framework/custom_canvas_scaler.h"

namespace Vantor::UI {

// Canvas units.
static Vec2 WindowOf(const Component& part) {
  // The size comes from the root canvas, so a nested canvas does not pass for the window. Without
  // a canvas the result is zero, which callers treat as no window.
  const auto* const canvas = part.Owner().FindInParents<Canvas>();
  return canvas ? canvas->Root()->Rectangle().Size() : Vec2(0);
}

void SafeAreaResizer::Describe(TypeBuilder<SafeAreaResizer>& type) { type.Field("Canvas", &SafeAreaResizer::Canvas_); }

void SafeAreaResizer::SetupSafeArea() {
  if (!Canvas_) Canvas_ = Owner().FindInParents<Canvas>();
  if (!Canvas_) return;
  auto& rectangle = PartOf<RectTransform>(Owner());
  const Rect safe = ui->SafeArea();
  const Vec2 size = Canvas_->PixelRect().Size();
  // Both values are in pixels, so the quotient is an anchor: a safe area from 100 to 2300 on a
  // height of 2400 gives about 0.04 and 0.96.
  rectangle.SetAnchorMin(safe.Min / size);
  rectangle.SetAnchorMax(safe.Max / size);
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
  auto& rectangle = PartOf<RectTransform>(Owner());
  const float ratio = UseDefaultRatio_ ? DefaultMaxRatio : CustomMaxRatio_;
  // Half of the spare width goes to each side. At 1920 x 1080 and a ratio of 0.5625 the column
  // takes 607.5 pixels, so the inset is about 0.34; on a narrow screen the value would be negative
  // and becomes 0.
  const float inset = std::max(0.f, (1 - ratio * screen.y / screen.x) / 2);
  const Anchors& anchors = rectangle.Anchors();
  rectangle.SetAnchorMin({inset, anchors.Min.y});
  rectangle.SetAnchorMax({1 - inset, anchors.Max.y});
}

void ScreenCover::Cover() {
  const Vec2 screen = ui->ScreenSize();
  const auto* const scaler = Owner().FindInParents<CustomCanvasScaler>();
  // The size is stored only once a scaler is found, so a picture without one tries again in the
  // next frame.
  if (!scaler || std::exchange(covered_, screen) == screen) return;
  const Vec2 room = screen / scaler->ScaleFor(screen) / PartOf<RectTransform>(Owner()).Size();
  // The larger ratio covers both axes: ratios of 1.92 and 1.08 give 1.92, and the picture sticks
  // out on the other axis.
  Owner().SetLocalScale(Vec3(std::max(room.x, room.y)));
}

float BesideScene::Width() const {
  constexpr float Narrowest = 1080, Widest = 1904, LeastScene = 840;  // canvas units
  const Vec2 window = WindowOf(*this);
  // The scene keeps 840 units until a limit applies: a window of 2400 gives a page of 1560, one of
  // 1800 gives 1080, and one of 3000 gives 1904.
  return window.x > 0 && DocksIn(window) ? std::clamp(window.x - LeastScene, Narrowest, Widest) : 0;
}

float BesideScene::Taken() const {
  const float width = Width();
  return width > 0 ? width / WindowOf(*this).x : 0;
}

// Canvas units; 0 for what lies on no docked page.
static float DockedWidthAround(const Component& part) {
  const auto* const page = part.Owner().FindInParents<BesideScene>();
  return page ? page->Width() : 0;
}

void BesideScene::Fit() {
  auto& page = PartOf<RectTransform>(Owner());
  const float taken = Taken(), left = taken > 0 ? 1 - taken : 0;
  // Moving only the left anchor docks the page: 1560 of 2400 units put it at 0.35.
  if (page.Anchors().Min.x != left) page.SetAnchorMin({left, 0});
}

void AcrossWindow::Reach() {
  const float width = DockedWidthAround(*this), beyond = width > 0 ? WindowOf(*this).x - width : 0;
  if (std::exchange(reaches_, beyond) == beyond) return;
  auto& bar = PartOf<RectTransform>(Owner());
  bar.SetOffsetMin({-beyond, bar.OffsetMin().y});
}

void OnlyBesideScene::Describe(TypeBuilder<OnlyBesideScene>& type) {
  type.Field("Reversed", &OnlyBesideScene::Reversed_);
}

void OnlyBesideScene::Show() {
  // The inequality flips the answer when Reversed_ is set.
  const bool isShown = (DockedWidthAround(*this) > 0) != Reversed_;
  if (auto* const image = Owner().Find<Image>()) image->SetEnabled(isShown);
  auto* const room = Owner().Find<engine::LayoutElement>();
  if (room && room->IgnoreLayout() == isShown) room->SetIgnoreLayout(!isShown);  // each call lays the page out anew
}

void PlaceBesideScene::Describe(TypeBuilder<PlaceBesideScene>& type) {
  type.Field("Anchors", &PlaceBesideScene::Anchors_)
      .Field("Position", &PlaceBesideScene::Position_)
      .Field("Size", &PlaceBesideScene::Size_)
      .Field("Scale", &PlaceBesideScene::Scale_);
}

void PlaceBesideScene::OnCreate() {
  const auto& part = PartOf<RectTransform>(Owner());
  usualAnchors_ = part.Anchors();
  usualPosition_ = part.AnchoredPosition();
  usualSize_ = part.SizeDelta();
}

void PlaceBesideScene::Fit() {
  const bool docked = DockedWidthAround(*this) > 0;
  // As isDocked_ starts out false, a part whose page has never docked keeps its authored layout
  // untouched.
  if (std::exchange(isDocked_, docked) == docked) return;
  auto& part = PartOf<RectTransform>(Owner());
  part.SetAnchors(docked ? Anchors_ : usualAnchors_);
  if (Size_ != Vec2(0)) part.SetSizeDelta(docked ? Size_ : usualSize_);
  part.SetAnchoredPosition(docked ? Vec2(isAlone_ ? 0 : Position_.x, Position_.y) : usualPosition_);
  Owner().SetLocalScale(Vec3(docked ? Scale_ : 1));
}

void PlaceBesideScene::SetIsAlone(bool isAlone) {
  isAlone_ = isAlone;
  isDocked_ = false;  // places it anew
}

static constexpr float Air = 24;  // canvas units kept free at the window's edge

void LargerOnWideScreens::Describe(TypeBuilder<LargerOnWideScreens>& type) {
  type.Field("Largest", &LargerOnWideScreens::Largest_)
      .Field("Column", &LargerOnWideScreens::Column_)
      .Field("Widens", &LargerOnWideScreens::Widens_);
}

void LargerOnWideScreens::OnCreate() {
  const auto& part = PartOf<RectTransform>(Owner());
  anchors_ = part.Anchors();
  position_ = part.AnchoredPosition();
  // The upper offsets are negated so that all four margins count inwards.
  margins_ = {part.OffsetMin().x, -part.OffsetMax().y, -part.OffsetMax().x, part.OffsetMin().y};
}

void LargerOnWideScreens::OnEnable() {
  Fit();
  framesToMeasure_ = 2;  // the layout follows at the end of the first frame
}

void LargerOnWideScreens::OnUpdate() {
  Fit();
  // Fit may have just restarted the count, so a popup is measured in the update after the one that
  // scaled it.
  if (framesToMeasure_ > 0 && --framesToMeasure_ == 0) KeepPopupInWindow();
}

void LargerOnWideScreens::Fit() {
  constexpr float OneColumn = 1080, TwoColumns = 2100, Apart = 1032;  // canvas units, the latter between their middles
  constexpr float LargestDocked = 1.2f;  // wider pages have longer rows instead
  const float width = WindowOf(*this).x, pageWidth = DockedWidthAround(*this);
  const Vec2 widths(width, pageWidth);
  // A width of 0 returns before fitted_ is changed, so the first real width is still fitted.
  if (width <= 0 || std::exchange(fitted_, widths) == widths) return;
  const bool docked = pageWidth > 0;
  const float room =
      docked ? std::min(pageWidth / OneColumn, LargestDocked) : width / TwoColumns;  // how many times the columns fit
  const bool wide = !docked && room > 1;
  // An undocked window of 2520 has room for 1.2 times two columns, so the scale is 1.2; below 2100
  // it stays 1.
  const float scale = std::clamp(room, 1.f, Largest_), share = 1 / scale;
  const float aside = wide ? Column_ * scale * Apart / 2 : 0;
  auto& part = PartOf<RectTransform>(Owner());
  if (anchors_.Min != anchors_.Max) {  // the part fills its parent: scaled up, it has room for fewer canvas units
    // At scale 1.2 the part spans 0.083 to 0.917 across and the upper 0.833 of the height; growing
    // from its top middle, it fills the parent again.
    part.SetAnchors({.Min = {0.5f - share / 2, 1 - share}, .Max = {0.5f + share / 2, 1}, .Pivot = {0.5f, 1}});
    Edges margins = margins_;
    if (docked) margins.Top *= scale;  // the bar above the part is scaled up, too
    part.SetMargins(margins);
  } else {
    constexpr float BothMargins = 80;  // less than those of rows, to cover the rings of chosen cards below
    // The scale multiplies the width again later, so a docked page of 1560 at scale 1.2 gives rows
    // of 1300.
    const float rowWidth = docked ? pageWidth * share : wide ? OneColumn : width;
    if (Widens_) part.SetSizeDelta({rowWidth - BothMargins, part.SizeDelta().y});
    // Read after the width is set, since it depends on it. The lower bound of 0 keeps the limits
    // of the clamp below in order.
    const float most = std::max((width - part.Width() * scale) / 2 - Air, 0.f);
    // Starts from the authored position, so repeated fits do not add up.
    Vec2 place = position_;
    // Parts that hold on to the same edge of a wide window would overlap if they grew without moving apart.
    for (const int axis : {0, 1})
      if (wide && (anchors_.Min[axis] == 0 || anchors_.Min[axis] == 1)) place[axis] *= scale;
    place.x += std::clamp(aside, -most, most);
    part.SetAnchoredPosition(place);
  }
  Owner().SetLocalScale(Vec3(scale));
  room_ = scale_ = scale;
  framesToMeasure_ = 2;
}

void LargerOnWideScreens::KeepPopupInWindow() {
  constexpr float Crest = 84;  // canvas units by which its sign stands above a popup
  auto* const entrance = Owner().Find<Entrance>();
  // Past this line room_ is above 1, which the clamp below needs as its upper limit.
  if (room_ <= 1 || !entrance || entrance->Style() != EntranceStyle::Popup) return;
  auto& popup = PartOf<RectTransform>(Owner());
  const float window = WindowOf(*this).y, height = popup.Height();
  // With a window height of 1200 and a popup of 900, 1152 / 984 allows a scale of about 1.17.
  const float scale = std::clamp((window - 2 * Air) / (height + Crest), 1.f, room_);
  const float top = anchors_.Min.y * window + position_.y + (height / 2 + Crest) * scale;
  // Only ever moves the popup down. In that example a centred popup reaches 1225, so it sinks by
  // 49 and keeps 24 units free above its crest and below itself.
  popup.SetAnchoredPosition(position_ + Vec2(0, std::min(window - Air - top, 0.f)));
  if (std::exchange(scale_, scale) != scale) entrance->EnterAtScale(scale);
}

Vec2 WorldToCanvas(const Canvas& canvas, Vec3 worldPosition, const Camera* camera) {
  if (!camera) camera = Camera::Main();
  if (!camera) return Vec2(0);
  // Viewport points run from 0 to 1, so subtracting a half puts the origin in the middle: 0.75 on
  // a canvas 2000 wide becomes 500.
  return (Vec2(camera->View().ViewportPoint(worldPosition)) - 0.5f) * canvas.Rectangle().Size();
}

}  // namespace Vantor::UI
