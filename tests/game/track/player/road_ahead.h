/*
 * Draws the straight road before the runner as three strings, one for each lane from left to
 * right, with one letter for each cell of length. The constructor finds the segment that runs the
 * runner's way, has Look draw it and the segments that follow in line, and cuts off the cells
 * behind the runner. Look reads ground and walls by physics queries, then lays obstacles over them
 * and marks pickups last, on cells still free. Moving dangers are added afterwards with Put, and
 * Begin and Lane tell where the runner stands in the drawing.
 */
#pragma once
#include <algorithm>
#include <array>
#include <string>
#include <vector>

#include "engine/data/assets.h"
#include "engine/physics/queries.h"
#include "game/enemies/enemy.h"
#include "game/layer_masks.h"
#include "game/track/blueprints/track_segment.h"
#include "game/track/building/voxel_metrics.h"
#include "game/track/obstacles/jump_pad.h"
#include "game/track/obstacles/obstacle.h"

namespace Ostrel::Nembra::RunnerMode {

// The road ahead as a player sees it: letters as in drawn stretches, found by the objects that stand there.
class RoadAhead {
 public:
  static constexpr float Cell = VoxelMetrics::SurfaceVoxelSizeInMeters.z;

  // From the runner to the end of the straight road. Empty while the runner is in a bend.
  RoadAhead(const TrackSegment& here, Vec3 feet, Vec3 forward, float metres) {
    const TrackSegment* segment = &here;
    if (!LeadsAlong(here, forward)) {  // already round the corner: only the next stretch lies ahead
      // Ways of a fork that point elsewhere fail the direction test; the limit of 4.6 m to the
      // side leaves out one that runs parallel to the runner's.
      const auto next = std::ranges::find_if(here.NextSegments(), [&](const Ref<TrackSegment>& other) {
        return other && LeadsAlong(*other, forward) && std::abs(other->Owner().LocalPoint(feet).x) < 4.6f;
      });
      if (next == here.NextSegments().end()) return;
      segment = next->Get();
    }
    const Vec3 place = segment->Owner().LocalPoint(feet);
    // Negative while the runner is still short of the segment's origin. At -0.5 cells, first is
    // -1, Begin is half a cell and one free cell is put in front. At 2.25 cells, first is 2, Begin
    // is a quarter of a cell and two letters are skipped.
    const int first = static_cast<int>(std::floor(place.z / Cell));
    Begin = place.z - static_cast<float>(first) * Cell;
    Lane = std::clamp(static_cast<int>(std::lround(place.x / VoxelMetrics::LaneWidth)) + 1, 0, 2);
    for (std::string& row : Rows) row.assign(std::max(0, -first), '.');

    int skipped = std::max(0, first);
    const auto wanted = static_cast<std::size_t>(metres / Cell);
    while (segment && Rows[0].size() < wanted) {
      // A fork has more than one next segment, so the drawing ends there, as it does at a bend.
      const Ref<TrackSegment> next = segment->NextSegments().size() == 1 ? segment->NextSegments()[0] : nullptr;
      const bool leadsOn = next && LeadsAlong(*next, forward);
      const std::array<std::string, 3> letters = Look(*segment, leadsOn);
      for (std::size_t lane = 0; lane < 3; ++lane) {
        // The limit keeps substr from throwing when the runner is already past the last cell
        // drawn.
        Rows[lane] += letters[lane].substr(std::min<std::size_t>(skipped, letters[lane].size()));
      }
      skipped = 0;
      segment = leadsOn ? next.Get() : nullptr;
    }
  }

