#include "samples/causeway/coin.h"

#include <cmath>

#include "engine/loop/time.h"
#include "engine/objects/scene_object.h"
#include "engine/physics/collider.h"

namespace samples {

void Coin::Describe(engine::TypeBuilder<Coin>& type) {
  type.Field("Body", &Coin::Body_).Field("Sparkle", &Coin::Sparkle_).Field("TurnsPerSecond", &Coin::TurnsPerSecond_);
}

void Coin::OnEnable() { Body_->SetActive(true); }

void Coin::OnUpdate() {
  // Neighbours stand a little apart in their turn, so that a row glitters like a wave.
  const engine::Vec3 at = Owner().Position();
  const double turns = engine::Time::Now() * TurnsPerSecond_ + (at.x + at.z) * 0.06;
  Body_->SetLocalRotation(engine::AngleAxis(static_cast<float>(std::fmod(turns, 1) * 360), engine::Up));
}

void Coin::OnTriggerEnter(engine::Collider& other) {
  if (other.Owner().Layer() != engine::Layer::Pawn || !Body_->ActiveItself()) return;
  Body_->SetActive(false);
  if (Sparkle_) Sparkle_->Play();
}

}  // namespace samples
