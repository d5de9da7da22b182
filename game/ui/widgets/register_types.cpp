#include "engine/data/register.h"
#include "game/ui/widgets/navigation_bar_model.h"

template <>
void engine::RegisterFolder<"game/ui/widgets">() {
  using namespace Vantor::UI;
  Register<NavigationBarTab>("NavigationBarTab");
  Register<NavigationBarView>("NavigationBarView");
  Register<NavigationBarModel>("NavigationBarModel");
  Register<IFeatureUnlocks>("IFeatureUnlocks");
}
