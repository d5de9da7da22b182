/*
 * Turns hulls, rough balls and stacks of rings into a flat list of coloured corners, three to a
 * triangle. The shapes all end in Triangle, which picks the winding, drops slivers and stamps the
 * builder's current Glow, OnFloor, Unseen and Joint, so these have to be set before a shape is
 * added. Solid shrinks the faces of a hull and hands their outlines to Gaps, which fills the
 * strips and corners between them after the last face. Paint is asked for its colour as a corner
 * is made, so a later Place moves corners without repainting them.
 */
#include "engine/baker/mesh_builder.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <map>

#include "engine/baker/dice.h"

namespace engine::baker {

Vec3 Brighter(Vec3 colour, float times) { return glm::clamp(colour * times, 0.f, 1.f); }

Vec3 Paint::AtEdge(Vec3 point, Vec3 normal) const {
  if (EdgeMix) {
    const Vec3 colour = EdgeMix(point);
    if (colour.x >= 0) return colour;
  }
  return Brighter(At(point, normal), Edge);
}

// A normal with y above 0.6 belongs to a face tilted less than about 53 degrees from level. Bevel
// corners carry the normals of their faces, so a bevel between top and side blends the two
// colours.
Paint Capped(Vec3 side, Vec3 top, float edge) {
  Paint paint(side, edge);
  paint.Mix = [=](Vec3, Vec3 normal) { return normal.y > 0.6f ? top : side; };
  return paint;
}

// Height gives up to 0.62 of the weight and the normal up to 0.38: at the top, facing up, they
// make 1; halfway up a vertical side the weight is 0.31. `top` has to differ from `bottom`, as
// their difference is the divisor.
Paint Leaves(float bottom, float top, Vec3 dark, Vec3 light) {
  Paint paint(dark);
  paint.Mix = [=](Vec3 point, Vec3 normal) {
    return Lerp(dark, light, (point.y - bottom) / (top - bottom) * 0.62f + normal.y * 0.38f);
  };
  return paint;
}

void MeshBuilder::Triangle(Corner a, Corner b, Corner c) {
  const Vec3 out = Cross(b.Position - a.Position, c.Position - a.Position);
  // The cross product is as long as twice the area, so this drops triangles under about 5e-8
  // square metres, such as those at a ring drawn together to a point.
  if (Dot(out, out) < 1e-14f) return;
  // Makes the corners run counterclockwise as seen from the side to which the normals point.
  if (Dot(out, a.Normal + b.Normal + c.Normal) < 0) std::swap(b, c);
  for (Corner* corner : {&a, &b, &c}) {
    corner->Glow = Glow;
    corner->OnFloor = OnFloor;
    corner->Unseen = Unseen;
    // Unlike the values above, which are overwritten, a joint already set on the corner stays:
    // Body passes on those of its rings.
    if (corner->Joint < 0) corner->Joint = Joint;
    Corners.push_back(*corner);
  }
}

void MeshBuilder::Quad(const Corner& a, const Corner& b, const Corner& c, const Corner& d) {
  Triangle(a, b, c);
  Triangle(a, c, d);
}

// `first` has to be the start of a triangle, and the pose must be invertible. The inverse
// transpose keeps normals at right angles to their faces when the pose stretches unevenly.
void MeshBuilder::Place(std::size_t first, const Mat4& pose) {
  const glm::mat3 turn = glm::transpose(glm::inverse(glm::mat3(pose)));
  const bool mirrored = glm::determinant(glm::mat3(pose)) < 0;
  for (std::size_t i = first; i < Corners.size(); ++i) {
    Corners[i].Position = TransformPoint(pose, Corners[i].Position);
    Corners[i].Normal = glm::normalize(turn * Corners[i].Normal);
    // Mirroring turns the winding round, so two corners trade places. This waits for the third
    // corner, when both have been transformed.
    if (mirrored && i % 3 == 2) std::swap(Corners[i - 1], Corners[i]);
  }
}

namespace {

// Moves each corner of a flat, convex outline inwards, away from both edges that meet there.
std::vector<Vec3> Shrink(const std::vector<Vec3>& outline, Vec3 normal, float by) {
  const std::size_t n = outline.size();
  std::vector<Vec3> inner(n);
  for (std::size_t i = 0; i < n; ++i) {
    const Vec3 before = outline[(i + n - 1) % n], here = outline[i], after = outline[(i + 1) % n];
    const Vec3 in1 = Cross(normal, Normalized(here - before)), in2 = Cross(normal, Normalized(after - here));
    // At a square corner the dot product is 0, and the corner moves by `by` from both edges. The
    // sharper the corner, the smaller the divisor; 0.35 limits the shift below about 50 degrees,
    // where the corner would otherwise shoot across the face.
    inner[i] = here + by * (in1 + in2) / std::max(0.35f, 1 + Dot(in1, in2));
  }
  return inner;
}

float ShortestEdge(const std::vector<Vec3>& outline) {
  float shortest = 1e9f;
  for (std::size_t i = 0; i < outline.size(); ++i) {
    shortest = std::min(shortest, Distance(outline[i], outline[(i + 1) % outline.size()]));
  }
  return shortest;
}

// The gaps that shrunken faces leave between them: one along each edge of the solid, and one at each of its corners.
class Gaps {
 public:
  explicit Gaps(std::size_t corners) : tips_(corners), openCorner_(corners) {}

