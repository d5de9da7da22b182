#pragma once
#include <functional>
#include <memory>
#include <vector>

#include "engine/math/bounds.h"
#include "engine/physics/colliders.h"
#include "engine/physics/queries.h"
#include "game/layer_masks.h"
#include "game/track/blueprints/coin_string_info.h"

namespace tools {

using engine::Collider, engine::Hit, engine::LayerMask, engine::Plane, engine::Ref, engine::Vec3;
using Ostrel::Nembra::RunnerMode::CoinPlotterPoint;
namespace LayerMasks = Ostrel::Nembra::RunnerMode::LayerMasks;

class CoinPlotter;

// Changes the plot from StartDistance on: a jump, another lane, a gap between the coins.
class CoinPlotterDistanceAction {
 public:
  explicit CoinPlotterDistanceAction(float startDistance = 2) : StartDistance(startDistance) {}
  virtual ~CoinPlotterDistanceAction() = default;
  // Called once for each plot.
  virtual void Setup(CoinPlotter& plotter, float distance, const CoinPlotterPoint& point) = 0;
  // Called in each step from StartDistance on.
  virtual void Action(CoinPlotter& plotter, float distance, CoinPlotterPoint& point) = 0;

  float StartDistance;  // metres

 private:
  friend class CoinPlotter;
  bool hasSetup_ = false;
};

// Where a plot begins, how the flight goes, and which rules it follows.
struct CoinPlot {
  Vec3 WorldStart{0}, WorldForward = engine::Forward;  // WorldForward is level and of length 1
  float ForwardTravelDistance = 0;  // metres
  Vec3 StartingVelocity{0, 0, 17};  // to the right, up and ahead, metres a second; ahead at least 1
  Vec3 Gravity = 4.f * engine::Gravity;  // as strong as the runner's
  float DeltaTimeStep = 1 / 60.f, CollisionRadius = 0.4f;  // seconds, metres
  float ObstacleAngle = 60;  // degrees; steeper slopes are obstacles
  LayerMask GroundMask = LayerMasks::Ground, ObstacleMask = LayerMasks::Obstacles,
            PredictiveMask = LayerMasks::Obstacles;
  std::vector<std::shared_ptr<CoinPlotterDistanceAction>> DistanceActions;

  // Without these functions slopes tell floors from obstacles, coins in an obstacle are dead, and no wall is jumped.
  std::function<bool(const Hit&)> ValidateFloor;
  std::function<bool(const Collider&)> ValidateCollision;
  std::function<void(CoinPlotter&, Collider&, CoinPlotterPoint&)> CollisionAction;
  std::function<void(CoinPlotter&, const Hit&, CoinPlotterPoint&)> PredictiveAction;
};

// Finds where a string of coins should lie: a point flies through the scene like a runner, step by step.
class CoinPlotter {
 public:
  explicit CoinPlotter(CoinPlot plot);
  const std::vector<CoinPlotterPoint>& PlotPoints();  // plots anew in each call

  const CoinPlot& Plot() const { return plot_; }
  Vec3 WorldRight() const { return right_; }
  float Time = 0;  // seconds; not reset between plots
  Vec3 Velocity{0};  // to the right, up and ahead, metres a second

 private:
  void CheckFloor(CoinPlotterPoint& point);
  void CheckCollisions(CoinPlotterPoint& point);
  bool IsObstacle(const Collider& collider, Vec3 centre) const;

  CoinPlot plot_;
  Vec3 right_, up_;
  Plane ground_;
  Ref<Collider> floor_;  // the floor under the last point
  std::vector<CoinPlotterPoint> points_;
};

// The rules of the game's road: what an obstacle is follows from its components, and walls ahead are jumped.
struct CoinPlotterFunctions {
  static bool FloorValidation(const Hit& hit);
  static bool CollisionValidation(const Collider& collider);
  static void PredictiveAction(CoinPlotter& plotter, const Hit& hit, CoinPlotterPoint& point);
};

}  // namespace tools
