#pragma once
#include <memory>
#include <unordered_map>

#include "framework/effects/fx.h"

namespace Ostrel::Nembra::GameCore {

// Pools of effects, one for each template.
class IFXPoolCollection {
 public:
  virtual ~IFXPoolCollection() = default;
  virtual Ref<FX> Get(const FX& fxTemplate) = 0;
  virtual void Clear() = 0;  // effects in use are not affected
};

class FXPoolCollection final : public Component, public IFXPoolCollection {
 public:
  Ref<FX> Get(const FX& fxTemplate) override;
  void Clear() override;

 private:
  std::unordered_map<Ref<const FX>, std::shared_ptr<IObjectPool<Ref<FX>>>> pools_;
};

// Sits beside a pooled effect and returns it to its pool when it has finished.
class ReleaseFXToPool final : public Component {
 public:
  using FXPool = std::shared_ptr<IObjectPool<Ref<GameCore::FX>>>;

  static ReleaseFXToPool& AddToGameObject(SceneObject& object, GameCore::FX& fx, FXPool pool);
  void Initialize(GameCore::FX& fx, FXPool pool);
  void ReturnToPool() { Pool->Release(FX); }

  Ref<GameCore::FX> FX;
  FXPool Pool;  // may outlive its collection
};

}  // namespace Ostrel::Nembra::GameCore
