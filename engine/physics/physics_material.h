#pragma once
#include "engine/data/data_asset.h"

namespace engine {

// The surface of a collider. Physics itself ignores these numbers: they are for code that reads them.
class PhysicsMaterial final : public DataAsset {
 public:
  static void Describe(TypeBuilder<PhysicsMaterial>& type);
  float StaticFriction = 0.6f;  // 0 is ice
  float DynamicFriction = 0.6f;  // 0 is ice
  float Bounciness = 0;  // 1 keeps all speed
};

}  // namespace engine