  // False in a bend, where the constructor returns early and leaves the rows empty.
  bool IsSeen() const { return Rows[0].size() > 1; }
  // Adds a danger that may come nearer, `ahead` metres before the runner and `aside` metres to the right.
  void Put(char letter, float ahead, float aside) {
    // Counts from the runner's lane with right as positive, so a caller that mirrors Rows and Lane
    // has to do it after the last Put.
    const int lane = Lane + static_cast<int>(std::lround(aside / VoxelMetrics::LaneWidth));
    const int cell = static_cast<int>(std::floor((ahead + Begin) / Cell));
    if (lane < 0 || lane > 2 || cell < 0 || cell >= std::ssize(Rows[lane])) return;
    // Only free cells and coins give way; a wall or obstacle already drawn keeps its letter.
    if (char& there = Rows[lane][cell]; there == '.' || there == 'o') there = letter;
  }

  // Three empty strings, not one: the 3 is taken as a size because a number does not convert to a
  // string.
  std::vector<std::string> Rows{3};
  float Begin = 0;  // metres between the near edge of the first cell and the runner
  int Lane = 1;

 private:
  static bool LeadsAlong(const TrackSegment& segment, Vec3 forward) {
    // A cosine of 0.99 allows about 8 degrees between the two directions.
    return Dot(segment.Owner().Forward(), forward) > 0.99f;
  }

