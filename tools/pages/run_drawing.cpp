/*
 * Draws what the game knows of the road as coloured lines, boxes and spheres, with one static flag
 * for each kind of drawing. The debug page switches the flags, and Draw reads them and calls a
 * helper for each one that is set. Some helpers work around the runner, others on the current
 * stretch of track and those after it. They share one brush, whose colour stays until it is set
 * again, so each helper sets it before drawing.
 */
#include "tools/pages/run_drawing.h"

#include <array>

#include "engine/physics/colliders.h"
#include "engine/physics/queries.h"
#include "framework/debug/debug_visualizer.h"
#include "game/guards/enemy_director.h"
#include "game/layer_masks.h"
#include "game/runner/run/i_runner_game_lifetime.h"
#include "game/runner/runner_pawn_extension.h"
#include "game/track/blueprints/track_blueprint_instance.h"
#include "game/track/blueprints/track_segment.h"
#include "game/track/building/voxel_metrics.h"
#include "tools/pages/debug_pages.h"
#include "tools/pages/track_lane_follower.h"
#include "tools/voxels/sub_voxel_pieces.h"

namespace Vantor::Tools {

using Brush = DebugVisualizer::Brush;

static constexpr Colour White{1, 1, 1, 0.7f}, Red{1, 0.2f, 0.1f, 1}, Yellow{1, 0.85f, 0, 1}, Blue{0.2f, 0.5f, 1, 1},
    Green{0.2f, 1, 0.3f, 1}, Grey{0.6f, 0.6f, 0.6f, 0.6f}, Orange{1, 0.5f, 0, 1};

// Draws the 12 edges of a box given in local coordinates. Corners are numbered 0 to 7, and a set
// bit puts the corner on the positive side of its axis: 1 for x, 2 for y, 4 for z. The caller sets
// the colour.
static void DrawBox(Brush& brush, const Mat4& toWorld, const Bounds& box) {
  for (int corner = 0; corner < 8; ++corner) {
    const auto place = [&](int c) {  // one bit of c for each axis
      const Vec3 side{c & 1 ? 1 : -1, c & 2 ? 1 : -1, c & 4 ? 1 : -1};
      return TransformPoint(toWorld, box.Centre + side * box.Extents);
    };
    for (const int axis : {1, 2, 4}) {
      // Draws only from the negative to the positive side of an axis, so no edge comes twice.
      // Corner 5 has the bits 1 and 4, lacks 2, and so gives a single line, to corner 7.
      if (!(corner & axis)) brush.Line(place(corner), place(corner | axis));
    }
  }
}

static void DrawColliders(Brush& brush, const RunnerPawnExtension& runner) {
  static constinit std::array<ColliderRef, 256> found;  // the colliders in a box that reaches 27 m ahead
  // With a half length of 15 m around a point 12 m ahead, the box also covers 3 m behind the
  // runner's centre.
  const Vec3 middle = runner.Center() + runner.Owner().Forward() * 12.f;
  for (const ColliderRef& collider : OverlapBox(middle, {9, 6, 15}, runner.Rotation(), found, ~0u)) {
    if (!(collider->IsTrigger() ? RunDrawing::Triggers : RunDrawing::Colliders)) continue;
    const LayerMask layer = 1u << collider->Owner().Layer();
    // The trigger test comes first, so a pickup or an obstacle that is a trigger shows in blue and
    // not in the colour of its layer.
    brush.Color = collider->IsTrigger()           ? Blue
                  : layer & LayerMasks::Obstacles ? Red
                  : layer & LayerMasks::Pickups   ? Yellow
                                                  : White;
    if (const auto* const box = dynamic_cast<const BoxCollider*>(collider.Get())) {
      DrawBox(brush, box->Owner().ToWorld(), {box->Centre(), box->Size() / 2.f});
    } else {
      // Other shapes are shown by their bounds along the world's axes, which can be larger than
      // the shape itself. The bounds are in world space already, hence the identity matrix.
      DrawBox(brush, Mat4(1), collider->WorldBounds());
    }
  }
}

static void DrawLanes(Brush& brush, const RunnerPawnExtension& runner) {
  if (!runner.TrackLaneFollower()) return;
  constexpr float Step = 2, Reach = 40;  // metres
  // The copy travels ahead in place of the runner's own follower, which must not be moved by
  // drawing.
  const auto ahead = runner.TrackLaneFollower()->Copy();
  for (float metres = 0; metres < Reach; metres += Step) {
    const Vec3 from = ahead->Position();
    for (const auto side : {LaneChangeDirection::Left, LaneChangeDirection::Right}) {
      if (!ahead->CanChangeLane(side, 0)) continue;
      brush.Color = Grey;
      brush.Line(from + Up * 0.1f, ahead->GetPositionInLaneOffsetFromCurrentPosition(side, 0) + Up * 0.1f);
    }
    brush.Color = Green;
    // Moves the copy on by 2 m, so it has to come after the side lines, which start from the old
    // position. 40 m at 2 m a step make 20 pieces.
    brush.Line(from + Up * 0.1f, ahead->TravelRoundCorners(Step) + Up * 0.1f);
  }
}

// The stretch under the runner and those that follow it.
static std::vector<Ref<TrackSegment>> StretchesAhead() {
  const Ref<TrackSegment> here = IRunnerGameLifetime::ActiveInstance()->GetCurrentTrackSegment();
  // Without a current stretch the list is empty, and Draw skips the drawings made for each
  // stretch.
  if (!here) return {};
  std::vector<Ref<TrackSegment>> stretches = here->NextSegments();
  stretches.push_back(here);
  return stretches;
}

static void DrawDrawnLanes(Brush& brush, const TrackSegment& stretch) {
  constexpr float Step = 2;  // metres
  Track::Spline::TrackLanes lanes(stretch.Blueprint->Template->TrackLanes());
  const auto line = [&](Vec3 from, Vec3 to) {
    // Lanes are in the stretch's own space and are turned into world space here. They are lifted
    // by 0.15, above the 0.1 of DrawLanes, so that both can be seen together.
    brush.Line(stretch.Owner().WorldPoint(from) + Up * 0.15f, stretch.Owner().WorldPoint(to) + Up * 0.15f);
  };
  for (const ITrackLane* lane : lanes.Lanes()) {
    TrackLaneFollower along(lanes, lane->StartOfLane());
    along.FollowLane(*lane);
    along.MoveToStart();
    // A rest shorter than one step is not drawn, so a lane's line can end up to 2 m early.
    while (along.HasDistanceRemainingInLane(Step)) {
      const Vec3 from = along.Position();
      brush.Color = Grey;
      for (const auto side : {LaneChangeDirection::Left, LaneChangeDirection::Right}) {
        if (along.CanChangeLane(side, 0)) line(from, along.GetPositionInLaneOffsetFromCurrentPosition(side, 0));
      }
      brush.Color = Blue;
      line(from, along.TravelForward(Step));
    }
  }
}

// Outlines the top of the ground in each cell that is not empty, with flat cells in the given
// colour and sloping ones in orange.
static void DrawSurface(Brush& brush, const ISurfaceDataVoxelGrid& grid, Colour flat) {
  for (const Coordinates cell : RectangularVolumeCoordinates(grid.Size())) {
    const CellSurfaceData data = grid.GetData(cell);
    if (data.IsEmpty()) continue;
    brush.Color = data.CellSlope == 0 ? flat : Orange;
    const Vec3 middle(cell.X, cell.Y, cell.Z);
    const auto corner = [&](float x, float z) {
      // Inside a cell z runs from -0.5 to 0.5, so z + 0.5 is the fraction of the way through it.
      // The fill there, less 0.5, is the height from the cell's middle: a fill of 1 gives 0.5, the
      // top, and a fill of 0.25 gives -0.25.
      const Vec3 inCell{x, data.GetCellFillPercentile(z + 0.5f) - 0.5f, z};
      return grid.CoordinateSystem().LocalToWorld(middle + inCell) + Up * 0.05f;
    };
    // Slightly less than 0.5, so that the outlines of neighbouring cells do not fall on the same
    // line.
    constexpr float Edge = 0.47f;
    const Vec3 corners[] = {corner(-Edge, -Edge), corner(-Edge, Edge), corner(Edge, Edge), corner(Edge, -Edge)};
    for (int i = 0; i < 4; ++i) brush.Line(corners[i], corners[(i + 1) % 4]);
  }
}

// The uncovered pieces of ground, each in the colour of its category.
static void DrawSubvoxels(Brush& brush, const TrackSegment& stretch) {
  if (!stretch.VoxelGrid) return;
  // Works on a temporary grid with the same tile in each voxel, so the stretch itself is not
  // changed. The grid is filled completely before tiles are selected, because the selection for
  // one cell is given the whole grid.
  VoxelBlueprints grid(stretch.VoxelGrid->Dimensions());
  for (const auto& [cell, voxel] : *stretch.VoxelGrid) {
    TrackVoxelBlueprint blueprint;
    blueprint.Tile = &SubVoxelPieces::Instance().Tile();
    blueprint.Position = voxel.Position;
    grid.Set(cell, std::move(blueprint));
  }
  for (const auto& [cell, blueprint] : grid) SelectSubvoxelTiles(grid, cell, true);
  for (const auto& [cell, subvoxel] : SubvoxelsOf(grid)) {
    if (subvoxel.Category == SubvoxelCategory::Filled) continue;
    // A voxel has two subvoxels along each axis, and odd coordinates mean the positive half. Cell
    // (3, 2, 5) lies towards +x, -y and +z from the voxel's middle.
    const Vec3 side{cell.X % 2 ? 1 : -1, cell.Y % 2 ? 1 : -1, cell.Z % 2 ? 1 : -1};
    const Vec3 middle = subvoxel.VoxelBlueprint->Position + VoxelMetrics::MiddleFromPivot + Up * 0.15f;
    brush.Color = SubVoxelPieces::ColourOf(subvoxel.Category);
    // The centre lies half a subvoxel from the voxel's middle on each axis. The factor 0.92
    // shrinks the box, which leaves a gap between neighbours.
    DrawBox(brush, stretch.Owner().ToWorld(),
            {middle + side * VoxelMetrics::HalfSubvoxelSize, VoxelMetrics::HalfSubvoxelSize * 0.92f});
  }
}

// Builds a new grid from the ground colliders on each call. The snapshots use it too, so they
// record the same ground that is drawn here.
ColliderShapeDrivenSurfaceVoxelGrid SurfaceAround(const RunnerPawnExtension& runner) {
  ColliderShapeDrivenSurfaceVoxelGrid grid;
  grid.Update(runner.Position(), runner.Owner().Forward(), runner.Position(), LayerMasks::Ground);
  return grid;
}

static void DrawSurfaceAround(Brush& brush, const RunnerPawnExtension& runner) {
  const auto grid = SurfaceAround(runner);
  DrawSurface(brush, grid, White);
  const Vec3 feet = runner.Position();
  // The search starts a little above the feet, so that ground level with them or slightly higher
  // is still met on the way down. If nothing is found, no sphere is drawn.
  if (const auto surface = grid.TryFindSurfaceFirstBelowThenAbove(feet + Up * 0.2f)) {
    brush.Color = Green;
    brush.Sphere({feet.x, surface->Height, feet.z}, 0.15f);
  }
}

static void DrawGuardPlaces(Brush& brush) {
  const auto* const guards = Enemies::EnemyDirector::Current();
  if (!guards) return;
  for (const auto& place : guards->GetAllSpawnPoints()) {
    // The first case that fits wins: a taken place is white even if it was never measured, and one
    // that is not measured is grey without asking about the time to react.
    brush.Color = place->Occupied                     ? White
                  : !place->IsMeasured                ? Grey
                  : guards->LeavesTimeToReact(*place) ? Green
                                                      : Orange;
    brush.Line(place->Position, place->Position + Up * 2.f);
    brush.Sphere(place->Position + Up * 2.f, 0.2f);
  }
}

// Call this only during a run that has a runner, since the pawn is used without a test for null.
// Lines go to this frame's brush, so it has to be called again in each frame.
void RunDrawing::Draw() {
  const RunnerPawnExtension& runner = *IRunnerGameLifetime::ActiveInstancePawn();
  Brush& brush = DebugVisualizer::ThisFrame();
  if (Colliders || Triggers) DrawColliders(brush, runner);
  if (Lanes) DrawLanes(brush, runner);
  if (Surface) DrawSurfaceAround(brush, runner);
  for (const Ref<TrackSegment>& stretch : StretchesAhead()) {
    if (DrawnLanes) DrawDrawnLanes(brush, *stretch);
    if (PlannedSurface) DrawSurface(brush, TrackSegmentVoxelGridWrapper(stretch.Get(), true), Yellow);
    if (Subvoxels) DrawSubvoxels(brush, *stretch);
  }
  if (GuardPlaces) DrawGuardPlaces(brush);
}

static void ShowDrawing(DebugRows& rows) {
  rows.Switch("What physics has around the runner", RunDrawing::Colliders);
  rows.Switch("What detectors hear of", RunDrawing::Triggers);
  rows.Switch("Lanes", RunDrawing::Lanes);
  rows.Switch("Lanes as their stretches were drawn", RunDrawing::DrawnLanes);
  rows.Switch("Cells of ground, and the surface under the runner", RunDrawing::Surface);
  rows.Switch("Cells of ground as they were planned", RunDrawing::PlannedSurface);
  rows.Switch("Pieces of which the ground could be made", RunDrawing::Subvoxels);
  rows.Switch("Places for guards: green is free", RunDrawing::GuardPlaces);
}

const DebugPage DebugDrawingPage{"Drawing", &ShowDrawing};

}  // namespace Vantor::Tools
