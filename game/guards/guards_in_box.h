#pragma once
#include <array>

#include "engine/math/bounds.h"
#include "engine/objects/object.h"
#include "game/names.h"

namespace Vantor::Enemies {

class EnemyBody;

// The guards whose colliders touch a box, each once.
class GuardsInBox {
 public:
  explicit GuardsInBox(const Bounds& box, const EnemyBody* except = nullptr);
  EnemyBody* const* begin() const { return guards_.data(); }
  EnemyBody* const* end() const { return guards_.data() + count_; }

 private:
  std::array<EnemyBody*, 16> guards_{};
  int count_ = 0;
};

}  // namespace Vantor::Enemies
