/*
 * Keeps shapes for debugging and draws them all again in every late update. Shapes belong to
 * contexts: a global one and others that callers create and destroy. Each shape breaks itself down
 * into spheres and lines on a shared brush, which turns these into coloured quads in a single
 * list. That list goes to the renderer once all contexts have been drawn.
 */
#include "framework/utilities/debug_visualizer/debug_visualizer.h"

#include <algorithm>

#include "engine/objects/world.h"
#include "engine/rendering/renderer.h"
#include "engine/scenes/scenes.h"

namespace Ostrel::Nembra::Utilities {

// ---- drawing ----

void DebugVisualizer::Brush::Quad(const Vec3 (&corners)[4], Colour colour) {
  // All four corners share one texture coordinate, so only the vertex colour tells them apart from
  // other quads.
  const std::uint32_t bytes = colour.Bytes();
  List.AddQuad({}, {{corners[0], {0, 0}, bytes},
                    {corners[1], {0, 0}, bytes},
                    {corners[2], {0, 0}, bytes},
                    {corners[3], {0, 0}, bytes}});
}

// Two thin strips across one another, so that the line is seen from every side.
void DebugVisualizer::Brush::Line(Vec3 from, Vec3 to, Colour colour) {
  constexpr float HalfWidth = 0.01f;
  const Vec3 along = Normalized(to - from);
  Vec3 side = Normalized(Cross(along, Up));
  // A line parallel to Up has no cross product with it, so Right takes its place as the side.
  if (side == Zero) side = Right;
  for (const Vec3 across : {side * HalfWidth, Cross(along, side) * HalfWidth}) {
    Quad({from - across, from + across, to + across, to - across}, colour);
  }
}

void DebugVisualizer::Brush::Sphere(Vec3 centre, float radius, Colour colour) {
  // This makes 32 quads. Rings run from pole to pole, with ring 2 at the equator; at the poles two
  // corners of a quad coincide and it becomes a triangle.
  constexpr int Around = 8, Rings = 4;
  const auto at = [&](int turn, int ring) {
    const float a = 2 * Pi * static_cast<float>(turn) / Around, b = Pi * static_cast<float>(ring) / Rings;
    return centre + radius * Vec3(std::sin(b) * std::cos(a), std::cos(b), std::sin(b) * std::sin(a));
  };
  for (int ring = 0; ring < Rings; ++ring) {
    for (int turn = 0; turn < Around; ++turn) {
      Quad({at(turn, ring), at(turn + 1, ring), at(turn + 1, ring + 1), at(turn, ring + 1)}, colour);
    }
  }
}

void DebugVisualizer::Point::Draw(Brush& brush) const { brush.Sphere(Position, Radius, Color); }

DebugVisualizer::MultiPointLine::MultiPointLine(std::span<const Vec3> points, float radius, Colour color)
    : Drawable(color) {
  for (const Vec3 point : points) Points.emplace_back(point, radius, color);
}
void DebugVisualizer::MultiPointLine::Draw(Brush& brush) const {
  for (std::size_t i = 0; i < Points.size(); ++i) {
    // The position and radius come from the point, but the colour is that of the whole line, so
    // recolouring a single point does not show.
    brush.Sphere(Points[i].Position, Points[i].Radius, Color);
    // Three points get two lines between them; a single point is only a sphere.
    if (i + 1 < Points.size()) brush.Line(Points[i].Position, Points[i + 1].Position, Color);
  }
}

DebugVisualizer::Ray::Ray(Vec3 origin, Vec3 direction, Colour color, float sphereSize, float arrowheadLength,
                          float arrowheadAngleInDegrees)
    : Drawable(color),
      OriginPoint(origin, sphereSize, color),
      Direction(Normalized(direction)),
      ArrowheadLength(arrowheadLength),
      ArrowheadAngleInDegrees(arrowheadAngleInDegrees) {}
void DebugVisualizer::Ray::Draw(Brush& brush) const {
  // Direction was normalized in the constructor, so the ray is drawn one unit long whatever the
  // length of the vector passed in.
  const Vec3 tip = OriginPoint.Position + Direction;
  brush.Line(OriginPoint.Position, tip, Color);
  // Two strokes run back from the tip, turned about Up to either side. An angle of 20 degrees
  // leaves 40 between them.
  for (const float angle : {ArrowheadAngleInDegrees, -ArrowheadAngleInDegrees}) {
    brush.Line(tip, tip + AngleAxis(angle, Up) * (-Direction * ArrowheadLength), Color);
  }
  brush.Sphere(OriginPoint.Position, OriginPoint.Radius, Color);
}

void DebugVisualizer::WireCube::Draw(Brush& brush) const {
  const auto corner = [&](int i) {
    // Bits 1, 2 and 4 of the index choose the side on x, y and z: corner 5 is at plus x, minus y
    // and plus z.
    return Center + Rotation * (HalfExtents * Vec3(i & 1 ? 1 : -1, i & 2 ? 1 : -1, i & 4 ? 1 : -1));
  };
  for (int i = 0; i < 8; ++i) {
    for (const int axis : {1, 2, 4}) {
      // Drawing only from a clear bit to the same bit set gives each of the 12 edges once instead
      // of twice.
      if (!(i & axis)) brush.Line(corner(i), corner(i | axis), Color);
    }
  }
}

// ---- contexts ----

template <class Shape, class... A>
std::shared_ptr<Shape> DebugVisualizer::Context::Make(const A&... arguments) {
  // The caller gets the very object that was added, so it can pass it to Remove later.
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
  // The length and the angle change places here: this method takes the angle first, the
  // constructor the length. Both are floats, so the compiler would not notice a mix-up.
  return Make<DebugVisualizer::Ray>(startingPos, directionVector, color, sphereSize, arrowheadLength,
                                    arrowheadAngleInDegrees);
}
std::shared_ptr<DebugVisualizer::WireCube> DebugVisualizer::Context::WireCube(Vec3 center, Vec3 halfExtents,
                                                                              Quat rotation, Colour color) {
  return Make<DebugVisualizer::WireCube>(center, halfExtents, rotation, color);
}

void DebugVisualizer::Context::Remove(const Drawable& drawable) {
  // Shapes are compared by address, not by content. One that is not in this context is ignored.
  const auto found =
      std::find_if(Drawables.begin(), Drawables.end(), [&](auto& shape) { return shape.get() == &drawable; });
  if (found != Drawables.end()) Drawables.erase(found);
}

// ---- the visualizer ----

DebugVisualizer& DebugVisualizer::Instance() {
  // An instance that is already in a scene is used before a new one is created, and a new one
  // outlives scene changes.
  if (auto* existing = scenes->FindAny<DebugVisualizer>()) return *existing;
  SceneObject& owner = world->Create("DebugVisualizer");
  scenes->KeepAcrossScenes(owner);
  return owner.Add<DebugVisualizer>();
}

DebugVisualizer::Context& DebugVisualizer::GetNewContext() {
  // Each context has its own allocation, so the reference stays valid while the list grows, until
  // DestroyContext frees it.
  return *contexts_.emplace_back(std::make_unique<Context>());
}

void DebugVisualizer::DestroyContext(Context& context) {
  std::erase_if(contexts_, [&](auto& known) { return known.get() == &context; });
}

void DebugVisualizer::OnLateUpdate() {
  // The list is rebuilt from nothing each time, so a removed shape or a destroyed context is gone
  // at the next update.
  brush_.List.Clear();
  for (const auto& shape : GlobalContext.Drawables) shape->Draw(brush_);
  for (const auto& context : contexts_) {
    for (const auto& shape : context->Drawables) shape->Draw(brush_);
  }
  if (!brush_.List.Empty()) renderer->DrawInWorld(brush_.List);
}

}  // namespace Ostrel::Nembra::Utilities
