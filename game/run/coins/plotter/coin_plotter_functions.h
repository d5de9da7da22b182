#pragma once
#include "game/run/coins/plotter/coin_plotter.h"

// Functions for CoinPlotterSettings that tell the road's obstacles from its ground.
namespace Ostrel::Nembra::RunnerMode::CoinPlotterFunctions {

bool FloorValidation(const Hit& below);
bool CollisionValidation(const Collider& touched);
void CollisionAction(CoinPlotter& plotter, Collider& obstacle, CoinPlotterPoint& point);  // no coin lies at the point
void PredictiveAction(CoinPlotter& plotter, const Hit& ahead, CoinPlotterPoint& point);  // jumps over walls ahead

}  // namespace Ostrel::Nembra::RunnerMode::CoinPlotterFunctions
