#include "engine/baker/shade.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <cstring>
#include <map>
#include <numeric>
#include <unordered_map>

#include "engine/baker/cores.h"
#include "engine/rendering/sunlight.h"

namespace engine::baker {
namespace {

constexpr float Far = 30;  // metres: longer shadows reach beyond the picture anyway

// Points spread evenly over a disc of radius 1.
std::vector<Vec2> Disc(int count) {
  std::vector<Vec2> points;
  for (int i = 0; i < count; ++i) {
    const float angle = 2.399963f * static_cast<float>(i),
                radius = std::sqrt((static_cast<float>(i) + 0.5f) / static_cast<float>(count));
    points.push_back(Vec2(std::cos(angle), std::sin(angle)) * radius);
  }
  return points;
}

// Directions over the half sphere around +z, denser towards its middle, as diffuse light falls.
std::vector<Vec3> Dome(int count) {
  std::vector<Vec3> directions;
  for (const Vec2 p : Disc(count)) directions.emplace_back(p, std::sqrt(std::max(0.f, 1 - glm::dot(p, p))));
  return directions;
}

// Directions to a sun that is `width` wide, for one heading.
std::vector<Vec3> SunRays(int heading, int count, float width) {
  std::vector<Vec3> directions;
  for (const Vec2 p : Disc(count)) directions.push_back(glm::normalize(ToSunOn(heading) + Vec3(p.x, 0, p.y) * width));
  return directions;
}

// The share of `count` rays that are free. Tries a few of them first: where these agree, so do the others.
template <class Free>
float PartFree(int count, Free free) {
  int probes = 0, open = 0;
  for (int i = count - 1; i >= 0; i -= std::max(count / 6, 1), ++probes) open += free(i);  // the outermost are the last
  if (open == 0 || open == probes) return open ? 1 : 0;
  open = 0;
  for (int i = 0; i < count; ++i) open += free(i);
  return static_cast<float>(open) / static_cast<float>(count);
}

struct Place {  // corners at the same place with the same normal have the same shade
  std::array<float, 6> Numbers;
  explicit Place(const Corner& c)
      : Numbers{c.Position.x, c.Position.y, c.Position.z, c.Normal.x, c.Normal.y, c.Normal.z} {}
  bool operator==(const Place&) const = default;
  struct Hash {
    std::size_t operator()(const Place& place) const {
      std::uint64_t hash = 1469598103934665603ull;
      for (const float number : place.Numbers) hash = (hash ^ std::bit_cast<std::uint32_t>(number)) * 1099511628211ull;
      return hash ^ hash >> 29;
    }
  };
};

class Shader {
 public:
  Shader(const RayTree& around, const ShadeSettings& settings)
      : around_(around), settings_(settings), dome_(Dome(settings.Rays)) {
    for (int heading = 0; heading < 4; ++heading) sun_[heading] = SunRays(heading, 12, 0.07f);
  }

  void Bake(Corner& corner, Vec3 middleOfFace) const {
    const Vec3 side = glm::normalize(glm::cross(std::abs(corner.Normal.y) > 0.9f ? Right : Up, corner.Normal));
    const Vec3 up = glm::cross(corner.Normal, side);
    const Vec3 start = corner.Position + corner.Normal * settings_.Lift;
    float open = 0;
    int inside = 0;
    for (const Vec3 d : dome_) {
      const auto hit = around_.Nearest(start, side * d.x + up * d.y + corner.Normal * d.z, settings_.Reach);
      open += hit.Distance / settings_.Reach;
      inside += hit.Behind;
    }
    const float rays = static_cast<float>(dome_.size());
    corner.Shade = std::clamp(1 - settings_.Strength * (1 - open / rays), 0.25f, 1.f);
    corner.Buried = static_cast<float>(inside) > rays * 0.7f;
    if (settings_.Sun) BakeSun(corner, middleOfFace);
    if (corner.OnFloor) {  // floors get their shade from the shadow sheet
      corner.Shade = 1;
      corner.Sun = Vec4(1);
    }
  }

  // True if the face lies inside other solids: at least 80 % of the rays from its middle hit them from behind.
  bool Buried(Vec3 middle, Vec3 normal) const {
    int inside = 0;
    for (const Vec3 d : dome_) {
      const Vec3 out = Dot(d, normal) < 0 ? -d : d;
      inside += around_.Nearest(middle + normal * settings_.Lift, out, settings_.Reach).Behind;
    }
    return static_cast<float>(inside) >= static_cast<float>(dome_.size()) * 0.8f;
  }

 private:
  void BakeSun(Corner& corner, Vec3 middleOfFace) const {
    // Starts a little inside the face, so that one neighbour does not darken the whole corner.
    const Vec3 inwards = middleOfFace - corner.Position;
    const Vec3 start = corner.Position + inwards * std::min(0.35f, 0.3f / std::max(Length(inwards), 1e-4f)) +
                       corner.Normal * settings_.Lift * 1.5f;
    for (int heading = 0; heading < 4; ++heading) {
      if (Dot(corner.Normal, ToSunOn(heading)) < -0.2f) continue;
      const std::vector<Vec3>& rays = sun_[heading];
      corner.Sun[heading] =
          PartFree(static_cast<int>(rays.size()), [&](int i) { return around_.Free(start, rays[i], Far); });
    }
  }

