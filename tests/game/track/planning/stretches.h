#pragma once
#include "engine/data/assets.h"
#include "engine/text/format.h"
#include "game/track/blueprints/track_blueprint_template.h"

namespace Ostrel::Nembra::RunnerMode {

// Adds an asset. Its GUID follows from the number of assets before, so equal content gives equal draws.
inline void Write(const std::string& address, std::string_view type, const std::string& fields) {
  static int count = 0;
  assets->AddText(
      address, Format(R"({"guid": "{0:D8}-0000-4000-8000-000000000000", "type": "{1}", {2}})", ++count, type, fields));
}

// A stretch "stretches/NAME" with the fields that planning reads; `more` holds further fields as JSON.
inline TrackBlueprintTemplate& WriteStretch(const std::string& name, float metres,
                                            const std::string& shape = "Straight",
                                            const std::string& more = R"("EndingLaneCount": 3)", int startingLanes = 3,
                                            const std::string& tags = "") {
  Write("stretches/" + name, "TrackBlueprintTemplate",
        Format(R"("Experience": {"Length": {0}, "Shape": "{1}", "SegmentTags": "{2}"}, "StartingLaneCount": {3}, {4})",
               metres, shape, tags, startingLanes, more));
  return *assets->Find<TrackBlueprintTemplate>("stretches/" + name);
}

// A fork with two or three ways of one lane each: "Bezier" ways bend away, "Linear" ones lead straight on.
inline TrackBlueprintTemplate& WriteFork(const std::string& name, const std::vector<std::string>& ways,
                                         const std::string& shape = "Junction") {
  std::string splines, rules;
  for (std::size_t i = 0; i < ways.size(); ++i) {
    const char* const rule = i == 0 ? "LeftMostLane" : i + 1 == ways.size() ? "RightMostLane" : "MiddleLane";
    splines += Format(R"({0}{"Interpolation": "{1}"})", i ? ", " : "", ways[i]);
    rules += Format(R"({0}{"Index": {1}, "ConnectRule": "{2}"})", i ? ", " : "", i, rule);
  }
  return WriteStretch(name, 24, shape,
                      Format(R"("LeftLaneCount": 1, "RightLaneCount": 1,
                                "TrackLanes": {"LaneSplines": [{0}], "ConnectRules": [{1}]})",
                             splines, rules));
}

}  // namespace Ostrel::Nembra::RunnerMode
