/*
 * Fits canvases to the screen and passes layout work to the tree of the outermost one. Enabling a
 * canvas with no other above it builds that tree and puts the canvas in its place; a canvas inside
 * another one just joins the interface's list. A scaler works out the pixels for each canvas unit
 * from the screen's size and hands them to Canvas::SetScaleFactor, which places the rectangle
 * again and asks the tree for a new layout.
 */
#include "engine/ui/canvas.h"

#include <algorithm>
#include <cmath>

#include "engine/objects/scene_object.h"
#include "engine/ui/canvas_group.h"
#include "engine/ui/canvas_tree.h"
#include "engine/ui/interface.h"
#include "engine/ui/rect_transform.h"

namespace engine {

static constexpr std::pair<std::string_view, ScreenMatch> ScreenMatchNames[] = {
    {"MatchWidthOrHeight", ScreenMatch::MatchWidthOrHeight},
    {"Expand", ScreenMatch::Expand},
    {"Shrink", ScreenMatch::Shrink}};
static EnumNames<ScreenMatch> NamesOf(ScreenMatch) { return ScreenMatchNames; }

void Canvas::Describe(TypeBuilder<Canvas>& type) {
  type.Field("Order", &Canvas::order_)
      .Field("TargetDisplay", &Canvas::targetDisplay_)
      .Field("ScaleFactor", &Canvas::scaleFactor_)
      .Field("InWorld", &Canvas::inWorld_)
      .Field("ReferencePixelsPerUnit", &Canvas::referencePixelsPerUnit_);
}

Canvas::Canvas() = default;
Canvas::~Canvas() = default;

void Canvas::OnCreate() { Rectangle(); }

void Canvas::OnEnable() {
  if (Root() == this) {
    if (!tree_) tree_ = std::make_unique<CanvasTree>(*this);
    // The tree outlives a disabled canvas. Clearing it makes the next Refresh gather and lay out
    // everything again.
    tree_->Clear();
    Place();
  }
  ui->canvases_.push_back(this);
}

void Canvas::OnDisable() { std::erase(ui->canvases_, this); }

RectTransform& Canvas::Rectangle() const {
  RectTransform* rectangle = Owner().Find<RectTransform>();
  return rectangle ? *rectangle : Owner().Add<RectTransform>();
}

Canvas* Canvas::Root() const {
  // The climb goes on after a find, so the last canvas met, the outermost, wins.
  Canvas* root = const_cast<Canvas*>(this);
  for (const SceneObject* o = Owner().Parent(); o; o = o->Parent()) {
    if (Canvas* canvas = o->Find<Canvas>()) root = canvas;
  }
  return root;
}

Rect Canvas::PixelRect() const { return {Vec2(0), ui->ScreenSize()}; }

void Canvas::SetScaleFactor(float factor) {
  scaleFactor_ = std::max(factor, 0.01f);
  if (tree_) Place();
  RequestLayout();
}

void Canvas::Place() {
  if (inWorld_) return;
  RectTransform& rectangle = Rectangle();
  const Vec2 screen = ui->ScreenSize();
  // The sheet is measured in canvas units: at a factor of 0.5 a screen 1080 pixels wide gives 2160
  // units, which the local scale below brings back to 1080 pixels.
  for (const int axis : {0, 1}) rectangle.PlaceAlong(axis, 0, screen[axis] / scaleFactor_);
  Owner().SetLocalScale(Vec3(scaleFactor_));
  Owner().SetPosition({screen * rectangle.Anchors().Pivot, 0});
}

void Canvas::Refresh() {
  if (Canvas* root = Root(); root->tree_) root->tree_->Refresh();
}

void Canvas::RequestLayout() {
  if (tree_) tree_->RequestLayout();
}

// ---- scaler ----

void CanvasScaler::Describe(TypeBuilder<CanvasScaler>& type) {
  type.Field("ReferenceResolution", &CanvasScaler::ReferenceResolution)
      .Field("Match", &CanvasScaler::Match)
      .Field("MatchWidthOrHeight", &CanvasScaler::MatchWidthOrHeight);
}

void CanvasScaler::OnEnable() { HandleScaleWithScreenSize(); }

void CanvasScaler::HandleScaleWithScreenSize() {
  const Vec2 scale = ui->ScreenSize() / ReferenceResolution;
  switch (Match) {
    case ScreenMatch::MatchWidthOrHeight: {
      // Blending the logarithms treats doubling and halving alike: scales of 2 and 0.5 with a
      // blend of 0.5 give 1, where a plain mean would give 1.25.
      const float width = std::log2(scale.x), height = std::log2(scale.y);
      return SetScaleFactor(std::exp2(width + (height - width) * std::clamp(MatchWidthOrHeight, 0.f, 1.f)));
    }
    case ScreenMatch::Expand: return SetScaleFactor(std::min(scale.x, scale.y));
    case ScreenMatch::Shrink: return SetScaleFactor(std::max(scale.x, scale.y));
  }
}

void CanvasScaler::SetScaleFactor(float factor) {
  scaleFactor_ = std::max(factor, 0.01f);
  if (Canvas* canvas = Owner().Find<Canvas>()) canvas->SetScaleFactor(scaleFactor_);
}

// ---- group ----

void CanvasGroup::Describe(TypeBuilder<CanvasGroup>& type) {
  type.Field("Alpha", &CanvasGroup::alpha_)
      .Field("Interactable", &CanvasGroup::interactable_)
      .Field("BlocksTouches", &CanvasGroup::blocksTouches_);
}

}  // namespace engine
