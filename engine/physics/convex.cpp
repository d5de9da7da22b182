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

// The simplex: up to four points of the cores' Minkowski difference. Each point added brings its hull nearer to the
// origin.
class Simplex {
 public:
  Point Nearest{0};  // point of the hull
  double NearestSquared = INFINITY;

  // Adds a point and drops the corners that the nearest point does not need. False when the hull comes no nearer to the
  // origin.
  bool Add(Point difference, Point onSecond) {
    for (int i = 0; i < count_; ++i) {
      if (differences_[i] == difference) return false;
    }
    differences_[count_] = difference;
    onSecond_[count_] = onSecond;
    // The nearest point lies on a face with the newest corner: tries all of these.
    Face best{.Squared = NearestSquared};
    for (int others = 0; others < 1 << count_; ++others) {
      Face face;
      for (int i = 0; i <= count_; ++i) {
        if (others >> i & 1 || i == count_) face.Corners[face.Count++] = i;
      }
      if (Project(face) && face.Squared < best.Squared) best = face;
    }
    if (best.Count == 0) return false;
    for (int i = 0; i < best.Count; ++i) {
      differences_[i] = differences_[best.Corners[i]];
      onSecond_[i] = onSecond_[best.Corners[i]];
      weights_[i] = best.Weights[i];
    }
    count_ = best.Count;
    Nearest = best.Nearest;
    NearestSquared = best.Squared;
    return true;
  }

  Point OnSecond() const {
    Point on(0);
    for (int i = 0; i < count_; ++i) on += onSecond_[i] * weights_[i];
    return on;
  }

 private:
  struct Face {
    int Corners[4], Count = 0;
    double Weights[4];
    Point Nearest{0};
    double Squared = INFINITY;
  };

  // The point of the face's plane that is nearest to the origin, as weights of its corners. False when it is beside the
  // face.
  bool Project(Face& face) const {
    const Point a = differences_[face.Corners[0]];
    double* weights = face.Weights;
    if (face.Count == 1) {
      weights[0] = 1;
      face.Nearest = a;
    } else if (face.Count == 2) {
      const Point edge = differences_[face.Corners[1]] - a;
      weights[1] = -glm::dot(a, edge) / glm::dot(edge, edge);
      weights[0] = 1 - weights[1];
      face.Nearest = a + edge * weights[1];
    } else {
      const Point b = differences_[face.Corners[1]], c = differences_[face.Corners[2]];
      const Point normal = glm::cross(b - a, c - a);
      if (face.Count == 3) {
        const double size = glm::dot(normal, normal);
        weights[0] = glm::dot(normal, glm::cross(b, c)) / size;
        weights[1] = glm::dot(normal, glm::cross(c, a)) / size;
        weights[2] = 1 - weights[0] - weights[1];
        face.Nearest = normal * (glm::dot(a, normal) / size);
      } else {
        const Point d = differences_[face.Corners[3]];
        const double volume = glm::dot(d - a, normal);
        weights[0] = glm::dot(d, glm::cross(b, c)) / volume;
        weights[1] = glm::dot(d, glm::cross(c, a)) / volume;
        weights[2] = glm::dot(d, glm::cross(a, b)) / volume;
        weights[3] = 1 - weights[0] - weights[1] - weights[2];
        face.Nearest = Point(0);
      }
    }
    for (int i = 0; i < face.Count; ++i) {
      if (!(weights[i] >= 0)) return false;
    }
    face.Squared = glm::dot(face.Nearest, face.Nearest);
    return true;
  }

  Point differences_[4], onSecond_[4];
  double weights_[4];
  int count_ = 0;
};

}  // namespace

// The GJK algorithm: the distance between the cores is that of the origin from their Minkowski difference.
Gap GapBetween(const Convex& first, const Convex& second) {
  Simplex simplex;
  Point towards = second.Centre - first.Centre;
  for (int i = 0; i < 64; ++i) {
    const Point onSecond = second.FarthestCoreTowards(-towards);
    const Point difference = first.FarthestCoreTowards(towards) - onSecond;
    const double reached = simplex.NearestSquared;
    if (reached < INFINITY && reached - glm::dot(simplex.Nearest, difference) <= reached * 1e-14) break;
    if (!simplex.Add(difference, onSecond)) break;
    if (simplex.NearestSquared < 1e-20) return {-INFINITY};
    towards = -simplex.Nearest;
  }
  const double apart = std::sqrt(simplex.NearestSquared);
  Gap gap{apart - first.Radius - second.Radius, simplex.Nearest / apart};
  gap.On = simplex.OnSecond() + gap.Normal * second.Radius;
  return gap;
}

Point NearestPoint(const Convex& solid, Point to) {
  const Gap gap = GapBetween({.Centre = to}, solid);
  return gap.Distance > 0 ? gap.On : to;
}

// The overlap of two cores has no known depth, so the depth that still counts as touching must be less than the radii.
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
  // Conservative advancement: the gap never closes faster than now, so this step cannot go too far.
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
