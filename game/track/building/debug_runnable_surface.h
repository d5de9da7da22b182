#pragma once
#include <string>
#include <vector>

#include "engine/objects/scene_object.h"
#include "game/track/lanes/drawn_lane.h"

namespace Ostrel::Nembra::RunnerMode {

enum class RunnableSurfaceExperiencePlanBranchingRule { Straight, Curve, TJunction };

// A piece of road that developers place by hand, with the data that a plan reads from a stretch.
class DebugRunnableSurface final : public Component {
 public:
  void AttachTo(DebugRunnableSurface& other);  // appends this piece to `other`; does nothing if it already is
  void Detatch();  // detaches the piece from all neighbours
  void CleanUp();  // detaches the piece and destroys its object

  std::vector<std::string> ExperienceTags;
  float Distance = 0;  // metres
  int NumberOfLanes = 0;
  RunnableSurfaceExperiencePlanBranchingRule ExperiencePlanBranchingRule =
      RunnableSurfaceExperiencePlanBranchingRule::Straight;
  bool IsJunction() const {
    return ExperiencePlanBranchingRule == RunnableSurfaceExperiencePlanBranchingRule::TJunction;
  }
  std::vector<DrawnLane> TrackPathSplines;
  Vec3 StartPoint{0};  // position in the world
  Ref<SceneObject> PreviousPieceAttachPoint;
  std::vector<Ref<SceneObject>> NextPieceAttachPoints;
  std::vector<Ref<DebugRunnableSurface>> Previous, Next;
};

}  // namespace Ostrel::Nembra::RunnerMode
