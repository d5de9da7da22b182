/*
 * Tells obstacles from ground by the objects that a collider belongs to, not by the slope of its
 * surface. The floor test is the negation of the obstacle test, so the two cannot disagree about a
 * collider.
 */
#include "game/run/coins/plotter/coin_plotter_functions.h"

#include "game/run/coins/plotter/coin_plotter_actions.h"
#include "game/track/obstacles/obstacle.h"

namespace Ostrel::Nembra::RunnerMode::CoinPlotterFunctions {

bool FloorValidation(const Hit& below) { return !CollisionValidation(*below.Collider); }

bool CollisionValidation(const Collider& touched) {
  const auto* const part = touched.Owner().FindInParents<RunnerMode::Part>();
  return touched.Owner().FindInParents<Obstacle>() ||
         (part && dynamic_cast<const ObstaclePartTemplate*>(part->Template.Get()));
}

void CollisionAction(CoinPlotter&, Collider&, CoinPlotterPoint& point) { point.IsAlive = false; }

void PredictiveAction(CoinPlotter& plotter, const Hit& ahead, CoinPlotterPoint& point) {
  constexpr float JumpDistance = 6;  // metres
  // A wall square to the way gives -1; this limit also admits walls turned by up to about 25
  // degrees.
  constexpr float FacesRunner = -0.9f;  // cosine between the way and the surface's normal
  if (!point.IsGrounded || ahead.Distance >= JumpDistance) return;
  // A new action has not consumed its jump and ignores the distance, so it works without Setup.
  if (Dot(plotter.WorldForward, ahead.Normal) < FacesRunner) JumpAction().PlotterAction()(plotter, 0, point);
}

}  // namespace Ostrel::Nembra::RunnerMode::CoinPlotterFunctions
