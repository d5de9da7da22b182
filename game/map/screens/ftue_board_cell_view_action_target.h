#pragma once
#include "game/tutorial/ftue_action_targets.h"

namespace Vantor::FTUE {

// Target for lessons on a cell of the map. Its id ends with the cell's coordinates: "Cell_(0, 0, 1)".
class FTUEBoardCellViewActionTarget final : public FTUEBaseActionTarget {
 public:
  static void Describe(TypeBuilder<FTUEBoardCellViewActionTarget>& type) { type.Base<FTUEBaseActionTarget>(); }

  bool CanRegister() const override;  // false for a closed cell, which hears no tap
  void OnClick() override;
  std::array<Vec3, 4> GetCanvasCoordinates() const override;  // around the visible parts of the cell
  float Rounding() const override { return 999; }  // draws a circle
  void OnStart() override;  // the board has set the cell's coordinates by then

 private:
  bool hasPlace_ = false;
};

}  // namespace Vantor::FTUE
