#include "engine/physics/convex.h"

#include <algorithm>
#include <cmath>
#include <glm/geometric.hpp>
#include <glm/matrix.hpp>

namespace engine {

Point Convex::FarthestCoreTowards(Point direction) const {
  const Point local = direction * Arms;
  if (Points.empty()) {
    return Centre + Arms * Point(std::copysign(1, local.x), std::copysign(1, local.y), std::copysign(1, local.z));
  }
  const Vec3* farthest = &Points[0];
  double most = glm::dot(Point(*farthest), local);
  for (const Vec3& point : Points) {
    if (const double along = glm::dot(Point(point), local); along > most) {
      most = along;
      farthest = &point;
    }
  }
  return Centre + Arms * Point(*farthest);
}

Bounds Convex::Box() const {
  Point min, max;
  for (int i = 0; i < 3; ++i) {
    Point axis(0);
    axis[i] = 1;
    max[i] = FarthestCoreTowards(axis)[i] + Radius;
    min[i] = FarthestCoreTowards(-axis)[i] - Radius;
  }
  return Bounds::Between(Vec3(min), Vec3(max));
}

namespace {

// Up to four differences between points of the two cores, whose hull comes nearer to the origin with every corner added.
struct Simplex {
  struct Corner {
    Point Difference, OnSecond;
    double Weight;
  };
  Corner Corners[4];
  int Count = 0;

  Point Nearest{0};
  double NearestSquared = INFINITY;

  bool Has(Point difference) const {
    return std::any_of(Corners, Corners + Count, [=](const Corner& c) { return c.Difference == difference; });
  }

  // Finds the point of the hull nearest to the origin and drops the corners that do not hold it. It always lies on a face that
  // has the newest corner: try them all. False when the newest brings it no nearer.
  bool Add(Point difference, Point onSecond) {
    Corners[Count++] = {difference, onSecond, 0};
    const int newest = Count - 1, others = newest;
    Simplex best = *this;
    bool nearer = false;
    for (int set = 0; set < 1 << others; ++set) {
      Simplex face;
      face.Corners[face.Count++] = Corners[newest];
      for (int i = 0; i < others; ++i) {
        if (set >> i & 1) face.Corners[face.Count++] = Corners[i];
      }
      if (!face.Project() || face.NearestSquared >= best.NearestSquared) continue;
      best = face;
      nearer = true;
    }
    *this = best;
    return nearer;
  }

  // The point of the face's plane that is nearest to the origin, as weights of the corners. False when it is outside the face.
  bool Project() {
    const Point a = Corners[0].Difference, b = Corners[1].Difference, c = Corners[2].Difference, d = Corners[3].Difference;
    if (Count == 1) {
      Corners[0].Weight = 1;
      Nearest = a;
    } else if (Count == 2) {
      const Point edge = b - a;
      const double t = -glm::dot(a, edge) / glm::dot(edge, edge);
      if (!(t >= 0 && t <= 1)) return false;
      Corners[0].Weight = 1 - t;
      Corners[1].Weight = t;
      Nearest = a + edge * t;
    } else if (Count == 3) {
      const Point normal = glm::cross(b - a, c - a);
      const double size = glm::dot(normal, normal);
      Corners[0].Weight = glm::dot(normal, glm::cross(b, c)) / size;
      Corners[1].Weight = glm::dot(normal, glm::cross(c, a)) / size;
      Corners[2].Weight = glm::dot(normal, glm::cross(a, b)) / size;
      if (!(Corners[0].Weight >= 0 && Corners[1].Weight >= 0 && Corners[2].Weight >= 0)) return false;
      Nearest = normal * (glm::dot(a, normal) / size);
    } else {
      const double volume = glm::dot(b - a, glm::cross(c - a, d - a));
      const double inA = glm::dot(b, glm::cross(c, d)) / volume, inB = -glm::dot(a, glm::cross(c, d)) / volume,
                   inC = glm::dot(a, glm::cross(b, d)) / volume, inD = -glm::dot(a, glm::cross(b, c)) / volume;
      if (!(inA >= 0 && inB >= 0 && inC >= 0 && inD >= 0)) return false;
      Nearest = Point(0);
    }
    NearestSquared = glm::dot(Nearest, Nearest);
    return true;
  }
};

}  // namespace

// After Gilbert, Johnson and Keerthi: the cores are as far apart as the origin is from the set of their differences.
Gap GapBetween(const Convex& first, const Convex& second) {
  Simplex simplex;
  Point towards = second.Centre - first.Centre;
  for (int i = 0; i < 64; ++i) {
    const Point onSecond = second.FarthestCoreTowards(-towards);
    const Point difference = first.FarthestCoreTowards(towards) - onSecond;
    const double reached = simplex.NearestSquared;
    if (reached < INFINITY && reached - glm::dot(simplex.Nearest, difference) <= reached * 1e-14) break;
    if (simplex.Has(difference) || !simplex.Add(difference, onSecond)) break;
    if (simplex.NearestSquared < 1e-20) return {-INFINITY};
    towards = -simplex.Nearest;
  }
  const double apart = std::sqrt(simplex.NearestSquared);
  Gap gap{apart - first.Radius - second.Radius, simplex.Nearest / apart};
  for (int i = 0; i < simplex.Count; ++i) gap.On += simplex.Corners[i].OnSecond * simplex.Corners[i].Weight;
  gap.On += gap.Normal * second.Radius;
  return gap;
}

Point NearestPoint(const Convex& solid, Point to) {
  const Gap gap = GapBetween({.Centre = to}, solid);
  return gap.Distance > 0 ? gap.On : to;
}

// How deep the cores are in each other is unknown, so no solid may be thinner than what counts as touching.
static double Touching(const Convex& first, const Convex& second) {
  return std::min(TouchDepth, (first.Radius + second.Radius) / 2);
}

Convex WithSkin(Convex solid) {
  static constexpr double Skin = 2 * TouchDepth;
  if (solid.Radius >= Skin) return solid;
  for (int i = 0; i < 3 && solid.Points.empty(); ++i) {
    const double length = glm::length(solid.Arms[i]);
    if (length > 0) solid.Arms[i] *= std::max(length - Skin, 0.0) / length;
  }
  solid.Radius += Skin;
  return solid;
}

bool Overlap(const Convex& first, const Convex& second) {
  return GapBetween(first, second).Distance < -Touching(first, second);
}

std::optional<Meeting> Sweep(const Convex& moving, Point direction, double distance, const Convex& still) {
  static constexpr double Exact = 1e-10;
  Convex at = moving;
  double gone = 0;
  // The gap closes ever more slowly, if at all: going as far as its present speed asks never goes too far.
  const auto advance = [&](Gap& gap, double until, double most) {
    for (int i = 0; gap.Distance > until + Exact; ++i) {
      const double speed = -glm::dot(gap.Normal, direction);
      if (i == 64 || speed < 1e-9) return false;
      gone += (gap.Distance - until) / speed;
      if (gone > most) return false;
      at.Centre = moving.Centre + direction * gone;
      gap = GapBetween(at, still);
    }
    return true;
  };

  const double touching = Touching(moving, still);
  Gap gap = GapBetween(at, still);
  if (gap.Distance < -touching) {
    return Meeting{0, -direction, std::isinf(gap.Distance) ? NearestPoint(still, moving.Centre) : gap.On};
  }
  if (!advance(gap, 0, distance)) return {};
  const Meeting meeting{std::max(gone, 1e-6), gap.Normal, gap.On};
  if (!advance(gap, -touching, distance + 0.01)) return {};
  return meeting;
}

}  // namespace engine
