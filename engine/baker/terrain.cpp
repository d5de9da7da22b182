/*
 * Builds a pillar of rock from the top down: a shallow cone, a hem that hangs over its rim, then
 * ledges until Depth is reached. ring gives an outline at some height and band joins two of them
 * with quads. They share the random numbers in reach, so corners of the same index stay above one
 * another.
 */
#include "engine/baker/terrain.h"

#include <cmath>

namespace engine::baker {

void MesaShape::Describe(TypeBuilder<MesaShape>& type) {
  type.Base<Shape>()
      .Field("Radius", &MesaShape::Radius)
      .Field("Depth", &MesaShape::Depth)
      .Field("Sides", &MesaShape::Sides)
      .Field("LedgeHeight", &MesaShape::LedgeHeight)
      .Field("Bare", &MesaShape::Bare);
}

void MesaShape::Make(Workshop& shop) const {
  Dice& dice = shop.Dice;
  std::vector<float> reach(Sides);
  for (float& r : reach) r = dice.Between(0.76f, 1.2f);
  const auto ring = [&](float height, float size) {
    std::vector<Vec3> points;
    for (int i = 0; i < Sides; ++i) {
      // Shifts each corner by 0.27 to 0.42 of a step, too little for one to overtake the next.
      const float angle = 2 * Pi * (static_cast<float>(i) + 0.35f * reach[i]) / static_cast<float>(Sides);
      points.push_back(
          {std::cos(angle) * Radius * size * reach[i], height, std::sin(angle) * Radius * size * reach[i]});
    }
    return points;
  };
  const auto band = [&](const std::vector<Vec3>& upper, const std::vector<Vec3>& lower, Vec3 above, Vec3 below) {
    for (int i = 0; i < Sides; ++i) {
      const int next = (i + 1) % Sides;
      // The cross product of the diagonals also suits quads that are not flat. It is then turned
      // away from the pillar's axis, so either ring may be the higher one.
      Vec3 out = glm::cross(lower[i] - upper[next], lower[next] - upper[i]);
      if (Length(out) < 1e-6f) continue;
      out = glm::normalize(out);
      const Vec3 middle = (upper[i] + upper[next]) * 0.5f;
      if (Dot(out, {middle.x, 0, middle.z}) < 0) out = -out;
      const float facet = 1 + 0.05f * std::sin(static_cast<float>(i) * 7.3f + upper[0].y);
      const auto corner = [&](Vec3 point, Vec3 colour) { return Corner{point, out, Brighter(colour, facet)}; };
      shop.Mesh.Quad(corner(upper[i], above), corner(upper[next], above), corner(lower[next], below),
                     corner(lower[i], below));
    }
  };

  const Vec3 top = Bare ? shop.Colour("cliff", 0.9f) : shop.Colour("moss", 0.9f);
  const Vec3 side = Bare ? shop.Colour("cliff", 0.7f) : shop.Colour("moss", 0.4f);
  const std::vector<Vec3> rim = ring(0, 0.92f);
  std::vector<Vec3> hem = ring(-Radius * 0.1f - 0.5f, 0.97f);
  // Bare rock skips these draws, so the same seed gives it other ledges than one with moss.
  for (Vec3& point : hem) point.y -= Bare ? 0 : dice.Between(0, 0.16f) * Radius;
  for (int i = 0; i < Sides; ++i) {
    shop.Mesh.Triangle({{0, Radius * 0.04f, 0}, Up, Brighter(top, 1.05f)}, {rim[i], Up, top},
                       {rim[(i + 1) % Sides], Up, top});
  }
  band(rim, hem, top, side);

  // The rock starts 0.3 m above the hem's height and further in, 0.86 against 0.97, so the hem
  // covers its upper edge.
  float size = 0.86f, y = -Radius * 0.1f - 0.2f;
  for (std::vector<Vec3> above = ring(y, size); y > -Depth;) {
    // With Radius 4 and LedgeHeight 1.7 a step is 2.2 to 3.7 m. It has to be above 0, as the loop
    // ends only by y falling; the last ledge may go below Depth.
    const float step = (dice.Between(0.2f, 0.42f) * Radius + 0.5f) * LedgeHeight;
    const Vec3 colour = shop.Colour("cliff", dice.Unit());
    size *= dice.Between(0.92f, 1.04f);
    const std::vector<Vec3> below = ring(y - step, size);
    band(above, below, colour, Brighter(colour, 0.95f));
    // The next wall starts a little wider and lower, which leaves a sloping ledge for the second
    // band.
    size += dice.Between(0.03f, 0.08f);
    y -= step + 0.04f * Radius;
    above = ring(y, size);
    band(below, above, Brighter(colour, 1.12f), Brighter(colour, 1.12f));
  }
}

}  // namespace engine::baker
