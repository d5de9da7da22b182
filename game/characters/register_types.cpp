#include "engine/data/register.h"
#include "game/characters/special_skill_prefab.h"

template <>
void engine::RegisterFolder<"game/characters">() {
  using namespace Vantor::UI;
  Register<SpecialSkillPrefab>("SpecialSkillPrefab");
}
