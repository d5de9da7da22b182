#pragma once
#include <functional>

#include "engine/data/describe.h"
#include "framework/names.h"

namespace Ostrel::Nembra::RunnerMode {

class CoinPlotter;
struct CoinPlotterPoint;

// Changes a CoinPlotter or the point that it is plotting. The distance is that from the path's start, in metres.
using DistanceBasedAction = std::function<void(CoinPlotter& plotter, float distance, CoinPlotterPoint& point)>;

// What the runner does at some distance along a string of coins, such as a jump. The CoinPlotter calls SetupAction and
// PlotterAction for every point behind StartDistance.
class ICoinPlotterDistanceAction : public engine::Part {
 public:
  virtual float StartDistance() const = 0;  // metres
  virtual DistanceBasedAction PlotterAction() = 0;
  virtual void SetupAction(CoinPlotter& plotter, float distance, CoinPlotterPoint& start) = 0;
  virtual void ResetAction() = 0;  // called before each plot
};

}  // namespace Ostrel::Nembra::RunnerMode
