#pragma once
#include <vector>

#include "engine/rendering/mesh_renderer.h"
#include "game/damage/abstract_health_bar_ui.h"
#include "game/names.h"

namespace Vantor::Enemies {

// Hangs over a guard: a piece for each hit point. Pieces flash when their number changes.
class EnemyHealthBar final : public AbstractHealthBarUI {
 public:
  static void Describe(TypeBuilder<EnemyHealthBar>& type);
  void UpdateHealthUI(int current, int max) override;
  void OnLateUpdate() override;  // when the camera has moved

 private:
  Ref<MeshRenderer> Piece_;  // one of them; the others are copies
  float SpacePerPiece_ = 1;  // metres
  float FlashSeconds_ = 0.5f;

  std::vector<Ref<MeshRenderer>> pieces_;
  Colour colour_;  // of a piece that does not flash
  double changedAt_ = 0;  // seconds of game time
};

}  // namespace Vantor::Enemies
