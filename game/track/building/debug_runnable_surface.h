#pragma once
#include <string>
#include <vector>

#include "engine/objects/scene_object.h"
#include "game/track/lanes/drawn_lane.h"
#include "game/track/lanes/track_lane_node.h"

namespace Ostrel::Nembra::RunnerMode {

enum class RunnableSurfaceExperiencePlanBranchingRule { Straight, Curve, TJunction };

struct RunnableSurfaceProperties {
  std::vector<std::string> ExperienceTags;
  float Distance = 0;  // metres
  int NumberOfLanes = 0;
  RunnableSurfaceExperiencePlanBranchingRule ExperiencePlanBranchingRule =
      RunnableSurfaceExperiencePlanBranchingRule::Straight;
  std::vector<DrawnLane> TrackPathSplines;
  Ref<SceneObject> PreviousPieceAttachPoint;
  std::vector<Ref<SceneObject>> NextPieceAttachPoints;
  std::vector<TrackLaneNode*> LaneNodes;

  bool IsJunction() const {
    return ExperiencePlanBranchingRule == RunnableSurfaceExperiencePlanBranchingRule::TJunction;
  }
};

// A piece of road with the data that a plan reads from it.
class IRunnableSurface {
 public:
  virtual ~IRunnableSurface() = default;
  virtual const RunnableSurfaceProperties& Properties() const = 0;
  virtual SceneObject& GameObject() const = 0;
  virtual void AttachTo(IRunnableSurface& other) = 0;  // appends this piece to `other`; does nothing if it already is

  std::vector<Ref<IRunnableSurface>> Previous, Next;
};

// A piece of road that developers place by hand.
class DebugRunnableSurface final : public Component, public IRunnableSurface, public RunnableSurfaceProperties {
 public:
  const RunnableSurfaceProperties& Properties() const override { return *this; }
  SceneObject& GameObject() const override { return Owner(); }
  void AttachTo(IRunnableSurface& other) override;
  void Detatch();  // detaches the piece from all neighbours
  void CleanUp();  // detaches the piece and destroys its object

  Vec3 StartPoint{0};  // position in the world
};

}  // namespace Ostrel::Nembra::RunnerMode
