#pragma once
#include <functional>
#include <vector>

#include "engine/baker/hull.h"
#include "engine/math/vector.h"

namespace engine::baker {

// Colours are red, green and blue from 0 to 1, as they appear on the screen.
Vec3 Brighter(Vec3 colour, float times);

struct Paint {
  Vec3 Colour{1};
  float Edge = 1.1f;  // brightness of the bevels
  std::function<Vec3(Vec3 point, Vec3 normal)> Mix;  // replaces Colour if set
  std::function<Vec3(Vec3 point)> EdgeMix;  // replaces the colour of the bevels; a negative red keeps it
  // Metres: width of a strip inside each big face, which keeps the shade of its corners from spreading over the face.
  float Ring = 0;

  Paint(Vec3 colour, float edge = 1.1f) : Colour(colour), Edge(edge) {}
  Vec3 At(Vec3 point, Vec3 normal) const { return Mix ? Mix(point, normal) : Colour; }
  Vec3 AtEdge(Vec3 point, Vec3 normal) const;
};
Paint Capped(Vec3 side, Vec3 top, float edge = 1.1f);  // another colour for faces that look up
Paint Leaves(float bottom, float top, Vec3 dark, Vec3 light);  // dark below, light above; heights in metres

struct Corner {
  Vec3 Position{0}, Normal{0, 1, 0}, Colour{1};
  float Glow = -1;  // below 0: lit by the scene; else the same in every theme, with so much glow
  bool OnFloor = false;  // takes its shade from the shadow sheet
  int Joint = -1;  // index of the joint that moves the corner; below 0: that of the MeshBuilder
  float Shade = 1;  // baked: how much light the surfaces around it let through
  Vec4 Sun{1};  // baked: how much sun it gets in each of the four headings
  bool Buried = false;  // baked: hidden inside other solids
  bool Unseen = false;  // casts shade, but is never drawn
  bool Aside = false;  // visible only from beside the road, as before a turn
};

// A cross-section of a turned or stretched body.
struct Ring {
  Vec3 Centre{0}, AxisX{0}, AxisZ{0};  // the axes are half its width and depth
  Vec3 Colour{1};
  int Joint = -1;  // index of the joint that moves the ring; below 0: that of the MeshBuilder
};

// Triangles under construction: every three corners are one.
class MeshBuilder {
 public:
  std::vector<Corner> Corners;
  float Glow = -1;  // Glow, OnFloor, Joint and Unseen apply to all corners that are added later
  bool OnFloor = false;
  int Joint = 0;
  bool Unseen = false;

  // Transforms all corners from `first` on. The pose may mirror them.
  void Place(std::size_t first, const Mat4& pose);

  int TriangleCount() const { return static_cast<int>(Corners.size() / 3); }
  void Triangle(Corner a, Corner b, Corner c);  // corners in any order: their normals tell which side is visible
  void Quad(const Corner& a, const Corner& b, const Corner& c, const Corner& d);  // in order around it

  // Each face shrinks by `bevel` metres, and strips join it to its neighbours. A strip keeps the normals of both faces,
  // so that light runs smoothly over the edge.
  void Solid(const Hull& hull, const Mat4& pose, float bevel, const Paint& paint);

  // `detail`: -1 has 32 triangles, 0 has 20, 1 has 80. `soft`: 0 gives flat facets, 1 a smooth ball.
  void Ball(const Mat4& pose, int detail, float rough, float soft, std::uint32_t seed, const Paint& paint);

  void Body(const std::vector<Ring>& rings, int sides, float soft, bool closeFirst = true, bool closeLast = true,
            float turn = 0);
  void Limb(Vec3 from, Vec3 to, float fromRadius, float toRadius, Vec3 fromColour, Vec3 toColour, int sides);

 private:
  void Face(std::vector<Vec3> outline, Vec3 normal, const Paint& paint);  // `outline`: flat and convex
};

}  // namespace engine::baker
