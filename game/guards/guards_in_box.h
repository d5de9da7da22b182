#pragma once
#include <array>

#include "engine/math/bounds.h"
#include "engine/objects/object.h"
#include "game/names.h"

namespace Vantor::Enemies {

class EnemyBody;

// The guards whose colliders touch a box, each once. References are null if a guard was destroyed during the loop.
class GuardsInBox {
 public:
  explicit GuardsInBox(const Bounds& box, const EnemyBody* except = nullptr);
  const Ref<EnemyBody>* begin() const { return guards_.data(); }
  const Ref<EnemyBody>* end() const { return guards_.data() + count_; }

 private:
  std::array<Ref<EnemyBody>, 16> guards_;
  int count_ = 0;
};

}  // namespace Vantor::Enemies
