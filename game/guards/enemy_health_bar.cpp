/*
 * Shows hit points as a centred row of mesh pieces that faces the camera. UpdateHealthUI grows and
 * arranges the row and notes the time, from which OnLateUpdate fades the pieces from white to
 * their usual colour.
 */
#include "game/guards/enemy_health_bar.h"

#include <algorithm>

#include "engine/loop/time.h"
#include "engine/objects/scene_object.h"
#include "engine/rendering/camera.h"

namespace Vantor::Enemies {

void EnemyHealthBar::Describe(TypeBuilder<EnemyHealthBar>& type) {
  type.Field("Piece", &EnemyHealthBar::Piece_)
      .Field("SpacePerPiece", &EnemyHealthBar::SpacePerPiece_)
      .Field("FillSpriteZOffset", &EnemyHealthBar::FillSpriteZOffset_)
      .Field("FlashSeconds", &EnemyHealthBar::FlashSeconds_)
      .Field("HealthFillSprite", &EnemyHealthBar::HealthFillSprite_)
      .Field("SegmentSpacingPercent", &EnemyHealthBar::SegmentSpacingPercent_);
}

void EnemyHealthBar::UpdateHealthUI(int current, int max) {
  // The template itself serves as the first piece. Its tint must be read here, before OnLateUpdate
  // overwrites it with the flash.
  if (pieces_.empty()) {
    pieces_.push_back(Piece_);
    colour_ = Piece_->Tint;
  }
  while (std::ssize(pieces_) < max) {
    pieces_.push_back(Instantiate(Piece_->Owner(), Piece_->Owner().Parent()).Find<MeshRenderer>());
  }
  for (int i = 0; i < std::ssize(pieces_); ++i) {
    // Centres the visible pieces: 3 hit points give -1, 0 and 1, and 2 give -0.5 and 0.5.
    const float fromTheMiddle = static_cast<float>(i) - static_cast<float>(current - 1) / 2;
    pieces_[i]->Owner().SetLocalPosition({fromTheMiddle * SpacePerPiece_, 0, FillSpriteZOffset_});
    pieces_[i]->SetEnabled(i < current);
  }
  changedAt_ = Time::Now();
}

void EnemyHealthBar::OnLateUpdate() {
  // Squaring holds the white longer: halfway through the flash, only a quarter of the usual colour
  // is mixed in.
  const float share = std::min(static_cast<float>(Time::Now() - changedAt_) / FlashSeconds_, 1.f);
  for (const Ref<MeshRenderer>& piece : pieces_) piece->Tint = Lerp(Colour(1, 1, 1, 1), colour_, share * share);

  const Camera* const camera = Camera::Main();
  if (camera) Owner().SetRotation(LookRotation(ProjectOnPlane(-camera->Owner().Forward(), Up)));
}

}  // namespace Vantor::Enemies
