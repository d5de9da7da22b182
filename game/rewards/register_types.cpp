#include "engine/data/register.h"
#include "game/rewards/progress_scroll.h"

template <>
void engine::RegisterFolder<"game/rewards">() {
  using namespace Vantor::UI;
  Register<ProgressScroll>("ProgressScroll");
  Register<ProgressScrollLevel>("ProgressScrollLevel");
  Register<BattlePassProgressScrollLevel>("BattlePassProgressScrollLevel");
}