  // `face`: the solid's corners around it; `outline`: where they are after shrinking.
  void AddFace(const std::vector<int>& face, const std::vector<Vec3>& outline, Vec3 normal, bool isOpen);
  void Close(MeshBuilder& mesh, const Paint& paint);

 private:
  struct Tip {  // a corner of a shrunken face, at one corner of the solid
    Vec3 Point, Normal;
  };
  struct Side {  // an edge of a shrunken face, along one edge of the solid
    Vec3 From, To, Normal;
    bool Open;
  };
  static void CloseCorner(std::vector<Tip>& around, MeshBuilder& mesh, const Paint& paint);

  std::vector<std::vector<Tip>> tips_;  // by corner
  std::vector<bool> openCorner_;
  std::map<std::pair<int, int>, std::vector<Side>> sides_;  // by the corners at the edge's ends
};

void Gaps::AddFace(const std::vector<int>& face, const std::vector<Vec3>& outline, Vec3 normal, bool isOpen) {
  const std::size_t n = face.size();
  for (std::size_t i = 0; i < n; ++i) {
    int a = face[i], b = face[(i + 1) % n];
    Vec3 from = outline[i], to = outline[(i + 1) % n];
    tips_[a].push_back({from, normal});
    if (isOpen) openCorner_[a] = true;
    // Neighbouring faces pass their shared edge in opposite directions. With the lower corner
    // first, both land under one key and run the same way: 5 to 2 is kept as 2 to 5.
    if (a > b) {
      std::swap(a, b);
      std::swap(from, to);
    }
    sides_[{a, b}].push_back({from, to, normal, isOpen});
  }
}

void Gaps::Close(MeshBuilder& mesh, const Paint& paint) {
  const auto edge = [&](Vec3 point, Vec3 normal) { return Corner{point, normal, paint.AtEdge(point, normal)}; };
  for (const auto& [ends, both] : sides_) {
    // An edge with a single face is a border, and an open face leaves its edges unclosed. Faces
    // that are hidden but not open still get their strips.
    if (both.size() != 2 || both[0].Open || both[1].Open) continue;
    const auto& [a, b] = std::tie(both[0], both[1]);
    mesh.Quad(edge(a.From, a.Normal), edge(a.To, a.Normal), edge(b.To, b.Normal), edge(b.From, b.Normal));
  }
  for (std::size_t c = 0; c < tips_.size(); ++c) {
    if (tips_[c].size() >= 3 && !openCorner_[c]) CloseCorner(tips_[c], mesh, paint);
  }
}

// Sorts the tips by their angle around the corner, and lays a fan of triangles between them.
void Gaps::CloseCorner(std::vector<Tip>& around, MeshBuilder& mesh, const Paint& paint) {
  Vec3 out{0}, centre{0};
  for (const Tip& tip : around) {
    out += tip.Normal;
    centre += tip.Point / static_cast<float>(around.size());
  }
  // Two axes for measuring angles around the corner. The tips must lie apart from their centre, or
  // there is no direction to normalize; so Solid skips Close when the bevel is next to nothing.
  const Vec3 across = glm::normalize(around[0].Point - centre), up = glm::cross(glm::normalize(out), across);
  const auto angle = [&](const Tip& tip) {
    return std::atan2(Dot(tip.Point - centre, up), Dot(tip.Point - centre, across));
  };
  std::sort(around.begin(), around.end(), [&](const Tip& a, const Tip& b) { return angle(a) < angle(b); });
  const auto at = [&](const Tip& tip) { return Corner{tip.Point, tip.Normal, paint.AtEdge(tip.Point, tip.Normal)}; };
  // One triangle where three faces meet, two where four do. The direction of the sort doesn't
  // matter, as Triangle sets the winding.
  for (std::size_t i = 1; i + 1 < around.size(); ++i) mesh.Triangle(at(around[0]), at(around[i]), at(around[i + 1]));
}

}  // namespace

// Corners are transformed before anything is measured, so `bevel` stays in metres however the pose
// scales the hull.
void MeshBuilder::Solid(const Hull& hull, const Mat4& pose, float bevel, const Paint& paint) {
  std::vector<Vec3> points;
  Vec3 middle{0};
  for (const Vec3 corner : hull.Corners) {
    points.push_back(TransformPoint(pose, corner));
    middle += points.back() / static_cast<float>(hull.Corners.size());
  }
  for (const auto& face : hull.Faces) {
    std::vector<Vec3> outline;
    for (const int corner : face) outline.push_back(points[corner]);
    // The faces share one bevel, limited by the shortest edge of the whole solid, so that their
    // strips meet. With a shortest edge of 0.3 m it is at most 0.099 m.
    bevel = std::min(bevel, ShortestEdge(outline) * 0.33f);
  }

  Gaps gaps(points.size());
  for (std::size_t f = 0; f < hull.Faces.size(); ++f) {
    std::vector<int> face = hull.Faces[f];
    const std::size_t n = face.size();
    Vec3 normal{0}, centre{0};
    for (std::size_t i = 0; i < n; ++i) {
      normal += glm::cross(points[face[i]], points[face[(i + 1) % n]]);
      centre += points[face[i]] / static_cast<float>(n);
    }
    normal = glm::normalize(normal);
    // A hull may list a face either way round, and a mirroring pose flips it. Shrink needs it
    // counterclockwise from outside, or the outline would grow.
    if (Dot(normal, centre - middle) < 0) {
      std::reverse(face.begin(), face.end());
      normal = -normal;
    }
    std::vector<Vec3> outline;
    for (const int corner : face) outline.push_back(points[corner]);
    outline = Shrink(outline, normal, bevel);
    const Hull::Hiding hiding = hull.Hidden.empty() ? Hull::Seen : hull.Hidden[f];
    // Hidden faces are added too, since the strips of their neighbours need a second side.
    gaps.AddFace(face, outline, normal, hiding == Hull::Open);
    if (hiding == Hull::Seen) Face(std::move(outline), normal, paint);
  }
  if (bevel >= 1e-4f) gaps.Close(*this, paint);
}

void MeshBuilder::Face(std::vector<Vec3> outline, Vec3 normal, const Paint& paint) {
  const std::size_t n = outline.size();
  const auto corner = [&](Vec3 point) { return Corner{point, normal, paint.At(point, normal)}; };
  // The strip takes at most 0.3 of the shortest edge: a Ring of 0.1 m on an edge of 0.2 m becomes
  // 0.06 m.
  if (paint.Ring > 0) {
    const std::vector<Vec3> inner = Shrink(outline, normal, std::min(paint.Ring, ShortestEdge(outline) * 0.3f));
    for (std::size_t i = 0; i < n; ++i) {
      const std::size_t next = (i + 1) % n;
      Quad(corner(outline[i]), corner(outline[next]), corner(inner[next]), corner(inner[i]));
    }
    outline = inner;
  }
  for (std::size_t i = 1; i + 1 < n; ++i) Triangle(corner(outline[0]), corner(outline[i]), corner(outline[i + 1]));
}

namespace {

struct Sphere {
  std::vector<Vec3> Points;
  std::vector<std::array<int, 3>> Faces;

