#pragma once
#include "engine/data/assets.h"
#include "engine/text/format.h"
#include "game/track/track_blueprint_template.h"

namespace Ostrel::Nembra::RunnerMode {

// Writes an asset as a file would. Its number makes its GUID: equal content is drawn from in the same order.
inline void Write(const std::string& address, std::string_view type, const std::string& fields) {
  static int count = 0;
  assets->AddText(
      address, Format(R"({"guid": "{0:D8}-0000-4000-8000-000000000000", "type": "{1}", {2}})", ++count, type, fields));
}

// A stretch at "stretches/NAME", with what planning asks of it; `more` are further fields.
inline TrackBlueprintTemplate& WriteStretch(const std::string& name, float metres,
                                            const std::string& shape = "Straight",
                                            const std::string& more = R"("EndingLaneCount": 3)", int startingLanes = 3,
                                            const std::string& tags = "") {
  Write("stretches/" + name, "TrackBlueprintTemplate",
        Format(R"("Experience": {"Length": {0}, "Shape": "{1}", "SegmentTags": "{2}"}, "StartingLaneCount": {3}, {4})",
               metres, shape, tags, startingLanes, more));
  return *assets->Find<TrackBlueprintTemplate>("stretches/" + name);
}

// With as many lanes behind each way out as the road has.
inline TrackBlueprintTemplate& WriteFork(const std::string& name, int ways, int lanesBehind = 3) {
  const std::string rules = ways == 2 ? R"({"Index": 0, "ConnectRule": "LeftMostLane"},
                                           {"Index": 2, "ConnectRule": "RightMostLane"})"
                                      : R"({"Index": 0, "ConnectRule": "LeftMostLane"},
                                           {"Index": 1, "ConnectRule": "MiddleLane"},
                                           {"Index": 2, "ConnectRule": "RightMostLane"})";
  return WriteStretch(name, 24, "Junction",
                      Format(R"("LeftLaneCount": {0}, "RightLaneCount": {0}, "TrackLanes": {"ConnectRules": [{1}]})",
                             lanesBehind, rules));
}

}  // namespace Ostrel::Nembra::RunnerMode
