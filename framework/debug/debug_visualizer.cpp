/*
 * Builds debug shapes out of flat quads and hands them to the renderer in two ways. Shapes in
 * contexts and timed lines are kept, and OnLateUpdate rebuilds their triangle list each time it
 * runs. Drawing through ThisFrame goes into a separate brush whose list is emptied at its first
 * use in a new frame. Both ways end in Brush::Quad, which reads the brush's current colour and
 * transform, so these must be set before a shape is drawn.
 */
#include "framework/debug/debug_visualizer.h"

#include <algorithm>
#include <utility>

#include "engine/loop/time.h"
#include "engine/objects/world.h"
#include "engine/rendering/renderer.h"
#include "engine/scenes/scenes.h"

namespace Ostrel::Nembra::Utilities {

// ---- drawing ----

void DebugVisualizer::Brush::Quad(const Vec3 (&corners)[4]) {
  const std::uint32_t bytes = Color.Bytes();
  // Corners pass through ToWorld here, so a scaling transform also changes line widths and sphere
  // sizes.
  const auto at = [&](int i) { return FlatVertex{Vec3(ToWorld * Vec4(corners[i], 1)), {0, 0}, bytes}; };
  List.AddQuad({}, {at(0), at(1), at(2), at(3)});
}

// Draws two thin strips that cross each other, so that the line is visible from every side.
void DebugVisualizer::Brush::Line(Vec3 from, Vec3 to) {
  constexpr float HalfWidth = 0.01f;
  const Vec3 along = Normalized(to - from);
  Vec3 side = Normalized(Cross(along, Up));
  // A line parallel to Up has a zero cross product. Without another direction its strips would
  // have no width.
  if (side == Zero) side = Right;
  // The second direction is perpendicular to both the line and the first strip. Each strip reaches
  // HalfWidth to both sides, 0.02 in all.
  for (const Vec3 across : {side * HalfWidth, Cross(along, side) * HalfWidth}) {
    Quad({from - across, from + across, to + across, to - across});
  }
}

void DebugVisualizer::Brush::Sphere(Vec3 centre, float radius) {
  constexpr int Around = 8, Rings = 4;
  // `turn` goes around the vertical axis and `ring` runs from the top pole (0) to the bottom one
  // (4). Turn 8 meets turn 0 again, which closes the sphere.
  const auto at = [&](int turn, int ring) {
    const float a = 2 * Pi * static_cast<float>(turn) / Around, b = Pi * static_cast<float>(ring) / Rings;
    return centre + radius * Vec3(std::sin(b) * std::cos(a), std::cos(b), std::sin(b) * std::sin(a));
  };
  for (int ring = 0; ring < Rings; ++ring) {
    for (int turn = 0; turn < Around; ++turn) {
      // At the poles two corners coincide, so those quads shrink to triangles.
      Quad({at(turn, ring), at(turn + 1, ring), at(turn + 1, ring + 1), at(turn, ring + 1)});
    }
  }
}

// `way` gives both direction and length: the tip lies at from + way.
void DebugVisualizer::Brush::Arrow(Vec3 from, Vec3 way, float sphereSize, float arrowheadLength,
                                   float arrowheadAngleInDegrees) {
  const Vec3 tip = from + way, back = -Normalized(way) * arrowheadLength;
  Line(from, tip);
  for (const float angle : {arrowheadAngleInDegrees, -arrowheadAngleInDegrees}) {
    // Both strokes of the head start at the tip and run backwards, turned about Up by the angle to
    // either side.
    Line(tip, tip + AngleAxis(angle, Up) * back);
  }
  Sphere(from, sphereSize);
}

void DebugVisualizer::Point::Draw(Brush& brush) const { brush.Sphere(Position, Radius); }

DebugVisualizer::MultiPointLine::MultiPointLine(std::span<const Vec3> points, float radius, Colour color)
    : Drawable(color) {
  for (const Vec3 point : points) Points.emplace_back(point, radius, color);
}
void DebugVisualizer::MultiPointLine::Draw(Brush& brush) const {
  // Every point gets a sphere, and each but the last a line to its successor, so 4 points give 3
  // lines. The brush keeps the colour of the whole shape; the colours of the single points are not
  // read here.
  for (std::size_t i = 0; i < Points.size(); ++i) {
    brush.Sphere(Points[i].Position, Points[i].Radius);
    if (i + 1 < Points.size()) brush.Line(Points[i].Position, Points[i + 1].Position);
  }
}

// The direction is normalized, so Draw shows a shaft of length 1 however long the given vector
// was.
DebugVisualizer::Ray::Ray(Vec3 origin, Vec3 direction, Colour color, float sphereSize, float arrowheadLength,
                          float arrowheadAngleInDegrees)
    : Drawable(color),
      OriginPoint(Point(origin, sphereSize, color)),
      Direction(Normalized(direction)),
      ArrowheadLength(arrowheadLength),
      ArrowheadAngleInDegrees(arrowheadAngleInDegrees) {}
void DebugVisualizer::Ray::Draw(Brush& brush) const {
  // Destroy empties the origin, after which a ray that is still listed draws nothing.
  if (!OriginPoint) return;
  brush.Arrow(OriginPoint->Position, Direction, OriginPoint->Radius, ArrowheadLength, ArrowheadAngleInDegrees);
}

void DebugVisualizer::WireCube::Draw(Brush& brush) const {
  const auto corner = [&](int i) {
    // Bits 0, 1 and 2 of `i` choose the side along x, y and z: 5 gives (1, -1, 1). The offset is
    // scaled before it is rotated, so the extents follow the cube's own axes.
    return Center + Rotation * (HalfExtents * Vec3(i & 1 ? 1 : -1, i & 2 ? 1 : -1, i & 4 ? 1 : -1));
  };
  for (int i = 0; i < 8; ++i) {
    for (const int axis : {1, 2, 4}) {
      // Going only from a clear bit to a set one draws each of the 12 edges once.
      if (!(i & axis)) brush.Line(corner(i), corner(i | axis));
    }
  }
}

// ---- contexts ----

template <class Shape, class... A>
std::shared_ptr<Shape> DebugVisualizer::Context::Make(const A&... arguments) {
  // The context and the caller share ownership, so changes the caller makes to the shape show at
  // the next drawing.
  auto shape = std::make_shared<Shape>(arguments...);
  Add(shape);
  return shape;
}

std::shared_ptr<DebugVisualizer::Point> DebugVisualizer::Context::Point(Vec3 position, float radius, Colour color) {
  return Make<DebugVisualizer::Point>(position, radius, color);
}
std::shared_ptr<DebugVisualizer::MultiPointLine> DebugVisualizer::Context::MultiPointLine(std::span<const Vec3> points,
                                                                                          float radius, Colour color) {
  return Make<DebugVisualizer::MultiPointLine>(points, radius, color);
}
std::shared_ptr<DebugVisualizer::Ray> DebugVisualizer::Context::Ray(Vec3 startingPos, Vec3 directionVector,
                                                                    Colour color, float sphereSize,
                                                                    float arrowheadAngleInDegrees,
                                                                    float arrowheadLength) {
  // The constructor takes the arrowhead's length before its angle, the reverse of this method's
  // parameters. Both are floats, so the compiler would not notice a swap.
  return Make<DebugVisualizer::Ray>(startingPos, directionVector, color, sphereSize, arrowheadLength,
                                    arrowheadAngleInDegrees);
}
std::shared_ptr<DebugVisualizer::WireCube> DebugVisualizer::Context::WireCube(Vec3 center, Vec3 halfExtents,
                                                                              Quat rotation, Colour color) {
  return Make<DebugVisualizer::WireCube>(center, halfExtents, rotation, color);
}

// Finds the shape by address, not by value, and does nothing if it is not in this context. If the
// context was the last owner, the reference is dead afterwards.
void DebugVisualizer::Context::Remove(const Drawable& drawable) {
  const auto found =
      std::find_if(Drawables.begin(), Drawables.end(), [&](auto& shape) { return shape.get() == &drawable; });
  if (found != Drawables.end()) Drawables.erase(found);
}

void DebugVisualizer::Context::Destroy() {
  // Shapes that callers still hold are emptied too, where their type overrides Destroy; Clear
  // alone would leave them whole.
  for (const auto& shape : Drawables) shape->Destroy();
  Clear();
}

// ---- the visualizer ----

DebugVisualizer& DebugVisualizer::Instance() {
  // An instance that already exists is preferred, so repeated calls do not add more.
  if (auto* existing = scenes->FindAny<DebugVisualizer>()) return *existing;
  SceneObject& owner = world->Create("DebugVisualizer");
  scenes->KeepAcrossScenes(owner);
  return owner.Add<DebugVisualizer>();
}

DebugVisualizer::Context& DebugVisualizer::GetNewContext() {
  // Each context is allocated on its own, so the returned reference stays valid when the vector
  // grows. It ends with DestroyContext.
  return *contexts_.emplace_back(std::make_unique<Context>());
}

void DebugVisualizer::DestroyContext(Context& context) {
  const auto found = std::ranges::find_if(contexts_, [&](const auto& known) { return known.get() == &context; });
  if (found == contexts_.end()) return;
  // This must come before the erase, which deletes the context and leaves the caller's reference
  // dead.
  context.Destroy();
  contexts_.erase(found);
}

void DebugVisualizer::DrawLine(Vec3 from, Vec3 to, Colour color, float seconds, int category) {
  // Stores the end time rather than the time left, so nothing has to be counted down.
  lines_.push_back({from, to, color, Time::Now() + seconds, category});
}

void DebugVisualizer::ClearLines(std::optional<int> category) {
  std::erase_if(lines_, [&](const PassingLine& line) { return !category || line.Category == *category; });
}

DebugVisualizer::Brush& DebugVisualizer::ThisFrame() {
  DebugVisualizer& visualizer = Instance();
  // The exchange stores the current frame and yields the previous one, so only the first call in a
  // frame clears and submits the list. Submitting it again would draw it twice.
  if (std::exchange(visualizer.frame_, Time::Frame()) != Time::Frame()) {
    visualizer.thisFrame_.List.Clear();
    // The renderer reads the list at the end of the frame, when everything is drawn into it.
    renderer->DrawInWorld(visualizer.thisFrame_.List);
  }
  // Colour and transform are not reset with the list; whoever changes them must restore them, as
  // GizmosHelper::DrawScope does.
  return visualizer.thisFrame_;
}

void DebugVisualizer::OnLateUpdate() {
  // The list is rebuilt from nothing, which is why moved, recoloured or removed shapes need no
  // further notice.
  brush_.List.Clear();
  const auto draw = [&](const Context& context) {
    for (const auto& shape : context.Drawables) {
      // The colour must be set before Draw, because Quad copies it into the vertices.
      brush_.Color = shape->Color;
      shape->Draw(brush_);
    }
  };
  draw(GlobalContext);
  for (const auto& context : contexts_) draw(*context);

  // The comparison is strict, so a line whose end time equals the present is still drawn. Expired
  // lines go before the loop and are not shown once more.
  std::erase_if(lines_, [](const PassingLine& line) { return line.Until < Time::Now(); });
  for (const PassingLine& line : lines_) {
    brush_.Color = line.Color;
    brush_.Line(line.From, line.To);
  }
  if (!brush_.List.Empty()) renderer->DrawInWorld(brush_.List);
}

}  // namespace Ostrel::Nembra::Utilities
