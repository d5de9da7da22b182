/*
 * Searches the road around a wished spot for one where a camera behind the runner has level ground
 * below it and a clear view of him. Rays cast downwards find the ground; after that, lines from
 * the eye to five points of the body are tested against the triangles of the meshes drawn nearby.
 * The cheap ray casts come first, and the triangles are tested only for spots that pass them. The
 * first spot that passes everything wins.
 */
#include "game/run/flow/place_for_result.h"

#include <algorithm>
#include <array>
#include <optional>
#include <vector>

#include "engine/physics/queries.h"
#include "engine/rendering/mesh.h"
#include "engine/rendering/mesh_renderer.h"
#include "game/layer_masks.h"
#include "game/runner_pawn_collidable.h"
#include "game/track/blueprints/track_segment.h"

namespace Vantor {

// Möller-Trumbore: whether the line from `from` to `from + way` cuts the triangle.
static bool Crosses(Vec3 from, Vec3 way, Vec3 a, Vec3 b, Vec3 c) {
  const Vec3 ab = b - a, ac = c - a, p = Cross(way, ac);
  const float volume = Dot(ab, p);
  // The volume is near 0 if the line runs parallel to the triangle or the triangle has no area.
  // Dividing by it would give useless shares.
  if (std::abs(volume) < 1e-8f) return false;
  const Vec3 t = from - a, q = Cross(t, ab);
  // u and v place the hit within the triangle; share places it on the line, 0 at `from` and 1 at
  // the far end. A sign behind the runner gives a share above 1 and hides nothing.
  const float u = Dot(t, p) / volume, v = Dot(way, q) / volume, share = Dot(ac, q) / volume;
  return u >= 0 && v >= 0 && u + v <= 1 && share >= 0 && share <= 1;
}

static bool Crosses(const Mesh& mesh, Vec3 from, Vec3 to) {
  // Both points must be in the mesh's own space, like its bounds. This test spares the walk
  // through the triangles for meshes far from the line.
  if (!Bounds::Between(glm::min(from, to), glm::max(from, to)).Overlaps(mesh.Bounds())) return false;
  const engine::MeshGeometry& shape = mesh.Geometry();
  const auto corner = [&](std::size_t index) { return shape.Vertices[shape.Indices[index]].Position; };
  const auto crosses = [&](std::size_t first, std::size_t count) {
    // An incomplete triangle at the end is left out: with 7 indices from 0, i takes 0 and 3, but
    // not 6.
    for (std::size_t i = first; i + 2 < first + count; i += 3) {
      if (Crosses(from, to - from, corner(i), corner(i + 1), corner(i + 2))) return true;
    }
    return false;
  };
  if (shape.Pieces.empty()) return crosses(0, shape.Indices.size());
  return std::ranges::any_of(shape.Pieces, [&](const engine::MeshPiece& piece) {
    return piece.From == 0 && !piece.Shadow && crosses(piece.FirstIndex, piece.IndexCount);
  });
}

bool IsHiddenByRoad(const TrackSegment& stretch, Vec3 feet, Vec3 eye) {
  // Level and at right angles to the view, 0.45 metres long. The eye must not be straight above
  // the feet, since the cross product would then have no direction.
  const Vec3 aside = Normalized(Cross(Up, eye - feet)) * 0.45f;
  const std::array<Vec3, 5> body = {feet + Up * 0.5f, feet + Up, feet + Up * 1.7f, feet + Up + aside,
                                    feet + Up - aside};
  // The line to the camera may reach beyond the end of this stretch, so its neighbours count too.
  std::vector<const TrackSegment*> near = {&stretch};
  for (const auto* const neighbours : {&stretch.PreviousSegments(), &stretch.NextSegments()}) {
    for (const Ref<TrackSegment>& neighbour : *neighbours) {
      if (neighbour) near.push_back(neighbour.Get());
    }
  }
  std::vector<engine::MeshRenderer*> drawn;
  for (const TrackSegment* const part : near) {
    for (const Ref<SceneObject>& look : part->GetLookGameObjects()) {
      // AfterRunCameras hides objects that react to the runner.
      if (!look || look->FindInChildren<IRunnerPawnCollidable>()) continue;
      look->FindAllInChildren(drawn);
    }
  }
  return std::ranges::any_of(drawn, [&](const engine::MeshRenderer* one) {
    return one->Mesh && std::ranges::any_of(body, [&](Vec3 point) {
             // Moving two points into the space of each mesh is far cheaper than moving its
             // vertices out, and a straight line stays straight.
             return Crosses(*one->Mesh, one->Owner().LocalPoint(eye), one->Owner().LocalPoint(point));
           });
  });
}

static std::optional<Vec3> GroundAt(Vec3 place) {
  // Starts 1 metre above the place and reaches 2 metres below it.
  const auto hit = RayCast(place + Up, -Up, 3, LayerMasks::Ground, Triggers::Ignore);
  if (!hit.Collider) return std::nullopt;
  return hit.Point;
}

// Between camera and runner a hole, or steps, would fill the lower half of the picture in portrait.
static bool IsLevelBehind(Vec3 feet, Vec3 ahead, float metres) {
  constexpr float Step = 2;  // metres; no hole is shorter
  // With 7 metres, the ground is tested 7, 5, 3 and 1 metres behind the feet. The feet themselves
  // are left to the caller.
  for (; metres > 0; metres -= Step) {
    const auto ground = GroundAt(feet - ahead * metres);
    if (!ground || std::abs(ground->y - feet.y) > 0.1f) return false;
  }
  return true;
}

Vec3 PlaceForResult(const TrackSegment* stretch, Vec3 place, Vec3 ahead, float behind, float above) {
  constexpr int Farthest = 14;  // metres, forth and back
  std::optional<Vec3> withRoad;
  for (int i = 0; i <= 2 * Farthest; ++i) {
    // Looks ahead first: i from 0 to 14 gives 0 to 14 metres, then 15 to 28 gives -1 to -14.
    const auto metres = static_cast<float>(i <= Farthest ? i : Farthest - i);
    const auto feet = GroundAt(place + ahead * metres);
    if (!feet || !GroundAt(*feet - ahead * (behind + 1))) continue;
    // The first spot with ground at both ends is kept in case no spot passes the stricter tests.
    if (!withRoad) withRoad = feet;
    if (!IsLevelBehind(*feet, ahead, behind + 1)) continue;
    if (!stretch || !IsHiddenByRoad(*stretch, *feet, *feet - ahead * behind + Up * above)) return *feet;
  }
  return withRoad.value_or(place);
}

}  // namespace Vantor
