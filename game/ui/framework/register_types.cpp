#include "engine/data/register.h"
#include "game/ui/framework/ui_manager.h"

template <>
void engine::RegisterFolder<"game/ui/framework">() {
  using namespace Vantor::UI;
  Register<UIView>("UIView");
  Register<UIViewCatalog>("UIViewCatalog");
  Register<UIManager>("UIManager");
  Register<InitUIManager>("InitUIManager");
}
