#pragma once
#include "framework/boot/async_op_with_result.h"
#include "framework/menus/menu.h"
#include "framework/names.h"

namespace Ostrel::Nembra::GameCore {

// Creates a menu from its template.
class SpawnMenuCoroutine final : public IRunnableWithResult<Ref<Menu>> {
 public:
  static void Describe(TypeBuilder<SpawnMenuCoroutine>& type);

  Ref<Menu> MenuAsset() const { return MenuAsset_; }
  void SetMenuAsset(Ref<Menu> menu) { MenuAsset_ = menu; }
  Ref<Menu> Result() const override { return result_; }
  Routine Run() override;

 private:
  Ref<Menu> MenuAsset_;  // the template
  Ref<Menu> result_;
};

// Creates a menu when the GameLifetime of its scene starts.
class BootableSpawnMenu final : public BootableComponentWithResult<Ref<Menu>> {
 public:
  static void Describe(TypeBuilder<BootableSpawnMenu>& type);

 protected:
  IRunnableWithResult<Ref<Menu>>& Action() override { return SpawnMenuCoroutine_; }

 private:
  SpawnMenuCoroutine SpawnMenuCoroutine_;
};

}  // namespace Ostrel::Nembra::GameCore
