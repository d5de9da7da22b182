#include "framework/effects/fx_pool_collection.h"

#include "engine/objects/renewal.h"
#include "engine/objects/scene_object.h"
#include "framework/objects/part_of.h"

namespace Ostrel::Nembra::GameCore {

static std::shared_ptr<IObjectPool<Ref<FX>>> MakePool(const FX& fxTemplate) {
  using Pool = ObjectPool<Ref<FX>>;
  // An effect returns to its pool even after the collection was cleared. The pool holds itself weakly, or it would
  // never be freed.
  const auto self = std::make_shared<std::weak_ptr<IObjectPool<Ref<FX>>>>();
  const Ref<const FX> original = &fxTemplate;
  Pool::Actions actions;
  actions.Create = [=] {
    FX& fx = Instantiate(*original);
    ReleaseFXToPool::AddToGameObject(fx.Owner(), fx, self->lock());
    Renewal::AddTo(fx.Owner(), original->Owner());
    return Ref<FX>(&fx);
  };
  actions.OnGet = [=](Ref<FX>& fx) {
    if (fx->Owner().ActiveItself()) return;  // a new effect is active already
    fx->Finished().RemoveAll();  // removes the listeners of its former use
    PartOf<ReleaseFXToPool>(fx->Owner()).Initialize(*fx, self->lock());
    PartOf<Renewal>(fx->Owner()).Renew();
    fx->Owner().SetLocalScale(original->Owner().LocalScale());
    fx->Owner().SetActive(true);
  };
  actions.OnRelease = [](Ref<FX>& fx) {
    fx->Owner().SetActive(false);
    // The effect must not be destroyed with the object that it played on.
    fx->Owner().SetParent(nullptr, Keep::LocalPose);
  };
  actions.OnDestroy = [](Ref<FX>& fx) { Destroy(&fx->Owner()); };
  const auto pool = std::make_shared<Pool>(std::move(actions));
  *self = pool;
  return pool;
}

Ref<FX> FXPoolCollection::Get(const FX& fxTemplate) {
  auto& pool = pools_[&fxTemplate];
  if (!pool) pool = MakePool(fxTemplate);
  return pool->Get();
}

void FXPoolCollection::Clear() {
  for (const auto& [fxTemplate, pool] : pools_) pool->Clear();
  pools_.clear();
}

ReleaseFXToPool& ReleaseFXToPool::AddToGameObject(SceneObject& object, GameCore::FX& fx, FXPool pool) {
  auto& release = object.Add<ReleaseFXToPool>();
  release.Initialize(fx, std::move(pool));
  return release;
}
void ReleaseFXToPool::Initialize(GameCore::FX& fx, FXPool pool) {
  FX = &fx;
  Pool = std::move(pool);
  fx.Finished().Add(this, [this] { ReturnToPool(); });
}

}  // namespace Ostrel::Nembra::GameCore
