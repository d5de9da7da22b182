#pragma once
#include <vector>

#include "engine/rendering/mesh_renderer.h"
#include "engine/ui/sprite.h"
#include "game/damage/abstract_health_bar_ui.h"
#include "game/names.h"

namespace Vantor::Enemies {

// A health bar above a guard, with one piece for each hit point. The pieces flash when their number changes.
class EnemyHealthBar final : public AbstractHealthBarUI {
 public:
  static void Describe(TypeBuilder<EnemyHealthBar>& type);
  void UpdateHealthUI(int current, int max) override;
  void OnLateUpdate() override;  // runs after the camera has moved

 private:
  Ref<MeshRenderer> Piece_;  // template for all pieces
  float SpacePerPiece_ = 1;  // metres
  float FillSpriteZOffset_ = 0;  // metres by which the pieces stand before or behind the bar's own place
  float FlashSeconds_ = 0.5f;
  // Nothing reads these.
  Ref<Sprite> HealthFillSprite_;
  float SegmentSpacingPercent_ = 0;

  std::vector<Ref<MeshRenderer>> pieces_;
  Colour colour_;  // colour of pieces that don't flash
  double changedAt_ = 0;  // seconds of game time
};

}  // namespace Vantor::Enemies
