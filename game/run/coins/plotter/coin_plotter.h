#pragma once
#include <algorithm>
#include <span>

#include "engine/math/bounds.h"
#include "engine/physics/queries.h"
#include "engine/routines/routine.h"
#include "game/layer_masks.h"
#include "game/track/blueprints/coin_string_info.h"

namespace Ostrel::Nembra::RunnerMode {

// Each of the functions may be empty. CoinPlotterFunctions has functions that know the road's obstacles.
struct CoinPlotterSettings {
  // Metres a second squared, to the right, up and ahead.
  Vec3 Gravity = CoinStringInfo::DefaultPawnGravityScale * engine::Gravity;
  // Whether a collider at a point is an obstacle; without the function each steep surface ahead is one.
  std::function<bool(const Collider& touched)> ValidateCollision;
  // Called for each point with the nearest surface ahead, to jump in time.
  std::function<void(CoinPlotter&, const Hit& ahead, CoinPlotterPoint&)> PredictiveAction;
  // Whether the surface below a point is ground; without the function each surface that is not steep is ground.
  std::function<bool(const Hit& below)> ValidateFloor;
  // Called for a point at an obstacle; without the function no coin lies there.
  std::function<void(CoinPlotter&, Collider& obstacle, CoinPlotterPoint&)> CollisionAction;
  std::span<const std::unique_ptr<ICoinPlotterDistanceAction>> DistanceActions;  // must outlive the plotter
  LayerMask GroundMask = LayerMasks::Ground, ObstacleMask = LayerMasks::Obstacles;
  LayerMask PredictiveMask = LayerMasks::Obstacles;
  float ObstacleAngle = 60;  // degrees from which a surface is steep
  Vec3 StartingVelocity{0, 0, CoinStringInfo::DefaultPawnForwardSpeed};  // metres a second, to the right, up and ahead
  float ForwardTravelDistance = 0;  // metres
  Vec3 WorldForward = Forward;  // level, of length 1
  Vec3 WorldStart{0};
  float DeltaTimeStep = 1 / 60.f;  // seconds from point to point
  float CollisionRadius = 0.4f;  // metres; an obstacle nearer to a point collides with it
};

// Follows a runner along a piece of road to find where a string of coins should lie. For authors of stretches; the game
// only reads the points that are stored with a CoinStringInfo.
class CoinPlotter {
 public:
  static constexpr float MinForwardVelocity = 1;  // metres a second

  explicit CoinPlotter(CoinPlotterSettings settings);

  const std::vector<CoinPlotterPoint>& PlotPoints();
  static Routine PlotPointsAsync(std::shared_ptr<CoinPlotter> plotter);  // plots one point a frame
  const std::vector<CoinPlotterPoint>& Points() const { return points_; }

  // ---- for actions, which may change the plot on its way ----
  float HorizontalVelocity() const { return velocity_.x; }  // metres a second, to the right
  void SetHorizontalVelocity(float speed) { velocity_.x = speed; }
  float VerticalVelocity() const { return velocity_.y; }
  void SetVerticalVelocity(float speed) { velocity_.y = speed; }
  float ForwardVelocity() const { return velocity_.z; }
  void SetForwardVelocity(float speed) { velocity_.z = std::max(speed, MinForwardVelocity); }
  float DeltaTimeStep() const { return std::max(Settings.DeltaTimeStep, 0.0001f); }

  CoinPlotterSettings Settings;
  const Vec3 WorldForward, WorldRight, WorldUp;
  float Time = 0;  // seconds; another plot goes on counting

 private:
  void Reset();
  bool PlotNextPoint();  // returns false at the end of the way
  void CheckFloor(CoinPlotterPoint& point);
  void CheckCollisions(CoinPlotterPoint& point);
  bool IsObstacle(const Collider& touched, Vec3 centre) const;

  std::vector<CoinPlotterPoint> points_;
  CoinPlotterPoint previous_;
  Vec3 velocity_{0};
  Plane ground_;
  Ref<Collider> lastFloor_;
};

}  // namespace Ostrel::Nembra::RunnerMode