  static std::array<std::string, 3> Look(const TrackSegment& segment, bool leadsOn) {
    constexpr int UpToTheCorner = 3;  // cells
    const SceneObject& root = segment.Owner();
    int cells = UpToTheCorner;
    // The segment reaches to the origin of the next one, so the rows of both join without gap or
    // overlap.
    if (leadsOn) cells = std::lround(root.LocalPoint(segment.NextSegments()[0]->Owner().Position()).z / Cell);
    std::array<std::string, 3> rows;
    std::array<std::vector<float>, 3> heights;  // metres; height of the ground in each cell
    for (int lane = 0; lane < 3; ++lane) {
      float height = 0;
      for (int cell = 0; cell < cells; ++cell) {
        constexpr float Stairs = 1.5f;  // metres; higher steps between two cells are walls
        // The ray starts from the height of the cell before, so it follows slopes and stairs.
        // After a height of 2 it searches from 3.5 down to 0.5. Over a gap the last height is
        // kept, and the search goes on from there.
        const Vec3 above = root.WorldPoint({LaneX(lane), height + Stairs, (static_cast<float>(cell) + 0.5f) * Cell});
        const Hit ground = RayCast(above, -Up, 2 * Stairs, LayerMasks::Ground);
        if (ground.Collider) height = root.LocalPoint(ground.Point).y;
        heights[lane].push_back(height);
        const Vec3 middle = root.WorldPoint({LaneX(lane), height, (static_cast<float>(cell) + 0.5f) * Cell});
        Ref<Collider> found[8];
        // The box hangs above the ground just found, so the floor itself does not count as a wall.
        const auto things = OverlapBox(middle + Up * 1.5f, {1, 0.5f, 1.9f}, root.Rotation(), found,
                                       LayerMasks::Ground | LayerMasks::Obstacles);
        // Guards and their projectiles move, so they are left out here and come in through Put.
        const bool isWalled = std::ranges::any_of(things, [](const Ref<Collider>& thing) {
          const SceneObject& object = thing->Owner();
          return !object.FindInParents<Vantor::Enemies::IEnemy>() &&
                 !object.FindInParents<Vantor::Enemies::IEnemyProjectile>();
        });
        rows[lane] += isWalled ? 'X' : ground.Collider ? '.' : '_';
      }
    }
    for (const Ref<SceneObject>& look : segment.GetLookGameObjects()) {
      if (!look) continue;
      const Vec3 place = root.LocalPoint(look->Position());
      // Flames stand at the left edge of their lane.
      const int lane = static_cast<int>(std::floor(place.x / VoxelMetrics::LaneWidth + 1.51f));
      // The 0.01 keeps an object on the near edge of a cell in that cell despite rounding: 2.999
      // becomes 3.009 and gives 3. In the same way, half a lane width to the left gives 1.01 and
      // thus the middle lane.
      const int cell = static_cast<int>(std::floor(place.z / Cell + 0.01f));
      if (lane < 0 || lane > 2 || cell < 0 || cell >= cells) continue;
      if (look->FindInChildren<JumpPad>()) rows[lane][cell] = 'J';
      if (const auto* obstacle = look->FindInChildren<Obstacle>()) {
        const auto is = [&](const char* tag) {
          const std::vector<Ref<Tag>>& tags = obstacle->Source->TagCollection().Tags();
          return std::ranges::find(tags, Ref(assets->Find<Tag>(std::string("tags/") + tag))) != tags.end();
        };
        const auto* const touch = obstacle->Owner().Find<Collider>();
        // A hazard with its collider switched off is drawn as free, so the last pass can still
        // mark coins there.
        const bool isCoinsNow = is("hazard") && touch && !touch->Enabled();
        // The first match wins: a hazard that is also tagged "jump_over" becomes 'h', not '~'.
        // Without a match the cell keeps its letter, such as the 'J' of a jump pad.
        const char letter = isCoinsNow                         ? '.'
                            : is("jump_over")                  ? 'h'
                            : is("slide_under")                ? 't'
                            : is("hazard")                     ? '~'
                            : is("lane_blocker") || is("beam") ? 'X'
                                                               : rows[lane][cell];
        rows[lane][cell] = letter;
        if (is("multi_lane")) {
          for (int other = 0; other < 3; ++other) {
            // Any lane whose middle is less than 1 m from the collider's bounds gets the letter
            // too.
            const Vec3 there = root.WorldPoint({LaneX(other), place.y, place.z});
            const Bounds whole = look->FindInChildren<Collider>()->WorldBounds();
            if (Distance(whole.ClosestPoint(there), there) < 1) rows[other][cell] = letter;
          }
        }
        if (const auto* part = dynamic_cast<const ObstaclePartTemplate*>(obstacle->Source.Get())) {
          // Fills the whole rectangle a moving obstacle can sweep. From lane 1, cell 5, a move of
          // one lane to the right and 2.5 cells towards the runner reaches lane 2, cell 2, so
          // cells 2 to 5 are filled in both lanes.
          const Vec3 move = part->FarthestMove();
          const int otherLane =
              std::clamp(lane + static_cast<int>(std::lround(move.x / VoxelMetrics::LaneWidth)), 0, 2);
          const int otherCell = std::clamp(cell + static_cast<int>(std::floor(move.z / Cell)), 0, cells - 1);
          for (int across = std::min(lane, otherLane); across <= std::max(lane, otherLane); ++across) {
            const auto begin = rows[across].begin();
            std::fill(begin + std::min(cell, otherCell), begin + std::max(cell, otherCell) + 1, letter);
          }
        }
        if (is("beam")) {
          for (const int beside : {lane - 1, lane + 1}) {
            if (beside >= 0 && beside < 3 && rows[beside][cell] == '.') rows[beside][cell] = '-';
          }
        }
        if (is("hazard") && is("2") && cell + 1 < cells) rows[lane][cell + 1] = letter;
      }
    }
    for (int lane = 0; lane < 3; ++lane) {
      for (int cell = 0; cell < cells; ++cell) {
        // Runs after all obstacles are drawn, so pickups over an obstacle do not hide it.
        if (rows[lane][cell] != '.') continue;
        Ref<Collider> found[1];
        const Vec3 middle =
            root.WorldPoint({LaneX(lane), heights[lane][cell] + 0.75f, (static_cast<float>(cell) + 0.5f) * Cell});
        if (!OverlapBox(middle, {0.5f, 0.5f, 1.9f}, root.Rotation(), found, LayerMasks::Pickups).empty()) {
          rows[lane][cell] = 'o';
        }
      }
    }
    return rows;
  }
  // Lanes 0, 1 and 2 lie at minus one, zero and one lane width from the middle, matching how Lane
  // is found.
  static float LaneX(int lane) { return static_cast<float>(lane - 1) * VoxelMetrics::LaneWidth; }
};

}  // namespace Ostrel::Nembra::RunnerMode