  const RayTree& around_;
  const ShadeSettings settings_;
  const std::vector<Vec3> dome_;
  std::array<std::vector<Vec3>, 4> sun_;
};

}  // namespace

void BakeShade(MeshBuilder& mesh, const RayTree& around, const ShadeSettings& settings) {
  const Shader shader(around, settings);
  OnAllCores([&](unsigned worker, unsigned workers) {
    std::unordered_map<Place, const Corner*, Place::Hash> known;
    const std::size_t triangles = mesh.Corners.size() / 3;
    for (std::size_t t = triangles * worker / workers; t < triangles * (worker + 1) / workers; ++t) {
      Corner* const face = &mesh.Corners[t * 3];
      const Vec3 middle = (face[0].Position + face[1].Position + face[2].Position) / 3.f;
      for (int i = 0; i < 3; ++i) {
        const auto [same, fresh] = known.try_emplace(Place(face[i]), &face[i]);
        if (fresh) {
          shader.Bake(face[i], middle);
        } else {
          face[i].Shade = same->second->Shade;
          face[i].Sun = same->second->Sun;
          face[i].Buried = same->second->Buried;
        }
      }
    }
    // A pass of its own, because the loop above copies Buried from corner to corner, and this one changes it.
    for (std::size_t t = triangles * worker / workers; t < triangles * (worker + 1) / workers; ++t) {
      Corner* const face = &mesh.Corners[t * 3];
      if (!(face[0].Buried && face[1].Buried && face[2].Buried)) continue;
      const Vec3 middle = (face[0].Position + face[1].Position + face[2].Position) / 3.f;
      if (face[0].OnFloor || !shader.Buried(middle, face[0].Normal)) face[0].Buried = false;
    }
  });
}

void FindBuriedByJoint(MeshBuilder& mesh, const ShadeSettings& settings) {
  std::map<int, std::vector<std::size_t>> triangles;  // by joint
  for (std::size_t i = 0; i < mesh.Corners.size(); i += 3) triangles[mesh.Corners[i].Joint].push_back(i);
  for (const auto& [joint, places] : triangles) {
    MeshBuilder part;
    std::vector<Vec3> positions;
    for (const std::size_t i : places) {
      part.Corners.insert(part.Corners.end(), &mesh.Corners[i], &mesh.Corners[i] + 3);
      for (int k = 0; k < 3; ++k) positions.push_back(mesh.Corners[i + k].Position);
    }
    BakeShade(part, RayTree(std::move(positions)), settings);
    for (std::size_t k = 0; k < part.Corners.size(); ++k)
      mesh.Corners[places[k / 3] + k % 3].Buried = part.Corners[k].Buried;
  }
}

namespace {

// Whether any part of a triangle is visible from one of these eyes, past the other parts of its own model.
class Sight {
 public:
  explicit Sight(const MeshBuilder& mesh) : solid_(Seen(mesh)) {}

  // An eye's z is relative to the triangle, along the road.
  bool Reaches(const Corner* face, const std::vector<Vec3>& eyes) const {
    const Vec3 a = face[0].Position, b = face[1].Position - a, c = face[2].Position - a, out = glm::cross(b, c);
    const float longest = std::max({Length(b), Length(c), Length(b - c)});
    const int steps = std::clamp(static_cast<int>(longest / Fineness), 2, 10);
    const auto share = [&](int step) { return 0.002f + 0.994f * static_cast<float>(step) / static_cast<float>(steps); };
    for (const Vec3 eye : eyes) {
      const Vec3 there(eye.x, eye.y, a.z + (b.z + c.z) / 3 + eye.z);
      if (Dot(out, there - a) <= 0) continue;
      for (int i = 0; i <= steps; ++i) {
        for (int k = 0; k <= steps - i; ++k) {
          if (Free(a + b * share(i) + c * share(k), there)) return true;
        }
      }
    }
    return false;
  }

 private:
  static constexpr float Fineness = 0.2f;  // metres between the points of the triangle that are tried
  static std::vector<Vec3> Seen(const MeshBuilder& mesh) {
    std::vector<Vec3> corners;
    for (const Corner& corner : mesh.Corners) {
      if (!corner.Unseen) corners.push_back(corner.Position);
    }
    return corners;
  }
  // Faces that look away from the eye are not drawn, so they hide nothing.
  bool Free(Vec3 point, Vec3 eye) const {
    const Vec3 way = glm::normalize(eye - point);
    for (float left = Length(eye - point); left > 0;) {
      const auto hit = solid_.Nearest(point, way, left);
      if (hit.Distance >= left) return true;
      if (hit.Behind) return false;
      point += way * hit.Distance;
      left -= hit.Distance;
    }
    return true;
  }

