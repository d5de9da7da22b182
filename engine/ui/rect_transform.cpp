/*
 * Works out the size and place of a rectangle from those of its parent, and keeps its scene object
 * there. Sizes are computed on demand, up the chain of parents; what a layout group gives goes
 * first, then a size fitted to the content, then anchors, margins and own size. Place writes the
 * position to the scene object and remembers it in placed_. Adopt takes any later difference
 * between the two as a move by other code, so it has to run before a position is read or
 * overwritten. The first part converts margins, anchors and fits from and to data.
 */
#include "engine/ui/rect_transform.h"

#include <algorithm>

#include "engine/objects/scene_object.h"
#include "engine/ui/canvas.h"

namespace engine {

// ---- values in data ----

void Value<Edges>::Read(Edges& to, const DataNode& data, const Reader& reader) {
  const auto number = [&](std::size_t i) { return static_cast<float>(data.At(i).Number()); };
  if (data.IsNumber()) {
    const auto all = static_cast<float>(data.Number());
    to = {all, all, all, all};
  } else if (data.Size() == 2) {
    // The first number is for left and right, the second for top and bottom: [10, 4] becomes 10,
    // 4, 10, 4.
    to = {number(0), number(1), number(0), number(1)};
  } else if (data.Size() == 4) {
    to = {number(0), number(1), number(2), number(3)};
  } else {
    // The edges keep the values they had.
    reader.Complain("expected one, two or four numbers");
  }
}
void Value<Edges>::Write(const Edges& from, DataWriter& data) {
  data.SetList();
  for (const float edge : {from.Left, from.Top, from.Right, from.Bottom}) data.Append().SetNumber(edge);
}

// The pivot lies on the edge or corner that the anchors touch, so a rectangle grows inwards from
// there. With StretchTop and a size of 0, 80 it is as wide as its parent and hangs 80 units down
// from the upper edge.
const Anchors Anchors::Stretch{{0, 0}, {1, 1}, {0.5f, 0.5f}};
const Anchors Anchors::StretchTop{{0, 1}, {1, 1}, {0.5f, 1}};
const Anchors Anchors::StretchMiddle{{0, 0.5f}, {1, 0.5f}, {0.5f, 0.5f}};
const Anchors Anchors::StretchBottom{{0, 0}, {1, 0}, {0.5f, 0}};
const Anchors Anchors::StretchLeft{{0, 0}, {0, 1}, {0, 0.5f}};
const Anchors Anchors::StretchCentre{{0.5f, 0}, {0.5f, 1}, {0.5f, 0.5f}};
const Anchors Anchors::StretchRight{{1, 0}, {1, 1}, {1, 0.5f}};
const Anchors Anchors::TopLeft{{0, 1}, {0, 1}, {0, 1}};
const Anchors Anchors::Top{{0.5f, 1}, {0.5f, 1}, {0.5f, 1}};
const Anchors Anchors::TopRight{{1, 1}, {1, 1}, {1, 1}};
const Anchors Anchors::Left{{0, 0.5f}, {0, 0.5f}, {0, 0.5f}};
const Anchors Anchors::Centre{{0.5f, 0.5f}, {0.5f, 0.5f}, {0.5f, 0.5f}};
const Anchors Anchors::Right{{1, 0.5f}, {1, 0.5f}, {1, 0.5f}};
const Anchors Anchors::BottomLeft{{0, 0}, {0, 0}, {0, 0}};
const Anchors Anchors::Bottom{{0.5f, 0}, {0.5f, 0}, {0.5f, 0}};
const Anchors Anchors::BottomRight{{1, 0}, {1, 0}, {1, 0}};

// Read and Write share this table: an anchor constant that is not in it can't be read by name and
// is written as a record.
static const std::pair<std::string_view, const Anchors*> AnchorsNames[] = {{"Stretch", &Anchors::Stretch},
                                                                           {"StretchTop", &Anchors::StretchTop},
                                                                           {"StretchMiddle", &Anchors::StretchMiddle},
                                                                           {"StretchBottom", &Anchors::StretchBottom},
                                                                           {"StretchLeft", &Anchors::StretchLeft},
                                                                           {"StretchCentre", &Anchors::StretchCentre},
                                                                           {"StretchRight", &Anchors::StretchRight},
                                                                           {"TopLeft", &Anchors::TopLeft},
                                                                           {"Top", &Anchors::Top},
                                                                           {"TopRight", &Anchors::TopRight},
                                                                           {"Left", &Anchors::Left},
                                                                           {"Centre", &Anchors::Centre},
                                                                           {"Right", &Anchors::Right},
                                                                           {"BottomLeft", &Anchors::BottomLeft},
                                                                           {"Bottom", &Anchors::Bottom},
                                                                           {"BottomRight", &Anchors::BottomRight}};

void Value<Anchors>::Read(Anchors& to, const DataNode& data, const Reader& reader) {
  if (data.IsText()) {
    for (const auto& [name, anchors] : AnchorsNames) {
      if (name == data.Text()) return void(to = *anchors);
    }
    return reader.Complain("no such anchors: " + data.Text());
  }
  // Members that the record leaves out keep their values, so {"Pivot": [0, 0]} alone changes
  // neither Min nor Max.
  for (const auto& [name, value] : data.Members()) {  // {"Min": [0, 0.5], "Max": [1, 1], "Pivot": [0.5, 0]}
    Vec2* const part = name == "Min" ? &to.Min : name == "Max" ? &to.Max : name == "Pivot" ? &to.Pivot : nullptr;
    part ? Value<Vec2>::Read(*part, value, reader.Inside(name)) : reader.Complain("unknown member " + name);
  }
}
void Value<Anchors>::Write(const Anchors& from, DataWriter& data) {
  for (const auto& [name, anchors] : AnchorsNames) {
    // The pivot has to match too: the anchors of StretchTop with another pivot are written as a
    // record.
    if (from == *anchors) return data.SetText(name);
  }
  data.SetRecord();
  for (const auto& [name, part] :
       {std::pair("Min", from.Min), std::pair("Max", from.Max), std::pair("Pivot", from.Pivot)}) {
    DataWriter member = data.Member(name);
    Value<Vec2>::Write(part, member);
  }
}

static constexpr std::pair<std::string_view, Fit> FitNames[] = {
    {"None", Fit::None}, {"Width", Fit::Width}, {"Height", Fit::Height}, {"Both", Fit::Both}};
static EnumNames<Fit> NamesOf(Fit) { return FitNames; }

// ---- the rectangle ----

void RectTransform::Describe(TypeBuilder<RectTransform>& type) {
  type.Field("Anchors", &RectTransform::anchors_)
      .Field("Position", &RectTransform::position_)
      .Field("Size", &RectTransform::size_)
      .Field("Margins", &RectTransform::margins_)
      .Field("Fit", &RectTransform::fit_)
      .Field("Placed", &RectTransform::placed_);  // for copies of objects on the screen; never written in files
}

// The parent's rectangle has default anchors, so it fills its own parent. Objects outside a canvas
// get none.
void RectTransform::OnCreate() {
  // Anchors need the rectangle of the parent, which gets one if it has none.
  if (SceneObject* parent = Owner().Parent();
      parent && !parent->Find<RectTransform>() && parent->FindInParents<Canvas>()) {
    parent->Add<RectTransform>();
  }
}

// The result is kept until the object gets another parent. While the parent has no rectangle, each
// call searches again, because one may be added later. An object with a CanvasScaler counts as
// outermost.
RectTransform* RectTransform::Parent() const {
  const SceneObject* object = Owner().Parent();
  if (object != parentObject_ || (object && !parent_)) {
    parentObject_ = object;
    parent_ = object && !Owner().Find<CanvasScaler>() ? object->Find<RectTransform>() : nullptr;
  }
  return parent_;
}

// For example, in a parent 400 wide, with anchors from 0 to 1, margins of 10 and 30 and no own
// size, the width is 400 * 1 - 40 + 0 = 360.
float RectTransform::SizeAlong(int axis) const {
  if (given_[axis].On) return given_[axis].Size;
  if (Fits(axis)) return fitted_[axis];
  const RectTransform* parent = Parent();
  const float around = parent ? parent->SizeAlong(axis) : 0;
  return around * (anchors_.Max[axis] - anchors_.Min[axis]) - Inset(axis) + size_[axis];
}

// The point between the two anchors that the pivot's share picks, from the parent's lower left
// corner. With anchors at 0.5 and 1, a pivot of 0.5 and a parent of 400 this is 300.
float RectTransform::AnchorAlong(int axis) const {
  const RectTransform* parent = Parent();
  return (parent ? parent->SizeAlong(axis) : 0) *
         (anchors_.Min[axis] + (anchors_.Max[axis] - anchors_.Min[axis]) * anchors_.Pivot[axis]);
}

float RectTransform::PivotAlong(int axis) const {
  const Given& given = given_[axis];
  const float pivot = anchors_.Pivot[axis];
  if (given.On) {
    if (axis == 0) return given.Start + given.Size * pivot;
    const RectTransform* parent = Parent();
    // Start counts down from the upper edge, but y goes up: in a parent 300 high, a start of 20, a
    // size of 100 and a pivot of 0.5 give 300 - 20 - 50 = 230.
    return (parent ? parent->SizeAlong(1) : 0) - given.Start - given.Size * (1 - pivot);
  }
  // Unequal margins move the pivot off the anchor point: 10 and 30 with a pivot of 0.5 shift it by
  // 5 - 15 = -10. Without stretching, margins have no effect here.
  const float shift = Stretches(axis) ? margins_.Low(axis) * (1 - pivot) - margins_.High(axis) * pivot : 0;
  return AnchorAlong(axis) + shift + position_[axis];
}

Vec2 RectTransform::AnchoredPosition() const {
  Adopt();
  return {PivotAlong(0) - AnchorAlong(0), PivotAlong(1) - AnchorAlong(1)};
}

// Works with the difference from the present position, so the shift by the margins stays out of
// position_.
void RectTransform::SetAnchoredPosition(Vec2 position) {
  const Vec2 by = position - AnchoredPosition();
  for (const int axis : {0, 1}) {
    if (given_[axis].On) {
      given_[axis].Start += axis == 0 ? by.x : -by.y;  // until the layout group places it again
    } else {
      position_[axis] += by[axis];
    }
  }
  Place();
}

void RectTransform::SetAnchors(const engine::Anchors& anchors) {
  if (anchors == anchors_) return;
  // Both depend on the old anchors and must be read before these change.
  const Vec2 position = AnchoredPosition(), delta = SizeDelta();
  anchors_ = anchors;
  SetSizeDelta(delta);
  SetAnchoredPosition(position);
  // SetSizeDelta asks for a layout only if size_ changes, but new anchors can alter the size even
  // when it doesn't.
  RequestLayout();
}
void RectTransform::SetAnchorMin(Vec2 share) { SetAnchors({share, anchors_.Max, anchors_.Pivot}); }
void RectTransform::SetAnchorMax(Vec2 share) { SetAnchors({anchors_.Min, share, anchors_.Pivot}); }
void RectTransform::SetPivot(Vec2 share) { SetAnchors({anchors_.Min, anchors_.Max, share}); }

Vec2 RectTransform::SizeDelta() const {
  const RectTransform* parent = Parent();
  return Size() - (parent ? parent->Size() : Vec2(0)) * (anchors_.Max - anchors_.Min);
}

void RectTransform::SetSizeDelta(Vec2 delta) {
  // SizeAlong subtracts the margins again. With margins of 10 and 30, a delta of -40 is stored as
  // 0.
  const Vec2 size = delta + Vec2(Inset(0), Inset(1));
  if (size == size_) return;
  size_ = size;
  Place();
  RequestLayout();
}

void RectTransform::SetSize(Vec2 size) {
  const RectTransform* parent = Parent();
  SetSizeDelta(size - (parent ? parent->Size() : Vec2(0)) * (anchors_.Max - anchors_.Min));
}

void RectTransform::SetOffsets(Vec2 min, Vec2 max) {
  SetSizeDelta(max - min);
  // Offsets of 10 and -30 with a pivot of 0.5 give a size delta of -40 and a position of 10 - 20 =
  // -10.
  SetAnchoredPosition(min + (max - min) * anchors_.Pivot);
}

void RectTransform::SetMargins(const Edges& margins) {
  margins_ = margins;
  // An own size or position would add to the margins, and the rectangle would no longer end at
  // them.
  size_ = position_ = Vec2(0);
  Place();
  RequestLayout();
}

void RectTransform::SetFit(Fit fit) {
  if (fit == fit_) return;
  fit_ = fit;
  // The fitted size comes from the last SetInput, so the rectangle has its proper size only after
  // the next layout.
  RequestLayout();
}

// The rectangle itself fits its content without margins, while the layout group is told the size
// with them: a preferred 80 with margins of 10 and 30 is reported as 120.
void RectTransform::SetInput(int axis, const LayoutInput& input) {
  fitted_[axis] = input.Preferred;
  const float around = margins_.Both(axis);
  input_[axis] = {input.Min + around, input.Preferred + around, input.Grow};
}

// Takes off the margins that SetInput has added: a start of 0 and a size of 120 become 10 and 80.
// The scene object moves only when Place runs.
void RectTransform::PlaceAlong(int axis, float start, float size) {
  given_[axis] = {true, start + (axis == 0 ? margins_.Left : margins_.Top), size - margins_.Both(axis)};
}

void RectTransform::RequestLayout() const {
  if (Canvas* root = root_.Get()) root->RequestLayout();
}

// ---- its place in the world ----

void RectTransform::Adopt() const {
  const Vec2 by = Vec2(Owner().LocalPosition()) - placed_;
  if (by == Vec2(0)) return;
  // position_ is not mutable, but a move by other code has to be taken over even when the
  // rectangle is only being read.
  auto& self = const_cast<RectTransform&>(*this);
  placed_ += by;
  for (const int axis : {0, 1}) {
    if (given_[axis].On) {
      // Start grows downwards, so a move up makes it smaller.
      given_[axis].Start += axis == 0 ? by.x : -by.y;
    } else {
      self.position_[axis] += by[axis];
    }
  }
}

void RectTransform::Place() const {
  // Without this, a move by other code would be overwritten below.
  Adopt();
  const RectTransform* parent = Parent();
  if (!parent) return;  // the canvas places itself
  // PivotAlong measures from the parent's corner, the scene object from the parent's pivot. In a
  // parent 400 wide with its pivot at 0.5, 190 becomes 190 - 200 = -10.
  const Vec2 place{PivotAlong(0) - parent->SizeAlong(0) * parent->anchors_.Pivot.x,
                   PivotAlong(1) - parent->SizeAlong(1) * parent->anchors_.Pivot.y};
  if (place == placed_) return;
  // Has to be the very position that the scene object gets, or the next Adopt would take the
  // difference for a move.
  placed_ = place;
  Owner().SetLocalPosition({place, Owner().LocalPosition().z});
}

// Points on the screen depend on every object above this one, so those must be in place before any
// conversion.
void RectTransform::PlaceAll() const {
  if (const RectTransform* parent = Parent()) parent->PlaceAll();
  Place();
}

Rect RectTransform::Rect() const {
  const Vec2 size = Size();
  // The pivot is the origin: a size of 200, 100 with a pivot of 0.5, 0 puts the lower left corner
  // at -100, 0.
  return engine::Rect::At(-size * anchors_.Pivot, size);
}

std::array<Vec3, 4> RectTransform::WorldCorners() const {
  PlaceAll();
  const engine::Rect r = Rect();
  const auto at = [&](float x, float y) { return Owner().WorldPoint({x, y, 0}); };
  return {at(r.Min.x, r.Min.y), at(r.Min.x, r.Max.y), at(r.Max.x, r.Max.y), at(r.Max.x, r.Min.y)};
}

Vec3 RectTransform::WorldCentre() const {
  PlaceAll();
  return Owner().WorldPoint({Rect().Centre(), 0});
}

Vec2 RectTransform::LocalPoint(Vec2 screenPoint) const {
  PlaceAll();
  // The object's own depth is used, as a point on the screen has none.
  return Vec2(Owner().LocalPoint({screenPoint, Owner().Position().z}));
}

bool RectTransform::Contains(Vec2 screenPoint, float margin) const {
  const engine::Rect r = Rect();
  // The test is made in the rectangle's own coordinates, so it also holds when the object is
  // turned or scaled, and the margin scales with it.
  return engine::Rect{r.Min - margin, r.Max + margin}.Contains(LocalPoint(screenPoint));
}

}  // namespace engine
