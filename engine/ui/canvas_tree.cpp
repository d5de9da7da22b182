/*
 * Keeps a flat list of a canvas's active objects, lays them out and turns them into triangles.
 * Refresh compares a hash of the object tree with the last one, gathers the nodes again if it
 * differs, and lays out only when something asked for it. Draw then walks the nodes, hands each
 * one's clip, alpha and state down to its children, and splits the output into parts wherever a
 * body or an inner canvas needs an order of its own. Since parents stand before their children in
 * the list, plain loops replace recursion in most steps, and Refresh has to run before Draw.
 */
#include "engine/ui/canvas_tree.h"

#include <algorithm>
#include <optional>
#include <utility>

#include "engine/objects/scene_object.h"
#include "engine/rendering/renderer.h"
#include "engine/ui/body_view.h"
#include "engine/ui/canvas.h"
#include "engine/ui/canvas_group.h"
#include "engine/ui/clip_area.h"
#include "engine/ui/graphic.h"
#include "engine/ui/interface.h"
#include "engine/ui/layout_group.h"
#include "engine/ui/rect_transform.h"
#include "engine/ui/selectable.h"

namespace engine {

namespace {

// Canvas units by which a shadow, lip or outline may stand out from its rectangle at most.
constexpr float Overhang = 80;
constexpr int OrdersPerCanvas = 16;  // a canvas with bodies is drawn in several layers

template <class T>
T* FindEnabled(const SceneObject& object) {
  T* found = object.Find<T>();
  return found && found->Enabled() ? found : nullptr;
}

}  // namespace

// ---- finding ----

// A hash of the tree, which changes when an object or component is added, removed or switched, or changes its place.
std::uint64_t CanvasTree::Fingerprint(const SceneObject& object) const {
  std::uint64_t print = static_cast<std::uint32_t>(object.InstanceId());
  for (const Component* component : object.Components()) {
    // The lowest bit holds the switch, so component 7 counts as 14 when disabled and 15 when
    // enabled.
    const std::uint32_t part = static_cast<std::uint32_t>(component->InstanceId()) * 2 + component->Enabled();
    print = print * 0x9E3779B97F4A7C15u + part;
  }
  if (object.Find<BodyView>()) return print;
  object.EachChild([&](const SceneObject& child) {
    // Inactive children are left out, so switching one changes the hash. Multiplying after each
    // child makes the order of siblings count too.
    if (child.ActiveItself()) print = (print ^ Fingerprint(child)) * 0xC2B2AE3D27D4EB4Fu + 1;
  });
  return print;
}

void CanvasTree::Gather(SceneObject& object, int parent) {
  auto* rectangle = object.Find<RectTransform>();
  if (!rectangle) rectangle = &object.Add<RectTransform>();
  rectangle->root_ = &canvas_;
  // An index, not a reference: the recursion below adds nodes, which may move the whole vector.
  const int index = static_cast<int>(nodes_.size());
  // Canvas stays null for the outermost canvas, so that only canvases inside it get a range of
  // their own in DrawRange.
  nodes_.push_back({.Object = &object,
                    .Rectangle = rectangle,
                    .Parent = parent,
                    .End = 0,
                    .Graphic = FindEnabled<engine::Graphic>(object),
                    .Layout = FindEnabled<LayoutGroup>(object),
                    .Group = FindEnabled<CanvasGroup>(object),
                    .Selectable = object.Find<engine::Selectable>(),
                    .Clip = FindEnabled<ClipArea>(object),
                    .Body = FindEnabled<BodyView>(object),
                    .Canvas = parent < 0 ? nullptr : FindEnabled<engine::Canvas>(object)});
  if (!nodes_.back().Body) {
    object.EachChild([&](SceneObject& child) {
      if (child.ActiveItself()) Gather(child, index);
    });
  }
  // A root with the children A and B, where A has one child, gives the indices 0 to 3: A ends at
  // 3, the root at 4.
  nodes_[index].End = static_cast<int>(nodes_.size());
}

void CanvasTree::Clear() {
  nodes_.clear();
  partsInUse_ = 0;
  fingerprint_ = 0;
  screen_ = Vec2(0);
  layoutNeeded_ = true;
}

void CanvasTree::FitScreen() {
  const Vec2 screen = ui->ScreenSize();
  // The new size is stored and compared with the former one in one step. Clear sets that to 0, so
  // the next call passes on any real screen.
  if (std::exchange(screen_, screen) == screen) return;
  layoutNeeded_ = true;
  // The scaler goes first, because Place divides the screen by the scale factor.
  if (auto* scaler = FindEnabled<CanvasScaler>(canvas_.Owner())) scaler->HandleScaleWithScreenSize();
  canvas_.Place();
}

void CanvasTree::Refresh() {
  FitScreen();
  const std::uint64_t fingerprint = Fingerprint(canvas_.Owner());
  if (fingerprint != fingerprint_) {
    fingerprint_ = fingerprint;
    layoutNeeded_ = true;
    nodes_.clear();
    Gather(canvas_.Owner(), -1);
  }
  // Done at each refresh, since the hash does not cover the objects below a body view and would
  // not notice a new one.
  for (const Node& node : nodes_)
    if (node.Body) node.Body->HideFromWorld();
  if (!layoutNeeded_) return;
  // Reset before the layout, so that a request made during it still counts for the next refresh.
  layoutNeeded_ = false;
  LayOut();
}

// ---- laying out ----

static LayoutInput WantedSize(const CanvasTree::Node& node, int axis) {
  // Later sources win over earlier ones: the layout, then a size of its own or the graphic's, then
  // the layout element, where a negative value means unset. An own size of 40 with an element
  // minimum of 50 ends as 50 for both, as the preferred size is never below the minimum.
  const RectTransform& rectangle = *node.Rectangle;
  LayoutInput input;
  if (node.Layout) input = node.Layout->Input(axis);
  if (rectangle.HasOwnSize(axis)) {
    input.Min = input.Preferred = rectangle.OwnSize(axis);
  } else if (node.Graphic) {
    // Widths are settled first, so the graphic is asked as if it had endless room. Its height may
    // then depend on the width it got.
    input.Preferred =
        std::max(input.Preferred, node.Graphic->PreferredSize(axis == 0 ? 1e9f : rectangle.Width())[axis]);
  }
  if (const auto* element = FindEnabled<LayoutElement>(rectangle.Owner())) {
    if (element->Min(axis) >= 0) input.Min = element->Min(axis);
    if (element->Preferred(axis) >= 0) input.Preferred = element->Preferred(axis);
    input.Grow = element->Grow();
  }
  input.Preferred = std::max(input.Preferred, input.Min);
  return input;
}

void CanvasTree::LayOut() {
  ++work_.Layouts;
  for (const Node& node : nodes_) {
    // Forgets what layouts gave in the last run, or a widget that has left its layout would keep
    // that size.
    for (auto& given : node.Rectangle->given_) given.On = false;
  }
  canvas_.Place();
  // The horizontal axis is finished for the whole tree before the vertical one starts, because
  // heights can depend on widths.
  for (const int axis : {0, 1}) {
    for (std::size_t i = nodes_.size(); i-- > 0;) {  // from the children to their parents
      const Node& node = nodes_[i];
      if (node.Layout) {
        axis == 0 ? node.Layout->CalculateLayoutInputHorizontal() : node.Layout->CalculateLayoutInputVertical();
      }
      node.Rectangle->SetInput(axis, WantedSize(node, axis));
    }
    for (const Node& node : nodes_) {  // from the parents to their children
      if (node.Layout) axis == 0 ? node.Layout->SetLayoutHorizontal() : node.Layout->SetLayoutVertical();
    }
  }
  for (const Node& node : nodes_) node.Rectangle->Place();
}

// ---- drawing ----

static Rect BoundsOf(const Rect& r, const Mat4& m) {
  const Vec2 centre = Vec2(m * Vec4(r.Centre(), 0, 1)), half = r.Size() / 2.f;
  // Half the size of the upright box around the turned rectangle. Half sizes of 30 and 10, turned
  // by 90 degrees, reach 10 to the sides and 30 up and down.
  const Vec2 reach = glm::abs(Vec2(m[0])) * half.x + glm::abs(Vec2(m[1])) * half.y;
  return {centre - reach, centre + reach};
}

void CanvasTree::Draw(Atlas& atlas) {
  if (nodes_.empty()) return;
  contexts_.resize(nodes_.size());
  partsInUse_ = 0;
  // In the world, triangles are still made in pixels. At a scale factor of 100, this matrix
  // shrinks 100 pixels to one unit of the canvas's object.
  const Mat4 toWorld =
      canvas_.InWorld() ? glm::scale(canvas_.Owner().ToWorld(), Vec3(1 / canvas_.ScaleFactor())) : Mat4(1);
  fromWorld_ = canvas_.InWorld() ? glm::inverse(toWorld) : Mat4(1);
  DrawRange(0, nodes_.front().End, atlas, canvas_.Order() * OrdersPerCanvas);
  for (std::size_t i = 0; i < partsInUse_; ++i) {
    const TriangleList& list = parts_[i].Triangles.Finish();
    if (list.Empty()) continue;
    canvas_.InWorld() ? renderer->DrawInWorld(list, toWorld, canvas_.Owner().Layer())
                      : renderer->DrawOnScreen(list, screen_, parts_[i].Order);
  }
}

LayeredTriangles& CanvasTree::NextPart(int order) {
  // A deque leaves its elements where they are when it grows, so the painter of an outer range can
  // go on with its part after an inner canvas has added more.
  if (partsInUse_ == parts_.size()) parts_.emplace_back();
  Part& part = parts_[partsInUse_++];
  part.Order = order;
  part.Triangles.Begin(screen_);
  return part.Triangles;
}

void CanvasTree::DrawRange(int first, int end, Atlas& atlas, int order) {
  const float reach = Overhang * canvas_.ScaleFactor();
  const Rect sheet = canvas_.InWorld() ? Everywhere : Rect{Vec2(0), screen_};
  std::optional<Painter> painter(std::in_place, NextPart(order), atlas, canvas_.ScaleFactor());
  for (int i = first; i < end; ++i) {
    const Node& node = nodes_[i];
    // The range of an inner canvas begins with that canvas's own node; without the second test it
    // would call itself forever.
    if (node.Canvas && i != first) {
      DrawRange(i, node.End, atlas, node.Canvas->Order() * OrdersPerCanvas);
      // One less than the end, as the loop adds one.
      i = node.End - 1;
      continue;
    }
    PaintContext& context = contexts_[i];
    // The parent has a lower index, so its context is ready. This holds across inner canvases too,
    // which thus inherit alpha and clipping.
    context = node.Parent < 0 ? PaintContext{.Clip = sheet} : contexts_[node.Parent];
    context.ToScreen = node.Rectangle->Owner().ToWorld();
    if (canvas_.InWorld()) context.ToScreen = fromWorld_ * context.ToScreen;
    if (node.Group) {
      context.Alpha *= node.Group->Alpha();
      context.Interactable = context.Interactable && node.Group->Interactable();
    }
    if (context.Alpha <= 0) {
      i = node.End - 1;
      continue;
    }
    if (node.Selectable) context.State = node.Selectable->State();
    if (node.Clip) context.Clip = context.Clip.Intersection(BoundsOf(node.Rectangle->Rect(), context.ToScreen));
    if (node.Graphic) {
      if (const Rect shown = BoundsOf(node.Rectangle->Rect(), context.ToScreen);
          Rect{shown.Min - reach, shown.Max + reach}.Overlaps(context.Clip)) {
        painter->Begin(context, node.Graphic->Material().Get(), node.Graphic->Mask());
        node.Graphic->Draw(*painter);
      }
      // Comes after drawing, so it affects the children and not the graphic itself, and it also
      // runs when the graphic lies outside the clip.
      node.Graphic->AdjustContext(context);
    }
    if (node.Body) {
      const Rect place = BoundsOf(node.Rectangle->Rect(), context.ToScreen).Intersection(context.Clip);
      // Each body takes two orders, one for its camera and one for what lies over it. A canvas of
      // order 3 starts at 48, so its first body gets 49 and the next part 50; seven bodies end at
      // 62, below the 64 of a canvas of order 4.
      node.Body->Show(place, screen_, ++order, context.Alpha);
      painter.emplace(NextPart(++order), atlas, canvas_.ScaleFactor());
    }
  }
}

}  // namespace engine