  const RayTree solid_;
};

}  // namespace

void RemoveUnseen(MeshBuilder& mesh, SeenFrom from, float roadMiddle, bool hidesItself) {
  // Eyes on the road and beside it. Their z is relative to the triangle, along the road.
  std::vector<Vec3> onRoad, aside, around;
  for (const float back : {2.f, 6.f, 14.f, 40.f, 90.f}) {
    for (const float x : {-3.f, 3.f}) onRoad.emplace_back(roadMiddle + x, 4.8f, -back);
    for (const float x : {-3.f, 3.f, 0.f}) {
      for (const float height : {4.8f, 7.f, 3.f}) around.emplace_back(roadMiddle + x, height, -back);
    }
    for (const float x : {-6.f, 6.f}) around.emplace_back(roadMiddle + x, 4.8f, -back);  // for models on an outer lane
  }
  for (const float back : {-10.f, 5.f, 30.f}) {
    for (const float x : {-50.f, -14.f, 14.f, 50.f}) aside.emplace_back(roadMiddle + x, 4.8f, -back);
  }
  const auto faces = [](const Corner* face, const std::vector<Vec3>& eyes) {
    const Vec3 a = face[0].Position, b = face[1].Position, c = face[2].Position;
    const Vec3 normal = glm::cross(b - a, c - a), middle = (a + b + c) / 3.f;
    return std::any_of(eyes.begin(), eyes.end(),
                       [&](Vec3 eye) { return Dot(normal, Vec3(eye.x, eye.y, middle.z + eye.z) - middle) > 0; });
  };
  if (from == SeenFrom::Road) {
    const Sight sight(mesh);
    OnAllCores([&](unsigned worker, unsigned workers) {
      for (std::size_t i = worker * 3; i < mesh.Corners.size(); i += workers * 3) {
        Corner* const face = &mesh.Corners[i];
        // The bed of a floor is visible between the slabs, so surfaces of a floor are not tested for being hidden by
        // others.
        const bool bare = !hidesItself || face[0].Unseen || face[0].OnFloor;
        face[0].Aside = !faces(face, onRoad) || !(bare || sight.Reaches(face, around));
      }
    });
  }
  const auto seen = [&](Corner* face) {
    if (face[0].Unseen || (face[0].Buried && face[1].Buried && face[2].Buried)) return false;
    if (from == SeenFrom::Road) return !face[0].Aside || faces(face, aside);
    const Vec3 normal = glm::cross(face[1].Position - face[0].Position, face[2].Position - face[0].Position);
    return from == SeenFrom::Inside || normal.y > -0.9f * Length(normal) || face[0].Position.y > 5;
  };
  std::vector<Corner> kept;
  for (std::size_t i = 0; i < mesh.Corners.size(); i += 3) {
    if (seen(&mesh.Corners[i])) kept.insert(kept.end(), &mesh.Corners[i], &mesh.Corners[i] + 3);
  }
  mesh.Corners = std::move(kept);
}

Picture BakeShadowSheet(const RayTree& standing, const RayTree* floor, Rect area, float texel) {
  Picture sheet(static_cast<int>(std::lround(area.Width() / texel)),
                static_cast<int>(std::lround(area.Height() / texel)));
  constexpr int Rays = 24;
  const std::vector<Vec3> dome = Dome(Rays);
  const std::vector<Vec2> disc = Disc(Rays);
  std::array<std::vector<Vec3>, 4> sun;
  for (int heading = 0; heading < 4; ++heading) sun[heading] = SunRays(heading, Rays, 0.022f);

  OnAllCores([&](unsigned worker, unsigned workers) {
    for (int y = static_cast<int>(worker); y < sheet.Height; y += static_cast<int>(workers)) {
      for (int x = 0; x < sheet.Width; ++x) {
        const Vec2 at = area.Min + (Vec2(x, y) + 0.5f) * texel;
        const Vec3 ground(at.x, 0.03f, at.y);
        if (floor && floor->Free(ground + Up * 0.1f, -Up, 0.5f)) continue;
        const auto closedBy = [&](Vec3 d) {
          return 1 - standing.Nearest(ground, {d.x, d.z, d.y}, 1.5f).Distance / 1.5f;
        };
        float closed = 0;
        for (int i = Rays - 1; i >= 0; i -= 3) closed += closedBy(dome[i]);
        if (closed > 0)
          closed = std::accumulate(dome.begin(), dome.end(), 0.f, [&](float sum, Vec3 d) { return sum + closedBy(d); });
        for (int heading = 0; heading < 4; ++heading) {
          const float free = PartFree(Rays, [&](int i) {
            return standing.Free(ground + Vec3(disc[i].x, 0, disc[i].y) * 0.05f, sun[heading][i], Far);
          });
          const float light = free * (1 - 0.75f * closed / Rays);
          sheet.At(x, y)[heading] = static_cast<std::uint8_t>(std::lround((1 - light) * 255));
        }
      }
    }
  });
  return sheet;
}

}  // namespace engine::baker
