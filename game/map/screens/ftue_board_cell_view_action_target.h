#pragma once
#include "game/tutorial/ftue_action_targets.h"

namespace Vantor::FTUE {

// A cell of the map that the player can run to. Its place ends its id: "Cell_(0, 0, 1)".
class FTUEBoardCellViewActionTarget final : public FTUEBaseActionTarget {
 public:
  static void Describe(TypeBuilder<FTUEBoardCellViewActionTarget>& type) { type.Base<FTUEBaseActionTarget>(); }

  bool CanRegister() const override { return hasPlace_ && FTUEBaseActionTarget::CanRegister(); }
  void OnClick() override;
  std::array<Vec3, 4> GetCanvasCoordinates() const override;  // around what is seen of it
  float Rounding() const override { return 999; }  // a circle
  void OnStart() override;  // the board has given it its place by then

 private:
  bool hasPlace_ = false;
};

}  // namespace Vantor::FTUE
