#pragma once
#include "engine/data/data_asset.h"

namespace engine {

// What a collider is made of. Nothing slides or bounces by itself here: these are figures for code that asks.
class PhysicsMaterial final : public DataAsset {
 public:
  static void Describe(TypeBuilder<PhysicsMaterial>& type);
  float StaticFriction = 0.6f;  // 0 is ice
  float DynamicFriction = 0.6f;  // 0 is ice
  float Bounciness = 0;  // 1 keeps all speed
};

}  // namespace engine