  void Split() {
    std::map<std::pair<int, int>, int> middles;
    // The two triangles at an edge share its middle, whichever way they name it. With two copies,
    // Ball would shift them differently and tear the seam open.
    const auto middle = [&](int a, int b) {
      const auto [found, fresh] = middles.try_emplace(std::minmax(a, b), static_cast<int>(Points.size()));
      if (fresh) Points.push_back(glm::normalize(Points[a] + Points[b]));
      return found->second;
    };
    std::vector<std::array<int, 3>> smaller;
    for (const auto& [a, b, c] : Faces) {
      const int ab = middle(a, b), bc = middle(b, c), ca = middle(c, a);
      smaller.insert(smaller.end(), {{a, ab, ca}, {b, bc, ab}, {c, ca, bc}, {ab, bc, ca}});
    }
    Faces = std::move(smaller);
  }
};

Sphere Octahedron() {
  return {{{1, 0, 0}, {-1, 0, 0}, {0, 1, 0}, {0, -1, 0}, {0, 0, 1}, {0, 0, -1}},
          {{0, 2, 4}, {4, 2, 1}, {1, 2, 5}, {5, 2, 0}, {0, 4, 3}, {4, 1, 3}, {1, 5, 3}, {5, 0, 3}}};
}

Sphere Icosahedron() {
  const float t = 1.618034f;
  Sphere sphere{{{-1, t, 0},
                 {1, t, 0},
                 {-1, -t, 0},
                 {1, -t, 0},
                 {0, -1, t},
                 {0, 1, t},
                 {0, -1, -t},
                 {0, 1, -t},
                 {t, 0, -1},
                 {t, 0, 1},
                 {-t, 0, -1},
                 {-t, 0, 1}},
                {{0, 11, 5},  {0, 5, 1},  {0, 1, 7},  {0, 7, 10}, {0, 10, 11}, {1, 5, 9}, {5, 11, 4},
                 {11, 10, 2}, {10, 7, 6}, {7, 1, 8},  {3, 9, 4},  {3, 4, 2},   {3, 2, 6}, {3, 6, 8},
                 {3, 8, 9},   {4, 9, 5},  {2, 4, 11}, {6, 2, 10}, {8, 6, 7},   {9, 8, 1}}};
  for (Vec3& point : sphere.Points) point = glm::normalize(point);
  return sphere;
}

}  // namespace

void MeshBuilder::Ball(const Mat4& pose, int detail, float rough, float soft, std::uint32_t seed, const Paint& paint) {
  Sphere sphere = detail < 0 ? Octahedron() : Icosahedron();
  for (int splits = detail < 0 ? 1 : detail; splits > 0; --splits) sphere.Split();

  Dice dice(seed);
  const glm::mat3 turn = glm::transpose(glm::inverse(glm::mat3(pose)));
  std::vector<Vec3> points, normals;
  for (const Vec3 point : sphere.Points) {
    // The shift is a share of the radius: `rough` 0.1 gives 0.9 to 1.1. The normals below come
    // from the even ball, so the roughness doesn't disturb them.
    points.push_back(TransformPoint(pose, point * (1 + dice.Between(-rough, rough))));
    normals.push_back(glm::normalize(turn * point));
  }
  for (const auto& face : sphere.Faces) {
    Vec3 flat = glm::normalize(glm::cross(points[face[1]] - points[face[0]], points[face[2]] - points[face[0]]));
    if (Dot(flat, normals[face[0]] + normals[face[1]] + normals[face[2]]) < 0) flat = -flat;
    const auto corner = [&](int i) {
      const Vec3 normal = glm::normalize(glm::mix(flat, normals[i], soft));
      return Corner{points[i], normal, paint.At(points[i], normal)};
    };
    Triangle(corner(face[0]), corner(face[1]), corner(face[2]));
  }
}

void MeshBuilder::Body(const std::vector<Ring>& rings, int sides, float soft, bool closeFirst, bool closeLast,
                       float turn) {
  const auto point = [&](std::size_t ring, int i) {
    const float angle = 2 * Pi * (static_cast<float>(i) + turn) / static_cast<float>(sides);
    const Ring& r = rings[ring];
    return r.Centre + r.AxisX * std::sin(angle) + r.AxisZ * std::cos(angle);
  };
  for (std::size_t k = 0; k + 1 < rings.size(); ++k) {
    const Vec3 core = (rings[k].Centre + rings[k + 1].Centre) * 0.5f;
    for (int i = 0; i < sides; ++i) {
      const Vec3 a = point(k, i), b = point(k, i + 1), c = point(k + 1, i + 1), d = point(k + 1, i);
      // The product of the diagonals still gives a normal when one ring is a point and the quad is
      // really a triangle. When both rings are points, the quad is skipped.
      Vec3 flat = glm::cross(c - a, d - b);
      if (Dot(flat, flat) < 1e-12f) continue;
      flat = glm::normalize(flat);
      if (Dot(flat, (a + b + c + d) * 0.25f - core) < 0) flat = -flat;

      const auto corner = [&](std::size_t ring, int at) {
        Vec3 along{0};
        if (ring > 0) along += point(ring, at) - point(ring - 1, at);
        if (ring + 1 < rings.size()) along += point(ring + 1, at) - point(ring, at);
        Vec3 round = glm::cross(point(ring, at + 1) - point(ring, at - 1), along);
        // At a ring of no width the neighbours around it coincide, and the flat normal takes over.
        round = Dot(round, round) < 1e-12f ? flat : glm::normalize(round);
        if (Dot(round, point(ring, at) - core) < 0) round = -round;
        Corner made{point(ring, at), glm::normalize(glm::mix(flat, round, soft)), rings[ring].Colour};
        made.Joint = rings[ring].Joint;
        return made;
      };
      Quad(corner(k, i), corner(k, i + 1), corner(k + 1, i + 1), corner(k + 1, i));
    }
  }
  const auto close = [&](std::size_t ring, std::size_t inner) {
    const Vec3 out = glm::normalize(rings[ring].Centre - rings[inner].Centre);
    const auto corner = [&](int i) {
      Corner made{point(ring, i), out, rings[ring].Colour};
      made.Joint = rings[ring].Joint;
      return made;
    };
    for (int i = 1; i + 1 < sides; ++i) Triangle(corner(0), corner(i), corner(i + 1));
  };
  if (closeFirst) close(0, 1);
  if (closeLast) close(rings.size() - 1, rings.size() - 2);
}

void MeshBuilder::Limb(Vec3 from, Vec3 to, float fromRadius, float toRadius, Vec3 fromColour, Vec3 toColour,
                       int sides) {
  const Vec3 along = glm::normalize(to - from);
  // A helper axis nearly parallel to the limb would give a product close to 0, so limbs along x
  // use Up instead of Right. `from` and `to` must differ.
  const Vec3 x = glm::normalize(glm::cross(std::abs(along.x) > 0.9f ? Up : Right, along)), z = glm::cross(along, x);
  const auto ring = [&](Vec3 centre, float radius, Vec3 colour) {
    return Ring{centre, z * radius, x * radius, colour};
  };
  // The outer rings round off the ends, so the limb reaches past `from` and `to`: a radius of 0.1
  // m ends 0.065 m further out, in a ring of 0.072 m.
  Body({ring(from - along * fromRadius * 0.65f, fromRadius * 0.72f, fromColour), ring(from, fromRadius, fromColour),
        ring(to, toRadius, toColour), ring(to + along * toRadius * 0.65f, toRadius * 0.72f, toColour)},
       sides, 0.9f);
}

}  // namespace engine::baker
