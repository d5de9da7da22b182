/*
 * Writes lane layouts as JSON text and lays them end to end in a world, so that lane code can be
 * tried with no models or obstacles. The free functions return layouts in local coordinates that
 * begin at or near z = 0 and lead along +z. Lay places such a layout at the current end of the
 * road, fuses its lanes into the shared graph and moves the end on, so the order of the calls is
 * the order of the road. GoOnAt between two calls chooses another place for the next one.
 */
#pragma once
#include <string>

#include "engine/data/json_text.h"
#include "engine/objects/world.h"
#include "engine/text/format.h"
#include "game/track/blueprints/track_segment.h"
#include "game/track/lanes/serialized_track_lanes_2.h"
#include "game/track/lanes/track_lane_follower_2.h"
#include "game/track/lanes/track_lanes.h"

namespace Ostrel::Nembra::RunnerMode {

// Three lanes, straight on.
inline TrackLanes StraightLanes(float length = 48) {
  std::string lanes;
  for (const int x : {-3, 0, 3}) {
    // {0} stands in both points, so x = -3 with a length of 48 gives a lane from (-3, 0, 0) to
    // (-3, 0, 48).
    lanes += Format(R"({"SplinePoints": [{"Position": [{0}, 0, 0]}, {"Position": [{0}, 0, {1}]}]},)", x, length);
  }
  // JSON allows no comma after the last lane.
  lanes.pop_back();
  return FromJson<TrackLanes>("{\"LaneSplines\": [" + lanes + "]}");
}

// Three lanes that end at a wall after 22.5 m, and three to the left that cross them.
inline TrackLanes BendLeftLanes() {
  // A LeftId names the Id of the point where the lane to the left begins: from x = 0 that is Id 2,
  // at z = 18. The ending node is written out because the road goes on along -x, from the middle
  // one of the three exits.
  return FromJson<TrackLanes>(R"({
    "LaneSplines": [
      {"SplinePoints": [{"Position": [-3, 0, 0]}, {"Position": [-3, 0, 4], "LeftId": 1}, {"Position": [-3, 0, 24]}]},
      {"SplinePoints": [{"Position": [0, 0, 0]}, {"Position": [0, 0, 4], "LeftId": 2}, {"Position": [0, 0, 24]}]},
      {"SplinePoints": [{"Position": [3, 0, 0]}, {"Position": [3, 0, 4], "LeftId": 3}, {"Position": [3, 0, 24]}]},
      {"SplinePoints": [{"Position": [-3, 0, 15], "Rotation": [0, -90, 0], "Id": 1},
                        {"Position": [-6, 0, 15], "Rotation": [0, -90, 0]}]},
      {"SplinePoints": [{"Position": [0, 0, 18], "Rotation": [0, -90, 0], "Id": 2},
                        {"Position": [-6, 0, 18], "Rotation": [0, -90, 0]}]},
      {"SplinePoints": [{"Position": [3, 0, 21], "Rotation": [0, -90, 0], "Id": 3},
                        {"Position": [-6, 0, 21], "Rotation": [0, -90, 0]}]}
    ],
    "EndingNodePosition": [-6, 0, 18], "EndingNodeForward": [-1, 0, 0]
  })");
}

// The left lane curves to the left and the right one to the right; the middle one joins the left one.
inline TrackLanes ForkLanes() {
  // The outer lanes are quarter circles with a radius of 9 m; the left one turns about (-12, 0,
  // 0), so its point at 30 degrees has x = -12 + 9 * cos(30) = -4.20577. Two lanes end in (-12, 0,
  // 9), and only the outer two have a connect rule.
  return FromJson<TrackLanes>(R"({
    "LaneSplines": [
      {"Interpolation": "Bezier", "SplinePoints": [
        {"Position": [-3, 0, 0]},
        {"Position": [-4.20577, 0, 4.5], "Rotation": [0, -30, 0]},
        {"Position": [-7.5, 0, 7.79423], "Rotation": [0, -60, 0]},
        {"Position": [-12, 0, 9], "Rotation": [0, -90, 0]}]},
      {"Interpolation": "Bezier", "SplinePoints": [
        {"Position": [0, 0, 0]},
        {"Position": [-4.5, 0, 7.5], "Rotation": [0, -60, 0]},
        {"Position": [-12, 0, 9], "Rotation": [0, -90, 0]}]},
      {"Interpolation": "Bezier", "SplinePoints": [
        {"Position": [3, 0, 0]},
        {"Position": [4.20577, 0, 4.5], "Rotation": [0, 30, 0]},
        {"Position": [7.5, 0, 7.79423], "Rotation": [0, 60, 0]},
        {"Position": [12, 0, 9], "Rotation": [0, 90, 0]}]}
    ],
    "ConnectRules": [{"Index": 0, "ConnectRule": "LeftMostLane"}, {"Index": 2, "ConnectRule": "RightMostLane"}]
  })");
}

// One lane becomes three.
inline TrackLanes WideningLanes() {
  // The middle lane has a point at z = 8 too, so that a new piece of it begins just where the
  // outer lanes open.
  return FromJson<TrackLanes>(R"({"LaneSplines": [
    {"SplinePoints": [{"Position": [-3, 0, 8]}, {"Position": [-3, 0, 24]}]},
    {"SplinePoints": [{"Position": [0, 0, 0]}, {"Position": [0, 0, 8]}, {"Position": [0, 0, 24]}]},
    {"SplinePoints": [{"Position": [3, 0, 8]}, {"Position": [3, 0, 24]}]}
  ]})");
}

// Stretches laid one behind the other, of which only the lanes exist.
class DrawnRoad {
 public:
  // The returned segment belongs to the scene object made here. Whoever destroys that object must
  // first take the segment out of Lanes.
  TrackSegment& Lay(const TrackLanes& lanes) {
    SceneObject& root = world->Create("Stretch");
    root.SetPose(End, Heading);
    TrackSegment& segment = root.Add<TrackSegment>();
    SerializedTrackLanes2 record;
    record.ConvertTrackLanesToSerializedTrackLanes2(lanes);
    Lanes.FuseInLaneCopies(segment, record, root);
    Vec3 position = lanes.EndingNodePosition, forward = lanes.EndingNodeForward;
    // A forward of zero means that the layout names no end of its own, so both values are worked
    // out from its lanes.
    if (forward == Zero) lanes.CalculateEndingNodePositionAndForward(position, forward);
    // After BendLeftLanes at the origin the road goes on at (-6, 0, 18), facing -x.
    GoOnAt(root.WorldPoint(position), Heading * LookRotation(forward));
    return segment;
  }
  // Moves only what is laid next; stretches that already lie there stay.
  void GoOnAt(Vec3 end, Quat heading) { End = end, Heading = heading; }

  Vec3 End{0};
  Quat Heading{1, 0, 0, 0};
  TrackLanes2 Lanes;
};

}  // namespace Ostrel::Nembra::RunnerMode
